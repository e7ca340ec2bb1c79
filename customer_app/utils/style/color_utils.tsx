/*
 * Looks status texts up in maps that are built once, when the module loads, and gives a text
 * colour with its background. Orders and complaints have separate maps. The order colours are
 * keyed by readable names, and neither lookup translates: a raw "Rejected" has to pass through
 * getReadableStatus first, or it comes out blue.
 */
import type { ReactNode } from "react";
import { readable } from "toolkit/ui/contrast.ts";
import type { Tuple } from "../tuple.ts";

/** The text's colour and the background's. */
type ColorPair = Tuple<string, string>;

/**
 * Without a second colour the background is the first one with "19" appended as its opacity, 25 of
 * 255 or about a tenth. This needs six hex digits: "#3CC34F" gives "#3CC34F19".
 */
const pair = (first: string, second = `${first}19`): ColorPair => ({ first, second });
const green = pair("#3CC34F");
const blue = pair("#4CACD2");
const pink = pair("#C71F66");

/**
 * Statuses of one colour share one pair object, so changing a pair that was handed out would
 * recolour them all.
 */
const orderColors = new Map([
  ["Accepted", green],
  ["Completed", green],
  ["Open", green],
  ["Process", pink],
  ["Serve Due", pink],
  ["In Process", pair("#D50F64", pink.second)],
  ["Confirmed", pair("#8A21F3")],
  ["Cancelled", pair("#515151", "#E6E6E6")],
  ["Order Cancelled", pair("#606268", "#EAECF09C")],
]);

/**
 * "Open" is pink here but green for an order, so the two maps can't be merged.
 */
const complainColors = new Map([
  ["Open", pink],
  ["Observation", pair("#21C1F3")],
  ["Resolved", green],
  ["Rejected", pair("#DC3044")],
]);

const readableStatuses = new Map([
  ["Converted", "Order Placed"],
  ["Order Confirmed", "Confirmed"],
  ["Service is in Process", "In Process"],
  ["Order Completed", "Completed"],
  ["Rejected", "Cancelled"],
]);

/** What the services' status texts look like. Any text not known here is blue. */
export class ColorUtils {
  static readonly blueGradient = ["#5AEEFD", "#222BD2"];
  static readonly purpleGradient = ["#6518FD", "#5EECFD"];
  static readonly mixProfileGradient = ["#F01D7C", "#6518FD", "#5EECFD", "#FDCB10", "#EF3471"];
  static readonly servicesOutlineBorderGradient = [
    "#CE75C7",
    "#F34336",
    "#F34336",
    "#4CAF4F",
    "#1FE2F3",
    "#2096F3",
    "#2096F3",
    "#5C28B0",
    "#B87DCA",
  ];

  static getOrderStatusColor(status: string | null | undefined): ColorPair {
    return orderColors.get(status ?? "") ?? blue;
  }

  static getOrderStatusView(status: string | null | undefined): ReactNode {
    // Only the text's colour goes through readable; the background is drawn as the pair has it.
    const { first, second } = ColorUtils.getOrderStatusColor(status);
    return (
      <span
        className="inline-block h-6 max-w-full truncate rounded px-2 text-center text-[11px]/6 font-medium"
        style={{ color: readable(first), background: second }}
      >
        {status}
      </span>
    );
  }

  static getReadableStatus(status: string): string {
    return readableStatuses.get(status) ?? status;
  }

  static getComplainStatusColor(status: string | null | undefined): ColorPair {
    return complainColors.get(status ?? "") ?? blue;
  }
}
