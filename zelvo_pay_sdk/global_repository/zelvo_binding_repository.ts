import { whyNot } from "toolkit/answer.ts";
import { inTime } from "toolkit/in_time.ts";
import { any, list, maybe, type Model, model, text } from "toolkit/model.ts";
import { getDeviceUDID } from "../global/app_and_device_info.ts";
import { ZPaySharedPreference } from "../global_binding/shared_prefs_helper.ts";
import { HasWalletResponse, UnbindDeviceResponse } from "../global_model/login.ts";
import { wasDone, ZPayApiClient } from "../utils/networking/api_client.ts";
import { hasNoVerdict, type ZPayApiResult } from "../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../utils/networking/url_utils.ts";
import { platformCode } from "../wallet_settings.ts";

const BannerList = model({ image_link: any, small_image_link: maybe(text), target_link: maybe(text) });
export type BannerList = Model<typeof BannerList>;
const ZelvoPayBanner = model({ data: maybe(model({ bannerList: maybe(list(BannerList)) })) });

/** How often somebody has come to a wallet on this phone. */
let visits = 0;
/** The call that unties somebody's wallet, as long as it is under way. */
let untying: { userMsisdn: string; answered: Promise<unknown> } | undefined;

/** What ties the wallet to the host's customer and to this phone. `userMsisdn` is that of a customer who has signed out. */
export class ZelvoBindingRepository {
  static async checkWallet(userMsisdn?: string): Promise<ZPayApiResult<HasWalletResponse>> {
    const isVisit = userMsisdn === undefined;
    if (isVisit) visits++;
    const owner = userMsisdn ?? (await ZPaySharedPreference.getPhone());
    // Whoever comes right back would find the wallet tied to this phone, and lose it behind the PIN.
    if (isVisit && untying?.userMsisdn === owner) await inTime(untying.answered).catch(() => {});
    const body = { userMsisdn: owner, platform: platformCode, deviceId: await getDeviceUDID() };
    return ZPayApiClient.post(ZPayUrlUtils.umApiHasWallet, body, HasWalletResponse, { hasLeft: !isVisit });
  }

  /** Whether the wallet that somebody had is still tied to this phone. Nothing when nobody says. */
  static async isHere(userMsisdn: string): Promise<boolean | undefined> {
    const reply = await ZelvoBindingRepository.checkWallet(userMsisdn);
    // A phone that isn't known any more has none.
    if ([401, 403].includes(reply.statusCode)) return false;
    const status = reply.ok && !hasNoVerdict(reply) && reply.data.payload?.deviceBindingStatus;
    return status ? status === "same_device" : undefined;
  }

  /**
   * For a wallet that this phone has forgotten. Another one may have it by now, and keeps it. Gives a text for the customer when
   * it went wrong.
   */
  static async unbindPlatform(msisdn: string, userMsisdn: string): Promise<string | undefined> {
    const visitsBefore = visits;
    const asked = ZelvoBindingRepository.isHere(userMsisdn);
    // The customer has gone on by then, and may have signed in again: only a clear yes counts, as long as nobody has come.
    const isHereLate = async () => (await asked) === true && visits === visitsBefore;
    if ((await inTime(asked).catch(isHereLate)) === false) return undefined;
    const body = { msisdn, platform: platformCode };
    const answered = ZPayApiClient.post(ZPayUrlUtils.unbindPlatform, body, UnbindDeviceResponse, { hasLeft: true });
    untying = { userMsisdn, answered };
    const reply = await answered;
    untying = undefined;
    const isFree = await wasDone(reply, async () => (await ZelvoBindingRepository.isHere(userMsisdn)) === false);
    if (isFree) return undefined;
    if (!reply.ok) return whyNot(reply, "Something went wrong, please try again later");
    return reply.data.message ?? "Wallet disconnect failed, Please try again later.";
  }

  /** Nothing when they can't be read. */
  static async zelvoPayBanners(): Promise<BannerList[] | undefined> {
    const reply = await ZPayApiClient.get(ZPayUrlUtils.zelvoPayBanners, ZelvoPayBanner);
    return reply.ok ? (reply.data.data?.bannerList ?? []) : undefined;
  }
}
