/*
 * Keeps the accounts that customers link to their wallets, in two stores with their own routes:
 * the middleware's `accounts`, and the older gateway's `older` links and `cards`. An older link is
 * prepared by `begin`, stored when the customer agrees on the gateway's page, and confirmed
 * through `agreed`; the migrate route can then copy it into `accounts` as verified. Unlinking
 * differs too: a middleware account is only switched off, while older links and cards are removed
 * from their lists.
 */
import type { World } from "../world.ts";
import { done, gateway, middleware, openGateway, refused } from "./calls.ts";
import { type Gateway, sourceGateways } from "./features.ts";
import { openGatewayPage } from "./gateway_pages.ts";
import { Refused } from "./ledger.ts";
import { nusratsWallet, tanvirsWallet, type Wallet, wallets } from "./wallets.ts";

/** As the middleware keeps an account outside of the wallet. Only the fields of its kind are filled. */
export interface LinkedAccount {
  id: string;
  /** The wallet that it is linked to. */
  zpayUserMsisdn: string;
  /**
   * The catalogue's own object, not a copy: `link` compares it by identity to find duplicates.
   */
  gateway: Gateway;
  /**
   * False once unlinked. The record stays in the list, but the lookups here pass over it.
   */
  isActive: boolean;
  /** The gateway's own page has said yes. */
  isVerified: boolean;
  /** Its id at the older gateway, when it was linked there. */
  zpayId: string | null;
  bankAccountNumber?: string;
  bankAccountHolderName?: string;
  mfsAccountNumber?: string;
  mfsAccountName?: string;
  cardNumberMask?: string;
  cardHolderName?: string;
}

/** As the older gateway keeps a bank account or a mobile wallet, once its owner has agreed on the gateway's page. */
interface OlderLink {
  /**
   * A number here, but text in the `zpayId` of the middleware's account and in the result paths,
   * so comparisons have to convert it.
   */
  id: number;
  msisdn: string;
  kind: "bank" | "mfs";
  account_no: string;
  keyword: string;
}

/**
 * Cards are stored at once by create-card, with no gateway page and no step of agreeing.
 */
interface OlderCard {
  id: string;
  msisdn: string;
  card_type: string;
  cardHolderName: string;
  cardNumber: string;
  expiry: string;
}

/**
 * A gateway that stands under several sources is the same object in each row, so the first match
 * will do. Gives undefined when nothing fits.
 */
const gatewayOf = (fits: (gateway: Gateway) => boolean) => sourceGateways.map((way) => way.featureGateway).find(fits);

/**
 * The state that a world begins with. Link 7001 and account "901" are the same bank account seen
 * from both stores, tied by `zpayId`, so keep their numbers in step. Account "904" is the one that
 * begins unverified.
 */
export const linkedAccounts = (_world: World) => {
  const older: OlderLink[] = [
    { id: 7001, msisdn: nusratsWallet.msisdn, kind: "bank", account_no: "1301000456712", keyword: "mtb" },
  ];
  const link = (id: string, owner: Wallet, keyword: string, more: Partial<LinkedAccount>): LinkedAccount => {
    // The `!` holds as long as the keywords used below, "MTB", "VISA" and "BKASH", are in the
    // catalogue.
    const gateway = gatewayOf((one) => one.keyword === keyword)!;
    return { id, zpayUserMsisdn: owner.msisdn, gateway, isActive: true, isVerified: true, zpayId: null, ...more };
  };
  const holder = `${nusratsWallet.firstName} ${nusratsWallet.lastName}`;
  const accounts = [
    link("901", nusratsWallet, "MTB", { zpayId: "7001", bankAccountNumber: "1301000456712", bankAccountHolderName: holder }),
    link("903", nusratsWallet, "VISA", { cardNumberMask: "411111******1111", cardHolderName: holder }),
    link("904", nusratsWallet, "BKASH", { isVerified: false, mfsAccountNumber: "01811000222", mfsAccountName: "Mother" }),
    link("905", tanvirsWallet, "VISA", { cardNumberMask: "411111******4242", cardHolderName: "Tanvir Ahmed" }),
  ];
  return { accounts, older, cards: [] as OlderCard[] };
};

