import { soon } from "toolkit/ask_again.ts";
import { FeatureManagerRepository, type FeatureGateway } from "../core/feature_manager/feature_manager_repository.ts";
import { LinkAccountRepository } from "../screens/linked_accounts/link_account_repository.ts";
import { leavingIds, type OlderRecord } from "./account_removal.ts";
import {
  isShownBy,
  type MiddlewareLinkAccountData,
  MiddlewareLinkAccountRepository,
  type MiddlewareLinkUrlType,
} from "./linked_account_repository.ts";

// Two services keep the customer's banks, cards and mobile wallets, and each knows some that the other doesn't:
//
// - The middleware has what the screens offer to pay from or to.
// - The older gateway has asked the owners of banks and mobile wallets, and moves their money. The middleware knows these by
//   `zpayId`, their id there. It also keeps a list of cards.
//
// For the customer it is one account: linking brings it to both, and `account_removal.ts` has both let go of it.

/** As a list shows it. */
export interface KnownAccount extends MiddlewareLinkAccountData {
  gatewayId: string;
  /** It may be there twice, such as a bank account to send money to that money comes from, too. */
  ids: readonly string[];
}

/** What is linked at a gateway, each account once. An error holds the service's words for why it can't be read. */
export async function accountsAt(gatewayId: string, type: MiddlewareLinkUrlType): Promise<KnownAccount[] | Error | undefined> {
  const reply = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, gatewayId);
  if (!reply.ok) return undefined;
  if (!reply.data.issuccess) return new Error(reply.data.message);
  const leaving = await leavingIds();
  const there = (reply.data.data ?? []).filter(({ id = "" }) => !leaving.includes(id));
  const alike = (account: MiddlewareLinkAccountData) =>
    there.filter((one) => one === account || (numberOf(one) && numberOf(one) === numberOf(account)));
  // The newest record: a card may have been renewed.
  const shown = there.filter((one) => one === (alike(one).findLast(({ zpayId }) => zpayId) ?? alike(one).at(-1)));
  return shown.map((one) => ({ ...one, gatewayId, ids: alike(one).flatMap(({ id }) => id ?? []) }));
}

const numberOf = ({ bankAccountNumber, mfsAccountNumber, cardNumberMask }: MiddlewareLinkAccountData) =>
  bankAccountNumber || mfsAccountNumber || cardNumberMask;

/** What money can come from: these gateways must have asked its owner on a page of their own. */
export const sourceType = (keyword = ""): MiddlewareLinkUrlType => (["MTB", "NAGAD"].includes(keyword) ? "ISVERIFIED" : "ALL");

/** The gateways whose keyword fits. Nothing when they can't be read. */
export async function gatewaysWith(fits: (keyword: string) => boolean): Promise<FeatureGateway[] | undefined> {
  return (await FeatureManagerRepository.getZelvoPayAllFeatureGatewayList())?.filter(({ keyword }) => fits(keyword ?? ""));
}

/** All that money can come from at some gateways. Nothing when any of them can't be read. */
export async function sourcesAt(gateways: readonly FeatureGateway[]): Promise<KnownAccount[] | undefined> {
  const lists = await Promise.all(gateways.map(({ id, keyword }) => accountsAt(String(id), sourceType(keyword))));
  const read = lists.filter((list) => Array.isArray(list));
  return read.length === lists.length ? read.flat() : undefined;
}

const asksOwner: Record<string, OlderRecord["kind"]> = { MTB: "bank", NAGAD: "mfs" };

/** Where the older gateway keeps it, if it does. */
export async function olderRecordOf({ isActive, zpayId, gateway, cardNumberMask }: KnownAccount): Promise<OlderRecord | undefined> {
  const kind = asksOwner[gateway?.keyword?.toUpperCase() ?? ""];
  if (kind && isActive && zpayId) return { kind, id: zpayId };
  const cards = cardNumberMask && (await soon(LinkAccountRepository.getCardList()));
  const card = cards && cards.find(({ cardNumber }) => isShownBy(cardNumberMask, cardNumber));
  return card && card.id ? { kind: "card", id: card.id } : undefined;
}
