import { GlobalRepository } from "../global_repository/global_repository.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { hotline } from "../wallet_settings.ts";
import { type Refused, refused } from "./outcome.ts";

export interface PinAnswer {
  isRight: boolean;
  /** 6 is a locked account. Missing when the service could not tell. */
  accountStatus?: number;
}

export interface PinCheck {
  ask(pin: string): Promise<PinAnswer>;
  /** Between "pin does not match" and the warning. */
  sayLeft?: (attempts: number) => string;
  /** A right PIN doesn't forgive the wrong ones before it. */
  neverForgives?: boolean;
}

const locked = `Your account has been temporarily locked. Please contact Customer Care - ${hotline}.`;
const warning = "attempt. \n Entering the wrong PIN multiple times will temporarily lock your account.";

/** Counts the wrong PINs of one visit. The account itself is locked by the service alone. */
export class PinMisses {
  private count = 0;

  /** Nothing when the PIN is right. */
  async check({ ask, sayLeft = (left) => `\n you have ${left} `, neverForgives }: PinCheck, pin: string): Promise<Refused | undefined> {
    const { isRight, accountStatus } = await ask(pin);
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
    const { data } = await GlobalRepository.checkPin(await SharedPrefsHelper.getMsisdn(), pin);
    const { Passwordmatch, AccountStatus } = data?.payload?.pinMatchResult ?? {};
    return { isRight: Passwordmatch === true, accountStatus: AccountStatus };
  },
};

/** The older gateway's check: for money that comes in or goes out. */
export const pinOfGateway: PinCheck = {
  async ask(pin) {
    const { data } = await GlobalRepository.validatePin(pin);
    return { isRight: data?.Passwordmatch === true, accountStatus: data?.AccountStatus };
  },
};
