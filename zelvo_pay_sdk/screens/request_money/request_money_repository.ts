import { mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { clock } from "toolkit/clock.ts";
import { sendOnce } from "toolkit/send_once.ts";
import { any, bool, list, looseReal, looseText, maybe, type Model, model, or, text, toNonNullInt } from "toolkit/model.ts";
import { describeDevice } from "../../global/app_and_device_info.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { Person } from "../../money/contact_picker.tsx";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { envelope, hasNoVerdict, notSent, type ZPayApiResult } from "../../utils/networking/api_result.ts";
import type { Address } from "../../utils/networking/services.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { platformCode } from "../../wallet_settings.ts";

/** One request for money. Its sender is the one who wants it. */
export const RequestHistoryItem = model({
  id: maybe(text),
  senderName: maybe(text),
  senderMsisdn: maybe(text),
  receiverName: maybe(text),
  receiverMsisdn: maybe(text),
  amountRequested: maybe(looseReal),
  requestDate: maybe(text),
  createdAt: maybe(text),
  requestExpiredDate: maybe(text),
  fee: maybe(looseText),
  /** "pending", "accepted", "approved", "rejected" or "expired" */
  status: maybe(text),
  note: maybe(text),
});
export type RequestHistoryItem = Model<typeof RequestHistoryItem>;

/** How much may be asked for, and how much has been. */
export const RequestMoneyLimitResponse = model({
  request_amount_min: maybe(looseReal),
  request_amount_max: maybe(looseReal),
  max_requests_per_day: maybe(looseReal),
  current_req_sent: maybe(looseReal),
  current_sent_amount: maybe(looseReal),
});
export type RequestMoneyLimitResponse = Model<typeof RequestMoneyLimitResponse>;

const FrequentReceiver = model({ receiverMsisdn: or(text, ""), receiverName: or(text, "") });

/** A request that has just been made. */
export const RequestMoneySuccess = model({
  receiverName: maybe(text),
  originalAmount: maybe(looseReal),
  status: maybe(text),
  groupId: maybe(looseText),
  requestExpiredDate: maybe(text),
  createdAt: maybe(text),
  note: maybe(text),
  transactionId: maybe(looseText),
});
export type RequestMoneySuccess = Model<typeof RequestMoneySuccess>;

export const GroupMember = model({ id: or(looseText, ""), name: or(text, ""), msisdn: or(text, "") });
export type GroupMember = Model<typeof GroupMember>;

/** People whom the customer asks together. */
export const RequestGroupModel = model({ id: or(looseText, ""), name: or(text, ""), groupMembers: or(list(GroupMember), []) });
export type RequestGroupModel = Model<typeof RequestGroupModel>;

export interface ReceiverDetails {
  receiverMsisdn: string;
  receiverName: string;
  amountRequested: number;
}

export interface RequestMoneyModel {
  amountRequested: number;
  isSplitPayment: boolean;
  /** None for one person. */
  groupId: number | null;
  note: string;
  receiverDetails: ReceiverDetails[];
}

/** A member as a group is given it. */
export interface CreateGroupMemberModel {
  name: string;
  /** In its "88" form. */
  msisdn: string;
}

const Answer = envelope("payload", any);

/** Of the transaction that has paid a request. */
const TransactionDetails = model({
  /** 100: done. 998 and 999: under process. 0 when it is no number. */
  ResponseCode: maybe(looseReal),
  ResponseDescription: maybe(looseText),
  TransactionId: maybe(looseText),
});
const ReceivedMoneyRequest = model({ amountRequested: maybe(looseText), transactionId: maybe(looseText) });

const RequestAcceptResponse = model({
  issuccess: maybe(bool),
  payload: maybe(model({ transactionDetails: maybe(TransactionDetails), receivedMoneyRequest: maybe(ReceivedMoneyRequest) })),
  message: maybe(text),
});

const RequestsMade = envelope("payload", list(RequestMoneySuccess));
const GroupMade = envelope("payload", model({ id: maybe(looseText) }));

const forPlatform = { query: { platform: platformCode } };
const asMember = ({ name, msisdn }: CreateGroupMemberModel) => ({ name, msisdn, platform: platformCode });

/** An answer that says neither yes nor no is none. */
const isLost = (reply: ZPayApiResult<{ issuccess?: boolean }>) => (reply.ok ? reply.data.issuccess === undefined : mayBeDone(reply));
/** What the service would have answered. */
const answered = <T,>(payload: T) => ({ ok: true, statusCode: 200, data: { issuccess: true, statusCode: 200, message: "Success", payload } }) as const;
const noAnswer = { ok: false, kind: "unanswered", statusCode: 999, message: "" } as const;

/** The same for the same people: the service may leave out the "88" of a member. */
export const numbersOf = (people: { msisdn: string }[]) =>
  people.map(({ msisdn }) => ZPayNumberFormatterUtil.formatNumberWith88(msisdn)).sort().join(", ");

/** The group of that name with these members. */
export const groupLike = (groups: RequestGroupModel[], name: string, members: CreateGroupMemberModel[]): RequestGroupModel | undefined =>
  groups.find((group) => group.name.trim() === name.trim() && numbersOf(group.groupMembers) === numbersOf(members));

async function history(address: Address): Promise<RequestHistoryItem[] | undefined> {
  const reply = await ZPayApiClient.get(address, envelope("payload", list(RequestHistoryItem)), forPlatform);
  return reply.ok && reply.data.issuccess ? (reply.data.payload ?? []) : undefined;
}

/** Nobody has answered it. */
const isOpen = ({ status = "" }: RequestHistoryItem) => !["accepted", "approved", "rejected", "expired"].includes(status);

export class RequestMoneyRepository {
  /** What others have asked the signed-in customer for. Nothing when it can't be read. */
  static async fetchReceivedRequestHistory(): Promise<RequestHistoryItem[] | undefined> {
    return history(ZPayUrlUtils.receivedRequests(await SharedPrefsHelper.getMsisdn()));
  }

  /** What the customer has asked others for. */
  static async fetchSentRequestHistory(): Promise<RequestHistoryItem[] | undefined> {
    return history(ZPayUrlUtils.sentRequests(await SharedPrefsHelper.getMsisdn()));
  }

  static async requestLimit(): Promise<RequestMoneyLimitResponse | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.requestLimit(await SharedPrefsHelper.getMsisdn()), RequestMoneyLimitResponse);
    return reply.ok ? reply.data : undefined;
  }

  /** Whom the customer asks often. They only spare some typing: nobody misses those that can't be read. */
  static async getFrequentRequest(): Promise<Person[]> {
    const address = ZPayUrlUtils.frequentRequest(await SharedPrefsHelper.getMsisdn());
    const reply = await ZPayApiClient.get(address, envelope("payload", list(FrequentReceiver)));
    return ((reply.ok && reply.data.payload) || []).map(({ receiverName: name, receiverMsisdn: number }) => ({ name, number }));
  }

  /** The most members of a group. */
  static async maxRecipients(): Promise<number | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.maxRecipients, model({ maxRecipients: maybe(looseText) }));
    return (reply.ok && toNonNullInt(reply.data.maxRecipients ?? "")) || undefined;
  }

  /** Nothing when nobody could say. A refusal is a no. */
  static async hasWallet(msisdn: string): Promise<boolean | undefined> {
    const reads = envelope("payload", model({ hasWallet: maybe(bool) }));
    const reply = await ZPayApiClient.post(ZPayUrlUtils.requestMoneyUserWalletCheck, { msisdn }, reads, forPlatform);
    if (!reply.ok || hasNoVerdict(reply)) return undefined;
    const { issuccess, payload } = reply.data;
    if (issuccess === undefined && !payload) return undefined;
    return issuccess !== false && payload?.hasWallet === true;
  }

  /** Makes a request once, though its answer gets lost. Gives nothing when the answer was lost and the service has no such request. */
  static async requestMoney({ amountRequested, isSplitPayment, groupId, note, receiverDetails }: RequestMoneyModel) {
    const senderMsisdn = await SharedPrefsHelper.getMsisdn();
    const body = { senderMsisdn, amountRequested, platform: platformCode, isSplitPayment, groupId, note, receiverDetails };
    const isAlike = ({ receiverMsisdn, amountRequested: asked = 0 }: RequestHistoryItem) =>
      receiverDetails.some((one) => one.receiverMsisdn === receiverMsisdn && Math.abs(one.amountRequested - asked) < 0.01);
    const alike = async () => (await RequestMoneyRepository.fetchSentRequestHistory())?.filter(isAlike);
    const shares = receiverDetails.map((one) => `${one.amountRequested} of ${one.receiverMsisdn}`);
    // Whoever has paid by then was asked just now. At a later try they can be asked for as much again, whatever is still heard of this one.
    let isJustSent = false;
    return sendOnce<ZPayApiResult<Model<typeof RequestsMade>>>({
      id: `money request by ${senderMsisdn} on ${clock.now().toDateString()}: ${shares.join(", ")}`,
      wish: shares,
      earlier: (await soon(alike()))?.map(({ id = "" }) => id),
      send: () => {
        isJustSent = true;
        return ZPayApiClient.post(ZPayUrlUtils.requestMoney, body, RequestsMade, forPlatform);
      },
      isLost,
      noAnswer,
      // A request moves no money: where nobody read what was there before, an open one that is alike is as good.
      find: async (earlier) => {
        const sent = await alike();
        if (!sent) return { is: "unclear", answer: noAnswer };
        const fresh = sent.filter(({ id = "" }) => !earlier?.includes(id));
        const made = isJustSent && earlier ? fresh : fresh.filter(isOpen);
        const isWhole = receiverDetails.every((one) => made.some(({ receiverMsisdn }) => receiverMsisdn === one.receiverMsisdn));
        if (!isWhole) return { is: "not there" };
        // The first stands for all on the receipt: as it was made, not as one of them has answered since.
        const asMade = made.map((one) => ({ ...one, status: isOpen(one) ? one.status : "pending", originalAmount: amountRequested }));
        return { is: "there", answer: answered(asMade) };
      },
    })
      .catch(notSent)
      .finally(() => (isJustSent = false));
  }

  static async rejectRequest(id: string) {
    const body = { rejectReason: "No reason provided", msisdn: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.put(ZPayUrlUtils.rejectRequest(id), body, Answer);
  }

  // ---- Groups

  /** Nothing when they can't be read. */
  static async getAllRequestMoneyGroup(): Promise<RequestGroupModel[] | undefined> {
    const address = ZPayUrlUtils.groupsOf(await SharedPrefsHelper.getMsisdn());
    const reply = await ZPayApiClient.get(address, envelope("payload", list(RequestGroupModel)), forPlatform);
    if (!reply.ok || reply.data.issuccess === false) return undefined;
    return reply.data.payload ?? (reply.data.issuccess ? [] : undefined);
  }

  /** Makes a group once, though its answer gets lost. Gives nothing when the answer was lost and the service has no such group. */
  static async createRequestMoneyGroup(name: string, members: CreateGroupMemberModel[]) {
    const msisdn = await SharedPrefsHelper.getMsisdn();
    const body = { name, platform: platformCode, msisdn, groupMembers: members.map(asMember) };
    return sendOnce<ZPayApiResult<Model<typeof GroupMade>>>({
      id: `group of ${msisdn}: ${numbersOf(members)}`,
      wish: name,
      send: () => ZPayApiClient.post(ZPayUrlUtils.requestMoneyGroup, body, GroupMade, forPlatform),
      isLost,
      noAnswer,
      find: async () => {
        const groups = await RequestMoneyRepository.getAllRequestMoneyGroup();
        if (!groups) return { is: "unclear", answer: noAnswer };
        const made = groupLike(groups, name, members);
        return made ? { is: "there", answer: answered({ id: made.id }) } : { is: "not there" };
      },
    }).catch(notSent);
  }

  /** `members` are all that the group is to have, `removed` the numbers of those who leave it. */
  static async editRequestMoneyGroup(id: string, members: CreateGroupMemberModel[], removed: string[]) {
    const body = { msisdn: await SharedPrefsHelper.getMsisdn(), memberList: members.map(asMember), removableMembers: removed };
    return ZPayApiClient.put(ZPayUrlUtils.editGroups(id), body, Answer);
  }

  static async updateGroupName(id: string, name: string) {
    return ZPayApiClient.put(ZPayUrlUtils.groupName(id), { name, msisdn: await SharedPrefsHelper.getMsisdn() }, Answer);
  }

  static async deleteGroup(id: string) {
    return ZPayApiClient.put(ZPayUrlUtils.groupsOf(id), { msisdn: await SharedPrefsHelper.getMsisdn() }, Answer);
  }

  static async removeMemberFromGroup(id: string) {
    return ZPayApiClient.put(ZPayUrlUtils.groupMember(id), { msisdn: await SharedPrefsHelper.getMsisdn() }, Answer);
  }

  /** Pays what somebody has asked for. */
  static async acceptRequest(id: string, pin: string) {
    const { fullName, phoneOs, osVersion, appVersion, phoneBrand } = await describeDevice();
    const device = { PhoneOs: phoneOs, OsVersion: osVersion, AppVersion: appVersion, PhoneBrand: phoneBrand };
    const body = { Pin: pin, FullName: fullName, IsMarchant: "N", ...device };
    const headers = { zelvoPayToken: await SharedPrefsHelper.getBasicToken() };
    return ZPayApiClient.post(ZPayUrlUtils.acceptRequest(id), body, RequestAcceptResponse, { headers });
  }
}