/**
 * Keeps the first six and last four digits: "4111111111111111" becomes "411111******1111". The
 * stars are six whatever the length.
 */
const mask = (number: string) => `${number.slice(0, 6)}******${number.slice(-4)}`;

/** Links an account as the app describes it, once. */
function link(world: World, body: Record<string, any>, more: Partial<LinkedAccount> = {}) {
  const { accounts } = world.part(linkedAccounts);
  const { zpayUserMsisdn, bankAccountNumber, bankAccountHolderName, mfsAccountNumber, mfsAccountName, cardNumber, cardHolderName } = body;
  const gateway = gatewayOf(({ id }) => id === body.gatewayId);
  // The first kind that the body names wins: bank, then mobile wallet, then card. A card is masked
  // here because the stored accounts it is compared with hold the mask.
  const number = bankAccountNumber ?? mfsAccountNumber ?? (cardNumber && mask(cardNumber));
  if (!gateway || !number || !world.part(wallets).find(zpayUserMsisdn)) return refused("This account can’t be linked.");
  // The verified state is part of the comparison, so an unverified link doesn't keep the migrate
  // route from adding the verified one. Inactive records don't count, so an account can be linked
  // again after it was unlinked.
  const isThere = accounts.some(
    (one) =>
      one.isActive &&
      one.zpayUserMsisdn === zpayUserMsisdn &&
      one.gateway === gateway &&
      one.isVerified === (more.isVerified ?? false) &&
      [one.bankAccountNumber, one.mfsAccountNumber, one.cardNumberMask].includes(number),
  );
  if (isThere) return refused("This account is already linked.");
  const owned = { id: String(world.newId()), zpayUserMsisdn, gateway, isActive: true, isVerified: false, zpayId: null };
  const bank = { bankAccountNumber, bankAccountHolderName };
  const card = cardNumber && { cardNumberMask: mask(cardNumber), cardHolderName };
  // `more` comes last so that the migrate route's `isVerified` and `zpayId` replace the defaults
  // in `owned`. Without a card number `card` is empty, and spreading it adds no fields.
  const account: LinkedAccount = { ...owned, ...bank, mfsAccountNumber, mfsAccountName, ...card, ...more };
  accounts.push(account);
  return done({ data: account });
}

/** Begins a link at the older gateway, and gives the page on which the customer agrees to it. */
function begin(world: World, order: Omit<OlderLink, "id">) {
  const { older } = world.part(linkedAccounts);
  const isThere = older.some(({ msisdn, kind, account_no }) => msisdn === order.msisdn && kind === order.kind && account_no === order.account_no);
  if (isThere) throw new Refused(101, "This account is already linked.");
  // The id is needed before the customer has answered, because both result paths carry it. The
  // link itself enters `older` only through `agree`; after a no, `agreed` finds nothing under that
  // id and refuses.
  const made: OlderLink = { ...order, id: world.newId() };
  const result = `${order.kind === "bank" ? "bankinapi" : "mfsinapi"}/link-account/done?linkId=${made.id}`;
  const name = order.kind === "bank" ? "MTB Bank" : "Nagad";
  // `agree` returns the new length of the list, a number. The gateway page replaces `yes` only
  // with a text, so the customer is still led to the path given here.
  return { name, agree: () => older.push(made), yes: `${result}&status=yes`, no: `${result}&status=no` };
}

/**
 * Proves that the customer said yes, since a link is stored only then or at the start. `linkId`
 * has to be text, as it stands in the result path, and the link has to belong to the asking
 * wallet.
 */
function agreed(world: World, wallet: Wallet, linkId: unknown): OlderLink {
  const { older } = world.part(linkedAccounts);
  const made = older.find(({ id, msisdn }) => String(id) === linkId && msisdn === wallet.msisdn);
  if (!made) throw new Refused(101, "The account was not linked.");
  return made;
}

