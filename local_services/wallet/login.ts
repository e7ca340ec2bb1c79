/*
 * Takes a phone from an unproved number to a wallet bound to it, and handles PIN changes and
 * unbinding after that. A phone first asks to be bound, which records a device with a fresh
 * password and sends a code. The right code proves the device, and a proved device can then open
 * an account or bind an unbound wallet by its PIN. A forgotten PIN goes through its own order of
 * code, permission and new PIN. Devices, codes and permissions are state of the world's login
 * part, while PIN and binding sit on the wallet itself.
 */
import { randomBytes, randomInt } from "node:crypto";
import { type Incoming, route } from "../route.ts";
import { sendCode } from "../seed/codes.ts";
import { mistaken, steering } from "../steering.ts";
import type { World } from "../world.ts";
import { done, middleware, openGateway, refused } from "./calls.ts";
import { kycOf } from "./kyc.ts";
import { bind, checkPin, faultOfPin, type Wallet, wallets } from "./wallets.ts";

/**
 * In seconds, while the world's clock is read in milliseconds, so faultOf multiplies it by 1000. A
 * code is still good at exactly 180,000 ms and expired one millisecond later.
 */
const secondsValid = 180;

/** A phone that wants to use a wallet's number. */
interface Device {
  msisdn: string;
  /**
   * The number the caller sent along with the wallet's own msisdn; the two may differ.
   */
  userMsisdn: string;
  deviceId: string;
  /**
   * Made by bindDevice and handed to the phone once in its answer. checkOtp asks for it back, and
   * it becomes the password of the binding.
   */
  password: string;
  /** It has proved the number by a code. */
  isProved: boolean;
}

/**
 * State shared by the handlers below. Devices are only appended, so one number can have several
 * entries, and deviceOf searches from the end to get the newest that fits.
 */
const login = (_world: World) => ({
  devices: [] as Device[],
  /** The code that counts for each number. */
  codes: new Map<string, { code: string; sentAt: number }>(),
  /** Numbers whose owner may choose a new PIN. */
  mayReset: new Set<string>(),
});

const walletOf = ({ world }: Incoming, msisdn: unknown) => world.part(wallets).find(msisdn);
/**
 * Three wrong PINs lock a wallet. setNewPin lifts the lock by putting the count back to 0.
 */
const isLocked = (wallet: Wallet) => wallet.wrongPins >= 3;

/**
 * The upper bound of randomInt is exclusive, so codes run from 100000 to 999999 and have six
 * digits without padding. Setting the map entry replaces an earlier code for the number, whether
 * that was meant for login or for a PIN reset, since both share this map.
 */
function send(world: World, msisdn: string): void {
  const code = String(randomInt(100_000, 1_000_000));
  world.part(login).codes.set(msisdn, { code, sentAt: world.now().getTime() });
  sendCode(world, `+${msisdn}`, code);
}

/** Gives what is wrong with a code; a good one counts once. */
function faultOf({ world }: Incoming, msisdn: string, code: unknown): string | undefined {
  const { codes } = world.part(login);
  const sent = codes.get(msisdn);
  // No code and an old code get the same answer. An expired entry stays in the map until a new
  // code overwrites it.
  if (!sent || world.now().getTime() - sent.sentAt > secondsValid * 1000) return "This code has expired. Please ask for a new one.";
  // The comparison is strict, so the code must arrive as a string; a number with the same digits
  // is wrong.
  if (sent.code !== code) return "The code you entered is wrong.";
  // Only a match removes the code, which is what makes a second use of it fail as expired.
  codes.delete(msisdn);
  return undefined;
}

/**
 * Needs a bound wallet, because the binding is taken apart without a check. hasWallet picks only
 * bound wallets, and pinCheck binds before it calls this.
 */
function platformOf({ msisdn, binding }: Wallet) {
  const { userMsisdn, deviceId, password, basicToken } = binding!;
  const activeDevice = { id: deviceId, deviceId, password, basicToken, msisdn, status: "active" };
  // The id is the letter U and the last six digits of the number: one that ends in 345678 gives
  // U345678.
  return { id: `U${msisdn.slice(-6)}`, userMsisdn, msisdn, platform: "zelvo_qiv", status: "active", activeDevice };
}

