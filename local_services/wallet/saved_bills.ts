/*
 * Keeps a list of saved bills and lets callers read, extend, change and shorten it. The world
 * makes the list at its first use, and the handlers then change that same array in place, so a
 * change lasts as long as the world. Each request passes through one wrapper, which answers 401
 * unless hasModule accepts it.
 */
import { Answer, type Incoming, route } from "../route.ts";
import type { World } from "../world.ts";
import { allBillers } from "./billers.ts";
import { hasModule } from "./calls.ts";
import { nusratsWallet } from "./wallets.ts";

interface SavedBill {
  id: string;
  appName: string;
  billInfo: { billNumber: string; customerNo: string; name: string; lastPaidDate: string; hasReminder: boolean; info: Record<string, unknown> };
}

/**
 * The keyword must be one of allBillers, or taking the fields apart throws. It also yields two
 * fields: "DPDC_POSTPAID" becomes billerType "DPDC" and billType "POSTPAID".
 */
function savedBill(id: string, name: string, keyword: string, billNumber: string, lastPaidDate: string, info: object): SavedBill {
  const { nameEn: operatorName, icon: operatorIcon, description: operatorOrg, billerId: bllr_id } = allBillers.find((one) => one.keyword === keyword)!;
  const [billerType, billType] = keyword.split("_");
  const operator = { keyword, billerType, billType, operatorName, operatorIcon, operatorOrg, bllr_id, lng: "EN" };
  const owner = { billNumber, customerNo: nusratsWallet.msisdn };
  // The given info is spread last, so it wins over an operator field of the same name.
  return { id, appName: "zelvo_pay", billInfo: { ...owner, name, lastPaidDate, hasReminder: false, info: { ...operator, ...info } } };
}

/**
 * The world keeps the list under this very function, so callers must pass this one and not a copy.
 */
const savedBills = (world: World): SavedBill[] => [
  savedBill("s1", "Home", "DPDC_POSTPAID", "20418733", world.day(-24), { bllr_accno: "20418733" }),
  savedBill("s2", "Parents", "BREB_PREPAID", "700112345", world.day(-9), { meterNo: "700112345" }),
];

/** A call of the business product's service. It knows no customers: whoever names a bill may change it. */
const business = (method: string, path: string, handle: (request: Incoming, bills: SavedBill[]) => unknown) =>
  route(method, `/wallet/business/utilbillapi/v1/utility-bills${path}`, (request) =>
    hasModule(request) ? handle(request, request.world.part(savedBills)) : new Answer(401, { message: "Unauthorised" }),
  );

/**
 * Gives a new array of the same bill objects: changing one changes the saved bill, while the array
 * can be walked as bills shrinks.
 */
const named = ({ params }: Incoming, bills: SavedBill[]) => bills.filter(({ billInfo }) => billInfo.billNumber === params.number);
const missing = new Answer(404, { statusCode: 404, message: "This bill isn’t saved." });
const ok = (data: unknown) => ({ statusCode: 200, message: "Successful", lang: "en", data });

export const routes = [
  business("GET", "", ({ query }, bills) => ok(bills.filter(({ billInfo }) => billInfo.customerNo === query.customerNo))),
  business("POST", "", ({ world, body }, bills) => {
    if (!body.billInfo?.billNumber) return new Answer(400, { statusCode: 400, message: "The bill has no number." });
    // New ids continue from the world's counter, such as "s912001", far from the seeded "s1" and
    // "s2".
    bills.push({ id: `s${world.newId()}`, ...body });
    return new Answer(201, ok(bills.at(-1)));
  }),
  business("PATCH", "/:number", (request, bills) => {
    const found = named(request, bills);
    // Only the top fields are merged: { hasReminder: true } leaves the rest alone, but an info in
    // the body replaces the old one whole.
    for (const { billInfo } of found) Object.assign(billInfo, request.body);
    return found.length ? ok(found) : missing;
  }),
  business("DELETE", "/:number", (request, bills) => {
    const found = named(request, bills);
    // The index is looked up anew each time, because every removal shifts the bills behind it.
    for (const bill of found) bills.splice(bills.indexOf(bill), 1);
    return found.length ? ok(found) : missing;
  }),
];
