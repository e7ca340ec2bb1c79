import type { World } from "../world.ts";
import type { Job } from "./orders.ts";
import { nusrat } from "./people.ts";

/** What Nusrat has ordered before the first start: one job to come, one just placed, one done but not paid. */
export function earlierOrders(world: World): Job[] {
  const job = (
    id: number,
    categoryId: number,
    status: Job["status"],
    daysAgo: number,
    service: { id: number; quantity: number; price: number; discount?: number; inDays: number },
    resource?: Job["resource"],
  ): Job => ({
    id,
    orderId: id - 293_000,
    code: `D-${id}`,
    customerId: nusrat.id,
    categoryId,
    services: [{ discount: 0, option: [], date: world.day(service.inDays), slot: "15:00:00-17:00:00", ...service }],
    deliveryCharge: 0,
    name: nusrat.name!,
    mobile: nusrat.mobile,
    address: "House 12, Road 8, Gulshan 1, Dhaka",
    addressId: 50_127,
    note: "",
    payType: "pay_later",
    payments: [],
    placedAt: new Date(world.now().getTime() - daysAgo * 86_400_000),
    status,
    resource,
  });
  return [
    job(904_876, 7, "Served", 4, { id: 12, quantity: 2, price: 1000, inDays: -1 }, { name: "Nasima", picture: "partner_nasima" }),
    job(905_187, 31, "Pending", 1, { id: 3101, quantity: 2, price: 440, inDays: 3 }),
    job(905_211, 15, "Accepted", 1, { id: 101, quantity: 2, price: 1200, discount: 120, inDays: 1 }, { name: "Rafiq", picture: "partner_rafiq" }),
  ];
}
