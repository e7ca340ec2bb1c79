/*
 * Shows a PDF from an address, with a button that saves it. Reading and saving fetch the document
 * separately, so the button works even when the pages can't be shown.
 */
import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { downloadReport } from "./download_report.tsx";
import { PdfPages } from "./pdf_pages.tsx";

/** A document of the wallet's services, to read and to keep. */
export function CommonPDFViewScreen({ pdfUrl }: { pdfUrl: string }) {
  return (
    <Page
      className="bg-surface-strong p-2"
      appBar={<NewAppbar title="PDF" />}
      bottom={
        <div className="bg-white p-4">
          <PrimaryButton text="Download" onTap={() => void downloadReport(pdfUrl)} />
        </div>
      }
    >
      <PdfPages address={pdfUrl} />
    </Page>
  );
}
