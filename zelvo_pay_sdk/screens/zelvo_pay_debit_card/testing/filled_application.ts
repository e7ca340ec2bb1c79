/*
 * Builds a card application for tests by calling the same objects that the pages fill, without
 * drawing a page. It signs the wallet in to the global controller, waits for the application
 * status, picks a design and fills in every form. A wallet that already has an application gets
 * its card back early.
 */
import type { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../../global/global_controller.tsx";
import { find } from "../../../global_binding/shared.ts";
import { nomineeDocumentNames } from "../zelvo_pay_card_nominee_provider.ts";
import { ZelvoPayCardProvider } from "../zelvo_pay_card_provider.tsx";

/** A visit with all steps done but the payment. */
export async function filledApplication(context: ViewContext, wallet: string): Promise<ZelvoPayCardProvider> {
  const login = find(ZPayGlobalController);
  login.sourceWallet = wallet;
  await login.getConfigData();
  const card = new ZelvoPayCardProvider(context);
  // The page reads by itself, too, and the last reading counts.
  do await card.setApplicationStatus();
  while (!card.applicationData);
  // With an application under way there is nothing to fill in: designs, forms and documents stay
  // untouched.
  if (card.applicationStatus) return card;
  await card.getAllCardInfo();
  // Takes the second design, so the catalogue must have at least two.
  card.selectCard(card.designCards![1]);
  const { personalInfo, nominee, delivery } = card;
  // Needs the configuration and the selected card, so it can't move further up.
  personalInfo.prefill(login.userAppConfig, card.selectedCard!);
  personalInfo.person.fill({
    fatherName: "Abdul Karim",
    motherName: "Rokeya Begum",
    occupation: "Teacher",
    monthlyIncome: "45000.5",
    maritalStatus: "Married",
    religion: "Islam",
  });
  personalInfo.setAddress("permanentAddress", "House 4, Road 2, Bogura");
  personalInfo.setAddress("permanentPostCode", "5800");
  // The permanent address is complete by now, and the present one is never typed.
  personalInfo.toggleSameAsPermanentAddress(true);
  personalInfo.setSignature(card.documentOf("Customer Signature", "/signature"));
  nominee.setIdCard({ number: "1234567890", dateOfBirth: "12 Oct 1990", name: "RAFIQ HASAN", isSmart: true });
  nominee.form.fill({ phone: "01911000000", fatherName: "Abdul Hasan", motherName: "Salma Hasan", relation: "Spouse" });
  for (const name of nomineeDocumentNames) nominee.setDocument(name, card.documentOf(name, `/${name}`));
  delivery.form.fill({ fullAddress: "House 15, Road 10, Gulshan", postalCode: "1212" });
  return card;
}
