const isField = `(element) => element?.matches("input:not([type=hidden]), textarea, select")`;
const scroll = `scrollIntoView({ behavior: "smooth", block: "center" })`;

/** Makes a page tell which of its fields has the focus. Can run again when the page has got new fields. */
export const focusListeners = `
(() => {
  const isField = ${isField};
  const tell = (action) => ({ target }) =>
    window.KeyboardChannel?.postMessage(JSON.stringify({ action, id: target.id, tagName: target.tagName.toLowerCase() }));
  window.fieldListeners ??= { focus: tell("focused"), blur: tell("blurred") };
  for (const field of [...document.querySelectorAll("input, textarea, select")].filter(isField)) {
    for (const [event, listener] of Object.entries(window.fieldListeners)) {
      field.removeEventListener(event, listener);
      field.addEventListener(event, listener);
    }
  }
  window.scrollToActiveElement = () => {
    if (isField(document.activeElement)) document.activeElement.${scroll};
  };
})()`;

/** Brings a field into the middle of what the keyboard leaves; the focused one when it has no id. */
export function scrollToField(id: string): string {
  const name = JSON.stringify(id);
  return `
(() => {
  const field = ${name} ? document.getElementById(${name}) : document.activeElement;
  if ((${isField})(field)) field.${scroll};
})()`;
}
