/*
 * Puts a web page under an app bar with the given title, and hands `WebPage` a new element of
 * itself with the same props as `again`.
 */
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { WebPage } from "toolkit/ui/web_page.tsx";

interface ZPayCommonWebViewProps {
  title: string;
  address: string;
}

/** A page of the wallet's web site. */
export function ZPayCommonWebView(props: ZPayCommonWebViewProps) {
  return (
    <Page appBar={<AppBar title={props.title} />}>
      <WebPage address={props.address} again={<ZPayCommonWebView {...props} />} />
    </Page>
  );
}
