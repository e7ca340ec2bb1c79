/**
 * Names the two halves of a pair, each with its own type.
 */
export interface Tuple<First, Second> {
  first: First;
  second: Second;
}
