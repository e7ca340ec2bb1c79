import type { Settings } from "toolkit/flavour.ts";
import type { News } from "toolkit/news.tsx";
import type { Said, Stand } from "toolkit/unfinished.ts";
import { clearShared } from "./global_binding/shared.ts";
import { SharedPrefsHelper, ZPaySharedPreference } from "./global_binding/shared_prefs_helper.ts";
import { fillSettings } from "./wallet_settings.ts";

/** Orders of the host's, as they stood when their payment began. */
export interface PaidOrders {
  jobIds: readonly number[];
  /** Of these, those that nobody comes to before they are paid, each with its time. */
  unpaid?: readonly { id?: number; schedule_date?: string; preferred_time?: string }[];
  /** What their bill had got in this way before. */
  paidBefore?: number;
  /** How many payments it listed. */
  paymentsBefore?: number;
  /** What each of several still owed. */
  duesBefore?: readonly number[];
  /** What the orders had got beyond their cost, such as the interest of an earlier payment. */
  extraBefore?: number;
}

/** Money for them that is at its end. */
export interface OrderMoney extends PaidOrders {
  amount: number;
  /** What the marketplace has said to it. */
  said: Said["is"];
  paidAt?: Date;
  /** For the customer, if it hasn't arrived. */
  missed?: News;
  /** The customer is without it, whether or not it has arrived. "maybe": unless another payment of the same kind has taken it. */
  hasLeft?: boolean | "maybe";
}

/** What the wallet needs of the app around it, whichever way it is opened. */
export interface Host {
  /** Opens a fresh home of the app's own. */
  gotoHome(): void;
  isLoggedIn(): Promise<boolean>;
  /** Opens what is to be paid for these orders. */
  goToPayment(jobIds: readonly number[]): void;
  /** Looks at the orders, and says what the wallet's money has come to. */
  endOfPayment(money: OrderMoney): Promise<Stand>;
}

/** What ties a wallet to the host's customer on this phone, as its service knows it. */
export interface Binding {
  /** The wallet's number. */
  msisdn: string;
  /** The customer's own. */
  userMsisdn: string;
}

/** The wallet as its host sees it. Small: the host loads it at start-up, the wallet's screens only with their first use. */
export class ZelvoPay {
  static host: Host = { gotoHome() {}, isLoggedIn: async () => false, goToPayment() {}, endOfPayment: async () => ({ is: "unknown" }) };
  /** The wallet's login, once a screen has asked for it. */
  static login: { unbindZelvo(how?: { because: string }): Promise<void>; isSaid(words: string): boolean; knownWallet?: string } | undefined;

  /** Adds the wallet's own settings to the host's. */
  static init(flavour: string, settings: Settings, host: Host): void {
    fillSettings(flavour, settings);
    ZelvoPay.host = host;
  }

  /** For `unbindZelvoPay`, which is called when the phone has forgotten the wallet. Nothing without one. */
  static async getBinding(): Promise<Binding | undefined> {
    const msisdn = ZelvoPay.login?.knownWallet ?? (await SharedPrefsHelper.getSignedInMsisdn());
    return msisdn ? { msisdn, userMsisdn: await ZPaySharedPreference.getPhone() } : undefined;
  }

  /** Tells the wallet's service that the wallet has left this phone. Gives a text for the customer when that went wrong. */
  static async unbindZelvoPay({ msisdn, userMsisdn }: Binding): Promise<string | undefined> {
    const { ZelvoBindingRepository } = await import("./global_repository/zelvo_binding_repository.ts");
    return ZelvoBindingRepository.unbindPlatform(msisdn, userMsisdn);
  }

  /** Empties the plain preferences, except for payments that are still open. */
  static clearPreferences(): Promise<void> {
    return SharedPrefsHelper.clearPreferences();
  }

  /** Empties what the wallet keeps in memory. */
  static deleteControllers(): void {
    clearShared();
    ZelvoPay.login = undefined;
  }
}