/**
 * Tells of a missing link in its reply, where `byId` and `agreed` throw. An account that was
 * migrated from the link stays in `accounts`, as the two stores aren't kept in step.
 */
function forget(world: World, kind: OlderLink["kind"], msisdn: string, linkId: unknown) {
  const { older } = world.part(linkedAccounts);
  const at = older.findIndex((one) => one.kind === kind && one.msisdn === msisdn && one.id === linkId);
  if (at < 0) return { issuccess: false, statusCode: 404, message: "This account isn’t linked." };
  older.splice(at, 1);
  return done({});
}

/**
 * An account that was switched off counts as missing, so unlinking twice ends in a refusal the
 * second time.
 */
const byId = (world: World, id: string | undefined) => {
  const account = world.part(linkedAccounts).accounts.find((one) => one.id === id && one.isActive);
  if (!account) throw new Refused(404, "This account isn’t linked.");
  return account;
};

const mfsPictures: Record<string, string> = { nagadtn: "/pictures/gateway_nagad.svg" };

export const routes = [
  middleware("GET", "lnkaccapi/v1/linked-account", ({ world, query }) => {
    // `gatewayId` has to be given, or nothing matches. `isVerified` may be left out to get both
    // states; otherwise it is compared as the text "true" or "false".
    const fits = ({ zpayUserMsisdn, gateway, isVerified, isActive }: LinkedAccount) =>
      isActive &&
      zpayUserMsisdn === query.zpayUserMsisdn &&
      String(gateway.id) === query.gatewayId &&
      (query.isVerified === undefined || String(isVerified) === query.isVerified);
    return done({ data: world.part(linkedAccounts).accounts.filter(fits) });
  }),
  middleware("POST", "lnkaccapi/v1/linked-account", ({ world, body }) => link(world, body)),
  middleware("POST", "lnkaccapi/v1/linked-account/migrate/:legacyId", ({ world, params, body }) => {
    // A bank account is known by its number, a mobile wallet by its id.
    const fits = ({ id, msisdn, account_no }: OlderLink) =>
      msisdn === body.zpayUserMsisdn && [String(id), account_no].includes(params.legacyId!);
    // New links are added at the end, so the latest one wins if several fit.
    const older = world.part(linkedAccounts).older.findLast(fits);
    if (!older) return refused("This account isn’t linked yet.");
    return link(world, body, { isVerified: true, zpayId: String(older.id) });
  }),
  middleware("PUT", "lnkaccapi/v1/linked-account/:id", ({ world, params, body }) => {
    const account = byId(world, params.id);
    account.mfsAccountName = body.mfsAccountName;
    return done({ data: account });
  }),
  middleware("PUT", "lnkaccapi/v1/linked-account/:id/unlink", ({ world, params }) => {
    byId(world, params.id).isActive = false;
    return done({});
  }),
  middleware("DELETE", "lnkaccapi/v1/linked-account/:id", ({ world, params }) => {
    byId(world, params.id).isActive = false;
    return done({});
  }),

  openGateway("POST", "bankinapi/link-account/create-link", (request) => {
    const { accountNumber: account_no, msisdn, keyword, nid1, dob } = request.body;
    const owner = request.world.part(wallets).find(msisdn);
    // The wallet keeps the birthday year first and the request has the day first: "1990-05-17" is
    // turned into "17-05-1990" before the two are compared. An unknown number leaves this
    // undefined and is refused with the same message as wrong data.
    const birthday = owner?.birthday.split("-").reverse().join("-");
    if (!owner || owner.idNumber !== nid1 || birthday !== dob) throw new Refused(101, "The bank knows this account by another name.");
    return done({ payload: openGatewayPage(request, begin(request.world, { kind: "bank", msisdn, account_no, keyword })) });
  }),
  gateway("POST", "bankinapi/link-account/verify-link", (wallet, { world, body }) => {
    // Called for its refusal alone; the link that it returns isn't needed in this reply.
    agreed(world, wallet, body.linkId);
    return done({ payload: { ResponseCode: 100 } });
  }),
  openGateway("POST", "bankinapi/link-account/delete-link", ({ world, body }) => forget(world, "bank", body.msisdn, body.id)),

  gateway("GET", "mfsinapi/active-mfs", () =>
    done({ payload: [{ id: 1, name: "Nagad", keyword: "NAGADTN", icon_url: mfsPictures.nagadtn, status: 1 }] }),
  ),
  gateway("GET", "mfsinapi/link-account/link-list", (wallet, { world }) => {
    const mine = world.part(linkedAccounts).older.filter(({ kind, msisdn }) => kind === "mfs" && msisdn === wallet.msisdn);
    // The picture is looked up by the lower-case keyword, and is undefined for one that
    // `mfsPictures` doesn't hold.
    return done({ payload: mine.map((one) => ({ ...one, id: String(one.id), icon_url: mfsPictures[one.keyword] })) });
  }),
  gateway("POST", "mfsinapi/link-account/create-link", ({ msisdn }, request) => {
    // The account number is the wallet's own without its country code: "8801911223344" gives
    // "01911223344". The keyword is put in lower case to match the keys of `mfsPictures`, so
    // "NAGADTN" finds "nagadtn".
    const order = { kind: "mfs", msisdn, account_no: msisdn.slice(2), keyword: String(request.body.keyword).toLowerCase() } as const;
    return done({ payload: openGatewayPage(request, begin(request.world, order)) });
  }),
  gateway("POST", "mfsinapi/link-account/verify-link", (wallet, { world, body }) => {
    const { id, account_no } = agreed(world, wallet, body.linkId);
    return done({ payload: { Keyword: body.Keyword, customer_id: String(id), account_no } });
  }),
  gateway("POST", "mfsinapi/link-account/delete-link", (wallet, { world, body }) => forget(world, "mfs", wallet.msisdn, body.id)),

  gateway("POST", "cardpi/card-details/card-list", (wallet, { world }) => {
    const mine = world.part(linkedAccounts).cards.filter(({ msisdn }) => msisdn === wallet.msisdn);
    return done({ payload: mine });
  }),
  gateway("POST", "cardpi/card-details/create-card", ({ msisdn }, { world, body }) => {
    const { cards } = world.part(linkedAccounts);
    const { card_type, cardHolderName, expiry } = body;
    const cardNumber = String(body.cardNumber);
    // Duplicates are looked for within one wallet, so two wallets can hold the same card.
    if (cards.some((card) => card.msisdn === msisdn && card.cardNumber === cardNumber)) throw new Refused(101, "This card is already linked.");
    cards.push({ id: String(world.newId()), msisdn, card_type, cardHolderName, cardNumber, expiry });
    return done({ payload: "" });
  }),
  gateway("POST", "cardpi/card-details/update-card", ({ msisdn }, { world, body }) => {
    // The owner is matched along with the id, so another wallet's card is answered as if it didn't
    // exist.
    const card = world.part(linkedAccounts).cards.find((one) => one.id === String(body.id) && one.msisdn === msisdn);
    if (!card) throw new Refused(404, "This card isn’t linked.");
    const { card_type, cardHolderName, expiry } = body;
    // The card number isn't among the fields that change; another number means a new card.
    Object.assign(card, { card_type, cardHolderName, expiry });
    return done({ payload: "" });
  }),
  gateway("POST", "cardpi/card-details/delete-card", ({ msisdn }, { world, body }) => {
    const { cards } = world.part(linkedAccounts);
    const at = cards.findIndex((one) => one.id === body.id && one.msisdn === msisdn);
    if (at < 0) throw new Refused(404, "This card isn’t linked.");
    cards.splice(at, 1);
    return done({ payload: "" });
  }),
];

/** The wallet that a linked account belongs to, and the account. */
export const linkedAccountOf = (world: World, id: unknown) => byId(world, String(id));
