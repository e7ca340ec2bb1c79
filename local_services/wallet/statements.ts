/*
 * Takes requests for account statements and offers them as PDF. A request stores only a record
 * with owner and period; the list shows it, and its file_url is exchanged for a web address. The
 * PDF is drawn from the ledger at each download, so a later move within the period still appears
 * in it.
 */
import { dayOf } from "../dhaka.ts";
import { pdfOf } from "../pdf.ts";
import { Answer, route } from "../route.ts";
import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { wallets } from "./wallets.ts";

interface Statement {
  id: string;
  userMsisdn: string;
  /** Where the service keeps it. */
  file_url: string;
  startDate: string;
  endDate: string;
  /**
   * The world's day of the request, which the daily limit counts by.
   */
  day: string;
}

const statements = (_world: World): Statement[] => [];
const perDay = 3;

/** All that went through a wallet from one day to another. */
function contentOf(world: World, { userMsisdn, startDate, endDate }: Statement): Uint8Array {
  const { ledger, find } = world.part(wallets);
  // A record is stored only after its wallet was found, so the owner exists here.
  const owner = find(userMsisdn)!;
  // Both end days are included. Comparing text works because "yyyy-MM-dd" sorts like time.
  const moves = ledger.movesOf(userMsisdn).filter(({ at }) => dayOf(at) >= startDate && dayOf(at) <= endDate);
  const rows = moves.map(({ at, id, from, to, amount, keyword }) => {
    // Seen from the owner: money paid out gets "-" and shows the receiver, money received gets "+"
    // and shows the sender.
    const [sign, other] = from === userMsisdn ? ["-", to] : ["+", from];
    // 750 paid out becomes "-750.00", filled up with five spaces on the left to twelve characters.
    return `${dayOf(at)}  ${id.padEnd(10)} ${keyword.padEnd(6)} ${other.padEnd(20)} ${(sign + amount.toFixed(2)).padStart(12)}`;
  });
  const head = ["ZELVO PAY STATEMENT", "", `${owner.firstName} ${owner.lastName}, ${userMsisdn}`, `${startDate} to ${endDate}`, ""];
  return pdfOf([...head, ...(rows.length ? rows : ["No transactions"])]);
}

export const routes = [
  middleware("POST", "reportapi/zelvo-pay-report/generate", ({ world, body }) => {
    const { msisdn, startDate, endDate } = body;
    const all = world.part(statements);
    const wallet = world.part(wallets).find(String(msisdn));
    // Written as a negation so that a missing date is refused too: comparing with undefined is
    // false either way round.
    if (!wallet || !(startDate <= endDate)) return refused("Please choose a valid period.");
    const today = all.filter(({ userMsisdn, day }) => userMsisdn === wallet.msisdn && day === world.day());
    // Three records of today refuse the fourth request. Refused requests leave no record and don't
    // count.
    if (today.length >= perDay) return refused("You can request a statement up to 3 times per day.");
    const id = String(world.newId());
    // Put in front, so the download list shows the newest first.
    all.unshift({ id, userMsisdn: wallet.msisdn, file_url: `private/${id}.pdf`, startDate, endDate, day: world.day() });
    return done({ data: "Your statement is being prepared." });
  }),
  middleware("GET", "reportapi/zelvo-pay-report/download-list", ({ world, query }) =>
    done({ data: world.part(statements).filter(({ userMsisdn }) => userMsisdn === query.user_msisdn) }),
  ),
  middleware("GET", "reportapi/zelvo-pay-report/download-pdf", ({ world, query, headers }) => {
    // The path serves only as a key to find the record; no file is read from it.
    const statement = world.part(statements).find(({ file_url }) => file_url === query.pdf);
    return statement ? done({ data: `http://${headers.host}/wallet/statements/${statement.id}.pdf` }) : refused("There is no such statement.");
  }),
  route("GET", "/wallet/statements/:id.pdf", ({ world, params }) => {
    const statement = world.part(statements).find(({ id }) => id === params.id);
    return statement ? new Answer(200, contentOf(world, statement), { "content-type": "application/pdf" }) : new Answer(404, {});
  }),
];
