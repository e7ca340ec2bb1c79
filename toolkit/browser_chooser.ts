/**
 * Shows a modal list in the browser and gives the value of the row that was clicked. A click only
 * notes the value and closes the dialog; the close handler alone removes it and settles the
 * promise.
 */
export interface Choice<T> {
  title: string;
  subtitle?: string;
  value: T;
}

/** A list to choose from, for the browser's stand-ins of the phone's own pickers. Nothing when turned down. */
export function chooseInBrowser<T>(title: string, hint: string, choices: Choice<T>[]): Promise<T | undefined> {
  const dialog = document.createElement("dialog");
  dialog.className =
    "m-auto max-h-[80vh] w-80 overflow-y-auto rounded-2xl bg-white p-5 text-sm text-neutral-900 shadow-2xl backdrop:bg-black/50";
  dialog.setAttribute("aria-label", title);
  const add = (tag: string, className: string, text: string, to: HTMLElement = dialog) => {
    const element = document.createElement(tag);
    element.className = className;
    element.textContent = text;
    to.append(element);
    return element;
  };
  add("h2", "text-base font-semibold", title);
  add("p", "mt-1 mb-3 text-xs text-neutral-500", hint);

  return new Promise((resolve) => {
    let chosen: T | undefined;
    // Cancel is a row like the others, with `undefined` as its value.
    for (const choice of [...choices, { title: "Cancel", subtitle: undefined, value: undefined }]) {
      const row = add("button", "block w-full rounded-lg px-3 py-2.5 text-left hover:bg-neutral-100 active:bg-neutral-200", "");
      add("span", "block font-medium", choice.title, row);
      if (choice.subtitle) add("span", "block text-xs text-neutral-500", choice.subtitle, row);
      row.onclick = () => {
        chosen = choice.value;
        dialog.close();
      };
    }
    // Escape closes the dialog without a click, so `chosen` is still undefined and the caller
    // isn't left waiting.
    dialog.onclose = () => {
      dialog.remove();
      resolve(chosen);
    };
    // `showModal` throws for a dialog that isn't in the document.
    document.body.append(dialog);
    dialog.showModal();
  });
}
