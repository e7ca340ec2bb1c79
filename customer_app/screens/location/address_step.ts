import { NavigationUtil } from "../../utils/navigation_util.tsx";

/** Arguments of the pages on which an address is found: they leave together once the order has one. */
export const addressStep = () => ({ isAddressStep: true });

export function closeAddressSteps(): void {
  const navigator = NavigationUtil.navigatorKey;
  for (const entry of navigator.entries) if (entry.args.isAddressStep) navigator.close(entry);
}
