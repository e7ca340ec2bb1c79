import type { Address } from "../../models/address_list_response.ts";

const isBlank = (value: string | null) => value !== null && !value.trim();

/** Takes addresses with a blank name or text out of the list itself; those without one stay. */
export function withoutBlankOnes(addresses: Address[]): Address[] {
  const kept = addresses.filter(({ name, address }) => !isBlank(name) && !isBlank(address));
  addresses.splice(0, addresses.length, ...kept);
  return addresses;
}

/** Finds the two named addresses; of several, the last one before both are found. */
export function homeAndOffice(addresses: readonly Address[]): { home?: Address; office?: Address } {
  let home: Address | undefined;
  let office: Address | undefined;
  for (const address of addresses) {
    if (address.name?.trim() === "Office") office = address;
    else if (address.name === "Home") home = address;
    if (home && office) break;
  }
  return { home, office };
}

/** Puts Home and Office at the head of the list itself. */
export function homeAndOfficeFirst(addresses: Address[]): { home?: Address; office?: Address } {
  const { home, office } = homeAndOffice(addresses);
  const others = addresses.filter((address) => address !== home && address !== office);
  addresses.splice(0, addresses.length, ...[home, office].filter((one) => one !== undefined), ...others);
  return { home, office };
}
