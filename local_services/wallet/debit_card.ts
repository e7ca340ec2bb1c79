/*
 * Plays the card service and the bank behind it, from the yearly fee to the finished card. A
 * customer pays the fee, applies with its id, asks for a code and confirms it, and each step
 * checks what the one before has left in debitCards. From then on no timer runs: the progress is
 * worked out from the world's clock whenever somebody looks. Purchases with a card are not kept
 * here but read from the wallet ledger.
 */
import { randomInt } from "node:crypto";
import { localTime } from "../dhaka.ts";
import { sendCode } from "../seed/codes.ts";
import { mistaken, steering } from "../steering.ts";
import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { type Move, Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, nusratsWallet, tanvirsWallet, type Wallet, wallets } from "./wallets.ts";

/** The wallet that yearly fees go to. The build's settings hold the same number. */
const cardFees = "8801900000200";

const option = (value: string, label: string) => ({ value, label });
/**
 * These pairs go out with the card's settings, and faultOf wants each document back with the same
 * name and number.
 */
const documentTypes = {
  "NID Front": 1,
  "NID Rear": 2,
  "Customer Photo": 3,
  "Customer Signature": 4,
  "Nominee NID Front": 5,
  "Nominee NID Rear": 12,
  "Nominee Photo": 14,
};
/**
 * The value is what an application names as cardColorCode, and it is part of the picture's path:
 * "Magenta" leads to /pictures/card_magenta_front.svg. A new color needs a front picture of that
 * name; the back is shared.
 */
const colors = ["Midnight", "Magenta"].map((label) => {
  const value = label.toLowerCase();
  return { label, value, colorCode: "", imageFront: `/pictures/card_${value}_front.svg`, imageBack: `/pictures/card_back.svg` };
});

/**
 * Several lists below number their options by position: religions from "1", occupations from "10".
 * A new entry belongs at the end, or the values after it shift.
 */
const zelvoCard = {
  id: "card-1",
  partnerId: "mtb",
  issuerBank: "MTB",
  initialCardCharge: 0,
  annualCharge: 500,
  renewalCharge: 500,
  validityInMonths: 60,
  cardType: [option("1", "Debit")],
  cardCategory: [option("P", "Physical")],
  cardProduct: [option("MC", "Mastercard Debit")],
  cardColor: colors,
  religion: ["Islam", "Hinduism", "Buddhism", "Christianity", "Other"].map((label, at) => option(String(at + 1), label)),
  occupation: ["Service", "Business", "Teacher", "Doctor", "Engineer", "Homemaker", "Student"].map((label, at) => option(String(at + 10), label)),
  currency: "BDT",
  status: "active",
  isDefault: true,
  preferredBranch: "Gulshan",
  additionalConfig: {
    nomineeRelationship: ["Father", "Mother", "Spouse", "Brother", "Sister", "Child"].map((label, at) => option(String(at + 1), label)),
    cardTypes: Object.entries(documentTypes).map(([label, value]) => ({ label, value })),
  },
};
/**
 * Shares the colors and lists of the other card. Only what is named here differs, above all the id
 * by which an application chooses.
 */
const virtualCard = { ...zelvoCard, id: "card-2", annualCharge: 100, cardCategory: [option("V", "Virtual")], isDefault: false };

/** The way of an application that the bank likes: its own status, and that of the card. */
const stations = [
  ["bank_received"],
  ["bank_approved", "created"],
  ["bank_approved", "embossing"],
  ["bank_approved", "declared"],
  ["bank_approved", "active"],
] as const;
/**
 * With five stations, an application goes from the bank's receipt to an active card in four steps,
 * or 240 seconds.
 */
const secondsAtStation = 60;
/** Taka a month. The bank refuses those who have less. */
const leastIncome = 10_000;

/**
 * A wallet has one at most, as they are kept by wallet number. A new attempt after a refusal takes
 * the place of the old one.
 */
interface Application {
  wallet: Wallet;
  /**
   * As the app sent it, with an id and a userId added. The addresses in it are JSON text until
   * show reads them.
   */
  userInfo: Record<string, any>;
  nomineeInfo: Record<string, any>;
  userDocInfo: Record<string, any>[];
  createdAt: string;
  /** What counts until the code has been confirmed, and after a refusal. */
  status: "submitted" | "otp_generated" | "bank_rejected" | "with the bank";
  remarks: string | null;
  /** When the bank got it. */
  receivedAt: number;
  /**
   * There only between asking for a code and confirming it.
   */
  code?: { digits: string; reference: string };
}

