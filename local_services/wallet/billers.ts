/** Who sends bills to customers, by what the bill is for. Each asks for fields of its own. */

const field = (fieldLabel: string, fieldName: string, fieldType: string, more: object = {}) => ({
  fieldLabel,
  fieldName,
  fieldType,
  placeholder: `Enter ${fieldLabel.toLowerCase()}`,
  isRequired: true,
  isReadOnly: false,
  ...more,
});
/**
 * The field name matters beyond the form: askForBill takes the customer's number from bllr_accno,
 * meter_no, bll_no, meterNo or billNo. Under another name the number would be lost and the bill
 * refused with 404. The least length of 5 matches its check for five digits or more.
 */
const account = field("Account Number", "bllr_accno", "number", { minLength: 5, maxLength: 16 });
const meter = field("Meter Number", "meter_no", "number", { minLength: 5, maxLength: 16 });
const month = field("Bill Year-Month", "bll_period", "date", { isReadOnly: true, placeholder: "Choose a month" });
/**
 * An amount makes askForBill open a new bill at each call. Billers without this field get one
 * lasting bill for each number and month.
 */
const amount = field("Amount (Taka)", "amount", "number", { maxLength: 5 });
const mobile = field("Mobile Number", "bill_mobno", "phone", { minLength: 11, maxLength: 11 });

/**
 * The id also ends the biller's wallet number, so 301 gives b301 and 8801900000301. Three digits
 * keep that number at its full length of 13.
 */
const biller = (id: number, nameEn: string, keyword: string, icon: string, description: string, inputFields: object[]) => ({
  id,
  nameEn,
  keyword,
  icon: `/pictures/gateway_${icon}.svg`,
  description,
  billerId: `b${id}`,
  integrationWalletMsisdn: `8801900000${id}`,
  status: "active",
  inputFields,
});

/**
 * Keywords steer what happens to a bill: those with BREB_ or BPDB_ in front are listed in the
 * middleware's history, and those ending in PREPAID are answered with tokens for the meter.
 */
export const billers = {
  electricity: [
    biller(301, "Palli Bidyut (Prepaid)", "BREB_PREPAID", "rural", "Rural Electrification Board", [
      { ...meter, fieldName: "meterNo" },
      amount,
    ]),
    biller(302, "Palli Bidyut (Postpaid)", "BREB_POSTPAID", "rural", "Rural Electrification Board", [{ ...account, fieldName: "billNo" }, month]),
    biller(303, "BPDB (Prepaid)", "BPDB_PREPAID", "power", "Power Development Board", [{ ...meter, fieldName: "meterNo" }, amount]),
    biller(304, "DESCO (Prepaid)", "DESCO_PREPAID", "city_power", "Dhaka Electric Supply Company", [meter, mobile, amount]),
    biller(305, "DPDC (Postpaid)", "DPDC_POSTPAID", "city_power", "Dhaka Power Distribution Company", [account, month]),
  ],
  water: [
    biller(311, "Dhaka WASA", "DHAKA_WASA", "water", "Dhaka Water Supply and Sewerage Authority", [
      field("Bill Number", "bll_no", "number", { minLength: 5, maxLength: 16 }),
    ]),
    biller(312, "Khulna WASA", "KHULNA_WASA", "water", "Khulna Water Supply and Sewerage Authority", [
      account,
      field("Bill Type", "bll_typ", "text", { isReadOnly: true, placeholder: "Choose a type" }),
    ]),
  ],
  gas: [
    biller(321, "Jalalabad Gas", "JALALABAD_GAS", "gas", "Transmission and Distribution System", [account, mobile]),
    biller(322, "Bakhrabad Gas", "BAKHRABAD_GAS", "gas", "Distribution Company", [account, mobile]),
  ],
  government: [
    biller(331, "Land Tax", "LAND_TAX", "government", "Ministry of Land", [account]),
    biller(332, "BTCL Domain", "BTCL_DOMAIN", "government", "Telecommunications Company", [account]),
  ],
  cards: [biller(341, "Visa Credit Card", "VISA", "visa", "Bill of a credit card", [])],
};

/**
 * billerOf takes the first biller with a keyword, so a keyword must not occur twice, not even in
 * different groups.
 */
export const allBillers = Object.values(billers).flat();