function hasWallet({ world, body }: Incoming) {
  // Searches by the user's number in the binding, not by the wallet's own number. A wallet that
  // exists but is unbound is therefore reported as not_registered.
  const wallet = world.part(wallets).all.find(({ binding }) => binding && binding.userMsisdn === body.userMsisdn);
  if (!wallet) return done({ payload: { deviceBindingStatus: "not_registered" } });
  const isHere = wallet.binding!.deviceId === body.deviceId;
  return done({ payload: { platformInfo: platformOf(wallet), deviceBindingStatus: isHere ? "same_device" : "other_device" } });
}

function bindDevice(request: Incoming) {
  const { world, body } = request;
  const { msisdn, userMsisdn, deviceId } = body;
  // Thirteen digits without a plus sign: 8801, one digit from 3 to 9, then eight more. send puts
  // the plus in front itself.
  if (!/^8801[3-9]\d{8}$/.test(msisdn) || !deviceId) return refused("The mobile number is invalid.");
  const wallet = walletOf(request, msisdn);
  // Closes over the wallet found above, so each answer also tells whether the number has one.
  const info = (ResponseCode: number, more = {}) => done({ payload: { appRegisterInfo: { ResponseCode, IsUserExist: !!wallet, ...more } } });
  // Code 102 is used twice: here with the scope of a wallet that isn't "C", and at the end for an
  // existing "C" wallet. User_Scope tells them apart, and only the latter has had a code sent.
  if (wallet && wallet.scope !== "C") return info(102, { User_Scope: wallet.scope });
  // A wallet bound to another device stops here, before a device is recorded or a code sent. The
  // same device may pass again and gets a new password.
  if (wallet?.binding && wallet.binding.deviceId !== deviceId) return info(101, { ResponseDescription: "Signed in on another device" });
  // Twelve random bytes become 24 hex characters. The device starts unproved, and pinCheck and
  // openAccount ignore it until checkOtp has marked it.
  const device = { msisdn, userMsisdn, deviceId, password: randomBytes(12).toString("hex"), isProved: false };
  world.part(login).devices.push(device);
  send(world, msisdn);
  return info(wallet ? 102 : 100, { Password: device.password, User_Scope: "C" });
}

/** The phone that a call comes from, as its own secret or its id says. */
const deviceOf = ({ world }: Incoming, fits: (device: Device) => boolean) => world.part(login).devices.findLast(fits);

function checkOtp(request: Incoming) {
  const { username, otp, devicePassword } = request.body;
  // Number and password must belong to the same device entry, so the code proves just the phone
  // that asked for it.
  const device = deviceOf(request, ({ msisdn, password }) => msisdn === username && password === devicePassword);
  // faultOf runs only for a known device; otherwise a call with a wrong password could use up a
  // good code.
  const fault = device ? faultOf(request, username, otp) : "This device is unknown.";
  if (!fault) device!.isProved = true;
  const otpResponse = { ResponseCode: fault ? 406 : 200, ResponseDescription: fault ?? "Successful", Msisdn: username };
  return done({ payload: { otpResponse, action: fault ? "error" : "login" } });
}

function pinCheck(request: Incoming) {
  const { username, pin, deviceId, platformMsisdn } = request.body;
  const wallet = walletOf(request, username);
  if (!wallet) return refused("No wallet has this number.", 404);
  // Runs before the result is put together, so the lock state and the count of failed attempts
  // below are those after this try.
  const isRight = checkPin(wallet, pin);
  const device = deviceOf(request, (one) => one.msisdn === username && one.deviceId === deviceId && one.isProved);
  // A phone is known if the wallet is bound to it, or if it has proved the number while the wallet
  // is bound to none. A proved phone can't take over a wallet that is bound elsewhere.
  const isKnown = wallet.binding?.deviceId === deviceId || (device !== undefined && !wallet.binding);
  const pinMatchResult = {
    Passwordmatch: isRight,
    AccountStatus: isLocked(wallet) ? 6 : 1,
    Wallet_Code: isKnown ? 100 : 101,
    Failed_Attempt: wallet.wrongPins,
  };
  if (!isRight || !isKnown) return done({ payload: { pinMatchResult } });
  // The first right PIN from a proved phone creates the binding, with the password that bindDevice
  // gave it. Later logins from this phone skip this and keep the binding as it is.
  if (!wallet.binding) bind(wallet, { userMsisdn: platformMsisdn, deviceId, password: device!.password });
  // Must follow the bind, since platformOf reads the binding.
  return done({ payload: { pinMatchResult, platformInfo: platformOf(wallet) } });
}