const debitCards = (world: World) => {
  const applications = new Map<string, Application>();
  // One customer starts with a finished card. With receivedAt at 0 so much time has passed that
  // stationOf stops at the last station, "active".
  applications.set(tanvirsWallet.msisdn, {
    wallet: tanvirsWallet,
    userInfo: { nameOnCard: "Tanvir Ahmed", cardInfoId: zelvoCard.id, cardColorCode: "magenta" },
    nomineeInfo: {},
    userDocInfo: [],
    createdAt: localTime(new Date(world.now().getTime() - 40 * 86_400_000)),
    status: "with the bank",
    remarks: null,
    receivedAt: 0,
  });
  return {
    applications,
    /** Paid fees by their id. Each serves one application. */
    fees: new Map<string, { wallet: string; isUsed: boolean }>(),
  };
};

/** The station that an application has reached by itself. */
function stationOf(world: World, { receivedAt }: Application) {
  // After 150 seconds two whole stations have passed, which makes "declared". The line below holds
  // it at the last one for all time after.
  const passed = Math.floor((world.now().getTime() - receivedAt) / 1000 / secondsAtStation);
  return Math.min(passed, stations.length - 1);
}

function show(world: World, application: Application) {
  const { wallet, userInfo, nomineeInfo, userDocInfo, createdAt, status, remarks } = application;
  // Before the bank has it, and after a refusal, the status stands for itself and cardStatus stays
  // undefined. The first station has no card either, so cardDetails is empty in all these cases.
  const [bankStatus, cardStatus] = status === "with the bank" ? stations[stationOf(world, application)]! : [status];
  const color = colors.find(({ value }) => value === userInfo.cardColorCode);
  const last = wallet.msisdn.slice(-4);
  const card = {
    id: `C${last}`,
    cardImageFront: color?.imageFront,
    cardImageBack: color?.imageBack,
    cardNumber: `5214 •••• •••• ${last}`,
    cardHolderName: String(userInfo.nameOnCard).toUpperCase(),
    expiryDate: "12/30",
    cardStatus,
  };
  // Addresses arrive as JSON text and leave as objects. One that was never given becomes null.
  const readable = (address: unknown) => (typeof address === "string" ? JSON.parse(address) : null);
  const addresses = {
    presentAddress: readable(userInfo.presentAddress),
    permanentAddress: readable(userInfo.permanentAddress),
    otherAddress: readable(userInfo.otherAddress),
  };
  // The order of the spreads counts: the parsed addresses must come after userInfo to replace
  // their text.
  return {
    userInfo: { ...userInfo, ...addresses, applicationStatus: bankStatus, remarks, createdAt },
    nomineeInfo,
    userDocInfo,
    cardDetails: cardStatus ? [card] : [],
  };
}

/** What the card service finds wrong with an application. */
function faultOf({ userInfo, nomineeInfo, userDocInfo }: Record<string, any>): string | undefined {
  // Without userInfo no card is found and the next line returns, so the checks after it can rely
  // on userInfo.
  const card = [zelvoCard, virtualCard].find(({ id }) => id === userInfo?.cardInfoId);
  if (!card?.cardColor.some(({ value }) => value === userInfo.cardColorCode)) return "This card is not available.";
  const date = /^\d{4}-\d\d-\d\d$/;
  for (const key of ["name", "nameOnCard", "nationalId", "gender", "maritalStatus", "occupation", "religion", "fatherName", "motherName"]) {
    if (!userInfo[key]) return `${key} is missing.`;
  }
  for (const key of ["presentAddress", "permanentAddress", "otherAddress"]) {
    // An absent address is read as an empty object and so fails for want of its first line.
    if (!JSON.parse(userInfo[key] ?? "{}").AddressLine1) return `${key} is missing.`;
  }
  // A missing nominee fails here as well, because undefined doesn't match the pattern. The next
  // line may then use nomineeInfo without asking.
  if (!date.test(userInfo.dateOfBirth) || !date.test(nomineeInfo?.dateOfBirth)) return "A date of birth is missing.";
  // The nominee must be somebody else, told by the national ID.
  if (!nomineeInfo.fullName || nomineeInfo.nationalId === userInfo.nationalId) return "The nominee is missing.";
  // Each type must be there exactly once, with an address of its file. A document sent twice
  // therefore counts as missing, and so does everything when there is no list.
  const missing = Object.entries(documentTypes).find(
    ([name, type]) => userDocInfo?.filter((document: any) => document.docTypeName === name && document.docType === type && document.docUrl).length !== 1,
  );
  return missing && `${missing[0]} is missing.`;
}

