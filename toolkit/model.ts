/** Reads a value out of decoded JSON and writes it back. */
export interface Codec<T> {
  read(value: unknown): T;
  write(value: T): unknown;
}

/** A reply that is not what it should be. Names the place, never the value: it may be a secret. */
export class JsonError extends Error {
  override name = "JsonError";
}

function strict<T>(what: string, fits: (value: unknown) => value is T): Codec<T> {
  return {
    read(value) {
      if (fits(value)) return value;
      throw new JsonError(`expected ${what}`);
    },
    write: (value) => value,
  };
}

export const int = strict("a whole number", (value): value is number => Number.isInteger(value));
export const real = strict("a number", (value): value is number => typeof value === "number");
export const text = strict("a text", (value): value is string => typeof value === "string");
export const bool = strict("true or false", (value): value is boolean => typeof value === "boolean");
/** Taken as it is. */
export const any: Codec<unknown> = { read: (value) => value, write: (value) => value };

/** Any JSON value by its text: ids come as numbers or as texts. */
export const looseText: Codec<string> = { read: String, write: (value) => value };
/** Any JSON value by its text; 0 when that is no whole number ("4.2", "", null). */
export const looseInt: Codec<number> = { read: (value) => toNonNullInt(String(value)), write: (value) => value };
/** Any JSON value by its text; 0 when that is no number. */
export const looseReal: Codec<number> = { read: (value) => toNonNullDouble(String(value)), write: (value) => value };

/** Missing and null read as undefined; undefined is left out when written. */
export function maybe<T>(codec: Codec<T>): Codec<T | undefined> {
  return {
    read: (value) => (value === undefined || value === null ? undefined : codec.read(value)),
    write: (value) => (value === undefined ? undefined : codec.write(value)),
  };
}

/** Missing and null read as null; null is written as null. */
export function orNull<T>(codec: Codec<T>): Codec<T | null> {
  return {
    read: (value) => (value === undefined || value === null ? null : codec.read(value)),
    write: (value) => (value === null || value === undefined ? null : codec.write(value)),
  };
}

/** Missing and null read as undefined; undefined is written as null, so that the key is always there. */
export function optional<T>(codec: Codec<T>): Codec<T | undefined> {
  return {
    read: (value) => (value === undefined || value === null ? undefined : codec.read(value)),
    write: (value) => (value === undefined ? null : codec.write(value)),
  };
}

/** Missing and null read as the given value. */
export function or<T>(codec: Codec<T>, fallback: T): Codec<T> {
  return { read: (value) => (value === undefined || value === null ? fallback : codec.read(value)), write: codec.write };
}

export function list<T>(codec: Codec<T>): Codec<T[]> {
  return {
    read(value) {
      if (!Array.isArray(value)) throw new JsonError("expected a list");
      let place = 0;
      try {
        return value.map((item, at) => {
          place = at;
          return codec.read(item);
        });
      } catch (error) {
        throw placed(`[${place}]`, error);
      }
    },
    write: (items) => items.map((item) => codec.write(item)),
  };
}

/** A JSON object whose keys are data. */
export function map<T>(codec: Codec<T>): Codec<Record<string, T>> {
  return {
    read: (value) =>
      Object.fromEntries(
        Object.entries(asObject(value)).map(([key, item]) => {
          try {
            return [key, codec.read(item)];
          } catch (error) {
            throw placed(key, error);
          }
        }),
      ),
    write: (items) => Object.fromEntries(Object.entries(items).map(([key, item]) => [key, codec.write(item)])),
  };
}

/** A codec alone stands for a field that is named like its key. */
type Fields = Record<string, readonly [string, Codec<any>] | Codec<any>>;
type ValueOf<F> = F extends readonly [string, Codec<infer T>] ? T : F extends Codec<infer T> ? T : never;
type OptionalKeys<F extends Fields> = { [K in keyof F]: undefined extends ValueOf<F[K]> ? K : never }[keyof F];
type Shape<F extends Fields> = { [K in Exclude<keyof F, OptionalKeys<F>>]: ValueOf<F[K]> } & {
  [K in OptionalKeys<F>]?: ValueOf<F[K]>;
};

export interface ModelCodec<T> extends Codec<T> {
  fromJson(json: unknown): T;
  toJson(value: T): Record<string, unknown>;
}

export type Model<M> = M extends ModelCodec<infer T> ? T : never;

/**
 * Declares a JSON object once: field, key and type. Gives a plain mutable object for a reply
 * and the reply's form for an object, with the keys in the order of the declaration.
 */
export function model<const F extends Fields>(
  fields: F,
): ModelCodec<{ [K in keyof Shape<F>]: Shape<F>[K] }> {
  type T = { [K in keyof Shape<F>]: Shape<F>[K] };
  let prepared: (readonly [field: string, as: readonly [key: string, codec: Codec<any>]])[] | undefined;
  // With the first reply: hundreds are declared before the first screen shows, and few of them read.
  const entries = () => (prepared ??= Object.entries(fields).map(([field, as]) => [field, "read" in as ? [field, as] : as]));
  const fromJson = (json: unknown): T => {
    const object = asObject(json);
    const value: Record<string, unknown> = {};
    let place = "";
    try {
      for (const [field, [key, codec]] of entries()) {
        place = key;
        value[field] = codec.read(object[key]);
      }
    } catch (error) {
      throw placed(place, error);
    }
    return value as T;
  };
  const toJson = (value: T): Record<string, unknown> => {
    const json: Record<string, unknown> = {};
    for (const [field, [key, codec]] of entries()) {
      const written = codec.write((value as Record<string, unknown>)[field]);
      if (written !== undefined) json[key] = written;
    }
    return json;
  };
  return { fromJson, toJson, read: fromJson, write: toJson };
}

function asObject(value: unknown): Record<string, unknown> {
  if (typeof value === "object" && value !== null && !Array.isArray(value)) return value as Record<string, unknown>;
  throw new JsonError("expected an object");
}

/** Names where in the reply it went wrong. */
function placed(place: string, error: unknown): unknown {
  return error instanceof JsonError ? new JsonError(`${place}: ${error.message}`) : error;
}

/** The trimmed text as a whole number; 0 when it is none. */
export function toNonNullInt(source: string): number {
  const trimmed = source.trim();
  return /^[+-]?\d+$/.test(trimmed) ? Number(trimmed) : 0;
}

/** The trimmed text as a number; 0 when it is none. */
export function toNonNullDouble(source: string): number {
  const trimmed = source.trim();
  return /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(trimmed) ? Number(trimmed) : 0;
}

/** A real number's text always shows a fraction: 90 is "90.0". */
export function realText(value: number): string {
  return Number.isInteger(value) && Math.abs(value) < 1e21 ? `${value}.0` : String(value);
}
