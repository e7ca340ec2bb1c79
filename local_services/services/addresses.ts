/*
 * Lists, checks, adds, changes and removes the delivery addresses of a customer, all in the
 * address book of the request's world. Both lists show saved addresses only, but one that was
 * added without saving is in the book too and can still be changed or deleted by its id. Adding
 * and changing share the same check of the form and the same choice of fields.
 */
import { refuse, route } from "../route.ts";
import { serviceOf } from "../seed/catalogue.ts";
import { addressBook, listedAddress, type SavedAddress } from "../seed/addresses.ts";
import { type Customer, forCustomer } from "../seed/people.ts";
import { locationAt } from "../seed/places.ts";
import type { World } from "../world.ts";
import { idsOf, isOffered } from "./places.ts";

const list = (customer: Customer, addresses: object[]) => ({
  code: 200,
  message: "Successful",
  addresses,
  name: customer.name,
  mobile: customer.mobile,
});

/** The parts that a form must bring. Tells what is wrong, or gives nothing. */
function fault({ address, lat, lng, house_no, area }: Record<string, unknown>): string | undefined {
  if (typeof address !== "string" || !address) return "The address field is required.";
  // Checked by type, not by truth: a coordinate of 0 passes, and "23.7" as text does not.
  if (typeof lat !== "number" || typeof lng !== "number") return "The location of the address is required.";
  if (!house_no) return "The house no field is required.";
  if (!area) return "The area field is required.";
  return undefined;
}

/**
 * Picks the fields by name, so a form can't overwrite `id`, `customerId` or `isSaved` when the
 * result is assigned to an existing address. An optional field that is left out becomes an empty
 * text, also on a change, where it replaces the old value.
 */
const partsOf = ({ name, address, lat, lng, flat_no, house_no, road_no, area, landmark }: Record<string, any>) => ({
  name: name ?? "",
  address,
  lat,
  lng,
  flat_no: flat_no ?? "",
  house_no,
  road_no: road_no ?? "",
  area,
  landmark: landmark ?? "",
});

/**
 * Looks among the customer's own addresses only, so the id of somebody else's ends as "not found".
 * The id from the path is text, hence the conversion.
 */
const own = (world: World, customer: Customer, id: string | undefined): SavedAddress | undefined =>
  world.part(addressBook).of(customer.id).find((address) => String(address.id) === id);

const path = "/marketplace/v2/customers/:customer/delivery-addresses";

export const routes = [
  route("GET", path, forCustomer((customer, { world }) => {
    const saved = world.part(addressBook).of(customer.id).filter(({ isSaved }) => isSaved);
    return list(customer, saved.map(listedAddress));
  })),

  // The addresses an order can go to, and whether its services reach them.
  route("GET", `${path}/filter`, forCustomer((customer, { world, query }) => {
    const saved = world.part(addressBook).of(customer.id).filter(({ isSaved }) => isSaved);
    // Ids without a service in the catalogue drop out here and don't count against an address.
    const services = idsOf(query.services).flatMap((id) => serviceOf(id) ?? []);
    const addresses = saved.map((address) => {
      const location = locationAt(address.lat, address.lng);
      // Every service must be offered at the location. With no services asked for, a known
      // location is enough; an unknown one gives 0.
      const isValid = location && services.every(({ id, category_id }) => isOffered(location.id, category_id, id));
      return { ...listedAddress(address), is_valid: isValid ? 1 : 0 };
    });
    return list(customer, addresses);
  })),

  route("POST", path, forCustomer((customer, { world, body }) => {
    const problem = fault(body);
    if (problem) return refuse(400, problem);
    // Only the number 1 saves the address; true or "1" keeps it out of the lists.
    const address = { id: world.newId(), customerId: customer.id, ...partsOf(body), isSaved: body.is_save === 1 };
    world.part(addressBook).addresses.push(address);
    return { code: 200, message: "Successful", address: address.id };
  })),

  route("POST", `${path}/:id`, forCustomer((customer, { world, body, params }) => {
    const address = own(world, customer, params.id);
    if (!address) return refuse(404, "Address not found");
    const problem = fault(body);
    if (problem) return refuse(400, problem);
    Object.assign(address, partsOf(body));
    return { code: 200, message: "Successful" };
  })),

  route("DELETE", `${path}/:id`, forCustomer((customer, { world, params }) => {
    const address = own(world, customer, params.id);
    if (!address) return refuse(404, "Address not found");
    const book = world.part(addressBook);
    book.addresses = book.addresses.filter((other) => other !== address);
    return { code: 200, message: "Successful" };
  })),
];
