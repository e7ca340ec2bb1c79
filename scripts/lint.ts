const colour = /\b[a-z]+-\[(?:#[\da-f]{3,8}|rgb|hsl)/i;

interface Context {
  report(problem: { node: unknown; message: string }): void;
}

function check(context: Context, node: unknown, text: unknown): void {
  const found = typeof text === "string" && colour.exec(text);
  if (found) context.report({ node, message: `Name a colour of toolkit/ui/theme.css instead of "${found[0]}".` });
}

/** The house's own rules for oxlint. */
export default {
  meta: { name: "house" },
  rules: {
    "theme-colours": {
      create: (context: Context) => ({
        Literal: (node: { value: unknown }) => check(context, node, node.value),
        TemplateElement: (node: { value: { raw: string } }) => check(context, node, node.value.raw),
      }),
    },
  },
};
