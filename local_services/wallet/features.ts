/*
 * Builds the wallet's catalogue as constant tables when the module loads, and serves it through
 * GET routes that change nothing. The tables form a tree: a feature has sources, and a source has
 * gateways. Gateway objects are shared, so one object such as `mtb` can stand under several
 * sources. `sourceGateways` flattens the tree into one row for each pair of source and gateway,
 * and a row's joined id leads to its payment details. The linked accounts find their gateways in
 * the same rows and compare them by identity.
 */
import { billers } from "./billers.ts";
import { done, middleware, refused } from "./calls.ts";

/** What the wallet's home offers. The first ones stand out. */
const features = (
  [
    ["5", "Send Money", "SEND_MONEY", "send_money", true],
    ["2", "Add Money", "ADD_MONEY", "add_money", true],
    ["3", "Mobile Recharge", "MOBILE_RECHARGE", "mobile_recharge", true],
    ["4", "Transfer Money", "TRANSFER_MONEY", "transfer_money", true],
    ["1", "Make Payment", "PAYMENT", "payment", false],
    ["7", "Pay Bill", "PAYBILL", "pay_bill", false],
    ["8", "Request Money", "REQUEST_MONEY", "request_money", false],
    ["9", "Linked Accounts", "LINKEDACC", "linked_accounts", false],
    ["10", "Zelvo Card", "ZPAY_CARD", "debit_card", false],
  ] as const
).map(([id, nameEn, keyword, icon, isCustomerFeatured], at) => ({
  id,
  nameEn,
  nameBn: nameEn,
  keyword,
  isCustomerActive: true,
  isCustomerFeatured,
  customerPosition: at + 1,
  customerWalletLogo: `/pictures/wallet_${icon}.svg`,
  status: "active",
}));

/**
 * The transfer flags are absent, not false, on a gateway that doesn't set them.
 */
export interface Gateway {
  id: number;
  nameEn: string;
  keyword: string;
  icon: string;
  status: string;
  instantTransferActive?: boolean;
  regularTransferActive?: boolean;
  inputFields?: object[];
}

/**
 * `more` is spread last and so beats the defaults: keyword "MASTER" alone would give
 * /pictures/gateway_master.svg, but the icon passed for Mastercard replaces it.
 */
function gateway(id: number, nameEn: string, keyword: string, more: Partial<Gateway> = {}): Gateway {
  return { id, nameEn, keyword, icon: `/pictures/gateway_${keyword.toLowerCase()}.svg`, status: "active", ...more };
}

const [instant, both] = [{ instantTransferActive: true }, { instantTransferActive: true, regularTransferActive: true }];
/**
 * An id is joined to the id of each source that lists the gateway: `mtb` becomes row "211" under
 * source "21" and "411" under source "41". Changing a number here changes those row ids too.
 */
const mtb = gateway(1, "MTB Bank", "MTB", both);
const mdb = gateway(2, "MDB Bank", "MDB", { regularTransferActive: true });
const city = gateway(3, "City Bank", "CITY", both);
const jamuna = gateway(4, "Jamuna Bank", "JAMUNA", { ...both, icon: "/pictures/gateway_jamuna.svg" });
const meghna = gateway(5, "Meghna Bank", "MEGHNA", { ...both, icon: "/pictures/gateway_meghna.svg" });
const visa = gateway(11, "VISA", "VISA", instant);
const mastercard = gateway(12, "Mastercard", "MASTER", { ...instant, icon: "/pictures/gateway_mastercard.svg" });
const amex = gateway(13, "American Express", "AMEX", instant);
const nagad = gateway(21, "Nagad", "NAGAD", instant);
const bkash = gateway(22, "bKash", "BKASH", instant);
const rocket = gateway(23, "Rocket", "ROCKET", instant);

