/*
 * Signs customers in with a code sent to their phone or with a social account. A kit token opens
 * the two code routes: the first stores and sends a code, the second exchanges the right code for
 * a proof. That proof is then redeemed for the number when someone continues with the kit,
 * registers a social account or changes the number. Tokens, codes and proofs live in one part of
 * the world, so these steps must run in this order within the same world.
 */
import { randomBytes, randomInt } from "node:crypto";
import { Answer, type Incoming, refuse, route } from "../route.ts";
import { sendCode, sentCodes } from "../seed/codes.ts";
import { type Customer, customerOfBearer, people } from "../seed/people.ts";
import type { World } from "../world.ts";

const secondsBetweenCodes = 120;
/**
 * Longer than the wait between codes, so a second code can go out while the first is still fresh.
 * The first then stops counting, because validation looks at the last code sent to a number.
 */
const minutesValid = 5;
const triesAllowed = 3;

interface SentCode {
  mobile: string;
  code: string;
  sentAt: number;
  /**
   * Zero once the code was used or guessed wrong too often. Such a code can't be validated any
   * more, and it doesn't hold up the sending of the next one either.
   */
  triesLeft: number;
}

/** The account kit: sends codes to phones and vouches for numbers. */
const accountKit = (_world: World) => ({
  tokens: new Set<string>(),
  sent: [] as SentCode[],
  /** The number that each kit code proves. */
  proofs: new Map<string, string>(),
});

function shootOtp({ world, body }: Incoming): Answer | object {
  const { tokens, sent } = world.part(accountKit);
  if (!tokens.has(body?.api_token) || !body?.app_id) return new Answer(401, { message: "Unauthorised" });
  if (!/^\+8801[3-9]\d{8}$/.test(body.mobile)) return new Answer(422, { message: "The mobile number is invalid." });
  const now = world.now().getTime();
  const last = sent.findLast(({ mobile }) => mobile === body.mobile);
  // If the last code went out 45 seconds ago, 120 - 45 = 75 seconds remain. After 130 seconds the
  // result is -10, and a new code may be sent.
  const wait = last ? secondsBetweenCodes - Math.floor((now - last.sentAt) / 1000) : 0;
  if (last?.triesLeft && wait > 0) {
    return new Answer(429, { message: "A code was sent to this number a moment ago.", retry_after: wait });
  }
  // The upper bound is exclusive, so codes run from 1000 to 9999 and have four digits. The code is
  // kept as text, and validation compares with ===, so a number in the body wouldn't match.
  const code = String(randomInt(1000, 10_000));
  sent.push({ mobile: body.mobile, code, sentAt: now, triesLeft: triesAllowed });
  sendCode(world, body.mobile, code);
  return { message: "Good", can_retry_after: secondsBetweenCodes, code: 200 };
}

function validateOtp({ world, body }: Incoming): Answer | object {
  const { tokens, sent, proofs } = world.part(accountKit);
  if (!tokens.has(body?.api_token) || !body?.app_id) return new Answer(401, { message: "Unauthorised" });
  const last = sent.findLast(({ mobile }) => mobile === body.mobile);
  // A number to which no code was sent gets the same answer as an expired code. At exactly five
  // minutes the code still counts.
  if (!last || world.now().getTime() - last.sentAt > minutesValid * 60_000) {
    return new Answer(406, { message: "This code has expired. Please ask for a new one.", left_try: 0 });
  }
  if (last.triesLeft > 0 && body.otp === last.code) {
    // Uses the code up: sending the same one again fails the check above and ends in the 429
    // below.
    last.triesLeft = 0;
    const proof = randomBytes(16).toString("hex");
    proofs.set(proof, last.mobile);
    return { authorization_code: proof };
  }
  // The first wrong code leaves 2 tries, the second leaves 1, and the third leaves 0 and gets the
  // 429. From then on the right code is refused too, and Math.max keeps the count from falling
  // below zero.
  last.triesLeft = Math.max(0, last.triesLeft - 1);
  if (!last.triesLeft) return new Answer(429, { message: "Too many wrong codes.", retry_after: 0 });
  return new Answer(406, { message: "The code you entered is wrong.", left_try: last.triesLeft });
}

/** The number that a kit code proves; a code counts once. */
function provedNumber({ world }: Incoming, kitCode: unknown): string | undefined {
  const { proofs } = world.part(accountKit);
  const mobile = proofs.get(String(kitCode));
  // The proof is gone even if the caller refuses the request for another reason, so the customer
  // then has to validate a new code.
  proofs.delete(String(kitCode));
  return mobile;
}

