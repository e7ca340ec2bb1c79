import { clock } from "toolkit/clock.ts";
import { deviceId } from "toolkit/device.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { keptPrefix, preferences, secureStore } from "toolkit/key_value_store.ts";
import { endSession } from "toolkit/session.ts";
import { keepUnfinished } from "toolkit/unfinished.ts";
import { ServicesClient } from "local_services/client.ts";
import { type Services, startServices } from "local_services/server.ts";
import type { Wallet } from "local_services/wallet/wallets.ts";
import { walletDeeds } from "../index.ts";
import { clearShared } from "../global_binding/shared.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import type { GatewayPage } from "../money/gateway_page.tsx";
import { fillSettings } from "../wallet_settings.ts";

/** The wallet's services, for tests that run its features without a browser. Start them once for a file. */
export class WalletServices extends ServicesClient {
  private readonly services: Services;

  private constructor(services: Services) {
    super(services.url);
    this.services = services;
  }

  static async start(): Promise<WalletServices> {
    const services = await startServices();
    FlavourConfig.create("production", { youtube_url: "https://videos.example" });
    fillSettings("production", {
      VITE_BASE_URL: `${services.url}/marketplace`,
      VITE_ZELVO_PAY_GATEWAY_URL: `${services.url}/wallet/gateway/`,
      VITE_ZELVO_PAY_MIDDLEWARE_URL: `${services.url}/wallet/middleware/`,
      VITE_KELBRIK_URL: `${services.url}/wallet/business/`,
      VITE_ZELVO_PAY_UM_TOKEN: "Bearer local.user-management",
      VITE_ZELVO_PAY_FEATURE_TOKEN: "Bearer local.features",
      VITE_ZELVO_PAY_REQUEST_MONEY_TOKEN: "Bearer local.money-requests",
      VITE_ZELVO_PAY_BILL_TOKEN: "Bearer local.bills",
      VITE_ZELVO_PAY_BILL_HISTORY_TOKEN: "Bearer local.bill-history",
      VITE_ZELVO_PAY_CARD_BILL_TOKEN: "Bearer local.card-bills",
      VITE_ZELVO_PAY_RECHARGE_WALLET: "1900000600",
      VITE_ZELVO_PAY_GATEWAY_MODULE: "bG9jYWxnYXRld2F5",
      VITE_ZELVO_PAY_UPLOAD_MODULE: "bG9jYWx1cGxvYWRz",
      VITE_ZELVO_PAY_CARD_FEE_WALLET: "8801900000200",
    });
    keepUnfinished({ deeds: walletDeeds, tell: async () => {} });
    return new WalletServices(services);
  }

  close(): Promise<void> {
    return this.services.close();
  }

  /** Services, phone and wallet as new, at the given moment. */
  async reset(now?: string): Promise<void> {
    clearShared();
    endSession();
    await secureStore.clear();
    await preferences.clear();
    await preferences.remove(`${keptPrefix}unfinished`);
    await this.control("reset");
    if (now) clock.set(now);
    else clock.reset();
    await this.control("clock", { now });
  }

  /** As a login leaves this phone. */
  async signIn({ msisdn }: Pick<Wallet, "msisdn">): Promise<void> {
    const binding = await this.control("wallet", { msisdn, deviceId: await deviceId() });
    await secureStore.set("phone", `+${msisdn}`);
    await SharedPrefsHelper.storeMsisdnPassword(msisdn, binding.password);
    await SharedPrefsHelper.saveBasicTokenAfterLogin(binding.basicToken);
  }

  /** Answers a gateway's page, and gives what the app reads from where that leads. "late": the bank confirms it later. */
  async answerGateway<Result>({ address, readResult }: GatewayPage<Result>, answer: "yes" | "late" | "no" = "yes"): Promise<Result | undefined> {
    const html = await (await fetch(`${address.replace(/\/prepare$/, "")}/${answer}`)).text();
    const [, back] = /href="([^"]+)"/.exec(html)!;
    return readResult(new URL(back!.replaceAll("&amp;", "&"), address).href);
  }
}
