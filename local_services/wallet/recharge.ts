/*
 * Lists the mobile operators and pays a recharge out of a wallet. A request must pass the checks
 * of number, PIN and order before the ledger moves money. A wrong PIN and a failed move come back
 * as ordinary answers with a ResponseCode, while the other refusals are thrown.
 */
import { done, gateway } from "./calls.ts";
import { Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, faultOfPin, wallets } from "./wallets.ts";

const operator = (id: number, name: string, asset: string, is_postpaid_available = 1) => ({
  id,
  name,
  asset,
  is_published: 1,
  agent_commission: 0,
  is_prepaid_available: 1,
  is_postpaid_available,
});
const operators = [
  operator(1, "Grameenphone", "grameenphone"),
  operator(2, "Robi", "robi"),
  operator(3, "Banglalink", "banglalink"),
  operator(4, "Airtel", "airtel"),
  operator(5, "Teletalk", "teletalk"),
  operator(6, "Skitto", "skitto", 0),
];

export const routes = [
  gateway("GET", "tpupsapi/recharge/operator-list", () => done({ payload: operators })),
  gateway("POST", "ctpupsapi/recharge", (wallet, { world, body }) => {
    const { Msisdn, Pin, Amount, Items } = body;
    if (Msisdn !== wallet.msisdn) throw new Refused(403, "This isn’t your wallet.");
    // checkPin counts the try before faultOfPin reads the count, so the third wrong PIN already
    // gets the message about the locked wallet.
    if (!checkPin(wallet, Pin)) return done({ payload: { ResponseCode: 102, ResponseDescription: faultOfPin(wallet) } });
    const [item, ...more] = Items;
    // Ids are compared as text: "2" finds Robi, the number 2 finds nothing.
    const company = operators.find(({ id }) => String(id) === item?.vendor_id);
    if (more.length || item?.amount !== Amount || Amount < 20 || !company) throw new Refused(103, "This recharge is not possible.");
    const order = { from: wallet.msisdn, to: company.name, amount: Amount, charge: chargeFor("TPUP"), keyword: "TPUP" };
    const { id, status } = world.part(wallets).ledger.move({ ...order, reference: item.topup_mobile_no });
    // Only "failed" gives 101.
    const answer = status === "failed" ? { ResponseCode: 101, ResponseDescription: `${company.name} doesn’t answer.` } : { ResponseCode: 100 };
    return done({ payload: { TransactionId: id, ...answer } });
  }),
];
