import { randomBytes } from "node:crypto";
import { type Incoming, refuse } from "../route.ts";
import type { World } from "../world.ts";

export interface Customer {
  id: number;
  /** None until the customer has completed the profile. */
  name: string | null;
  /** "+88" and eleven digits. */
  mobile: string;
  email: string | null;
  gender: string | null;
  /** "yyyy-MM-dd" */
  birthday: string | null;
  picture: string | null;
  /** Marketplace credit in taka. */
  credit: number;
  referral: string;
  orderCount: number;
  /** Customer calls carry it as "remember_token". */
  rememberToken: string;
  /** The bearer token of the accounts service. */
  jwt: string;
}

/** Has an order history, saved addresses and credit: the customer to look around with. */
export const nusrat: Customer = {
  id: 271034,
  name: "Nusrat Jahan",
  mobile: "+8801712345678",
  email: "nusrat.jahan@example.com",
  gender: "Female",
  birthday: "1993-08-14",
  picture: "/pictures/customer_nusrat.svg",
  credit: 350,
  referral: "NUSRAT3408",
  orderCount: 11,
  rememberToken: "r7Qm2xVtN0pKdE5sYb1uHc8wLz4aJf6g",
  jwt: "customer.271034.local",
};

/** Signed up a while ago and never ordered: every list is empty. */
export const tanvir: Customer = {
  id: 284417,
  name: "Tanvir Ahmed",
  mobile: "+8801911223344",
  email: "tanvir.ahmed@example.com",
  gender: "Male",
  birthday: "1990-04-14",
  picture: null,
  credit: 0,
  referral: "TANVIR4417",
  orderCount: 0,
  rememberToken: "k3Zt9cRw5MfXo1qLe8nSv2dUj7iGy0hB",
  jwt: "customer.284417.local",
};

/** All customers of the marketplace. A number that isn't here signs up: 01711 000000, for one. */
export class People {
  readonly customers: Customer[] = [structuredClone(nusrat), structuredClone(tanvir)];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  byId(id: number | string): Customer | undefined {
    return this.customers.find((customer) => String(customer.id) === String(id));
  }

  byMobile(mobile: string): Customer | undefined {
    return this.customers.find((customer) => customer.mobile === mobile);
  }

  byEmail(email: string | null | undefined): Customer | undefined {
    return email ? this.customers.find((customer) => customer.email?.toLowerCase() === email.toLowerCase()) : undefined;
  }

  register(mobile: string, email: string | null = null): Customer {
    const id = this.world.newId();
    const customer: Customer = {
      id,
      name: null,
      mobile,
      email,
      gender: null,
      birthday: null,
      picture: null,
      credit: 0,
      referral: `ZELVO${id}`,
      orderCount: 0,
      rememberToken: randomBytes(24).toString("base64url"),
      jwt: `customer.${id}.${randomBytes(12).toString("base64url")}`,
    };
    this.customers.push(customer);
    return customer;
  }
}

/** `world.part(people)` */
export const people = (world: World) => new People(world);

/**
 * Whose "remember_token" a call carries, in its query or its body. Nobody's when the path names
 * another customer.
 */
export function customerOf({ world, query, body, params }: Incoming): Customer | undefined {
  const token = query.remember_token || body?.remember_token;
  const customer = world.part(people).customers.find(({ rememberToken }) => rememberToken === token);
  return params.customer && params.customer !== String(customer?.id) ? undefined : customer;
}

/** Whose bearer token a call carries. */
export function customerOfBearer({ world, headers }: Incoming): Customer | undefined {
  return world.part(people).customers.find(({ jwt }) => headers.authorization === `Bearer ${jwt}`);
}

/**
 * A handler for signed-in customers only; others are refused. Name the id in the path ":customer":
 * `route("GET", "/marketplace/v2/customers/:customer/orders", forCustomer((customer, request) => …))`.
 */
export function forCustomer(handle: (customer: Customer, request: Incoming) => unknown) {
  return (request: Incoming): unknown => {
    const customer = customerOf(request);
    return customer ? handle(customer, request) : refuse(403, "You are not authorised to see this.");
  };
}
