import { observer } from "mobx-react-lite";
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef } from "react";
import { openAndroidPage } from "./foreign_page_android.ts";
import { openFramedPage } from "./foreign_page_frame.ts";
import { launch } from "./launcher.ts";
import { useEntry } from "./navigator_view.tsx";
import { onPhone } from "./phone.ts";

/** What a page reports of itself. */
export interface PageEvents {
  onStarted?: (address: string) => void;
  /** From 0 to 100. */
  onProgress?: (percent: number) => void;
  /** Also when the page changes its address without loading anew. */
  onAddressChanged?: (address: string) => void;
  onFinished?: (address: string) => void;
  onFailed?: () => void;
}

export interface ForeignPageProps extends PageEvents {
  /** Only http and https load. Another address opens another page. */
  address: string;
  /**
   * Asked before the page goes anywhere but to its first address. With false it stays where it is.
   * What doesn't load in it, such as "tel:", is handed to the phone when it may be followed and was tapped.
   */
  mayNavigate?: (address: string, isTapped: boolean) => boolean | Promise<boolean>;
  /** By name, what takes the texts that the page posts: `Toaster.postMessage("Saved")`. */
  channels?: Record<string, (text: string) => void>;
  /** Something of the screen lies over the page. It goes on loading, unseen. */
  covered?: boolean;
  ref?: Ref<ForeignPageHandle>;
}

export interface ForeignPageHandle {
  /** Runs in the page; what it gives is lost. */
  runScript(code: string): void;
  /** False when the page has no page before it. */
  goBack(): Promise<boolean>;
}

/** How a page is drawn: a web view on the phone, a frame in a browser. */
export interface PageDriver extends ForeignPageHandle {
  setCovered(covered: boolean): void;
  close(): void;
}

export interface DriverOptions {
  address: string;
  channels: string[];
  events: Required<PageEvents> & {
    /** Whether the page may go where it wants to, or where somebody has tapped a link to. */
    mayNavigate(address: string, isTapped: boolean): Promise<boolean>;
    onMessage(channel: string, text: string): void;
  };
}

export function isWebAddress(address: string): boolean {
  return /^https?:\/\//i.test(address);
}

/** The app's web views load nothing over plain http. In a browser the local services, which serve the app itself, do. */
export function isUnsafeAddress(address: string): boolean {
  return /^http:\/\//i.test(address) && new URL(address).host !== location.host;
}

/**
 * A web page of others: a payment gateway, a help chat. It fills its parent, knows nothing of the app and
 * reaches it only through `channels`. On the phone nothing can be drawn over it, so it steps aside for
 * sheets and dialogs by itself, and for the screen's own covers through `covered`.
 */
export const ForeignPage = observer(function ForeignPage(props: ForeignPageProps) {
  const { address, covered = false, ref } = props;
  const { navigator, entry } = useEntry();
  const place = useRef<HTMLDivElement>(null);
  const driver = useRef<PageDriver>(null);
  const isCovered = covered || navigator.top !== entry;

  const mayNavigate = useEffectEvent(async (wanted: string, isTapped: boolean) => {
    if ((await props.mayNavigate?.(wanted, isTapped)) === false) return false;
    if (isWebAddress(wanted) && !(isTapped && isUnsafeAddress(wanted))) return true;
    if (isTapped && !/^(about|blob|content|data|file|javascript):/i.test(wanted)) await launch(wanted);
    return false;
  });
  const started = useEffectEvent((at: string) => props.onStarted?.(at));
  const progress = useEffectEvent((percent: number) => props.onProgress?.(percent));
  const addressChanged = useEffectEvent((to: string) => props.onAddressChanged?.(to));
  const finished = useEffectEvent((at: string) => props.onFinished?.(at));
  const failed = useEffectEvent(() => props.onFailed?.());
  const message = useEffectEvent((channel: string, text: string) => props.channels?.[channel]?.(text));
  const channelNames = useEffectEvent(() => Object.keys(props.channels ?? {}));

  useEffect(() => {
    if (!isWebAddress(address)) {
      failed();
      return;
    }
    const open = onPhone ? openAndroidPage : openFramedPage;
    const page = open(place.current!, {
      address,
      channels: channelNames(),
      events: {
        onStarted: (at) => started(at),
        onProgress: (percent) => progress(percent),
        onAddressChanged: (to) => addressChanged(to),
        onFinished: (at) => finished(at),
        onFailed: () => failed(),
        mayNavigate: (wanted, isTapped) => mayNavigate(wanted, isTapped),
        onMessage: (channel, text) => message(channel, text),
      },
    });
    driver.current = page;
    return () => {
      driver.current = null;
      page.close();
    };
  }, [address]);

  useEffect(() => driver.current?.setCovered(isCovered), [isCovered, address]);

  useImperativeHandle(
    ref,
    () => ({
      runScript: (code) => driver.current?.runScript(code),
      goBack: async () => (await driver.current?.goBack()) ?? false,
    }),
    [],
  );

  return <div ref={place} className="absolute inset-0 bg-white" />;
});
