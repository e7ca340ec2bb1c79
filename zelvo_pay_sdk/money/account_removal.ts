import { isUnsent, mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { type Begun, finish, type Stand, standSoon, undisturbed, Unfinished } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { LinkAccountRepository } from "../screens/linked_accounts/link_account_repository.ts";
import { storageFull, type ZPayApiResult } from "../utils/networking/api_result.ts";
import type { KnownAccount } from "./known_accounts.ts";
import { MiddlewareLinkAccountRepository } from "./linked_account_repository.ts";

/** Where the older gateway keeps an account. */
export interface OlderRecord {
  kind: "bank" | "mfs" | "card";
  id: string;
}

/** The older gateway lets go first, then the middleware. Until both have, an account would be listed that nobody can use. */
export interface Removal {
  wallet: string;
  older?: OlderRecord;
  /** At the middleware. */
  gatewayId: string;
  ids: readonly string[];
  /** The older gateway has let go: for the customer the account is gone. */
  isOut?: boolean;
}

const removals = new Unfinished("account removal");
type OpenRemoval = Removal & Begun;

export interface Removed extends Pick<Stand, "is"> {
  /** Why it is still there, when somebody has said. */
  reason?: string;
}

/**
 * Has both services let go of an account. What one of them doesn't answer is asked for again until it has. `wasOut` says that
 * the older gateway has done so before.
 */
export function removeAccount(
  known: Pick<KnownAccount, "ids" | "gatewayId"> | undefined,
  older?: OlderRecord,
  { wasOut = false } = {},
): Promise<Removed> {
  return undisturbed(async () => {
    const wallet = await SharedPrefsHelper.getSignedInMsisdn();
    const wanted = { wallet, older, gatewayId: known?.gatewayId ?? "", ids: known?.ids ?? [], isOut: wasOut };
    const open = (await removals.all()).find((one) => isSame(one, wanted));
    if (open && wasOut) await removals.update({ id: open.id, isOut: true });
    const removal = open ?? (await removals.begin(wanted).catch(() => undefined));
    if (!removal) return { is: "not done", reason: storageFull };
    let end = await letGo({ ...removal, isOut: wasOut || removal.isOut }, { wasAsked: open !== undefined });
    if (end.is === "unknown" && !(await isOut(removal))) end = await standSoon(removal);
    if (end.is !== "unknown") await finish(removal);
    return (await isOut(removal)) ? { is: "done" } : end;
  });
}

const isSame = (one: Removal, { older, ids }: Removal): boolean =>
  older ? one.older?.kind === older.kind && one.older.id === older.id : one.ids.some((id) => ids.includes(id));

const isOut = async ({ id }: OpenRemoval) => (await removals.all()).some((one) => one.id === id && one.isOut);

/** What the middleware still lists, though it can't be used any more. */
export const leavingIds = async (): Promise<string[]> => (await removals.all()).flatMap((one) => (one.isOut ? one.ids : []));

/** The customer has linked it anew, and means that. */
export async function keepAfterAll(id: string): Promise<void> {
  for (const removal of await removals.all()) if (removal.ids.includes(id)) await finish(removal);
}

export async function carryOn(removal: OpenRemoval): Promise<Stand> {
  if (removal.wallet !== (await SharedPrefsHelper.getSignedInMsisdn())) return { is: "unknown" };
  const { is, reason = "" } = await letGo(removal, { wasAsked: true });
  if (is === "unknown" || removal.isOut) return { is };
  return { is, news: { message: is === "done" ? "Your account is unlinked." : `Your account is still linked. ${reason}`.trim() } };
}

interface Before {
  /** An earlier request may have reached the service, or may still. */
  wasAsked: boolean;
}

/** Goes by ids alone: it can be repeated. */
async function letGo(removal: OpenRemoval, before: Before): Promise<Removed> {
  const { older } = removal;
  if (older && !removal.isOut) {
    const end = await letGoAtOlder(older, before);
    if (end.is !== "done") return end;
    await removals.update({ id: removal.id, isOut: true });
  }
  const ends = await Promise.all(removal.ids.map((id) => letGoAtMiddleware(removal, id, before)));
  const left = ends.find(({ is }) => is !== "done");
  // What the older gateway has let go of can't stay.
  return left && older ? { is: "unknown" } : (left ?? { is: "done" });
}

const atOlder = {
  bank: { remove: LinkAccountRepository.deleteFromBankList, read: undefined },
  mfs: { remove: LinkAccountRepository.deleteRecentMfs, read: LinkAccountRepository.getMfsRecentList },
  card: { remove: LinkAccountRepository.deleteCardFromList, read: LinkAccountRepository.getCardList },
};

async function letGoAtOlder({ kind, id }: OlderRecord, before: Before): Promise<Removed> {
  const { remove, read } = atOlder[kind];
  const reply = await remove(id);
  return endOf(reply, before, async () => {
    if (read) return (await read())?.some((one) => one.id === id);
    // Of banks it has no list, but it refuses to let go of what isn't linked. The last request may have reached it after all.
    const isNone = before.wasAsked || (reply.ok ? reply.data.statusCode : reply.statusCode) === 404;
    return mayBeDone(reply) ? undefined : !isNone;
  });
}

async function letGoAtMiddleware({ older, gatewayId }: Removal, id: string, before: Before): Promise<Removed> {
  const { unlinkMiddlewareLinkedAccount, deleteMiddlewareLinkedAccount, getMiddlewareLinkAccountList } = MiddlewareLinkAccountRepository;
  const remove = older && older.kind !== "card" ? unlinkMiddlewareLinkedAccount : deleteMiddlewareLinkedAccount;
  const reply = await remove(id);
  return endOf(reply, before, async () => {
    const listed = await getMiddlewareLinkAccountList("ALL", gatewayId);
    return listed.ok && listed.data.issuccess ? (listed.data.data ?? []).some((one) => one.id === id) : undefined;
  });
}

/** Without a yes, `isListed` tells whether it has gone. */
async function endOf(
  reply: ZPayApiResult<{ issuccess?: boolean; message?: string }>,
  { wasAsked }: Before,
  isListed: () => Promise<boolean | undefined>,
): Promise<Removed> {
  if (reply.ok && reply.data.issuccess) return { is: "done" };
  if (isUnsent(reply)) return { is: wasAsked ? "unknown" : "not done", reason: reply.message };
  const isThere = await soon(isListed());
  if (isThere === false) return { is: "done" };
  return isThere && !mayBeDone(reply) ? { is: "not done", reason: reply.ok ? reply.data.message : undefined } : { is: "unknown" };
}
