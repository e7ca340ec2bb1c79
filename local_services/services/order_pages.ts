/*
 * Builds two web pages for an order: a map on which the expert travels to the door, and an invoice
 * or quotation. `forAnyJob` looks the order up by the id in the path and hands it to the page
 * function, or answers with a page saying there is none. The pages read the job and change
 * nothing. The journey is played by a script in the browser, not taken from real positions.
 */
import { type Incoming, route } from "../route.ts";
import { categoryOf, serviceOf } from "../seed/catalogue.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { type Job, orders } from "../seed/orders.ts";
import { provider } from "../seed/service_provider.ts";
import { standInPage } from "../stand_in_page.ts";

const escapes: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
/**
 * All four signs are replaced in a single pass, so the `&` of a new entity is not escaped again:
 * `Tom & Co` becomes `Tom &amp; Co`.
 */
const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => escapes[sign]!);
/**
 * Indian grouping: 100000 is written as ৳1,00,000.
 */
const taka = (amount: number) => `৳${amount.toLocaleString("en-IN")}`;

function forAnyJob(show: (job: Job) => unknown) {
  return ({ params, world }: Incoming) => {
    // An id that is not a number becomes NaN, which equals no job's id and leads to the "Not
    // found" page.
    const job = world.part(orders).jobs.find(({ id }) => id === Number(params.job));
    return job ? show(job) : standInPage("Not found", "<h1>There is no such order</h1>");
  };
}

/** The road from the provider's office to the customer's door. */
const road = "M70 120 V250 Q70 270 90 270 H225 Q245 270 245 290 V420 Q245 440 265 440 H300 V520";

/**
 * The path `road` is both drawn here and followed by the tracking script, which finds it and the
 * marker by the ids `road` and `expert`. The road ends at 300, 520, where the house pin stands, so
 * move the two together. `slice` fills the screen and crops what does not fit.
 */
const map = `<svg viewBox="0 0 375 700" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
<rect width="375" height="700" fill="#eef0ea"/>
<path d="M-10 610 C90 560 170 680 390 600 V720 H-10Z" fill="#b9dcee"/>
<rect x="95" y="130" width="125" height="115" rx="10" fill="#cfe5c2"/><rect x="270" y="305" width="95" height="110" rx="10" fill="#cfe5c2"/>
<g fill="#e2dfd8"><rect x="95" y="20" width="50" height="80"/><rect x="160" y="30" width="60" height="70"/><rect x="270" y="30" width="80" height="60"/><rect x="270" y="130" width="80" height="115"/><rect x="95" y="300" width="50" height="55"/><rect x="160" y="300" width="60" height="45"/><rect x="95" y="375" width="125" height="45"/><rect x="10" y="300" width="40" height="120"/><rect x="95" y="465" width="60" height="80"/><rect x="170" y="465" width="50" height="60"/></g>
<g stroke="#fff" stroke-width="18" fill="none"><path d="M70 -10V620M245 -10V600M-10 110H385M-10 270H385M-10 440H385M300 440V560"/></g>
<path id="road" d="${road}" stroke="#d50f64" stroke-width="6" fill="none" stroke-linecap="round" stroke-linejoin="round"/>
<g transform="translate(300 520)"><path d="M0 0C-16 -18 -18 -26 -18 -32a18 18 0 0 1 36 0C18 -26 16 -18 0 0Z" fill="#141a33"/><path d="M-8 -30 0 -38 8 -30V-22H-8Z" fill="#fff"/></g>
<g id="expert"><circle r="17" fill="#d50f64" stroke="#fff" stroke-width="4"/><path d="M-8 4a4 4 0 1 0 .1 0M7 4a4 4 0 1 0 .1 0M-8 7H2L6 -6H2" stroke="#fff" stroke-width="2" fill="none"/></g>
</svg>`;

