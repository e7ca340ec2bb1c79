import { mayBeDone, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { FeatureGateway } from "../../core/feature_manager/feature_manager_repository.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../../global_widget/bottom_sheet_loader.tsx";
import { keepAfterAll, leavingIds, removeAccount } from "../../money/account_removal.ts";
import type { BankAccount } from "../../money/bank_account.ts";
import { PaymentWebView } from "../../money/gateway_page.tsx";
import { queryOf } from "../../money/gateway_result.ts";
import { olderRecordOf } from "../../money/known_accounts.ts";
import {
  type AccountToLink,
  type MiddlewareLinkAccountData,
  MiddlewareLinkAccountRepository,
} from "../../money/linked_account_repository.ts";
import { readUntilKnown } from "../../money/read_again.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { LinkAccountRepository } from "../linked_accounts/link_account_repository.ts";
import { AddMoneyRepo } from "./add_money_repo.ts";
import { AddMoneyMfsAccNameInputSheet } from "./mfs_account_name_page.tsx";

type Gateway = FeatureGateway | undefined;
type Linked = Promise<MiddlewareLinkAccountData | undefined>;

/** As banks want it, or "". */
export const birthdayOf = (source: string | undefined): string => ZPayDateTimeUtils.formattedDateFromDateTime(source, "dd-MM-yyyy");

const failed = "Account link failed";
const bankIsSilent = { title: "No answer so far", message: "Your bank hasn’t confirmed your account yet. Do you want to continue?" };
const waiting = <BottomSheetLoader title="Please Wait" />;

/**
 * The bank compares the account's owner with what the wallet knows of its customer. False when that can't be had: an
 * empty ID number would be refused.
 */
export async function knowsCustomer(context: ViewContext): Promise<boolean> {
  const login = find(ZPayGlobalController);
  if (login.customerInfo.ID_Number) return true;
  const read = async () => {
    const reply = await GlobalRepository.getZelvoCustomerInfo(await SharedPrefsHelper.getMsisdn());
    return reply.ok ? reply.data.payload : undefined;
  };
  const known = await readUntilKnown(context, read, "Your details couldn't be loaded. The bank asks for them.");
  if (known) login.customerInfo = known;
  return known !== undefined;
}

// Once its owner has agreed, the gateway counts an account as linked and refuses to link it again. So the middleware is asked
// to take it over whatever becomes of the gateway's last word, and also when the gateway refuses to begin.

/** Links a bank account: the bank's page asks its owner, then the middleware takes the account over. */
export async function linkBankAccount(context: ViewContext, gateway: Gateway, bank: BankAccount): Linked {
  const { ID_Number: idNumber = "", DOB } = find(ZPayGlobalController).customerInfo;
  const owner = { idNumber, birthday: birthdayOf(DOB) };
  const names = { bankAccountHolderName: bank.holder.trim(), bankName: gateway?.nameEn ?? "" };
  const account = { ...names, bankAccountNumber: bank.number, bankRoutingNumber: bank.routing, gateway };
  const begun = await context.whileLoading(waiting, () => AddMoneyRepo.bankAdd(bank, owner));
  const refusal = begun.ok ? (begun.data.message ?? failed) : whyNot(begun, "অ্যাকাউন্ট লিঙ্কিং ব্যর্থ হয়েছে");
  if (isRefused(begun)) return takeOver(context, bank.number, account, { refusal, isAlive: () => true });
  const result = await askOwner(context, begun, refusal, "/bankinapi/link-account");
  if (!result) return undefined;
  const askedAt = performance.now();
  const checked = await context.whileLoading(waiting, () => AddMoneyRepo.executeBankLink(result));
  // The next step may be as long a wait again. Whoever stops here can go on by linking the account once more.
  const wasLong = mayBeDone(checked) && performance.now() - askedAt > 10_000;
  if (wasLong && !(await CustomAlertPopUp.ask({ ...bankIsSilent, button: "Continue", cancel: "Cancel" }))) return undefined;
  const isSure = checked.ok && checked.data.payload?.ResponseCode === 100;
  return takeOver(context, bank.number, account, { refusal: isSure ? undefined : failed, isAlive: () => false });
}

interface MfsLinking {
  /** The wallet's name at the older gateway. */
  keyword?: string;
  /** What is said when it isn't linked, given the gateway's last word, if there was one. */
  failure?: (message?: string) => string;
}

/** Links a mobile wallet. */
export async function linkMfsAccount(context: ViewContext, gateway: Gateway, { keyword, failure = () => failed }: MfsLinking = {}): Linked {
  const begun = await context.whileLoading(waiting, () => AddMoneyRepo.createLinkNagad(keyword));
  const refusal = (begun.ok && begun.data.message) || whyNot(begun, failure());
  const result = isRefused(begun) ? undefined : await askOwner(context, begun, refusal, "/mfsinapi/link-account/");
  if (!result && !isRefused(begun)) return undefined;
  const checked = result && (await context.whileLoading(waiting, () => AddMoneyRepo.executeNagadLink(result, keyword?.toLowerCase())));
  const wallet = checked?.ok && checked.data.issuccess ? checked.data.payload : await findLeft(context, gateway);
  const lastWord = checked?.ok && !checked.data.issuccess ? checked.data.message : undefined;
  if (!wallet) return void (await CustomAlertPopUp.errorAlert(result ? failure(lastWord) : refusal));
  const { account_no: mfsAccountNumber = "", customer_id = "" } = wallet;
  // Only the older gateway keeps what the middleware has no gateway for.
  if (!gateway) return { mfsAccountNumber };
  const account = { mfsAccountNumber, mfsAccountName: "Linked Wallet", gateway };
  return takeOver(context, customer_id, account, { isAlive: ({ zpayId }) => zpayId === customer_id });
}

/** Asks the customer for the name of a mobile wallet that was just linked. */
export async function nameMfsAccount(context: ViewContext, account: MiddlewareLinkAccountData): Linked {
  const { id = "", mfsAccountNumber = "" } = account;
  const name = (await context.push(<AddMoneyMfsAccNameInputSheet number={mfsAccountNumber} />)) as string;
  const named = await context.whileLoading(waiting, () =>
    MiddlewareLinkAccountRepository.updateMiddlewareLinkedAccount(id, mfsAccountNumber, name),
  );
  const answer = named.ok ? named.data : {};
  if (answer.issuccess && answer.data) return answer.data;
  // The account is linked all the same, under its first name.
  await CustomAlertPopUp.errorAlert(answer.message ?? "An error occurred.");
  return account;
}

/**
 * Offers a call again that got no answer. The gateway counts the account as linked by then and would not begin anew:
 * whoever stopped here could never use it.
 */
async function insist<T>(context: ViewContext, message: string, call: () => Promise<ZPayApiResult<T>>): Promise<T | undefined> {
  const reply = await context.whileLoading(waiting, call);
  if (reply.ok) return reply.data;
  const wantsIt = await CustomAlertPopUp.ask({ title: "Error", message, button: "Try Again", cancel: "Cancel" });
  return wantsIt ? insist(context, message, call) : undefined;
}

/** Gives what the gateway's page ends with, or nothing when there is no page or the customer leaves it. */
async function askOwner(
  context: ViewContext,
  begun: ZPayApiResult<{ issuccess?: boolean; payload?: string }>,
  refusal: string,
  end: string,
): Promise<Record<string, string> | undefined> {
  const { issuccess, payload } = begun.ok ? begun.data : {};
  if (!issuccess || !payload) {
    await CustomAlertPopUp.errorAlert(issuccess ? "Something went wrong, please try again later" : refusal);
    return undefined;
  }
  const readResult = (address: string) => (address.includes(end) ? queryOf(address) : undefined);
  const page = <PaymentWebView title="Link Account" address={payload} readResult={readResult} closesByBack />;
  return (await context.push(page)) as Record<string, string> | undefined;
}

const isRefused = (begun: ZPayApiResult<{ issuccess?: boolean }>) => begun.ok && begun.data.issuccess === false;

/** A mobile wallet that the gateway has linked and the middleware doesn't know. Only the customer can say whether they mean it. */
async function findLeft(context: ViewContext, gateway: Gateway): Promise<{ customer_id?: string; account_no?: string } | undefined> {
  const left = await context.whileLoading(waiting, () => soon(leftAtGateway(gateway)));
  for (const wallet of left ?? []) {
    const message = `Is ${wallet.account_no} the account that you want to link?`;
    if (await CustomAlertPopUp.ask({ title: "Link Account", message, button: "Yes", cancel: "No" })) return wallet;
  }
  return undefined;
}

async function leftAtGateway(gateway: Gateway) {
  const [wallets = [], known] = await Promise.all([
    LinkAccountRepository.getMfsRecentList(),
    MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList("ISVERIFIED", String(gateway?.id ?? "")),
  ]);
  if (!known.ok || !known.data.issuccess) return [];
  const ids = (known.data.data ?? []).map(({ zpayId }) => zpayId);
  return wallets.filter(({ id }) => !ids.includes(id)).map(({ id: customer_id, account_no }) => ({ customer_id, account_no }));
}

interface Taking {
  /** Said when the gateway may not have linked it at all. */
  refusal?: string;
  /** Whether what the middleware has of it already stands for this link. The gateway refuses to link anew what is linked. */
  isAlive: (known: MiddlewareLinkAccountData) => boolean;
}

async function clearAway(left: MiddlewareLinkAccountData, gateway: Gateway) {
  const known = { ...left, gatewayId: String(gateway?.id ?? ""), ids: [left.id ?? ""] };
  return removeAccount(known, await olderRecordOf(known), { wasOut: true });
}

async function takeOver(context: ViewContext, legacyId: string, account: AccountToLink, { refusal, isAlive }: Taking): Linked {
  const { linkedLike, middlewareMigrateAccountForMiddlewareLink } = MiddlewareLinkAccountRepository;
  const look = () => context.whileLoading(waiting, () => soon(linkedLike(account, "ISVERIFIED")));
  const leaving = await leavingIds();
  // Left from an earlier link, they can't be used, and would stand in the way of the new one.
  const dead = ((await look()) ?? []).filter((known) => known.id && (leaving.includes(known.id) || !isAlive(known)));
  await context.whileLoading(waiting, () => Promise.all(dead.map((known) => clearAway(known, account.gateway))));
  const data = await insist(context, "This account is already linked or something went wrong", () =>
    middlewareMigrateAccountForMiddlewareLink(legacyId, account),
  );
  // What got done without an answer is refused the second time.
  const linked = data?.issuccess && data.data?.id ? data.data : (await look())?.find(({ id }) => !dead.some((one) => one.id === id));
  if (linked?.id) {
    await keepAfterAll(linked.id);
    return linked;
  }
  if (refusal === undefined && data && !data.issuccess) await CustomAlertPopUp.errorAlert(data.message ?? "");
  await CustomAlertPopUp.errorAlert(refusal ?? "Something went wrong");
  return undefined;
}