function openAccount(request: Incoming) {
  const { world, body } = request;
  const { msisdn, firstName, lastName, pin, dob, gender, email, deviceId, platformMsisdn } = body;
  const answer = (Code: string, Msg: string) => done({ payload: { Code, Msg } });
  // Asks for a proved device with this number and this id; without one, nothing about the number's
  // wallet is told.
  const device = deviceOf(request, (one) => one.msisdn === msisdn && one.deviceId === deviceId && one.isProved);
  if (!device) return answer("401", "Please verify your mobile number first.");
  if (walletOf(request, msisdn)) return answer("409", "This number has a wallet already.");
  if (!firstName || !lastName || !/^\d{6}$/.test(pin)) return answer("422", "Some of your data is missing.");
  // In milliseconds. A missing or unreadable birthday gives NaN.
  const age = world.now().getTime() - new Date(dob).getTime();
  // 18 × 365.25 days are 6574.5 days, or 568,036,800,000 ms. The test is negated so that NaN,
  // which is never greater than anything, is refused as well.
  if (!(age > 18 * 365.25 * 86_400_000)) return answer("422", "You must be 18 years old to open a wallet.");
  const person = { firstName, lastName, email, birthday: dob, gender };
  const nothing = { kyc: 0, idNumber: "", idFront: "", idBack: "", selfie: "", wrongPins: 0 };
  const wallet: Wallet = { msisdn, ...person, pin, scope: "C", ...nothing };
  world.part(wallets).all.push(wallet);
  // Opening an account binds the phone at once, so no separate PIN check is needed for that.
  bind(wallet, { userMsisdn: platformMsisdn, deviceId, password: device.password });
  return answer("100", "Your account is open.");
}

function configOf(request: Incoming) {
  const wallet = walletOf(request, request.body.msisdn);
  // A number without a wallet gets this short form; the other fields appear only for a registered
  // one.
  if (!wallet) return { IsRegistered: false, IsKycVerified: 0 };
  const kyc = kycOf(request.world, wallet);
  const { birthday, idNumber, idFront, idBack, selfie, firstName, lastName, gender } = wallet;
  const pictures = { ID_Front_Image: idFront, ID_Back_Image: idBack, Selfi_Image: selfie };
  const person = { Dob: birthday, ID_Number: idNumber, Name_En: `${firstName} ${lastName}`, Gender: gender };
  return { IsPinSet: true, IsRegistered: true, IsKycVerified: kyc, IsSelfiUnderReview: kyc === 5, ...person, ...pictures };
}

/**
 * The answer shape of the PIN calls. send and faultOf have a local of the same name that hides
 * this function there.
 */
const code = (ResponseCode: number, ResponseDescription: string, Msisdn = "") => ({ ResponseCode, ResponseDescription, Msisdn });

function sendResetCode(request: Incoming) {
  const { msisdn } = request.body;
  if (!walletOf(request, msisdn)) return code(0, "Nobody has this number");
  send(request.world, msisdn);
  return code(100, "Successful", msisdn);
}

function checkResetCode(request: Incoming) {
  const { msisdn, otp } = request.body;
  const fault = faultOf(request, msisdn, otp);
  // The permission is kept apart from the code, which faultOf has just used up, and lasts until
  // setNewPin takes it.
  if (!fault) request.world.part(login).mayReset.add(msisdn);
  return fault ? code(406, fault) : code(100, "Successful", msisdn);
}

function setNewPin(request: Incoming) {
  const { msisdn, pin } = request.body;
  const wallet = walletOf(request, msisdn);
  // delete tells whether the number was in the set and takes it out in the same step, so one
  // checked code allows one try. That try is spent even if the PIN is then refused for its form.
  if (!wallet || !request.world.part(login).mayReset.delete(msisdn)) return code(401, "Please verify your mobile number first.");
  if (!/^\d{6}$/.test(pin)) return code(422, "The PIN must have 6 digits.");
  // Clearing the count together with the PIN is what opens a locked wallet again.
  Object.assign(wallet, { pin, wrongPins: 0 });
  return code(100, "Successful", msisdn);
}

function updatePin(request: Incoming) {
  const { msisdn, deviceId, oldPin, newPin } = request.body;
  const wallet = walletOf(request, msisdn);
  // Unlike the reset, this change needs no code but must come from the device the wallet is bound
  // to, with the old PIN.
  if (!wallet || wallet.binding?.deviceId !== deviceId) return refused("This device is unknown.", 401);
  if (!checkPin(wallet, oldPin)) {
    return done({ payload: code(103, faultOfPin(wallet)) });
  }
  if (!/^\d{6}$/.test(newPin)) return done({ payload: code(422, "The PIN must have 6 digits.") });
  wallet.pin = newPin;
  return done({ payload: code(100, "Successful") });
}

