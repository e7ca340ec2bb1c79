import { wait } from "toolkit/clock.ts";
import { readText } from "toolkit/text_recognition.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { birthDateOf, faultOfBack, type IdCard, readFront } from "./id_card_text.ts";

// How an ID card gets from the customer's hand to the services:
//
//   const photo = await CommonImagePicker.showImagePicker("ID card front");
//   const front = photo && (await checkFront(context, photo));
//   const address = front && (await uploadImageApi(context, photo));
//
// Each step tells the customer itself what is wrong, and then gives nothing.

/** Reads who the card belongs to. */
export async function checkFront(context: ViewContext, photo: File): Promise<IdCard | undefined> {
  const text = await read(context, photo);
  if (text === undefined) return undefined;
  const card = readFront(text);
  const { number, name, isSmart } = card;
  const kind = isSmart ? "Smart" : { 10: "10 digit", 13: "13 digit", 17: "17 digit" }[number.length];
  if (isSmart) ZPayToastHelper.showSuccessToast("Smart NID pattern found. We are switching to smart NID scanning pattern…");
  else if (kind) ZPayToastHelper.showSuccessToast(`${kind} NID found, switching to ${kind} NID pattern.`);
  // Nobody can mend a date later on that was misread here.
  if (number && birthDateOf(card) && name) return card;
  return void CustomAlertPopUp.errorAlert(unreadable("front"));
}

/** True when it belongs to the front. Without one it is taken for the back of an old card. */
export async function checkBack(context: ViewContext, photo: File, front: IdCard | undefined): Promise<boolean> {
  const text = await read(context, photo);
  if (text === undefined) return false;
  const fault = faultOfBack(text, front);
  if (!fault) return true;
  const mismatch = "Front and back images of your issued ID card do not match.";
  void CustomAlertPopUp.errorAlert(fault === "unreadable" ? unreadable("back") : mismatch);
  return false;
}

/** Gives the address by which the services know the picture. `lost` is said when no answer comes. */
export async function uploadImageApi(context: ViewContext, picture: File, name = "The picture", lost?: string): Promise<string | undefined> {
  const reply = await context.whileLoading("Please Wait", () => GlobalRepository.uploadImageFile(picture));
  if (!reply.ok) return void CustomAlertPopUp.errorAlert(lost ?? reply.message);
  const { issuccess, payload, statusCode = "", message = "" } = reply.data;
  if (issuccess && payload?.image_url) return payload.image_url;
  return void CustomAlertPopUp.errorAlert(issuccess ? `${name} could not be uploaded.` : `${statusCode} : ${message}`);
}

const unreadable = (side: string) =>
  `We could not read the data on the ${side} of your card, please capture or select a clear image.`;

/** A reader whose files never arrive says nothing by itself. */
const tooLate = () => wait(90_000).then((): never => {
  throw new Error("The reader has not answered");
});

async function read(context: ViewContext, photo: File): Promise<string | undefined> {
  try {
    return await context.whileReading("Reading your card", () => Promise.race([readText(photo), tooLate()]));
  } catch {
    return void CustomAlertPopUp.errorAlert("Your card can't be read right now. Please check your connection and try again.");
  }
}
