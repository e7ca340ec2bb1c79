/*
 * Works out what paying by monthly instalments costs, both in general and for each bank. Every
 * figure is computed from one price and sent as formatted text, ready to show.
 */
import { route } from "../route.ts";

const least = 5000;
/**
 * Percent of the price by number of months. Each month count in the banks' lists needs an entry
 * here, or its plan comes out as NaN.
 */
const rates: Record<number, number> = { 3: 4, 6: 6, 9: 8, 12: 10, 18: 14 };
const banks: [name: string, asset: string, months: number[]][] = [
  ["Meghna Bank", "bank_meghna", [3, 6, 9, 12, 18]],
  ["Surma Bank", "bank_surma", [3, 6, 12]],
  ["Padma Bank", "bank_padma", [3, 6, 9, 12]],
  ["Jamuna Bank", "bank_jamuna", [6, 12, 18]],
  ["Karnaphuli Bank", "bank_karnaphuli", [3, 6]],
  ["Teesta Bank", "bank_teesta", [3, 6, 9]],
  ["Rupsha Bank", "bank_rupsha", [3, 6, 9, 12]],
];

/**
 * Groups digits the Indian way, so 100000 becomes "1,00,000.00".
 */
const money = (amount: number) => amount.toLocaleString("en-IN", { minimumFractionDigits: 2, maximumFractionDigits: 2 });

function plan(months: number, price: number) {
  // The rate applies once to the full price, not per year. For 10,000 over 6 months, 6% is 600;
  // with the fee of 50 the total is 10,650, or 1,775.00 a month.
  const interest = (price * rates[months]!) / 100;
  const fee = 50;
  const total = price + interest + fee;
  return {
    number_of_months: months,
    interest: `${rates[months]}%`,
    total_interest: money(interest),
    bank_transaction_fee: money(fee),
    amount: money(total / months),
    total_amount: money(total),
  };
}

export const routes = [
  route("GET", "/marketplace/v3/emi-info", ({ query }) => {
    // A missing, unreadable or zero amount counts as the minimum, and smaller ones are raised to
    // it, so 1200 is answered with plans for 5,000.
    const price = Math.max(Number(query.amount) || least, least);
    return {
      code: 200,
      message: "Successful",
      price: money(price),
      info: {
        emi: Object.keys(rates).map((months) => plan(Number(months), price)),
        banks: banks.map(([name, asset, months]) => ({
          name,
          logo: `/pictures/${asset}.svg`,
          asset,
          emi: months.map((count) => plan(count, price)),
        })),
        minimum_amount: money(least),
        static_info: {
          how_emi_works: [
            "Choose your bank and the number of months.",
            "Pay the bill with your credit card on the bank’s page.",
            "Your bank splits the amount into monthly instalments.",
          ],
          terms_and_conditions: [
            "For credit cards of the listed banks only.",
            "The bank may take up to seven working days to set up the instalments.",
            "Interest and fees are the bank’s; ask it for details.",
          ],
        },
      },
    };
  }),
];
