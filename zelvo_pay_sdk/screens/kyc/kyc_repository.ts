import { isUnsent } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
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
const unanswered = "We couldn't find out whether your data arrived. Please try again.";

export class KycRepository {
  /**
   * Hands the data in, and gives what went wrong. The answer may be lost, and another attempt refused for that: then the
   * wallet tells, being in one of the states that follow. `refusal` is said when it isn't.
   */
  static async submitKYCData(kyc: KycSubmitBody, statesAfter: number[], refusal: string): Promise<string | undefined> {
    const { dob, msisdn, nidBackImage, nidFrontImage, nidNumber, selfiImage, nameEn, gender } = kyc;
    const images = { nid_back_image: nidBackImage, nid_front_image: nidFrontImage };
    const person = { nid_number: nidNumber, selfi_image: selfiImage, name_en: nameEn, gender };
    const body = { dob, keyword: "CUSTOMER", msisdn, ...images, ...person };
    const reply = await ZPayApiClient.post(ZPayUrlUtils.submitKyc, body, KycSubmitResponse);
    const { payload, ResponseCode } = reply.ok ? reply.data : {};
    if ((reply.statusCode < 400 ? payload?.ResponseCode : ResponseCode) === 100) return undefined;
    if (isUnsent(reply)) return reply.message;
    const config = await soon(GlobalRepository.userAppConfigStatus(msisdn));
    if (config && statesAfter.includes(config.IsKycVerified)) return undefined;
    return reply.ok || config ? refusal : unanswered;
  }
}
