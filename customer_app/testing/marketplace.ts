import { clock, wait } from "toolkit/clock.ts";
import { deviceId } from "toolkit/device.ts";
import { wrapTransport } from "toolkit/http.ts";
import { keptPrefix, preferences, secureStore } from "toolkit/key_value_store.ts";
import { tellNews } from "toolkit/news.tsx";
import { endSession } from "toolkit/session.ts";
import { keepUnfinished } from "toolkit/unfinished.ts";
import { ServicesClient } from "local_services/client.ts";
import { type Services, startServices } from "local_services/server.ts";
import { deeds } from "../deeds/all.ts";
import { createFlavour } from "../flavour.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";

/** The local services, for tests that run the app's managers without a browser. Start it once for a file. */
export class Marketplace extends ServicesClient {
  private readonly services: Services;

  private constructor(services: Services) {
    super(services.url);
    this.services = services;
  }

  static async start(): Promise<Marketplace> {
    const services = await startServices();
    const at = (path: string) => services.url + path;
    createFlavour({
      VITE_BASE_URL: at("/marketplace"),
      VITE_CART_URL: at("/cart/api"),
      VITE_AUTH_URL: at("/accounts/api"),
      VITE_ACCOUNTKIT_URL: at("/account-kit/api"),
      VITE_LOCAL_MAP_URL: at("/search"),
      VITE_GEOCODING_APP_ID: "test",
      VITE_GEOCODING_APP_SECRET: "test",
    });
    keepUnfinished({ deeds, tell: (news) => tellNews(NavigationUtil.navigatorKey, news) });
    return new Marketplace(services);
  }

  close(): Promise<void> {
    return this.services.close();
  }

  /** Services and phone as new, at the given moment. */
  async reset(now?: string): Promise<void> {
    await secureStore.clear();
    for (const list of ["unfinished", "guest_carts", "cart_decisions"]) await preferences.remove(keptPrefix + list);
    await this.control("reset");
    if (now) clock.set(now);
    else clock.reset();
    await this.control("clock", { now });
  }

  /** As a sign-in leaves the phone. */
  async signIn(customer: { id: number; name: string | null; mobile: string; rememberToken: string; jwt: string }): Promise<void> {
    const stored = { is_logged_in: "true", user_id: customer.id, user_name: customer.name, phone: customer.mobile };
    const tokens = { remember: customer.rememberToken, jwt: customer.jwt };
    for (const [key, value] of Object.entries({ ...stored, ...tokens })) await secureStore.set(key, String(value ?? ""));
  }

  signOut(): Promise<void> {
    endSession();
    return secureStore.clear();
  }

  /** Goes on once `act` has asked for it; its answer arrives when the test says so. */
  async lateAnswer({ method, path }: { method?: string; path: string }, act: () => void): Promise<{ arrived(): Promise<void> }> {
    let letGo = () => {};
    const released = new Promise<void>((resolve) => (letGo = resolve));
    const asked = new Promise<void>((isAsked) => {
      const undo = wrapTransport((inner) => async (request) => {
        if (!request.url.includes(path) || (method && request.method !== method)) return inner(request);
        undo();
        const reply = await inner(request);
        isAsked();
        await released;
        return reply;
      });
    });
    act();
    await asked;
    return {
      async arrived() {
        letGo();
        // Whatever it leads to without another answer has happened by then.
        await wait(20);
      },
    };
  }

  /** What the cart service holds for whoever uses the phone. */
  async openCarts(): Promise<any[]> {
    const customerId = await secureStore.get("user_id");
    const owner = customerId ? `customer_id=${customerId}` : `guest_id=${await deviceId()}`;
    return this.get(`/cart/api/v1/carts/?${owner}&status=created`);
  }
}