/**
 * Shapes the answer that sign-in and registration share. The token is the remember token, which
 * the token route exchanges for the customer's jwt; auth_token is that jwt itself.
 */
function signedIn(customer: Customer, isNew = false): object {
  const { id, name, mobile, email, picture, rememberToken, referral, orderCount, jwt } = customer;
  return {
    code: 200,
    message: "Successful",
    info: {
      id,
      name,
      mobile,
      email,
      profile_image: picture,
      token: rememberToken,
      referral,
      order_count: orderCount,
      voucher_code: null,
      referrer_id: null,
      auth_token: jwt,
      is_new: isNew ? 1 : 0,
    },
  };
}

function continueWithKit(request: Incoming): object {
  const mobile = provedNumber(request, request.body?.code);
  // Without a body there is no proved number, so the first condition stops before body.from is
  // read.
  if (!mobile || !request.body.from) return refuse(401, "We could not verify your number. Please try again.");
  const all = request.world.part(people);
  const known = all.byMobile(mobile);
  // A number that nobody has yet is registered on the spot, and is_new is 1 for it.
  return signedIn(known ?? all.register(mobile), !known);
}

/** Whom a social account's token speaks of. */
function claimsOf(token: unknown): { email?: string } | undefined {
  try {
    return JSON.parse(Buffer.from(String(token).split(".")[1]!, "base64url").toString());
  } catch {
    return undefined;
  }
}

/**
 * Takes the name of the body field that carries the token and returns the handler for it. Signing
 * in this way doesn't create a customer: an unknown e-mail address is refused.
 */
const socialLogin = (tokenField: string) => (request: Incoming) => {
  const claims = claimsOf(request.body?.[tokenField]);
  if (!claims || !request.body.from) return refuse(403, "This account could not be verified.");
  const customer = request.world.part(people).byEmail(claims.email);
  return customer ? signedIn(customer) : refuse(400, "No customer has this account yet.");
};

/**
 * Unlike the login, this also needs a kit code, since customers are found and registered by their
 * proved number.
 */
const socialRegistration = (tokenField: string) => (request: Incoming) => {
  const claims = claimsOf(request.body?.[tokenField]);
  const mobile = provedNumber(request, request.body?.kit_code);
  if (!claims || !mobile || !request.body.from) return refuse(401, "We could not register this account. Please try again.");
  const all = request.world.part(people);
  const known = all.byMobile(mobile);
  if (!known) return signedIn(all.register(mobile, claims.email ?? null), true);
  // Fills in the address only where the customer has none; one that is already there stays, even
  // if the token names another.
  known.email ??= claims.email ?? null;
  return signedIn(known);
};

export const routes = [
  route("GET", "/_control/codes", ({ world }) => sentCodes(world)),
  route("GET", "/accounts/api/v1/accountkit/generate/token", ({ world, query }) => {
    if (!query.app_id) return refuse(400, "The application is unknown.");
    const token = randomBytes(16).toString("hex");
    world.part(accountKit).tokens.add(token);
    return { code: 200, message: "Successful", token };
  }),
  route("POST", "/account-kit/api/shoot-otp", shootOtp),
  route("POST", "/account-kit/api/validate-otp", validateOtp),
  route("POST", "/marketplace/v1/continue-with-kit", continueWithKit),
  route("POST", "/marketplace/v2/login/gmail", socialLogin("id_token")),
  route("POST", "/marketplace/v1/login/facebook", socialLogin("access_token")),
  route("POST", "/marketplace/v2/register/gmail", socialRegistration("id_token")),
  route("POST", "/marketplace/v1/register/facebook", socialRegistration("access_token")),
  route("GET", "/accounts/api/v3/token/generate", ({ world, query }) => {
    const customer = world.part(people).byId(query.type_id ?? "");
    // A wrong type, an unknown customer and a token that doesn't match share one answer, so the
    // caller can't tell them apart.
    if (query.type !== "customer" || !customer || customer.rememberToken !== query.token) {
      return refuse(401, "Your session has ended. Please sign in again.");
    }
    return { code: 200, message: "Successful", token: customer.jwt };
  }),
  route("POST", "/accounts/api/v3/profile/edit/mobile", (request) => {
    const customer = customerOfBearer(request);
    const mobile = provedNumber(request, request.body?.code);
    if (!customer || !mobile) return refuse(401, "We could not change your number. Please try again.");
    const owner = request.world.part(people).byMobile(mobile);
    // A customer who proves the number they already have passes this check.
    if (owner && owner !== customer) return refuse(409, "Another customer has this number already.");
    customer.mobile = mobile;
    return { code: 200, message: "Successful" };
  }),
];
