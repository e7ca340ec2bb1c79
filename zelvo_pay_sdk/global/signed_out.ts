import { isAtWalletHome, returnToWalletHome } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import { sessionExpired } from "./network_exceptions.ts";

/**
 * For the status of a call that the wallet's home makes with the customer's token: after a 401 this phone is signed out, as
 * another one has the wallet. Elsewhere a receipt may be open, or an order: they stay, and the home asks again.
 */
export async function leaveIfSignedOut(status: number): Promise<void> {
  if (status !== 401 || !isAtWalletHome()) return;
  const leaving = ZelvoPay.login?.unbindZelvo({ because: sessionExpired });
  returnToWalletHome();
  await leaving;
}
