import type { Settings } from "toolkit/flavour.ts";
import type { News } from "toolkit/news.tsx";
import type { Said, Stand } from "toolkit/unfinished.ts";
import { clearShared, find } from "./global_binding/shared.ts";
import { SharedPrefsHelper } from "./global_binding/shared_prefs_helper.ts";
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

/** The wallet as its host sees it. Small: the host loads it at start-up, the wallet's screens only with their first use. */
export class ZelvoPay {
  static host: Host = { gotoHome() {}, isLoggedIn: async () => false, goToPayment() {}, endOfPayment: async () => ({ is: "unknown" }) };
  /** The wallet's login, once a screen has asked for it. */
  static login: { unbindZelvo(how?: { because: string }): Promise<void>; isSaid(words: string): boolean } | undefined;

  /** Adds the wallet's own settings to the host's. */
  static init(flavour: string, settings: Settings, host: Host): void {
    fillSettings(flavour, settings);
    ZelvoPay.host = host;
  }

  /** Signs the wallet out on this phone. */
  static async unbindZelvoPay(): Promise<void> {
    if (!ZelvoPay.login && (await SharedPrefsHelper.getSignedInMsisdn())) {
      // Nobody has opened the wallet since the app started, but the phone is bound to it.
      const { ZPayGlobalController } = await import("./global/global_controller.tsx");
      ZelvoPay.login = find(ZPayGlobalController);
    }
    if (ZelvoPay.login) await ZelvoPay.login.unbindZelvo();
    else await SharedPrefsHelper.logoutZelvoPay();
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
