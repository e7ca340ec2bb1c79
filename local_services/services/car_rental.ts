/*
 * Offers cars with a driver and takes orders for them. The settings describe the kinds of trip,
 * the times come from the calendar of crews, and `wantedTrip` with `offerFor` turns the chosen
 * services into an offer. An order goes through those same two steps again before it is placed, so
 * what it gets depends on the current sale and not on a price in the body.
 */
import { Answer, refuse, route } from "../route.ts";
import { offerFor, orderedTrip, terms, wantedTrip } from "../seed/car_rental.ts";
import { categoryOf, type Service, serviceOf } from "../seed/catalogue.ts";
import { orders } from "../seed/orders.ts";
import { forCustomer } from "../seed/people.ts";
import { addressAt } from "../seed/places.ts";
import { sale } from "../seed/sale.ts";
import { schedules } from "../seed/schedules.ts";
import { placed } from "./orders.ts";

/**
 * The cast relies on the catalogue having each service id that the settings below name. An id
 * without terms gets an undefined `structure_detail`, which JSON leaves out.
 */
function tripService(id: number) {
  const { name, unit, min_quantity, short_description } = serviceOf(id) as Service;
  return { id, name, unit, min_quantity, is_min_price_applicable: 0, short_description, structure_detail: terms[id] };
}

/**
 * The keys of `services` are kept and the ids are replaced by details: `full_day: 2222` becomes
 * `full_day` with the whole service 2222.
 */
function routeCategory(id: number, short_description: string, services: Record<string, number>) {
  const { name, thumb, app_thumb, banner, icon_png: icon } = categoryOf(id)!;
  return {
    ...{ id, name, short_description, thumb, app_thumb, banner, app_banner: banner, icon },
    services: Object.fromEntries(Object.entries(services).map(([key, service]) => [key, tripService(service)])),
    is_auto_sp_enabled: 1,
    is_vat_applicable: 0,
  };
}

/** "9 AM" is "9:00 AM". */
const toTheMinute = (time: string) => time.replace(" ", ":00 ");

export const routes = [
  route("GET", "/marketplace/v3/settings/car", () => {
    const { id, name, thumb, app_thumb, banner, icon_png: icon } = categoryOf(221)!;
    return {
      code: 200,
      message: "Successful",
      settings: {
        master_category: { id, name, short_description: "A car with a driver", thumb, app_thumb, banner, app_banner: banner, icon },
        sub_cats: {
          inside_city: routeCategory(222, "Hourly trips within Dhaka", { full_day: 2222, half_day: 2221 }),
          outside_city: routeCategory(223, "From Dhaka to any district", { one_way: 2231, round_trip: 2232, body_rent: 2233 }),
        },
      },
    };
  }),

  route("GET", "/marketplace/v3/thana/reverse", ({ query }) => {
    const [lat, lng] = [Number(query.lat), Number(query.lng)];
    const found = addressAt(lat, lng);
    if (!found) return refuse(404, "We don’t know this place");
    // The id is calculated from the length of the area's name: "Gulshan" has seven letters and
    // gives 507. The coordinates are those of the question, not of the area.
    return { code: 200, message: "Successful", thana: { id: 500 + found.area.length, name: found.area, location_id: found.location, lat: String(lat), lng: String(lng) } };
  }),

  /** When a car can come today. On later days it can come at any of these times. */
  route("GET", "/marketplace/v2/times", ({ query, world }) => {
    const category = Number(query.category);
    if (query.for !== "app" || !categoryOf(category)) return refuse(404, "No time found for this category");
    const [today] = world.part(schedules).days(category, 1);
    // `isValid` is 1 only when the slot is both ahead and free; if either is 0, so is the result.
    // The first slot keeps the key "09:00:00-11:00:00" and reads "9:00 AM-11:00 AM".
    const times = today!.slots.map(({ key, start, end, is_valid, is_available }) => ({
      key,
      value: `${toTheMinute(start)}-${toTheMinute(end)}`,
      isValid: is_valid && is_available,
    }));
    return { code: 200, message: "Successful", times };
  }),

  route("GET", "/marketplace/v3/rent-a-car/cars", ({ query, world }) => {
    const trip = wantedTrip(query.services);
    return trip && query.lat && query.lng ? offerFor(trip, world.part(sale)) : refuse(400, "The trip is incomplete.");
  }),

  route(
    "POST",
    "/marketplace/v3/customers/:customer/orders",
    forCustomer((customer, { body, world }) => {
      const trip = wantedTrip(body.services);
      if (!trip?.option?.length) return refuse(400, "The trip is incomplete.");
      if (!body.name || !body.mobile || !body.address) return refuse(422, "The address and the contact are required.");
      // `partner` must be there as the number 0; leaving it out is refused as well.
      if (body.sales_channel !== "App" || body.payment_method !== "cod" || body.partner !== 0) return new Answer(422, { code: 422, message: "Bad order" });
      const offer = offerFor(trip, world.part(sale));
      // Covers two cases with one answer: no offer with cars at all, or an offer without the
      // chosen car. The first option names the car, and the check above made sure that there is
      // one.
      if (!("cars" in offer) || !offer.cars[trip.option[0]!]) return refuse(404, "All cars are engaged now.");
      // Takes a time apart as the list of times writes it: "9:00 AM-11:00 AM" gives "9:00 AM" and
      // "11:00 AM". A missing time gives two empty texts.
      const [schedule_start_time = "", schedule_end_time = ""] = String(body.time ?? "").split("-");
      const jobs = world.part(orders).place({
        customer,
        cart: { name: body.name, mobile: body.mobile, address: body.address, address_id: null, additional_info: null },
        payType: "pay_later",
        voucher: body.voucher || undefined,
        items: [{ service_id: trip.id, category_id: trip.category_id, quantity: 1, options: trip.option, schedule_date: body.date, schedule_start_time, schedule_end_time }],
        trip: orderedTrip(trip, world.part(sale)),
      });
      // `place` gives either jobs or a refusal. The customer's count goes up only after this, so a
      // refused order isn't counted.
      if ("refusal" in jobs) return refuse(400, jobs.refusal);
      customer.orderCount++;
      return placed(jobs[0]!);
    }),
  ),
];
