/*
 * Checks which request PaymentRepository chooses for a payment or bill, and how replies and
 * failures reach the caller. Most of it runs against SentCalls, which records requests and gives
 * the answer that a test sets. The test of lost connections wraps the transport instead, because
 * it needs an exception rather than a reply. The last test empties a stored preference to show
 * that a missing customer stops a call before it is sent.
 */
import { expect, test } from "vitest";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { dataOf } from "../testing/data_of.ts";
import { SentCalls } from "../testing/sent_calls.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { PaymentRepository } from "./payment_repository.ts";
import type { Reply } from "./reply.ts";

const repository = new PaymentRepository();
const calls = new SentCalls();

// Each row holds a function, so that the request is made inside its test and not while the table
// is built. The rows for billClear differ in the number of jobs and the method, which together
// decide the address, the verb and where the job ids go.
test.each<[string, () => Promise<Reply<unknown>>, unknown[]]>([
  [
    "one job's bill is cleared online",
    () => repository.billClear({ jobIds: [11], method: "online" }),
    ["GET /v2/customers/5/jobs/11/bills/clear?remember_token=r1&payment_method=online"],
  ],
  [
    "a part of it is paid",
    () => repository.billClear({ jobIds: [11], method: "online", amount: 500 }),
    ["GET /v2/customers/5/jobs/11/bills/clear?remember_token=r1&payment_method=online&amount=500"],
  ],
  [
    "several are cleared online",
    () => repository.billClear({ jobIds: [11, 12], method: "online" }),
    ["POST /v2/customers/5/jobs/bills/clear-multiple", { remember_token: "r1", payment_method: "online", job_ids: [11, 12] }],
  ],
  [
    "several are cleared by the wallet",
    () => repository.billClear({ jobIds: [11, 12], method: "zelvo_pay" }),
    ["GET /v2/customers/5/jobs/bills/clear-multiple-with-zelvo/zelvoPay?remember_token=r1&payment_method=zelvo_pay&job_ids=11%2C12"],
  ],
  [
    "one is handed to the wallet",
    () => repository.billClearWithZelvoPay({ jobIds: [11] }),
    ["GET /v2/customers/5/jobs/11/bills/clear-with-zelvoPay?remember_token=r1"],
  ],
  [
    "methods are asked for without categories",
    () => repository.getPaymentMethods({ payableType: "voucher" }),
    ["GET /v2/payments?payable_type=voucher"],
  ],
])("%s", async (_, call, expected) => {
  expect(await call()).toMatchObject({ ok: true });
  // The extra brackets make this a list of one call, so a second request would fail the test.
  expect(calls.all).toEqual([expected]);
});

test("several jobs give one bill with the services of all", async () => {
  const job = { due: 500, services: [{ name: "Deep Clean" }], service_list: [{ id: 12 }] };
  // The reply puts the sums and the jobs' own bills side by side in one object, with the job ids
  // as keys. Job 102 has no services and must add nothing to the lists.
  calls.answer = () => ({ code: 200, message: "ok", bill: { due: 900, "101": job, "102": { due: 400 } } });
  const { bill } = dataOf(await repository.getBills({ jobIds: [101, 102] }));
  expect(calls.all).toEqual([["POST /v2/customers/5/jobs/bills/generate-all", { job: "[101,102]", remember_token: "r1" }]]);
  // The 900 is the reply's own sum, which the repository copies. The services come from job 101
  // alone.
  expect(bill).toMatchObject({ due: 900, services: [{ name: "Deep Clean" }], service_list: [{ id: 12 }] });
  expect(bill!.orders!["102"]!.due).toBe(400);
});

// Two job ids lead to the request for several jobs, which has a text for each case: "Failed to get
// bills" when the bill is missing, and "No data found" when a refusal has an empty message. A
// message that the service does give is passed on.
test.each([
  ["an incomplete reply", { code: 200, message: "ok" }, { kind: "unanswered", message: "Failed to get bills" }],
  ["a refusal", { code: 404, message: "No such job", bill: {} }, { kind: "refused", code: 404, message: "No such job" }],
  ["a refusal without a word", { code: 404, message: "", bill: {} }, { kind: "refused", code: 404, message: "No data found" }],
])("%s to several jobs is a failure", async (_, answer, failure) => {
  calls.answer = () => answer;
  expect(await repository.getBills({ jobIds: [101, 102] })).toMatchObject({ ok: false, ...failure });
});

// Only "offline" counts as unsent. After a lost connection or a timeout the service may already
// have acted on the purchase, so those are unanswered.
test.each([
  ["no connection", "offline", { kind: "unsent", message: "Check your internet connection" }],
  ["a lost connection", "socket", { kind: "unanswered", message: "Check your internet connection" }],
  ["silence", "timeout", { kind: "unanswered", message: "The service did not answer in time" }],
  ["an error of our own", undefined, { kind: "unanswered", message: "Something went wrong" }],
] as const)("%s is told apart from a refusal, in words for people", async (_, kind, failure) => {
  const unwrap = wrapTransport(() => async (request) => {
    // A row without a kind throws an ordinary error, whose text "secret detail" must not show up
    // in the message.
    throw kind ? new TransportFailure(kind, request) : new TypeError("secret detail");
  });
  expect(await repository.purchaseVoucher({ giftCardId: 3, method: "online" })).toMatchObject({ ok: false, ...failure });
  // Takes the failing transport off again, since the tests below need their answers to arrive.
  unwrap();
});

test("a transaction that comes as a number is a transaction", async () => {
  // The number 4711 has to come out as the text "4711", the form in which checkTransaction,
  // purchase and validate take a transaction id.
  calls.answer = () => ({ code: 200, message: "ok", payment: { transaction_id: 4711 } });
  const cleared = await repository.billClear({ jobIds: [11], method: "online" });
  expect(cleared).toMatchObject({ ok: true, data: { payment: { transaction_id: "4711" } } });
});

test("nothing is asked for a customer who isn't there", async () => {
  // An empty user_name is enough for the customer to count as absent. The refusal with code 401 is
  // made on the phone, as the empty list of sent calls shows.
  await SharedPreference.setValue("user_name", "");
  expect(await repository.getBills({ jobIds: [101] })).toMatchObject({ ok: false, kind: "refused", code: 401 });
  expect(calls.sent).toEqual([]);
});
