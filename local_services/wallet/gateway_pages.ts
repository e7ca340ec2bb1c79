import { type Incoming, route, type Route } from "../route.ts";
import { standInPage } from "../stand_in_page.ts";
import type { World } from "../world.ts";

interface GatewayPage {
  /** Of the bank or the other wallet. */
  name: string;
  /** Taka. Left out when an account is only being linked. */
  amount?: number;
  /** What the customer's yes does. A text that it gives takes the place of `yes`. */
  agree?: () => unknown;
  decline?: () => void;
  /** The bank can take its time: the customer is led back before `agree`. */
  canBeLate?: boolean;
  /** Where a yes and a no lead: the paths by which the app knows them, with their query. */
  yes: string;
  no: string;
}

const pages = (_world: World) => new Map<string, GatewayPage>();

/** What customers have agreed to, and their banks haven't confirmed yet. */
const unconfirmed = (_world: World) => new Set<() => void>();

export function confirmAll(world: World): void {
  for (const confirm of world.part(unconfirmed)) confirm();
}

function confirmLater(world: World, { agree }: GatewayPage): void {
  const waiting = world.part(unconfirmed);
  const confirm = () => void (waiting.delete(confirm) && agree?.());
  waiting.add(confirm);
  setTimeout(confirm, 60_000).unref();
}

/** Opens a page on which the customer of a gateway says yes or no, and gives its address. */
export function openGatewayPage({ world, headers }: Incoming, page: GatewayPage): string {
  const id = String(world.newId());
  world.part(pages).set(id, page);
  return `http://${headers.host}/wallet/pages/${id}`;
}

const results: Route = {
  method: "GET",
  pattern: /^\/wallet\/results\//,
  handle: () => standInPage("Zelvo Pay", "<h1>One moment</h1><p>You are being led back to your wallet.</p>"),
};

export const routes = [
  results,
  route("GET", "/wallet/pages/:id", ({ world, params }) => {
    const page = world.part(pages).get(params.id!);
    if (!page) return standInPage("Gateway", "<h1>This page is closed</h1>");
    const { name, amount, canBeLate } = page;
    const question = amount ? `Pay <strong>BDT ${amount.toLocaleString("en-IN")}</strong> to Zelvo Pay?` : "Link this account to Zelvo Pay?";
    return standInPage(
      name,
      `<h1>${name}</h1>
<p>${question} This gateway is a stand-in: no real account is touched.</p>
<p><a href="/wallet/pages/${params.id}/yes">Yes, go on</a></p>
${canBeLate ? `<p><a href="/wallet/pages/${params.id}/late">Yes, and the bank confirms it a minute later</a></p>` : ""}
<p><a href="/wallet/pages/${params.id}/no">No, decline</a></p>`,
    );
  }),
  // What some gateways show for a moment before their own page.
  route("GET", "/wallet/pages/:id/prepare", ({ params }) =>
    standInPage("Gateway", `<p><a id="on" href="/wallet/pages/${params.id}">Contacting your bank …</a></p>
<script>addEventListener("load", () => document.getElementById("on").click())</script>`),
  ),
  route("GET", "/wallet/pages/:id/:answer", ({ world, params }) => {
    const page = world.part(pages).get(params.id!);
    if (!page) return standInPage("Gateway", "<h1>This page is closed</h1>");
    world.part(pages).delete(params.id!);
    const { answer } = params;
    if (answer === "late") confirmLater(world, page);
    if (answer === "no") page.decline?.();
    const elsewhere = answer === "yes" ? page.agree?.() : undefined;
    const back = `/wallet/results/${typeof elsewhere === "string" ? elsewhere : answer === "no" ? page.no : page.yes}`;
    return standInPage(page.name, `<p><a id="back" href="${back}">Back to your wallet</a></p>
<script>addEventListener("load", () => document.getElementById("back").click())</script>`);
  }),
];
