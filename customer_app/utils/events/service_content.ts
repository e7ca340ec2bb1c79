import { realText } from "toolkit/model.ts";

/** One article of the commerce events. */
export interface ServiceContent {
  id: string;
  name?: string;
  item_price?: string;
  quantity?: string;
}
export type Contents = readonly ServiceContent[];

export interface ServiceContentList {
  contents: ServiceContent[];
  amount: number;
}

/** What the events need of a bill. */
interface BilledJob {
  due?: number | null;
  services?: readonly {
    serviceId?: number | null;
    name?: string | null;
    price?: number | null;
    quantity?: number | null;
  }[] | null;
}
interface Bill extends BilledJob {
  /** The bills of the single jobs, where the bill is for several. */
  orders?: Record<string, BilledJob> | null;
}

export function toJsonString(list: readonly unknown[]): string {
  return JSON.stringify(list);
}

/** One entry for each job that has services. */
export function getContentFromBillList(bill: Bill | null | undefined): ServiceContentList[] {
  if (!bill) return [];
  const jobs = bill.orders ? Object.values(bill.orders) : [bill];
  return jobs.filter(({ services }) => services?.length).map(contentOf);
}

function contentOf({ services, due }: BilledJob): ServiceContentList {
  return {
    contents: (services ?? []).map(({ serviceId, name, price, quantity }) => ({
      id: String(serviceId ?? ""),
      name: name ?? "",
      item_price: realText(price ?? 0),
      quantity: String(quantity ?? 0),
    })),
    amount: due ?? 0,
  };
}
