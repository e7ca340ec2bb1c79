import { Answer, type Incoming, refuse, type Route, route } from "./route.ts";

/** The words that may stand there, or what type of value. */
type Field = readonly string[] | "string" | "number" | "boolean" | "anything";
interface Values {
  string: string;
  number: number;
  boolean: boolean;
  anything: unknown;
}
export type Wish<Fields> = {
  -readonly [Name in keyof Fields]?: Fields[Name] extends readonly string[] ? Fields[Name][number] : Values[Fields[Name] & keyof Values];
};

/**
 * A call that steers the services: `steering("moves", { times: "number" }, ({ times }, { world }) => …)`. It takes these
 * fields and no others: what was mistyped mustn't pass for done.
 */
export function steering<const Fields extends Record<string, Field>>(
  name: string,
  fields: Fields,
  handle: (wish: Wish<Fields>, request: Incoming) => unknown,
): Route {
  return route("POST", `/_control/${name}`, (request) => {
    const wish = request.body ?? {};
    if (typeof wish !== "object" || Array.isArray(wish)) return mistaken(`This is no JSON object: ${request.body}`);
    for (const [field, value] of Object.entries(wish)) {
      const expected = Object.hasOwn(fields, field) ? fields[field]! : undefined;
      if (!expected) return mistaken(`"${field}" is unknown here. Known: ${Object.keys(fields).join(", ") || "nothing"}`);
      const fits = Array.isArray(expected) ? expected.includes(value) : expected === "anything" || typeof value === expected;
      if (!fits) return mistaken(`"${field}" must be ${Array.isArray(expected) ? expected.join(" or ") : `a ${expected as string}`}`);
    }
    return handle(wish as Wish<Fields>, request);
  });
}

export const mistaken = (message: string) => new Answer(400, refuse(400, message));