/**
 * Drops only the binding; PIN, personal data and the wallet itself stay. The number then counts as
 * not occupied, and a proved phone can bind it by pinCheck.
 */
function unbind(wallet: Wallet | undefined) {
  if (!wallet) return refused("This wallet can’t be disconnected.");
  wallet.binding = undefined;
  return done({});
}

/**
 * as const keeps each value as the literal "string" instead of widening its type, so the object
 * still describes exact field kinds when it is spread into the steering call.
 */
const bindingFields = { msisdn: "string", userMsisdn: "string", deviceId: "string", password: "string", basicToken: "string" } as const;

export const routes = [
  middleware("POST", "umapi/v1/customer/has-wallet", hasWallet),
  middleware("POST", "umapi/v1/customer/is-msisdn-occupied", (request) => {
    // A missing wallet and an unbound one both give undefined here, so both count as not occupied.
    const isOccupied = walletOf(request, request.body.msisdn)?.binding !== undefined;
    return done({ payload: { deviceBindingStatus: isOccupied ? "occupied" : "not_occupied" } });
  }),
  middleware("POST", "umapi/v1/customer/bind-device", bindDevice),
  middleware("POST", "umapi/v1/customer/zpay/otp-check", checkOtp),
  middleware("POST", "umapi/v1/customer/zpay/pin-check", pinCheck),
  middleware("POST", "umapi/v1/customer/open-account", openAccount),
  middleware("POST", "umapi/v1/zelvo-pay/user_app_config", configOf),
  middleware("GET", "umapi/v1/zelvo-pay/:msisdn/has-cust-wallet", (request) => {
    const wallet = walletOf(request, request.params.msisdn);
    if (wallet?.scope !== "C") return refused("No wallet has this number.", 404);
    const { msisdn, firstName, lastName, email, idNumber, birthday } = wallet;
    const name = { First_Name: firstName, Last_Name: lastName, Email: email };
    return done({ payload: { MSISDN: msisdn, ...name, ID_Number: idNumber, DOB: birthday } });
  }),
  middleware("POST", "umapi/v1/customer/unbind-platform", (request) => unbind(walletOf(request, request.body.msisdn))),
  middleware("POST", "umapi/v1/customer/unbind-device", (request) => {
    const wallet = walletOf(request, request.body.msisdn);
    // A missing wallet skips the PIN check and goes to unbind, which holds the refusal for that
    // case.
    return !wallet || checkPin(wallet, request.body.pin) ? unbind(wallet) : refused(faultOfPin(wallet));
  }),
  middleware("POST", "umapi/v1/customer/update-pin", updatePin),
  middleware("POST", "umapi/v1/zelvo-pay/otpgenfor_forgetPin", sendResetCode),
  middleware("POST", "umapi/v1/zelvo-pay/otpValidatefor_forgetPin", checkResetCode),
  middleware("POST", "umapi/v1/zelvo-pay/setNewPin", setNewPin),
  openGateway("POST", "registration/accountregistration/UpdatePassword", (request) => {
    const { Username, Device_Password } = request.body;
    // The phone is recognised by number and password alone; it need not be proved, as this call
    // serves to send it another code.
    if (!deviceOf(request, ({ msisdn, password }) => msisdn === Username && password === Device_Password)) {
      return code(404, "This device is unknown.");
    }
    send(request.world, Username);
    return code(200, "Successful", Username);
  }),
  // To start behind the login: ties a wallet to a phone and gives what the phone would keep, or keeps already.
  steering("wallet", { ...bindingFields, kyc: "number" }, ({ msisdn = "", deviceId, kyc, ...kept }, request) => {
    const wallet = walletOf(request, msisdn);
    if (!wallet) return mistaken(`No wallet has the number ${msisdn}.`);
    // With ??, a given 0 is set, and only a missing value keeps the old one.
    wallet.kyc = kyc ?? wallet.kyc;
    // Values given in the call override the defaults before them, and deviceId comes last. Without
    // a deviceId only kyc changes and an existing binding stays.
    return deviceId ? bind(wallet, { userMsisdn: msisdn, password: "local", ...kept, deviceId }) : done({});
  }),
  route("GET", "/_control/bindings", ({ world }) =>
    world.part(wallets).all.flatMap(({ msisdn, binding }) => (binding ? { msisdn, ...binding } : [])),
  ),
];
