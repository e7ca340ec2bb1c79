import { type Outcome, outcomeAtGateway, pending, refused, saysFailed, unknown } from "../../money/outcome.ts";
import { MerchantPaymentRepository, type PaidTransaction, textOf, transactionIdOf } from "./merchant_payment_repository.ts";

/** What a linked account's payment goes by: it fills the wallet first, and goes on to the merchant by itself. */
interface RedirectIds {
  /** Of the merchant's payment. Missing when only the wallet has been filled. */
  payment?: string;
  addMoney: string;
}

/** The one address that ends a gateway's pages. */
export function readRedirect(address: string): RedirectIds | undefined {
  if (!address.includes("cardinapi/add-money/card/redirect?trxid=")) return undefined;
  const parameters = address.split("?")[1]!.split("&");
  const valueOf = (name: string) => parameters.find((parameter) => parameter.startsWith(`${name}=`))?.split("=").at(-1);
  return { payment: valueOf("ptrxid"), addMoney: valueOf("trxid") ?? "" };
}

type Received = (transaction: PaidTransaction) => Outcome | Promise<Outcome>;

/** Asks whether the merchant has the money, or else whether the wallet has. */
export async function checkPassThrough({ payment, addMoney }: RedirectIds, received: Received): Promise<Outcome> {
  const outcome = payment === undefined ? undefined : await passThroughMakePaymentCardCheckTrx(payment, received);
  return outcome && outcome.is !== "refused" ? outcome : makePaymentCardCheckTrx(addMoney);
}

function passThroughMakePaymentCardCheckTrx(id: string, received: Received): Promise<Outcome> {
  return outcomeAtGateway(() => MerchantPaymentRepository.passThroughMiddlewareCardCheckTrx(id), (answer) => {
    if (!answer.issuccess) return undefined;
    const paid = paidOr(answer, "Failed, please try again");
    return "is" in paid ? paid : received(paid.transaction);
  });
}

/** The merchant got nothing. What the account has paid is in the wallet. */
function makePaymentCardCheckTrx(id: string): Promise<Outcome> {
  let isLate = false;
  return outcomeAtGateway(() => MerchantPaymentRepository.addMoneyMiddlewareCardCheckTrx(id), ({ issuccess }) => {
    isLate ||= !issuccess;
    // What comes late goes on to the merchant by itself.
    if (isLate) return undefined;
    return refused("Add money success, \nBut merchant payment failed, \nYour wallet balance updated successfully", { leadsTo: "home" });
  });
}

interface TransactionAnswer {
  issuccess?: boolean;
  data?: unknown;
}

/** The transaction when its money has arrived, else what became of it. Only the word of a failure is one. */
export function paidOr({ issuccess, data }: TransactionAnswer, failure: string): { transaction: PaidTransaction } | Outcome {
  const transaction = (data ?? {}) as PaidTransaction;
  const [status, zpayStatus] = [textOf(transaction, "status"), textOf(transaction, "zpayStatus")];
  if (issuccess === undefined) return unknown;
  if (issuccess && status === "success" && zpayStatus === "execution_success") return { transaction };
  return !issuccess || saysFailed(status + zpayStatus) ? refused(failure) : pending(undefined, transactionIdOf(transaction));
}
