/*
 * Finds the picture of a payment method by its "asset"; a missing or unlisted key, "zelvo_credit"
 * among them, gets the credit's picture.
 */
import bkash from "../../assets/images/bkash.svg";
import cbl from "../../assets/images/cbl.svg";
import emi from "../../assets/images/emi.svg";
import nagad from "../../assets/images/nagad.svg";
import ssl from "../../assets/images/ssl.svg";
import visa from "../../assets/images/visa.svg";
import credit from "../../assets/images/zelvo_credit.svg";

const pictures: Record<string, string> = { ssl, bkash, nagad, cbl, emi, visa };

/** By the method's "asset". */
export const methodPicture = (asset: string | undefined): string => pictures[asset ?? ""] ?? credit;
