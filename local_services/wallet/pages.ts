/*
 * Serves the wallet's information pages and the marketplace's banner list. One table of texts
 * becomes one GET route per entry, and the page around a text is built anew at each request. The
 * banners are made once, when the module loads, so every request gets the same list.
 */
import { route } from "../route.ts";
import { standInPage } from "../stand_in_page.ts";

/**
 * Path segment, title and paragraph: the entry "tariff" answers at /pages/wallet/tariff. Title and
 * text go into the HTML as they stand, so a "<" in them would count as markup.
 */
const pages: [string, string, string][] = [
  [
    "terms-conditions",
    "Terms & Conditions",
    "You keep money in your wallet, send it to others and pay with it. Your wallet belongs to you alone: tell nobody your PIN, not even us. Money that you have sent can’t be taken back.",
  ],
  [
    "privacy-policy-2",
    "Privacy Policy",
    "We ask for your name, your number and your ID card because the law wants us to know whose money we keep. We sell none of it.",
  ],
  ["refund-policy", "Refund Policy & Chargeback Policy", "Money that a merchant gives back arrives in your wallet within seven days."],
  ["transaction-limits", "Transaction Limits", "You can send up to BDT 25,000 at once, and add or transfer up to BDT 100,000."],
  [
    "tariff",
    "Card Limit & Tariff",
    "With your card you can pay up to BDT 50,000 and draw up to BDT 20,000 a day. It costs BDT 500 a year. Drawing money costs BDT 15 at the bank’s own machines.",
  ],
  ["ongoing-offers", "Ongoing Offers", "Pay your electricity bill this month and get BDT 20 back."],
  ["feedback", "ZelvoPay Feedback", "Tell us what you like and what you miss."],
];

const banners = ["wallet_banner_send", "wallet_banner_bill"].map((name, at) => {
  const picture = `/pictures/${name}.svg`;
  // The index starts at 0 and the ids at 1: wallet_banner_send gets 1, wallet_banner_bill gets 2.
  return { id: at + 1, image_link: picture, small_image_link: picture, target_link: "", is_video: 0, is_published: 1 };
});

/** The wallet's own web site, and what the marketplace advertises in the wallet. */
export const routes = [
  ...pages.map(([name, title, text]) =>
    route("GET", `/pages/wallet/${name}`, () => standInPage(title, `<h1>${title}</h1>\n<p>${text}</p>`)),
  ),
  route("GET", "/marketplace/v1/zelvoPay-banners", () => ({ success: true, data: { bannerList: banners } })),
];
