import { GlobalRepository } from "../global_repository/global_repository.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { hotline } from "../wallet_settings.ts";
import { type Refused, refused } from "./outcome.ts";

export interface PinAnswer {
  isRight: boolean;
  /** 6 is a locked account. Missing when the service doesn't tell. */
  accountStatus?: number;
}

export interface PinCheck {
  /** Gives nothing when there is no answer. */
  ask(pin: string): Promise<PinAnswer | undefined>;
  /** Between "pin does not match" and the warning. */
  sayLeft?: (attempts: number) => string;
  /** A right PIN doesn't forgive the wrong ones before it. */
  neverForgives?: boolean;
}

const locked = `Your account has been temporarily locked. Please contact Customer Care - ${hotline}.`;
const warning = "attempt. \n Entering the wrong PIN multiple times will temporarily lock your account.";

/** Nobody knows whether it was right: that is no miss, and no reason to try another one. */
export const pinNotChecked = "Your PIN couldn't be checked. Please try again.";

/** Counts the wrong PINs of one visit. The account itself is locked by the service alone. */
export class PinMisses {
  private count = 0;

  /** Nothing when the PIN is right. */
  async check({ ask, sayLeft = (left) => `\n you have ${left} `, neverForgives }: PinCheck, pin: string): Promise<Refused | undefined> {
    const answer = await ask(pin);
    if (!answer) return refused(pinNotChecked);
    const { isRight, accountStatus } = answer;
    if (isRight) {
      if (!neverForgives) this.count = 0;
      return undefined;
    }
    this.count++;
    const left = 3 - this.count;
    const message =
      accountStatus === undefined
        ? "Pin verification error"
        : accountStatus === 6 || left <= 0
          ? locked
          : `pin does not match${sayLeft(left)}${warning}`;
    return refused(message);
  }
}

/** The check of the customers' service: for money between wallets. */
export const pinOfCustomer: PinCheck = {
  async ask(pin) {
    const reply = await GlobalRepository.checkPin(await SharedPrefsHelper.getMsisdn(), pin);
    return reply.ok ? answerOf(reply.data.payload?.pinMatchResult) : undefined;
  },
};

/** The older gateway's check: for money that comes in or goes out. */
export const pinOfGateway: PinCheck = {
  async ask(pin) {
    const reply = await GlobalRepository.validatePin(pin);
    return reply.ok ? answerOf(reply.data) : undefined;
  },
};

/** A check that says neither yes nor no is none. */
function answerOf({ Passwordmatch: isRight, AccountStatus: accountStatus }: { Passwordmatch?: boolean; AccountStatus?: number } = {}) {
  return isRight === undefined && accountStatus === undefined ? undefined : { isRight: isRight === true, accountStatus };
}
