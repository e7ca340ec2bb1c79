/**
 * Two lint rules: one reports colours written straight into class names, the other a component
 * that draws itself from inside observer(). The colour pattern matches "bg-[#fff]" but not
 * "text-[11px]".
 */
const colour = /\b[a-z]+-\[(?:#[\da-f]{3,8}|rgb|hsl)/i;

interface Context {
  report(problem: { node: unknown; message: string }): void;
}

/**
 * Values that aren't strings, such as numbers, pass. A text is reported once, with its first
 * match.
 */
function check(context: Context, node: unknown, text: unknown): void {
  const found = typeof text === "string" && colour.exec(text);
  if (found) context.report({ node, message: `Name a colour of toolkit/ui/theme.css instead of "${found[0]}".` });
}

interface Named {
  id?: { name: string } | null;
  parent: { type: string; callee?: { name?: string } };
}

const isObserved = ({ parent }: Named) => parent.type === "CallExpression" && parent.callee?.name === "observer";

/** In `const X = observer(function X() { … })` the inner `<X />` is the plain function, which never draws again. */
function observedSelf(context: Context) {
  // A stack of the function expressions around the current node. Those not passed to observer(),
  // or without a name, push undefined, so that each exit pops its own entry.
  const names: (string | undefined)[] = [];
  return {
    FunctionExpression: (node: Named) => void names.push(isObserved(node) ? node.id?.name : undefined),
    "FunctionExpression:exit": () => void names.pop(),
    JSXOpeningElement(node: { name: { name?: string } }) {
      const { name } = node.name;
      // Any depth counts: a callback inside the observed function still sees its name.
      if (name === undefined || !names.includes(name)) return;
      context.report({ node, message: `Here <${name}> isn't observed: give the function inside observer() another name.` });
    },
  };
}

/** The house's own rules for oxlint. */
export default {
  meta: { name: "house" },
  rules: {
    "observed-self": { create: observedSelf },
    "theme-colours": {
      create: (context: Context) => ({
        Literal: (node: { value: unknown }) => check(context, node, node.value),
        TemplateElement: (node: { value: { raw: string } }) => check(context, node, node.value.raw),
      }),
    },
  },
};