/** The ways that money takes in and out, by feature. */
const sources = [
  source("21", "2", "Bank", "ব্যাংক", "BANK", "banks", [mtb, mdb]),
  source("22", "2", "Card", "কার্ড", "CARD", "cards", [visa, mastercard, amex]),
  source("23", "2", "Mobile Wallet", "মোবাইল ওয়ালেট", "MFS", "mobile_wallets", [nagad, bkash]),
  source("41", "4", "Bank", "ব্যাংক", "BANK_TRANSFER", "banks", [mtb, mdb, city, jamuna, meghna]),
  source("42", "4", "Mobile Wallet", "মোবাইল ওয়ালেট", "MFS_TRANSFER", "mobile_wallets", [bkash, nagad, rocket]),
  source("43", "4", "Card", "কার্ড", "CARD_TRANSFER", "cards", [visa]),
  source("51", "1", "Card", "কার্ড", "MAKE_PAYMENT_CARD", "cards", [visa, mastercard, amex]),
  source("52", "1", "Mobile Wallet", "মোবাইল ওয়ালেট", "MAKE_PAYMENT_MFS", "mobile_wallets", [nagad]),
  source("71", "7", "Electricity", "বিদ্যুৎ", "ELECTRICITY", "power", billers.electricity),
  source("72", "7", "Water", "পানি", "WATER", "water", billers.water),
  source("73", "7", "Gas", "গ্যাস", "GAS", "gas", billers.gas),
  source("74", "7", "Government", "সরকারি", "GOVERNMENT", "government", billers.government),
  source("75", "7", "Credit Card", "ক্রেডিট কার্ড", "CREDIT_CARD", "cards", billers.cards),
];

/**
 * Has to stay a function declaration: it is hoisted, so the `sources` table above can call it
 * while the module loads, where a `const` would throw. `shown` is the part that the feature-source
 * route sends; the gateways are kept beside it and go out through their own routes.
 * `isPassThrough` comes out true for feature "1", which is sources "51" and "52".
 */
function source(id: string, featureId: string, nameEn: string, nameBn: string, keyword: string, icon: string, gateways: Gateway[]) {
  const shown = { id, featureId, nameEn, nameBn, keyword, icon: `/pictures/gateway_${icon}.svg`, isPassThrough: featureId === "1" };
  return { shown, gateways };
}

/** A gateway as one feature uses it. Its id is what the details of its integration are asked by. */
export const sourceGateways = sources.flatMap(({ shown: { id: sourceId, featureId }, gateways }) =>
  gateways.map((featureGateway, at) => ({
    id: `${sourceId}${featureGateway.id}`,
    sourceId,
    featureId,
    featureGatewayId: String(featureGateway.id),
    linkedAccountEnabled: true,
    isCustomerActive: true,
    position: at + 1,
    status: "active",
    featureGateway,
  })),
);

/** By the feature that moves the money. */
const paymentKeywords: Record<string, string> = { "2": "ADDM", "7": "CCBP" };

/** Where the money of all gateways is settled. */
export const settlement = { zelvoPayMerchantNumber: "8801900000100", zelvoPayMerchantPin: "390166", clientToken: "local" };

/**
 * Ids are compared as strings, as they come from the query. The feature-source route needs its
 * `featureId`: without one, nothing equals undefined and the list is empty. The feature-gateways
 * route lists a shared gateway once, because the Set drops repeats of the same object.
 */
export const routes = [
  middleware("GET", "featapi/v1/features", () => done({ data: features })),
  middleware("GET", "featapi/v1/feature-source", ({ query }) =>
    done({ data: sources.map(({ shown }) => shown).filter(({ featureId }) => featureId === query.featureId) }),
  ),
  middleware("GET", "featapi/v1/source-gateway", ({ query }) => {
    // Here a missing or empty filter lets everything through: `sourceId` "21" alone gives rows
    // "211" and "212", and no filter at all gives the whole table.
    const fits = ({ sourceId, featureId }: (typeof sourceGateways)[number]) =>
      (!query.sourceId || sourceId === query.sourceId) && (!query.featureId || featureId === query.featureId);
    return done({ data: sourceGateways.filter(fits) });
  }),
  middleware("GET", "featapi/v1/feature-gateways", () =>
    done({ data: [...new Set(sources.flatMap(({ gateways }) => gateways))] }),
  ),
  middleware("GET", "featapi/v1/source-gateway/:id/destination-details", ({ params }) => {
    // Looks for the joined id, not the gateway's own: "2321" is source "23" with gateway 21, so
    // the keyword is "NAGAD" and, for feature "2", the payment keyword is "ADDM". Row "411"
    // belongs to feature "4", which has no entry, and falls back to "TNSM".
    const way = sourceGateways.find(({ id }) => id === params.id);
    if (!way) return refused("This service is not available now.", 404);
    const { keyword } = way.featureGateway;
    const data = { keyword, paymentKeyword: paymentKeywords[way.featureId] ?? "TNSM", ...settlement };
    return done({ data });
  }),
];
