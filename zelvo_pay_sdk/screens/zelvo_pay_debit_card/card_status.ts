import type { ApplicationData } from "./card_models.ts";

export type ZelvoPayCardApplicationStatus = "otpGenerated" | "bankReceivedDocuments" | "bankSubmissionFailed" | "bankApproved";
export type ZelvoPayCardStatus = "issued" | "inPrinting" | "outForDelivery" | "activated";

const applicationStatuses = new Map<string, ZelvoPayCardApplicationStatus>([
  // Sent again after a refusal, and not confirmed with the bank's code yet.
  ["submitted", "otpGenerated"],
  ["otp_generated", "otpGenerated"],
  ["submission_successful", "bankReceivedDocuments"],
  ["bank_received", "bankReceivedDocuments"],
  ["bank_approved", "bankApproved"],
]);

const cardStatuses = new Map<string, ZelvoPayCardStatus>([
  ["created", "issued"],
  ["embossing", "inPrinting"],
  ["declared", "outForDelivery"],
  ["active", "activated"],
]);

/** Nothing while the customer has no application. */
export function applicationStatusOf({ userInfo }: ApplicationData): ZelvoPayCardApplicationStatus | undefined {
  const status = userInfo?.applicationStatus;
  return status === undefined ? undefined : (applicationStatuses.get(status) ?? "bankSubmissionFailed");
}

/** Nothing while the bank has made no card. */
export const cardStatusOf = ({ cardDetails }: ApplicationData): ZelvoPayCardStatus | undefined =>
  cardStatuses.get(cardDetails?.[0]?.cardStatus ?? "");
