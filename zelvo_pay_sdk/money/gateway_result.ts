/** What a gateway tells with its last address: all behind the "?". */
export const queryOf = (address: string): Record<string, string> =>
  Object.fromEntries(new URLSearchParams(address.split("#")[0]!.split("?")[1]));
