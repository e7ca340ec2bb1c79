import type { World } from "../world.ts";

/** One-time codes, in the order in which they went out. */
const codes = (_world: World): { mobile: string; code: string }[] => [];

export const sentCodes = (world: World) => world.part(codes);

/** Stands for the SMS: nobody else is told. */
export function sendCode(world: World, mobile: string, code: string): void {
  sentCodes(world).push({ mobile, code });
  console.log(`  SMS to ${mobile}: your code is ${code}`);
}
