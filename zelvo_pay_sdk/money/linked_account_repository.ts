import { any, bool, list, looseText, maybe, type Model, model, text } from "toolkit/model.ts";
import { digitsOf } from "toolkit/typed.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../utils/networking/api_client.ts";
import { envelope } from "../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../utils/networking/url_utils.ts";
import type { BankCard } from "./bank_card.ts";

/** A bank account, a card or a mobile wallet that the customer keeps with this wallet. */
export const MiddlewareLinkAccountData = model({
  id: maybe(looseText),
  bankAccountNumber: maybe(text),
  bankAccountHolderName: maybe(text),
  mfsAccountNumber: maybe(text),
  mfsAccountName: maybe(text),
  cardNumberMask: maybe(text),
  cardHolderName: maybe(text),
  isActive: maybe(bool),
  /** Its id at the older gateway, when it is known there. */
  zpayId: maybe(looseText),
  gateway: maybe(model({ nameEn: maybe(text), keyword: maybe(text), icon: maybe(text) })),
});
export type MiddlewareLinkAccountData = Model<typeof MiddlewareLinkAccountData>;

/** Verified are those that a gateway's own page has confirmed: money can come from them. */
export type MiddlewareLinkUrlType = "ISVERIFIED" | "ISNOTVERIFIED" | "ALL";

/** Filled by the customer's number and the gateway. */
interface Owner {
  gateway: { id?: number; keyword?: string } | undefined;
}
export interface MiddlewareBankLinkReqBody extends Owner {
  bankAccountNumber: string;
  bankAccountHolderName: string;
  bankName: string;
  bankRoutingNumber: string;
}
export interface MiddlewareMFSLinkReqBody extends Owner {
  mfsAccountNumber: string;
  mfsAccountName: string;
}
interface MiddlewareCardLinkReqBody extends Owner {
  cardNumber: string;
  cardExpiryDate: string;
  cardCvv: string;
  cardHolderName: string;
}
export type AccountToLink = MiddlewareBankLinkReqBody | MiddlewareMFSLinkReqBody | MiddlewareCardLinkReqBody;

export const cardToLink = ({ number, expiry, cvv, holder }: BankCard, gateway: Owner["gateway"]): MiddlewareCardLinkReqBody => ({
  cardNumber: number,
  cardExpiryDate: expiry,
  cardCvv: cvv,
  cardHolderName: holder.trim(),
  gateway,
});

const OneAccount = envelope("data", MiddlewareLinkAccountData);
const Envelope = envelope("payload", any);

/** The accounts outside of the wallet, as the middleware keeps them. What the older gateway knows of them is in `known_accounts.ts`. */
export class MiddlewareLinkAccountRepository {
  static async getMiddlewareLinkAccountList(type: MiddlewareLinkUrlType, gatewayId: string) {
    const msisdn = await SharedPrefsHelper.getMsisdn();
    const address =
      type === "ALL"
        ? ZPayUrlUtils.getMiddlewareLinkAccountUrl(gatewayId, msisdn)
        : ZPayUrlUtils.getMiddlewareVerifiedOrNotLinkAccountUrl(gatewayId, type === "ISVERIFIED", msisdn);
    return ZPayApiClient.get(address, envelope("data", list(MiddlewareLinkAccountData)));
  }

  static async middlewareLinkAccount(account: AccountToLink) {
    return ZPayApiClient.post(ZPayUrlUtils.getLinkedAccount, await bodyOf(account), OneAccount);
  }

  /** The same account among the linked ones, however the customer calls it. Nothing when they can't be read. */
  static async linkedLike(account: AccountToLink, type: MiddlewareLinkUrlType): Promise<MiddlewareLinkAccountData[] | undefined> {
    const reply = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, String(account.gateway?.id ?? ""));
    return reply.ok && reply.data.issuccess ? (reply.data.data ?? []).filter((linked) => isSameAccount(account, linked)) : undefined;
  }

  /** Takes over an account that was linked at the older gateway, where it goes by `legacyId`. */
  static async middlewareMigrateAccountForMiddlewareLink(legacyId: string, account: AccountToLink) {
    const address = ZPayUrlUtils.middlewareMigrateAccountForMiddlewareLinkUrl(legacyId);
    return ZPayApiClient.post(address, await bodyOf(account), OneAccount);
  }

  static async updateMiddlewareLinkedAccount(id: string, mfsAccountNumber: string, mfsAccountName: string) {
    const msisdn = await SharedPrefsHelper.getMsisdn();
    const body = { mfsAccountName, mfsAccountNumber, zpayUserMsisdn: msisdn, zpayUserCode: msisdn };
    return ZPayApiClient.put(ZPayUrlUtils.deleteMiddlewareLinkAccountUrl(id), body, OneAccount);
  }

  static deleteMiddlewareLinkedAccount(id: string) {
    return ZPayApiClient.delete(ZPayUrlUtils.deleteMiddlewareLinkAccountUrl(id), Envelope);
  }

  /** For an account that the older gateway has let go of. */
  static unlinkMiddlewareLinkedAccount(id: string) {
    return ZPayApiClient.put(ZPayUrlUtils.unlinkMiddlewareLinkedAccount(id), undefined, Envelope);
  }
}

function isSameAccount(account: AccountToLink, { bankAccountNumber, mfsAccountNumber, cardNumberMask }: MiddlewareLinkAccountData): boolean {
  if ("bankAccountNumber" in account) return account.bankAccountNumber === bankAccountNumber;
  if ("mfsAccountNumber" in account) return account.mfsAccountNumber === mfsAccountNumber;
  return isShownBy(cardNumberMask, account.cardNumber);
}

/** "411111******4242" shows what it can of 4111111111114242. */
export function isShownBy(mask = "", cardNumber = ""): boolean {
  const [, first = "", last] = /^(\d*).*?(\d+)$/.exec(mask) ?? [];
  const digits = digitsOf(cardNumber);
  return last !== undefined && digits.startsWith(first) && digits.endsWith(last);
}

async function bodyOf({ gateway, ...account }: AccountToLink) {
  const msisdn = await SharedPrefsHelper.getMsisdn();
  const notAsked = "bankName" in account ? { bankCode: null, bankDistrict: null, bankBranchName: null } : {};
  const owner = { zpayUserCode: msisdn, zpayUserMsisdn: msisdn, zpayUserType: "CUSTOMER" };
  return { ...account, ...notAsked, ...owner, accountType: gateway?.keyword?.toLowerCase() ?? "", gatewayId: gateway?.id ?? 0 };
}
