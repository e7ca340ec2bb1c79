import { type Bench, compare, guestAtHome } from "../bench.ts";

/** What a question to a service takes on a mobile network. */
const answerMs = 200;

/**
 * From the tap on the icon to a home that was seen before. Goal: 1.25 times the plain page, which asks no service.
 * The second figure is what customers have: the version's answer is awaited over a mobile network.
 */
export async function measure({ app, plain, coldStart }: Bench): Promise<string> {
  const stored = await guestAtHome(app.url);
  const home = async (url: string) => (await coldStart({ url, text: "Plumber", stored })).ms;
  const plainHome = () => home(`${plain.url}/home.html`);
  const overMobileNetwork = async () => {
    const slow = { path: "/v1/versions", times: 1, waitMs: answerMs };
    await fetch(`${app.url}/_control/faults`, { method: "POST", body: JSON.stringify(slow) });
    return home(app.url);
  };
  const atOnce = await compare(11, () => home(app.url), plainHome);
  return `${atOnce}; over a mobile network ${await compare(11, overMobileNetwork, plainHome)}`;
}
