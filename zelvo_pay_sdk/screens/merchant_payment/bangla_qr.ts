/** One element of a code: a tag, the length of its value, the value. */
interface Element<Value = string> {
  tag: string;
  length: number;
  value: Value;
}

const plain: Record<string, string> = {
  "00": "payloadFormatIndicator",
  "01": "pointOfInitiationMethod",
  "52": "merchantCategoryCode",
  "53": "transactionCurrency",
  "54": "transactionAmount",
  "55": "tipOrConvenienceIndicator",
  "56": "valueOfConvenienceFeeFixed",
  "57": "valueOfConvenienceFeePercentage",
  "58": "countryCode",
  "59": "merchantName",
  "60": "merchantCity",
  "63": "crc",
};
const additional: Record<string, string> = {
  "01": "billNumber",
  "02": "mobileNumber",
  "03": "storeLabel",
  "04": "loyaltyNumber",
  "05": "referenceLabel",
  "06": "customerLabel",
  "07": "terminalLabel",
  "08": "purposeTransaction",
  "09": "additionalConsumerDataRequest",
};
const translated: Record<string, string> = { "00": "languagePreference", "01": "merchantName", "02": "merchantCity" };

interface MerchantAccount {
  globallyUniqueIdentifier: Element | null;
  paymentNetworkSpecific: Element[];
}

/** The elements of a merchant's code by name, as the payment service wants to have them back. */
interface Decoded {
  [name: string]: unknown;
  merchantAccountInformation: Record<string, Element<MerchantAccount>>;
  additionalDataFieldTemplate: Element<Record<string, Element | null>> | null;
}

/** "mPay" for a merchant with a wallet here, "bPay" for one of another institution. */
export type ServiceType = "mPay" | "bPay";

/** What a merchant's QR code asks for. */
export interface BanglaQrCode {
  serviceType: ServiceType;
  merchantName: string;
  merchantCity: string;
  /** "" leaves it to the customer. */
  amount: string;
  /** Of the wallet. For "mPay" alone. */
  mobileNumber: string;
  /** At the other institution. For "bPay" alone. */
  merchantId: string;
  merchantCategoryCode: string;
  pointOfInitiationMethod: string;
  transactionCurrency: string;
  loyaltyNumber: string;
  referenceLabel: string;
  terminalLabel: string;
  purposeTransaction: string;
  /** All that the code says. */
  emvData: object;
}

/** Of the payment network in which merchants have a wallet here. */
const ownNetwork = "1006";
/** The taka's number in ISO 4217. */
const taka = "050";
const required = ["payloadFormatIndicator", "pointOfInitiationMethod", "merchantCategoryCode", "transactionCurrency", "countryCode", "merchantName", "merchantCity", "crc"];
/** A tip or fee on top isn't something that the payment can carry. */
const unsupported = ["tipOrConvenienceIndicator", "valueOfConvenienceFeeFixed", "valueOfConvenienceFeePercentage", "merchantInformationLanguageTemplate"];

/**
 * Reads the QR code of a merchant: an EMVCo merchant-presented code. Nothing for any other text, and for a code that
 * says too little to be paid or asks for another currency. The checksum isn't looked at: the scanner has corrected errors already.
 */
export function readBanglaQr(text: string): BanglaQrCode | undefined {
  const decoded = decode(text);
  const account = decoded?.merchantAccountInformation["26"]?.value.paymentNetworkSpecific;
  const more = decoded?.additionalDataFieldTemplate?.value;
  if (!decoded || !account || !more) return undefined;
  if (required.some((name) => !decoded[name]) || unsupported.some((name) => decoded[name])) return undefined;
  const valueOf = (name: string) => (decoded[name] as Element | null)?.value ?? "";
  if (valueOf("transactionCurrency") !== taka) return undefined;

  const isOwn = account.find(({ tag }) => tag === "02")?.value === ownNetwork;
  const mobileNumber = isOwn ? (more.mobileNumber?.value ?? "").replace(/^88/, "") : "";
  const merchantId = isOwn ? "" : (account[2]?.value ?? "");
  if (!mobileNumber && !merchantId) return undefined;
  return {
    serviceType: isOwn ? "mPay" : "bPay",
    merchantName: valueOf("merchantName"),
    merchantCity: valueOf("merchantCity"),
    amount: valueOf("transactionAmount"),
    mobileNumber,
    merchantId,
    merchantCategoryCode: valueOf("merchantCategoryCode"),
    pointOfInitiationMethod: valueOf("pointOfInitiationMethod"),
    transactionCurrency: valueOf("transactionCurrency"),
    loyaltyNumber: more.loyaltyNumber?.value ?? "",
    referenceLabel: more.referenceLabel?.value ?? "",
    terminalLabel: more.terminalLabel?.value ?? "",
    purposeTransaction: more.purposeTransaction?.value ?? "",
    emvData: { emvqr: decoded, error: null },
  };
}

function decode(text: string): Decoded | undefined {
  const elements = elementsOf(text);
  if (elements?.[0]?.tag !== "00") return undefined;
  const decoded: Decoded = {
    ...named([], plain),
    merchantAccountInformation: {},
    additionalDataFieldTemplate: null,
    postalCode: null,
    merchantInformationLanguageTemplate: null,
    rfuForEMVCo: [],
    unreservedTemplates: {},
  };
  for (const element of elements) {
    const { tag, value } = element;
    const number = Number(tag);
    const name = plain[tag];
    if (name) {
      decoded[name] = element;
      continue;
    }
    if (tag === "61") decoded.postalCode = value;
    else if (number >= 65 && number < 80) (decoded.rfuForEMVCo as Element[]).push(element);
    else {
      const parts = elementsOf(value);
      // The accounts 02 to 25 are plain texts of card networks.
      if (!parts && number >= 26) return undefined;
      if (tag === "62") decoded.additionalDataFieldTemplate = { ...element, value: named(parts!, additional) };
      else if (tag === "64") decoded.merchantInformationLanguageTemplate = { ...element, value: named(parts!, translated) };
      else if (number >= 80) (decoded.unreservedTemplates as Record<string, unknown>)[tag] = { ...element, value: accountOf(parts!) };
      else decoded.merchantAccountInformation[tag] = { ...element, value: accountOf(parts ?? []) };
    }
  }
  return decoded;
}

function accountOf(parts: Element[]): MerchantAccount {
  const [identifier = null] = parts.filter(({ tag }) => tag === "00");
  return { globallyUniqueIdentifier: identifier, paymentNetworkSpecific: parts.filter((part) => part !== identifier) };
}

function named(elements: Element[], names: Record<string, string>): Record<string, Element | null> {
  return Object.fromEntries(Object.entries(names).map(([tag, name]) => [name, elements.find((element) => element.tag === tag) ?? null]));
}

/** Nothing when the text isn't made of elements to its end. */
function elementsOf(text: string): Element[] | undefined {
  const elements: Element[] = [];
  for (let at = 0; at < text.length; ) {
    const head = /^(\d\d)(\d\d)$/.exec(text.slice(at, at + 4));
    if (!head) return undefined;
    const [, tag, size] = head as unknown as [string, string, string];
    const length = Number(size);
    const value = text.slice(at + 4, at + 4 + length);
    if (value.length < length) return undefined;
    elements.push({ tag, length, value });
    at += 4 + length;
  }
  return elements;
}
