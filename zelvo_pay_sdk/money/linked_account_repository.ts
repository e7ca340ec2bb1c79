import { isUnsent, whyNot } from "toolkit/answer.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { any, bool, list, looseText, maybe, type Model, model, text, toNonNullInt } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../utils/networking/api_client.ts";
import { envelope, storageFull, type ZPayApiResult } from "../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../utils/networking/url_utils.ts";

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
export interface MiddlewareCardLinkReqBody extends Owner {
  cardNumber: string;
  cardExpiryDate: string;
  cardCvv: string;
  cardHolderName: string;
}
export type AccountToLink = MiddlewareBankLinkReqBody | MiddlewareMFSLinkReqBody | MiddlewareCardLinkReqBody;

const OneAccount = envelope("data", MiddlewareLinkAccountData);
const Envelope = envelope("payload", any);

/** Accounts that the older gateway was asked to let go of, until the middleware has done so, too. */
const leaving = new KeptList<{ id: string }>("leaving_accounts");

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

  static async deleteMiddlewareLinkedAccount({ id = "" }: MiddlewareLinkAccountData): Promise<Unlinked> {
    return unlinkedBy(await ZPayApiClient.delete(ZPayUrlUtils.deleteMiddlewareLinkAccountUrl(id), Envelope));
  }

  /** For a bank account that the older gateway knows as well. */
  static async deleteLegacyLinkedBankAndUnlinkMiddleware({ id = "", zpayId = "" }: MiddlewareLinkAccountData): Promise<Unlinked> {
    const body = { keyword: "mtb", msisdn: await SharedPrefsHelper.getMsisdn(), id: toNonNullInt(zpayId) };
    return unlinkAtBoth(id, () => ZPayApiClient.post(ZPayUrlUtils.deleteBankUrl, body, Envelope));
  }

  /** For a mobile wallet that the older gateway knows as well. */
  static async deleteMfsFromLegacyLinkAndMiddlewareUnlink({ id = "", zpayId = "" }: MiddlewareLinkAccountData): Promise<Unlinked> {
    return unlinkAtBoth(id, () => ZPayApiClient.post(ZPayUrlUtils.mfsRecentDeleteUrl, { id: toNonNullInt(zpayId) }, Envelope));
  }
}

/** The older gateway refuses to let go twice: after a lost answer, its refusal means that it has. */
async function unlinkAtBoth(id: string, letGo: () => Promise<ZPayApiResult<Verdict>>): Promise<Unlinked> {
  const wasAsked = (await leaving.all()).some((one) => one.id === id);
  try {
    await leaving.put({ id });
  } catch {
    return { isDone: false, reason: storageFull, isUnsent: true };
  }
  const reply = await letGo();
  const left = unlinkedBy(reply);
  if (isUnsent(reply) && !wasAsked) await leaving.drop(id);
  if (!reply.ok) return left;
  const isOut = left.isDone || wasAsked;
  const unlinked = isOut ? unlinkedBy(await ZPayApiClient.put(ZPayUrlUtils.unlinkMiddlewareLinkedAccount(id), undefined, Envelope)) : left;
  if (unlinked.isDone || !isOut) await leaving.drop(id);
  return unlinked;
}

interface Verdict {
  issuccess?: boolean;
  message?: string;
}

/** What a service says to letting go of an account. */
export interface Unlinked {
  isDone: boolean;
  /** Why it refused, or why it wasn't asked. */
  reason?: string;
  isUnsent?: boolean;
}

const unlinkedBy = (reply: ZPayApiResult<Verdict>): Unlinked =>
  reply.ok
    ? { isDone: reply.data.issuccess === true, reason: reply.data.message }
    : { isDone: false, reason: whyNot(reply, ""), isUnsent: isUnsent(reply) };

function isSameAccount(account: AccountToLink, { bankAccountNumber, mfsAccountNumber, cardNumberMask }: MiddlewareLinkAccountData): boolean {
  if ("bankAccountNumber" in account) return account.bankAccountNumber === bankAccountNumber;
  if ("mfsAccountNumber" in account) return account.mfsAccountNumber === mfsAccountNumber;
  const [, first = "", last] = /^(\d*).*?(\d+)$/.exec(cardNumberMask ?? "") ?? [];
  return last !== undefined && account.cardNumber.startsWith(first) && account.cardNumber.endsWith(last);
}

async function bodyOf({ gateway, ...account }: AccountToLink) {
  const msisdn = await SharedPrefsHelper.getMsisdn();
  const notAsked = "bankName" in account ? { bankCode: null, bankDistrict: null, bankBranchName: null } : {};
  const owner = { zpayUserCode: msisdn, zpayUserMsisdn: msisdn, zpayUserType: "CUSTOMER" };
  return { ...account, ...notAsked, ...owner, accountType: gateway?.keyword?.toLowerCase() ?? "", gatewayId: gateway?.id ?? 0 };
}
