import { type Bench, compare } from "../bench.ts";

/** From the tap on the icon to the welcome screen. Goal: 1.25 times the plain page, 150 kB of script. */
export async function measure({ app, plain, coldStart }: Bench): Promise<string> {
  const welcome = (url: string) => coldStart({ url, text: "Continue with Phone" });
  const times = await compare(
    11,
    async () => (await welcome(app.url)).ms,
    async () => (await welcome(`${plain.url}/welcome.html`)).ms,
  );
  return `${times}, ${((await welcome(app.url)).scriptBytes / 1000).toFixed(0)} kB of script`;
}