function trackingPage({ resource }: Job) {
  const name = safe(resource?.name ?? "Your expert");
  // The trip lasts 120000 ms from the moment the page opens, so a reload starts it again. `share`
  // runs from 0 to 1 and is capped there; the twelve minutes shown shrink with it, so after 30
  // seconds it is 0.25 and the text says 9 min. The marker is drawn around its own origin, so
  // moving it to a point on the road centres it there. On arrival the message goes to `Toaster`
  // once, if the surrounding app provides it, and the timer stops.
  return standInPage(
    "Live tracking",
    `<style>
body { padding: 0; height: 100dvh; overflow: hidden; } svg { width: 100%; height: 100%; display: block; }
.card { position: fixed; left: 24px; right: 24px; bottom: 92px; padding: 14px 16px; border-radius: 16px; background: #fff; box-shadow: 0 4px 20px #0003; font-size: 14px; }
.card strong { display: block; font-size: 16px; } .maplibregl-ctrl-bottom-right, .maplibregl-ctrl-top-right { position: fixed; right: 8px; padding: 2px 8px; font-size: 12px; background: #fffc; }
.maplibregl-ctrl-bottom-right { bottom: 8px; } .maplibregl-ctrl-top-right { top: 8px; }
</style>
${map}
<div class="maplibregl-ctrl-top-right">+ −</div>
<div class="maplibregl-ctrl-bottom-right mapboxgl-ctrl-bottom-right">Map data</div>
<div class="card"><strong>${name} is on the way</strong><span id="left" role="status"></span> · <a href="tel:17347">Call</a></div>
<script>
const road = document.getElementById("road"), expert = document.getElementById("expert"), left = document.getElementById("left");
const length = road.getTotalLength(), began = Date.now(), lasts = 120000;
let arrived = false;
function move() {
  const share = Math.min(1, (Date.now() - began) / lasts);
  const { x, y } = road.getPointAtLength(length * share);
  expert.setAttribute("transform", "translate(" + x + " " + y + ")");
  const minutes = Math.ceil((1 - share) * 12);
  left.textContent = minutes ? "About " + minutes + " min away" : "At your door";
  if (share === 1 && !arrived) { arrived = true; if (window.Toaster) Toaster.postMessage("${name} is at your door"); }
  if (!arrived) setTimeout(move, 100);
}
move();
</script>`,
  );
}

function invoicePage(job: Job) {
  // The same sums as in the order's details, so page and app agree.
  const { discount, total, paid, due } = sumsOf(job);
  const row = (label: string, amount: number) => `<tr><td>${safe(label)}</td><td>${taka(amount)}</td></tr>`;
  // It is headed "Quotation" until the order is served. Each service row shows the price for its
  // whole quantity. The discount is negated so that the column adds up: 1350 for services, -100
  // discount and 60 delivery make a total of 1310.
  return standInPage(
    `Invoice ${job.code}`,
    `<style>table { width: 100%; border-collapse: collapse; } td { padding: 10px 0; border-top: 1px solid #eaecf0; } td + td { text-align: right; } address { font-style: normal; color: #606268; }</style>
<h1>${job.status === "Served" ? "Invoice" : "Quotation"} ${job.code}</h1>
<address>${safe(provider.name)}, ${safe(provider.address)}<br>For ${safe(job.name)}, ${safe(job.address)}</address>
<h2>${safe(categoryOf(job.categoryId)!.name)}</h2>
<table>${job.services.map(({ id, quantity, price }) => row(`${serviceOf(id)!.name} × ${quantity}`, price)).join("")}
${row("Discount", -discount)}${row("Delivery", job.deliveryCharge)}${row("Total", total)}${row("Paid", paid)}${row("Due", due)}</table>`,
  );
}

/** Pages that the order leads to. Real ones carry a secret in their address in place of the order's id. */
export const routes = [
  route("GET", "/pages/tracking/:job", forAnyJob(trackingPage)),
  route("GET", "/pages/invoice/:job", forAnyJob(invoicePage)),
];
