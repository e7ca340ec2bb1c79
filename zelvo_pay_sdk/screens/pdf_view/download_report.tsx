/*
 * Downloads a report under a readable name, tells the customer how it went and opens the file if
 * asked to. A failure ends in a toast and isn't thrown to the caller.
 */
import { clock } from "toolkit/clock.ts";
import { formatDate } from "toolkit/dates.ts";
import { download } from "toolkit/downloads.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { SuccessPicture } from "../../global_widget/pictures.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";

/** Saves a report among the phone's downloads, and offers to open it. */
export async function downloadReport(address: string): Promise<void> {
  const navigator = ZPayNavigationUtil.navigatorKey;
  // The names at the report service are no names for people.
  const now = clock.now();
  // The last six digits of the milliseconds keep reports of one day apart: 1700000123456 gives
  // "_123456".
  const name = `zelvo_pay_statement_${formatDate(now, "yyyyMMdd")}_${now.getTime() % 1_000_000}.pdf`;
  // A failed download becomes undefined, which the next line reports.
  const file = await navigator.whileLoading("ডাউনলোড হচ্ছে...", () => download(address, name)).catch(() => undefined);
  if (!file) return ZPayToastHelper.showError("Download failed");
  ZPayToastHelper.showSuccessToast("File downloaded successfully!");
  const opens = await CustomAlertPopUp.ask({
    picture: <SuccessPicture />,
    title: "সফল",
    message: "আপনার রিপোর্ট সফলভাবে ডাউনলোড হয়েছে",
    button: "Open report",
    cancel: "OK",
  });
  // The report is saved by now, so a failure here concerns the opening alone.
  if (opens) await file.open().catch(() => ZPayToastHelper.showError("No app opens this file"));
}
