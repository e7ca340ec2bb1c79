import { type KeyValueStore, preferences, secureStore } from "toolkit/key_value_store.ts";
import { watchLogin } from "./shared.ts";

const read = async (store: KeyValueStore, key: string) => (await store.get(key)) ?? "";

/** Earlier installations kept secrets in the plain preferences: the first read moves them. */
async function readSecret(key: string): Promise<string> {
  const secret = await read(secureStore, key);
  if (secret) return secret;
  const plain = await read(preferences, key);
  if (plain) {
    await secureStore.set(key, plain);
    await preferences.remove(key);
  }
  return plain;
}

/** The wallet's own keys on this phone. A missing one reads as "". */
export class SharedPrefsHelper {
  /** The signed-in wallet's number: "88" and eleven digits. Earlier versions kept it with a "+". */
  static getMsisdn = async () => (await read(preferences, "msisdn")).replaceAll("+", "");
  /** The secret that binds this device to the wallet. */
  static getPassword = () => readSecret("password");
  /** "Basic " and the token of the older gateway. A wallet with one is signed in on this phone. */
  static getBasicToken = () => readSecret("token");
  static getFcmToken = () => read(preferences, "fcm");
  static getUserid = () => read(preferences, "zelvo_pay_user_id");

  /** The wallet that is signed in on this phone. */
  static async getSignedInMsisdn(): Promise<string> {
    return (await SharedPrefsHelper.getBasicToken()) && SharedPrefsHelper.getMsisdn();
  }

  static storeMsisdn = (msisdn: string) => preferences.set("msisdn", msisdn.replaceAll("+", ""));

  /** At once, as everything that belongs together: a sign-out that comes meanwhile removes all of it. */
  static async storeMsisdnPassword(msisdn: string, password: string): Promise<void> {
    await Promise.all([SharedPrefsHelper.storeMsisdn(msisdn), secureStore.set("password", password)]);
  }

  /** The wallet that this phone is for. What the services leave out stays as it was, but never beside another wallet's number. */
  static async storeWallet(msisdn: string, { password = "", token = "" }: { password?: string; token?: string }): Promise<void> {
    const isStillHere = watchLogin();
    // Not every service writes the "88".
    const isAnother = (await SharedPrefsHelper.getMsisdn()).slice(-11) !== msisdn.slice(-11);
    if (!isStillHere()) return;
    await Promise.all([
      SharedPrefsHelper.storeMsisdn(msisdn),
      (password || isAnother) && secureStore.set("password", password),
      (token || isAnother) && SharedPrefsHelper.saveBasicTokenAfterLogin(token),
    ]);
  }

  /** Without a token nobody is signed in. */
  static saveBasicTokenAfterLogin = (token: string) => secureStore.set("token", token && `Basic ${token}`);
  static storeFcmToken = (token: string) => preferences.set("fcm", token);
  static storeZelvoPayUserID = (id: string) => preferences.set("zelvo_pay_user_id", id);

  /** The front of the customer's ID card, as long as the card isn't handed in. Where it can't be kept, it is photographed anew. */
  static getIdCardFront = () => read(secureStore, "id_card_front");
  static storeIdCardFront = (front: string) => secureStore.set("id_card_front", front).catch(() => {});

  static async logoutZelvoPay(): Promise<void> {
    const secrets = [secureStore.set("token", ""), SharedPrefsHelper.storeIdCardFront("")];
    await Promise.all([SharedPrefsHelper.storeMsisdnPassword("", ""), ...secrets]);
  }

  /** What is kept stays: who signs in again must not pay twice. */
  static clearPreferences = () => preferences.clear();
}

/** The secure store's keys that belong to the host: "phone", "email", "user_id". */
export class ZPaySharedPreference {
  /** Nothing for a missing or blank value, and when the store fails. */
  static async getValue(key: string): Promise<string | undefined> {
    const value = await secureStore.get(key).catch(() => null);
    return value?.trim() ? value : undefined;
  }

  static setValue(key: string, value: string): Promise<boolean> {
    return secureStore.set(key, value).then(() => true, () => false);
  }

  /** The host customer's number, without "+". */
  static async getPhone(): Promise<string> {
    return ((await ZPaySharedPreference.getValue("phone")) ?? "").replaceAll("+", "");
  }
}
