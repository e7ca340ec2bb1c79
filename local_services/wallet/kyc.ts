/*
 * Takes in a customer's identity papers and lets a timed review decide what becomes of them.
 * `submit` checks the papers, writes them to the wallet and notes when the review ends. No timer
 * runs: `kycOf` applies the result when it is next asked, so read the state through it, as
 * `wallet.kyc` alone can be out of date.
 */
import type { Incoming } from "../route.ts";
import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { isUploaded } from "./uploads.ts";
import { type Wallet, wallets } from "./wallets.ts";

/** How long a review takes. */
const secondsOfReview = 15;

/** What becomes of the wallets whose papers are being looked at. */
const reviews = (_world: World) => new Map<Wallet, { endsAt: number; state: number }>();

/** How far the check of the customer's identity is by now. */
export function kycOf(world: World, wallet: Wallet): number {
  // The result is applied once, then the entry goes, so later calls just read the wallet.
  const review = world.part(reviews).get(wallet);
  if (review && world.now().getTime() >= review.endsAt) {
    wallet.kyc = review.state;
    world.part(reviews).delete(wallet);
  }
  return wallet.kyc;
}

function submit({ body, world }: Incoming) {
  const wallet = world.part(wallets).find(body.msisdn);
  const { nid_front_image: idFront, nid_back_image: idBack, selfi_image: selfie, nid_number: idNumber, dob, gender, name_en } = body;
  const answer = (ResponseCode: number, message: string) => done({ payload: { ResponseCode }, message });
  if (!wallet || body.keyword !== "CUSTOMER") return refused("No wallet has this number.", 404);
  // Asks `kycOf` so that a review which has just ended counts before new papers are accepted.
  if (kycOf(world, wallet) === 1) return answer(409, "Your identity has been verified already.");
  if (!isUploaded(world, idFront) || !isUploaded(world, idBack)) return answer(422, "The pictures of your ID card are missing.");
  if (selfie && !isUploaded(world, selfie)) return answer(422, "Your selfie is missing.");
  const isComplete = /^(\d{10}|\d{17})$/.test(idNumber) && /^\d{4}-\d\d-\d\d$/.test(dob) && /^[mfo]$/.test(gender) && name_en;
  if (!isComplete) return answer(422, "Some of your data is missing.");

  // With a selfie the state is 5, then 1 after the review; without one it is 2, then 4. Submitting
  // again replaces the entry and restarts the 15 seconds.
  Object.assign(wallet, { idFront, idBack, idNumber, gender, selfie: selfie ?? "", birthday: dob, kyc: selfie ? 5 : 2 });
  const endsAt = world.now().getTime() + secondsOfReview * 1000;
  world.part(reviews).set(wallet, { endsAt, state: selfie ? 1 : 4 });
  return answer(100, "Successful");
}

export const routes = [middleware("POST", "umapi/v2/zelvo-pay/submit-kyc", submit)];
