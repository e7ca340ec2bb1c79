/*
 * Draws the logo of a mobile operator from pictures that are part of the app.
 */
import airtel from "../../assets/operators/airtel.svg";
import banglalink from "../../assets/operators/bl.svg";
import grameenphone from "../../assets/operators/gp.svg";
import robi from "../../assets/operators/robi.svg";
import skitto from "../../assets/operators/skitto.svg";
import teletalk from "../../assets/operators/teletalk.svg";

/**
 * The imported names are the keys: "grameenphone" finds gp.svg. The key type takes undefined, so
 * that an operator without a code can be looked up, too.
 */
const logos = new Map<string | undefined, string>(Object.entries({ robi, airtel, grameenphone, banglalink, teletalk }));

/** By the operator's code; any other gets the last logo. */
export function OperatorLogo({ asset, size }: { asset: string | undefined; size: number }) {
  return <img src={logos.get(asset) ?? skitto} alt="" width={size} height={size} className="shrink-0" />;
}
