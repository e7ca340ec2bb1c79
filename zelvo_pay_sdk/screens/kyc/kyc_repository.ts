import { int, maybe, model } from "toolkit/model.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";

/** What proves who the customer is. Addresses are those of uploaded pictures. */
export interface KycSubmitBody {
  /** "yyyy-MM-dd", or nothing when the card's date makes no sense. */
  dob: string | null;
  msisdn: string;
  nidBackImage: string;
  nidFrontImage: string;
  nidNumber: string;
  /** "" with the card, which comes first. */
  selfiImage: string;
  nameEn: string;
  /** "m", "f" or "o" */
  gender: string;
}

const KycResponse = model({ ResponseCode: maybe(int) });
/** A reply with an error status has the code beside its payload. */
const KycSubmitResponse = model({ payload: maybe(KycResponse), ResponseCode: maybe(int) });

/** For a submission that nobody has answered. */
export const kycUnanswered = "We couldn't find out whether your data arrived. Please try again.";

export class KycRepository {
  /**
   * True when the data was accepted. The answer may be lost, and another attempt refused for that: then the wallet
   * tells, being in one of the states that follow. Nothing when it can't be asked either.
   */
  static async submitKYCData(kyc: KycSubmitBody, statesAfter: number[]): Promise<boolean | undefined> {
    const isAccepted = await KycRepository.send(kyc);
    if (isAccepted) return true;
    const config = await GlobalRepository.userAppConfigStatus(kyc.msisdn);
    return config ? statesAfter.includes(config.IsKycVerified) : isAccepted;
  }

  private static async send(kyc: KycSubmitBody): Promise<boolean | undefined> {
    const { dob, msisdn, nidBackImage, nidFrontImage, nidNumber, selfiImage, nameEn, gender } = kyc;
    const images = { nid_back_image: nidBackImage, nid_front_image: nidFrontImage };
    const person = { nid_number: nidNumber, selfi_image: selfiImage, name_en: nameEn, gender };
    const body = { dob, keyword: "CUSTOMER", msisdn, ...images, ...person };
    const reply = await ZPayApiClient.post(ZPayUrlUtils.submitKyc, body, KycSubmitResponse);
    if (!reply.ok) return undefined;
    const { payload, ResponseCode } = reply.data;
    return (reply.statusCode < 400 ? payload?.ResponseCode : ResponseCode) === 100;
  }
}
