/*
 * Gives a customer who has ordered before a fixed list of partners; the services must be named in
 * the query but don't change the list.
 */
import { refuse, route } from "../route.ts";
import { forCustomer } from "../seed/people.ts";

const partners = [
  { id: 4107, name: "Rafiq Home Care", rating: 4.8, logo: "/pictures/partner_rafiq.svg" },
  { id: 4112, name: "Nasima Cleaning Team", rating: 4.6, logo: "/pictures/partner_nasima.svg" },
];

export const routes = [
  route(
    "GET",
    "/marketplace/v3/customers/:customer/preferred-partners",
    forCustomer((customer, { query }) => {
      // Comes before the look at the order count, so a request without services gets a 400 even
      // from a new customer.
      if (!query.services) return refuse(400, "The services are required.");
      // Who has never ordered has nobody to prefer.
      if (!customer.orderCount) return refuse(404, "No preferred partner found.");
      return { code: 200, message: "Successful", partners };
    }),
  ),
];
