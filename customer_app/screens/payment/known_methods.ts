import bkash from "../../assets/images/bkash.svg";
import cbl from "../../assets/images/cbl.svg";
import emi from "../../assets/images/emi.svg";
import nagad from "../../assets/images/nagad.svg";
import ssl from "../../assets/images/ssl.svg";
import visa from "../../assets/images/visa.svg";
import credit from "../../assets/images/zelvo_credit.svg";

interface Look {
  /** Over the gateway's page. */
  title: string;
  /** Of its rows, by their "asset". */
  pictures: Record<string, string>;
}

/** The online ways to pay, by method name. */
const looks: Record<string, Look> = {
  online: { title: "Online Payment", pictures: { ssl, visa, emi } },
  bkash: { title: "bKash Payment", pictures: { bkash } },
  nagad: { title: "Nagad Payment", pictures: { nagad } },
  cbl: { title: "CityBank Payment", pictures: { cbl } },
};

const pictures: Record<string, string> = Object.assign({}, ...Object.values(looks).map((look) => look.pictures));

/** By the method's "asset". */
export const methodPicture = (asset: string | undefined): string => pictures[asset ?? ""] ?? credit;

export const gatewayTitle = (methodName: string): string => looks[methodName.toLowerCase()]?.title ?? "";
