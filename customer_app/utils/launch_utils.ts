import { canLaunch, launch } from "toolkit/launcher.ts";

/** Of the customer care. */
export const hotline = "17347";

export class LaunchUtils {
  /** Shows the dialler with the number. */
  static async sendCall(number: string): Promise<void> {
    const address = `tel:${number}`;
    if (!(await canLaunch(address))) throw new Error(`Could not launch ${address}`);
    await launch(address);
  }
}
