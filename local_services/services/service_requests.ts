/*
 * Stores requests for a call about a service and lists them to the customer. A new request is
 * linked to a customer through the mobile number in the body, and the list later finds it by that
 * customer's id.
 */
import { refuse, route } from "../route.ts";
import { locations } from "../seed/city_plan.ts";
import { forCustomer, people } from "../seed/people.ts";
import { serviceRequests } from "../seed/service_requests.ts";

const done = { code: 200, message: "Successful" };
/**
 * Object keys are texts. The ids become numbers here because the location_id of a request is
 * compared with === and would otherwise match none.
 */
const areas = Object.entries(locations).map(([id, name]) => ({ id: Number(id), city_id: 1, name, center: null }));

/** Customers ask for a call about a service that they don't find. */
export const routes = [
  route("GET", "/marketplace/v2/locations", () => ({ ...done, cities: [{ id: 1, name: "Dhaka", locations: areas }] })),

  route("POST", "/marketplace/v3/customers/info-call", ({ body, world }) => {
    const area = areas.find(({ id }) => id === body?.location_id);
    if (!area || !String(body.service_name ?? "").trim()) return refuse(400, "Which service, and where?");
    // Takes the prefix off if it is there and puts it on again, so both ways of writing a number
    // find the same customer. Without a match the request is stored with no customer id.
    const customer = body.mobile ? world.part(people).byMobile(`+88${String(body.mobile).replace(/^\+88/, "")}`) : undefined;
    world.part(serviceRequests).add({ customerId: customer?.id, service: body.service_name, address: area.name });
    return done;
  }),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/info-call",
    forCustomer(({ id }, { world }) => ({ ...done, info_call_lists: world.part(serviceRequests).of(id) })),
  ),
];
