import { route } from "../route.ts";
import { standInPage } from "../stand_in_page.ts";

/** The marketplace's own web pages. */
export const routes = [
  route("GET", "/pages/campaign", () =>
    standInPage(
      "Spring cleaning",
      `<img src="/pictures/banner_cleaning.svg" alt="">
<h1>Spring cleaning, 20% off</h1>
<p>Book a deep cleaning before the end of the month and we take a fifth off the bill. Tell us about your home and we call you back with a time.</p>
<form id="call-back">
  <label>Your name <input id="name" name="name" autocomplete="name" required></label>
  <label>Mobile number <input id="mobile" name="mobile" type="tel" inputmode="tel" required></label>
  <label>Size of your home
    <select id="size" name="size"><option>Up to 1,000 sq ft</option><option>1,000 to 2,000 sq ft</option><option>Larger</option></select>
  </label>
  <label>Anything we should know? <textarea id="note" name="note" rows="3"></textarea></label>
  <button>Call me back</button>
</form>
<h2>Questions?</h2>
<p><a href="/pages/campaign/terms">Terms of this offer</a> · <a href="tel:17347">Call 17347</a> · <a href="https://www.youtube.com/watch?v=spring">See how we clean</a></p>
<script>
document.getElementById("call-back").addEventListener("submit", (event) => {
  event.preventDefault();
  const text = "Thank you. We call you back today.";
  if (window.Toaster) Toaster.postMessage(text); else alert(text);
  event.target.reset();
});
</script>`,
    ),
  ),
  route("GET", "/pages/campaign/terms", () =>
    standInPage(
      "Terms of this offer",
      `<h1>Terms of this offer</h1>
<p>The discount is for deep cleaning in Dhaka, one booking for each customer, up to ৳1,500. It can’t be combined with a promo code.</p>`,
    ),
  ),
  route("GET", "/pages/terms/app", () =>
    standInPage(
      "Terms of Service",
      `<h1>Terms of Service</h1>
<p>We bring you together with people who clean, repair, carry and drive. These terms say what you can expect from us and what we ask of you.</p>
<h2>Your order</h2>
<p>An order counts once you see its number. You can move or cancel it free of charge until the provider is on the way.</p>
<h2>Prices</h2>
<p>You pay what the bill in the app shows. If the work turns out larger, the provider tells you the new price before starting.</p>
<h2>If something goes wrong</h2>
<p>Tell us within seven days. We send somebody again or give your money back.</p>`,
    ),
  ),
  route("GET", "/pages/privacy/app", () =>
    standInPage(
      "Privacy Policy",
      `<h1>Privacy Policy</h1>
<p>We keep what we need to serve you: your name, your number, your addresses and your orders.</p>
<h2>Who sees it</h2>
<p>The provider of your order sees your name, address and number until the work is done. We sell nothing to anybody.</p>
<h2>Your choice</h2>
<p>Ask us at any time to send you what we know of you, or to delete it.</p>`,
    ),
  ),
];
