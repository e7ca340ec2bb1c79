import { randomBytes } from "node:crypto";
import { nusrat, tanvir } from "../seed/people.ts";
import type { World } from "../world.ts";
import { Ledger } from "./ledger.ts";

/** The phone, and the marketplace's customer, that a wallet is opened with. */
export interface Binding {
  /** The customer's number, without "+". */
  userMsisdn: string;
  deviceId: string;
  /** The device's own secret. */
  password: string;
  /** Opens the older gateway. */
  basicToken: string;
}

export interface Wallet {
  /** "88" and eleven digits. */
  msisdn: string;
  firstName: string;
  lastName: string;
  email: string;
  /** "yyyy-MM-dd" */
  birthday: string;
  gender: string;
  pin: string;
  /** Locked at 3, until a new PIN is set. */
  wrongPins: number;
  /** Customer, merchant or agent. */
  scope: "C" | "M" | "A";
  /** 0 none, 1 verified, 2 and 5 under review, 3 the card is needed again, 4 the selfie is still to do. */
  kyc: number;
  idNumber: string;
  /** Addresses of pictures. */
  idFront: string;
  idBack: string;
  selfie: string;
  binding?: Binding;
}

const idCard = { idFront: "/pictures/id_card_front.svg", idBack: "/pictures/id_card_back.svg" };

function walletOf(customer: typeof nusrat, more: Pick<Wallet, "pin" | "idNumber" | "gender">): Wallet {
  const [firstName = "", lastName = ""] = customer.name!.split(" ");
  const person = { firstName, lastName, email: customer.email!, birthday: customer.birthday! };
  const selfie = customer.picture ?? "";
  return { msisdn: customer.mobile.slice(1), ...person, wrongPins: 0, scope: "C", kyc: 1, ...idCard, selfie, ...more };
}

/** The wallets to play with. Their owners are customers of the marketplace as well. */
export const nusratsWallet = walletOf(nusrat, { pin: "258036", idNumber: "1993261540182", gender: "f" });
export const tanvirsWallet = walletOf(tanvir, { pin: "741953", idNumber: "1234567890", gender: "m" });
/** A shop in Gulshan. */
export const greenGrocery: Wallet = {
  ...nusratsWallet,
  msisdn: "8801811000222",
  firstName: "Green",
  lastName: "Grocery",
  email: "hello@greengrocery.example",
  pin: "604817",
  scope: "M",
};
/** What is paid for orders of the marketplace arrives here. */
export const zelvosWallet: Wallet = { ...greenGrocery, msisdn: "8801811000333", firstName: "Zelvo", lastName: "Services", email: "pay@zelvo.example" };

/** Contacts of the browser's stand-in of a phone. Nobody signs in as one of them. */
const friends = [
  { msisdn: "8801819556230", firstName: "Farhana", lastName: "Islam" },
  { msisdn: "8801921730045", firstName: "Imran", lastName: "Kabir" },
].map((friend): Wallet => ({ ...tanvirsWallet, ...friend, email: "", pin: "508264" }));

/** Everybody's wallets and where the money is: `const { ledger, find } = world.part(wallets)`. */
export const wallets = (world: World) => {
  const all = [nusratsWallet, tanvirsWallet, greenGrocery, zelvosWallet, ...friends].map((wallet) => ({ ...wallet }));
  const ledger = new Ledger(world);
  const earlier = (days: number) => ({ at: new Date(world.now().getTime() - days * 86_400_000) });
  const [me, other, shop] = [nusratsWallet.msisdn, tanvirsWallet.msisdn, greenGrocery.msisdn];
  ledger.move({ from: "City Bank", to: me, amount: 8000, keyword: "ADDM", reference: "City Bank Add Money", ...earlier(20) });
  ledger.move({ from: "City Bank", to: other, amount: 3500, keyword: "ADDM", reference: "City Bank Add Money", ...earlier(15) });
  ledger.move({ from: "City Bank", to: other, amount: 2000, keyword: "ADDM", reference: "City Bank Add Money", ...earlier(12) });
  ledger.move({ from: other, to: "Lalon Fashion, Gulshan", amount: 765.5, keyword: "CARD", reference: "Purchase", ...earlier(11) });
  ledger.move({ from: other, to: "Dhaka Books", amount: 1234.5, keyword: "CARD", reference: "Purchase", ...earlier(10) });
  ledger.move({ from: me, to: shop, amount: 1250, keyword: "PMNT", reference: "Vegetables", ...earlier(9) });
  ledger.move({ from: other, to: me, amount: 500, keyword: "SEND", reference: "Dinner", ...earlier(4) });
  ledger.move({ from: me, to: other, amount: 750, charge: 5, keyword: "SEND", reference: "Cinema", ...earlier(2) });
  return {
    all,
    ledger,
    find: (msisdn: unknown): Wallet | undefined => all.find((wallet) => wallet.msisdn === msisdn),
  };
};

/** Counts wrong tries: the third one locks the wallet. */
export function checkPin(wallet: Wallet, pin: unknown): boolean {
  if (wallet.wrongPins >= 3) return false;
  const fits = wallet.pin === pin;
  wallet.wrongPins = fits ? 0 : wallet.wrongPins + 1;
  return fits;
}

/** Why a PIN was refused. */
export const faultOfPin = ({ wrongPins }: Wallet) => (wrongPins >= 3 ? "Your wallet is locked. Please reset your PIN." : "Your PIN is wrong.");

export function bind(wallet: Wallet, device: Omit<Binding, "basicToken"> & Partial<Binding>): Binding {
  return (wallet.binding = { basicToken: randomBytes(18).toString("base64"), ...device });
}
