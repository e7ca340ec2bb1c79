import { Loaded } from "toolkit/loaded.ts";
import type { Entry } from "toolkit/navigator.ts";
import { HomeRepository } from "../../repository/home_repository.ts";
import { OrderRepository } from "../../repository/order_repository.ts";
import { listOf, loaded, type Reply } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { signedIn } from "../../utils/signed_in.ts";

/** What the customer has there. Guests have nothing. */
async function ownList<T, Row>(ask: () => Promise<Reply<T>>, rows: (data: T) => Row[] | undefined): Promise<Row[] | Error | undefined> {
  if (!(await signedIn())) return [];
  return (await Network.instance.checkNetwork()) ? loaded(listOf(await ask(), rows)) : undefined;
}

/** Only the bearer token opens these. Without one nothing can be asked, and so nothing is missing. */
const ownDues = async () =>
  (await SharedPreference.getValue("jwt")) ? ownList(() => new HomeRepository().getPaymentDue(), ({ due_orders }) => due_orders) : [];

const byShell = new WeakMap<Entry, OpenBusiness>();

/** What is on its way, and what is to be paid. */
export class OpenBusiness {
  readonly currentOrders = new Loaded(() => ownList(() => new OrderRepository().getCurrentOrdersHome(), ({ orders }) => orders));
  readonly paymentDue = new Loaded(ownDues);

  /** The shell makes its home anew at each switch of tabs. What was shown there stays until it is read again. */
  static of(shell: Entry): OpenBusiness {
    const known = byShell.get(shell) ?? new OpenBusiness();
    byShell.set(shell, known);
    return known;
  }

  load(): void {
    void this.currentOrders.load();
    void this.paymentDue.load();
  }
}
