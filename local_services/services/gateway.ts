import { type Incoming, refuse, route } from "../route.ts";
import { type Transaction, transactions } from "../seed/transactions.ts";
import { standInPage } from "../stand_in_page.ts";
import { steering } from "../steering.ts";

/** The methods that are paid on a gateway's page, as a bill names them. */
export const gatewayNames: Record<string, string> = { online: "Card", bkash: "bKash", nagad: "Nagad", cbl: "City Bank" };

/** How a reply tells the app where to pay, and where the gateway leads afterwards. */
export function gatewayPayment({ headers }: Incoming, { id }: Transaction, type: string) {
  const at = `http://${headers.host}/pages/gateway/${id}`;
  const payment = { transaction_id: id, id: Number.parseInt(id.slice(1, 8), 16), type, link: at, success_url: `${at}/success`, fail_url: `${at}/failure` };
  return { link: at, payment };
}

/** Sends a customer who has paid back to the shop. `again`: a second time, as some gateways do. */
const leadingBack = ({ afterMs = 0, again = false }) => `<h1>Thank you</h1>
<p>Your payment is through. <a id="back" href="success?status=VALID">Back to Zelvo</a></p>
<script>
const back = () => document.getElementById("back").click();
addEventListener("load", () => setTimeout(back, ${afterMs}));
${again ? `addEventListener("load", () => setTimeout(back, ${afterMs + 100}));` : ""}
</script>`;

/** A payment gateway that does what you tell it to. */
export const routes = [
  route("GET", "/pages/gateway/:transaction", ({ params, world }) => {
    const transaction = world.part(transactions).byId(params.transaction);
    if (!transaction) return standInPage("Payment", "<h1>This payment doesn’t exist</h1>");
    const { id, methodName, amount } = transaction;
    return standInPage(
      `${methodName} payment`,
      `<h1>${methodName} payment</h1>
<p>Zelvo asks for <strong>BDT ${amount.toLocaleString("en-IN")}</strong>. This gateway is a stand-in: no card is needed and no money moves.</p>
<form action="${id}/pay">
  <label>How it goes on
    <select name="answer">
      <option value="">Straight back to the app</option>
      <option value="late">Back to the app after ten seconds</option>
      <option value="twice">Back to the app, twice</option>
      <option value="lost">Paid, but never back to the app</option>
      <option value="unheard">Back to the app, a minute before Zelvo hears of it</option>
    </select>
  </label>
  <button>Pay BDT ${amount.toLocaleString("en-IN")}</button>
</form>
<p><a href="${id}/failure">Decline the payment</a></p>`,
    );
  }),

  route("GET", "/pages/gateway/:transaction/pay", ({ params, query, world }) => {
    const all = world.part(transactions);
    const transaction = all.byId(params.transaction);
    if (!transaction || !all.charge(transaction)) {
      return standInPage("Payment", "<h1>This payment is closed</h1><p>You have paid it already, or it was declined.</p>");
    }
    // Gateways also tell the marketplace by themselves, whatever becomes of the customer's phone. Some only when asked.
    if (query.answer === "unheard") transaction.heardAt = new Date(world.now().getTime() + 60_000);
    else if (query.notice !== "none") all.settle(transaction);
    if (query.answer === "lost") return standInPage("Payment", "<h1>Thank you</h1><p>Your payment is through.</p>");
    return standInPage("Payment", leadingBack({ afterMs: query.answer === "late" ? 10_000 : 0, again: query.answer === "twice" }));
  }),

  steering("notices", {}, (_, { world }) => void world.part(transactions).hear()),

  route("GET", "/pages/gateway/:transaction/failure", ({ params, world }) => {
    const transaction = world.part(transactions).byId(params.transaction);
    if (transaction?.state === "open") transaction.state = "refused";
    return standInPage("Payment", `<h1>Payment declined</h1><p>Your bank has refused the payment. Nothing was taken.</p>
<p><a href="success">Back to Zelvo</a></p>`);
  }),

  /** A browser ends here; the app stops before it. */
  route("GET", "/pages/gateway/:transaction/success", () => standInPage("Zelvo", "<h1>You can close this page</h1>")),

  /** Whether a payment was made. */
  route("POST", "/marketplace/v2/transactions/:transaction", ({ params, world }) => {
    const all = world.part(transactions);
    const transaction = all.byId(params.transaction);
    if (!transaction) return refuse(404, "There is no such payment.");
    if (!all.settle(transaction)) return refuse(400, "This payment was not made.");
    const { id, amount, method, paidAt } = transaction;
    const info = { amount, method, created_at: paidAt?.toISOString(), transaction_id: id, store: "Zelvo" };
    return { code: 200, message: "Successful", info };
  }),
];