function cardMoves(world: World, msisdn: string): Move[] {
  return world.part(wallets).ledger.movesOf(msisdn).filter(({ keyword }) => keyword === "CARD");
}

const onboarding = "zelvocardapi/v1/zelvo-card-onboarding";

export const routes = [
  middleware("GET", "zelvocardapi/v1/zelvo-card-infos", () => done({ data: [zelvoCard, virtualCard] })),

  middleware("POST", "subscrapi/v1/subscription-transaction", ({ world, body }) => {
    const { find, ledger } = world.part(wallets);
    const { source, pin, amount, startDate, endDate, paymentMethod, serviceName, purpose } = body;
    const payer = find(source);
    if (!payer || !checkPin(payer, pin)) throw new Refused(102, "Your PIN is wrong.");
    const moment = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
    if (!moment.test(startDate) || !moment.test(endDate) || paymentMethod !== "zPayWallet") return refused("This subscription is not possible.");
    const charge = chargeFor("SUBPT");
    // The amount already contains the charge: with a charge of 5, a fee of 500 moves 495 and 5,
    // and the customer pays 500 in all.
    const move = ledger.move({ from: source, to: cardFees, amount: amount - charge, charge, keyword: "SUBPT", reference: purpose });
    if (move.status === "failed") return refused("Your payment has failed.");
    const id = `S${move.id}`;
    // Remembers who paid, for the application that comes next. Only a fee noted here lets one
    // through.
    world.part(debitCards).fees.set(id, { wallet: source, isUsed: false });
    const sums = { amount, charge, zPayTransactionId: move.id, status: "active", isRevert: false };
    return done({ data: { id, sourceWallet: source, ...sums, startDate, endDate, paymentMethod, serviceName, purpose } });
  }),

  middleware("POST", onboarding, ({ world, body }) => {
    const { applications, fees } = world.part(debitCards);
    const { userInfo, nomineeInfo, userDocInfo } = body;
    const msisdn = userInfo?.zpayWalletNumber;
    const wallet = world.part(wallets).find(msisdn);
    const fault = wallet ? faultOf(body) : "No wallet has this number.";
    if (fault) return refused(fault);
    const earlier = applications.get(msisdn);
    // Only a refused application can be sent again, and it must carry the id that the earlier one
    // was given.
    if (earlier && (earlier.status !== "bank_rejected" || userInfo.id !== earlier.userInfo.id)) return refused("You have applied already.");
    const feeId = userInfo.subscriptionPaymentHistoryId;
    // Also by the wallet's id of the payment.
    const fee = fees.get(feeId) ?? fees.get(`S${feeId}`);
    // A used fee is good only for another attempt after a refusal, so nobody pays twice for one
    // card. An unknown fee has no wallet and fails the first comparison.
    if (fee?.wallet !== msisdn || (fee!.isUsed && !earlier)) return refused("The yearly fee has not been paid.");
    fee!.isUsed = true;
    // The customer keeps the userId over all attempts.
    const userId = earlier?.userInfo.userId ?? `U${world.newId()}`;
    // An id that the app sent along is kept, and a part without one gets a new one.
    const withId = (part: Record<string, unknown>) => ({ ...part, id: part.id ?? String(world.newId()), userId });
    // A new attempt starts from the beginning, with no code and no remarks, and has to be
    // confirmed again.
    applications.set(msisdn, {
      wallet: wallet!,
      userInfo: withId(userInfo),
      nomineeInfo: withId(nomineeInfo),
      userDocInfo: userDocInfo.map(withId),
      createdAt: localTime(world.now()),
      status: "submitted",
      remarks: null,
      receivedAt: 0,
    });
    return done({ data: { userInfo: { userId, requestId: String(world.newId()), bankReferenceId: null } } });
  }),

  middleware("POST", `${onboarding}/generate-otp`, ({ world, body }) => {
    const application = world.part(debitCards).applications.get(body.zpayWalletNumber);
    // A code can be asked for again, and the new one replaces the old. Once the bank has the
    // application this is refused, so it can't fall back to an earlier status.
    if (application?.status !== "submitted" && application?.status !== "otp_generated") return refused("No application waits for a code.");
    // The upper bound is exclusive, which gives 100000 to 999999: six digits and no leading zero.
    const code = { digits: String(randomInt(100_000, 1_000_000)), reference: `MTB${world.newId()}` };
    Object.assign(application, { status: "otp_generated", code });
    sendCode(world, `+${application.wallet.msisdn}`, code.digits);
    return done({ data: { ResponseCode: "100", ResponseMessage: "Successful", ReferenceNum: code.reference } });
  }),

  middleware("POST", `${onboarding}/verify-otp`, ({ world, body }) => {
    const application = world.part(debitCards).applications.get(body.zpayWalletNumber);
    // Without an application or an open code digits is undefined, and the next line refuses. Past
    // that line the application is sure to exist.
    const { digits, reference } = application?.code ?? {};
    if (!digits || body.otp !== digits || body.otpReferenceNum !== reference) return refused("The code is wrong.");
    const income = application!.userInfo.monthlyIncome;
    // An income of exactly 10000 is enough.
    const isEnough = income >= leastIncome;
    const remarks = isEnough ? null : `MTB Bank asks for a monthly income of ৳${leastIncome} or more.`;
    const status = isEnough ? "with the bank" : "bank_rejected";
    // Clearing the code makes it good for one use. receivedAt starts the way through the stations.
    Object.assign(application!, { status, remarks, receivedAt: world.now().getTime(), code: undefined });
    // The answer is the same when the bank refuses. The app learns of that only by asking for the
    // application.
    return done({ data: null });
  }),

  middleware("GET", `${onboarding}/:msisdn`, ({ world, params }) => {
    const application = world.part(debitCards).applications.get(params.msisdn!);
    return application ? done({ data: show(world, application) }) : refused("No application was found.", 404);
  }),

  middleware("GET", "zelvocardapi/v1/zelvo-card-transactions/zpayWalletNumber/:msisdn", ({ world, params, query }) => {
    // totalRecords counts all purchases, even those beyond the limit. Without a limit the list
    // itself is empty.
    const moves = cardMoves(world, params.msisdn!);
    const data = moves.slice(0, Number(query.limit)).map(({ id, amount, to, at, reference }) => ({
      id,
      amount,
      channel: reference,
      terminalFinName: to,
      createdAt: localTime(at),
    }));
    return done({ data: { totalRecords: moves.length, data } });
  }),

  middleware("GET", "zelvocardapi/v1/zelvo-card-transactions/:id", ({ world, params }) => {
    const move = world.part(wallets).ledger.byId(params.id!);
    // The ledger knows every kind of move by id, so others than card purchases are turned away as
    // unknown.
    if (move?.keyword !== "CARD") return refused("This transaction is unknown.", 404);
    const { id, amount, charge, to, from, at, reference, status } = move;
    const sums = { amount, transactionFee: charge, totalAmount: amount + charge };
    const place = { channel: reference, description: to, zpayWalletNumber: from, zpayTransactionId: id, retrievalRefNum: `R${id.slice(2)}` };
    return done({ data: { id, ...sums, ...place, status: status === "done" ? "success" : status, createdAt: localTime(at) } });
  }),

  // An application goes one station on, or comes back with the bank's words: {"refuse":"Your signature is unclear."}
  steering("card", { msisdn: "string", refuse: "string" }, ({ msisdn = nusratsWallet.msisdn, refuse }, { world }) => {
    const application = world.part(debitCards).applications.get(msisdn);
    if (!application) return mistaken("This wallet has no application.");
    // A refusal counts at any station and opens the way for another attempt. Otherwise the time of
    // receipt goes back by one station: 30 seconds after receipt become 90, which is station 1
    // instead of 0. An application that isn't with the bank stays as it is.
    if (refuse) Object.assign(application, { status: "bank_rejected", remarks: refuse });
    else if (application.status === "with the bank") application.receivedAt -= secondsAtStation * 1000;
    return show(world, application).userInfo;
  }),
];
