import { any, list, looseText, maybe, type Model, model, text, toNonNullInt } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { type BankCard, cardBrand, groupCardNumber } from "../../money/bank_card.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope, type ZPayApiResult } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

export const CardList = model({
  id: maybe(looseText),
  card_type: maybe(text),
  cardHolderName: maybe(text),
  cardNumber: maybe(looseText),
  expiry: maybe(text),
});
export type CardList = Model<typeof CardList>;

export const MfsRecentListPayload = model({ id: maybe(looseText), account_no: maybe(looseText), icon_url: maybe(text) });
export type MfsRecentListPayload = Model<typeof MfsRecentListPayload>;

/** A mobile wallet that can be linked. */
export const ActiveMfsListPayload = model({ name: maybe(text), icon_url: maybe(text), keyword: maybe(text) });
export type ActiveMfsListPayload = Model<typeof ActiveMfsListPayload>;

const Done = envelope("payload", any);

const brandNames: Record<string, string> = {
  master: "Master",
  visa: "Visa",
  verve: "Verve",
  amex: "AMEX",
  discover: "Discover",
  dinersclub: "Diners Club",
  jcb: "JCB",
};

/** As the older gateway writes a card's brand. */
const brandName = (number: string): string => brandNames[cardBrand(number)] ?? (number.length > 8 ? "Invalid" : "Others");

/** Cards and mobile wallets as the older gateway keeps them. Nothing instead of a list means that it can't be loaded. */
export class LinkAccountRepository {
  static async getCardList() {
    return listIn(await ZPayApiClient.post(ZPayUrlUtils.cardListUrl, await ofCustomer(), envelope("payload", list(CardList))));
  }

  static async createCard(card: BankCard) {
    const body = { ...(await bodyOf(card)), cvv: card.cvv };
    return ZPayApiClient.post(ZPayUrlUtils.createCardUrl, body, Done);
  }

  static async updateCardFromList(id: string, card: BankCard) {
    const body = { ...(await bodyOf(card)), cardNumber: groupCardNumber(card.number), id: Number(id) };
    return ZPayApiClient.post(ZPayUrlUtils.updateCardUrl, body, Done);
  }

  static deleteCardFromList(id: string) {
    return ZPayApiClient.post(ZPayUrlUtils.deleteCardUrl, { id }, Done);
  }

  static async deleteFromBankList(id: string) {
    return ZPayApiClient.post(ZPayUrlUtils.deleteBankUrl, { keyword: "mtb", ...(await ofCustomer()), id: toNonNullInt(id) }, Done);
  }

  static async getMfsRecentList() {
    return listIn(await ZPayApiClient.get(ZPayUrlUtils.mfsRecentListUrl, envelope("payload", list(MfsRecentListPayload))));
  }

  static async getActiveMfsList() {
    return listIn(await ZPayApiClient.get(ZPayUrlUtils.activeMfsUrl, envelope("payload", list(ActiveMfsListPayload))));
  }

  static deleteRecentMfs(id: string) {
    return ZPayApiClient.post(ZPayUrlUtils.mfsRecentDeleteUrl, { id: Number(id) }, Done);
  }
}

const listIn = <T>(reply: ZPayApiResult<{ issuccess?: boolean; payload?: T[] }>): T[] | undefined =>
  reply.ok && reply.data.issuccess ? (reply.data.payload ?? []) : undefined;

const ofCustomer = async () => ({ msisdn: await SharedPrefsHelper.getMsisdn() });

async function bodyOf({ number, holder, expiry }: BankCard) {
  const card = { cardNumber: number, cardHolderName: holder, expiry, currency: "050", bank_name: "" };
  return { ...card, ...(await ofCustomer()), card_type: brandName(number) };
}
