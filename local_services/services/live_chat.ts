/*
 * Serves one self-contained chat page whose conversation runs wholly in the browser. The server
 * checks the id in the query and returns the markup, the styles and the script together. From then
 * on the script adds each message to the list and answers it from fixed sentences, so a reload
 * starts the talk afresh.
 */
import { route } from "../route.ts";
import { standInPage } from "../stand_in_page.ts";

/** The page of an outside chat service, with an agent who knows three answers. */
export const routes = [
  route("GET", "/pages/widget/d/html/chat.html", ({ query }) => {
    // The id must be exactly eight digits. A missing one is read as an empty text, which fails the
    // same test.
    if (!/^\d{8}$/.test(query.c ?? "")) return standInPage("Chat", "<h1>This chat does not exist</h1>");
    // Submitting is stopped in the script, so the page never reloads and no message leaves it.
    // Text is appended as a text node, so typed markup shows as plain characters. The patterns are
    // tried in order and the first match wins: "refund my order" gets the answer about the order,
    // not the one about bills. A picture replies with an empty text, which matches neither pattern
    // and so gets the general answer.
    return standInPage(
      "Chat",
      `<style>
body { display: flex; flex-direction: column; height: 100dvh; box-sizing: border-box; padding: 0; background: #f6f7f8; }
header { padding: 14px 16px; background: #fff; box-shadow: 0 1px 4px #0002; font-weight: 600; }
header small { display: block; font-weight: 400; color: #12936f; }
ol { flex: 1; margin: 0; padding: 16px; overflow-y: auto; list-style: none; }
li { width: fit-content; max-width: 78%; margin: 0 0 10px; padding: 10px 14px; border-radius: 16px 16px 16px 4px; background: #fff; font-size: 15px; overflow-wrap: anywhere; }
li.mine { margin-left: auto; border-radius: 16px 16px 4px; color: #fff; background: #d50f64; }
li img { display: block; max-height: 180px; }
form { display: flex; gap: 8px; padding: 10px; background: #fff; }
form label { margin: 0; } form input[type=file] { display: none; }
form input { margin: 0; border-radius: 24px; } form button, form label span { display: block; flex: none; width: 48px; height: 48px; box-sizing: border-box; padding: 0; border-radius: 50%; line-height: 48px; text-align: center; }
form label span { font-size: 24px; background: #f0f1f3; }
</style>
<header>Farzana from Zelvo<small>Online</small></header>
<ol id="talk" aria-live="polite"><li>Assalamu alaikum! How can we help you today?</li></ol>
<form id="write">
  <label><span role="img" aria-label="Send a picture">+</span><input id="picture" type="file" accept="image/*"></label>
  <input id="text" aria-label="Message" placeholder="Write a message" autocomplete="off">
  <button aria-label="Send">➤</button>
</form>
<script>
const talk = document.getElementById("talk");
const say = (content, mine) => {
  const line = document.createElement("li");
  line.className = mine ? "mine" : "";
  line.append(content);
  talk.append(line);
  line.scrollIntoView();
};
const answerTo = (text) =>
  /order|late|expert/i.test(text) ? "Let me look at your order. One moment, please." :
  /price|pay|refund|bill/i.test(text) ? "Bills are settled within three working days. May I have your order number?" :
  "Thank you, I have noted that. Somebody calls you back shortly.";
const reply = (text) => setTimeout(() => say(answerTo(text)), 700);
document.getElementById("write").addEventListener("submit", (event) => {
  event.preventDefault();
  const field = document.getElementById("text");
  if (!field.value.trim()) return;
  say(field.value, true);
  reply(field.value);
  field.value = "";
});
document.getElementById("picture").addEventListener("change", ({ target }) => {
  if (!target.files[0]) return;
  const image = new Image();
  image.alt = target.files[0].name;
  image.src = URL.createObjectURL(target.files[0]);
  say(image, true);
  reply("");
});
</script>`,
    );
  }),
];
