/*
 * Checks one nested model both ways, and the messages of its errors.
 */
import { expect, test } from "vitest";
import { int, list, looseInt, maybe, model, orNull, text } from "./model.ts";

const Visit = model({
  id: ["visit_id", int],
  note: ["note", maybe(text)],
  helper: ["helper_name", orNull(text)],
  rooms: ["rooms", list(model({ size: ["size", looseInt] }))],
});

test("a model reads a reply and writes it back", () => {
  // The missing helper reads as null, "wide" as 0, and the undeclared `more` is dropped. Written
  // back, the undefined note loses its key while the null helper keeps it.
  const visit = Visit.fromJson({ visit_id: 5, note: null, rooms: [{ size: "12" }, { size: "wide" }], more: true });
  expect(visit).toEqual({ id: 5, note: undefined, helper: null, rooms: [{ size: 12 }, { size: 0 }] });
  expect(JSON.stringify(Visit.toJson(visit))).toBe('{"visit_id":5,"helper_name":null,"rooms":[{"size":12},{"size":0}]}');
});

test("a wrong type is refused by its place, without its value", () => {
  expect(() => Visit.fromJson({ visit_id: "secret", rooms: [] })).toThrow("visit_id: expected a whole number");
  // Each level puts its own place in front: `rooms`, then the index.
  expect(() => Visit.fromJson({ visit_id: 5, rooms: [7] })).toThrow("rooms: [0]: expected an object");
});
