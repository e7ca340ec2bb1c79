import bkash from "../../assets/images/bkash.png";
import cbl from "../../assets/images/cbl.png";
import emi from "../../assets/images/emi.png";
import nagad from "../../assets/images/nagad.png";
import ssl from "../../assets/images/ssl.png";
import visa from "../../assets/images/visa.png";
import credit from "../../assets/images/zelvo_credit.png";

const pictures: Record<string, string> = { ssl, bkash, nagad, cbl, emi, visa };

/** By the method's "asset". */
export const methodPicture = (asset: string | undefined): string => pictures[asset ?? ""] ?? credit;
