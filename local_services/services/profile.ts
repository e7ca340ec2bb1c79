/*
 * Shows and edits the data of one customer. The handlers check the input first and write to the
 * customer object that forCustomer hands them afterwards, so a refused edit changes nothing. An
 * uploaded picture is kept in memory as a part of the world, and the customer holds just the path
 * from which it is served.
 */
import { Answer, refuse, route } from "../route.ts";
import { type Customer, forCustomer, people } from "../seed/people.ts";

const done = { code: 200, message: "Successful" };
const taken = refuse(409, "Another customer has this e-mail address already.");

/** Pictures that customers have uploaded, by their id. */
const uploads = () => new Map<string, { type: string; data: Uint8Array }>();

/**
 * Maps the field named in the query to the property that is written. The e-mail address has its
 * own route, which also looks for another owner.
 */
const editable: Record<string, "name" | "gender" | "birthday"> = { name: "name", gender: "gender", birthday: "birthday" };

export const routes = [
  route(
    "GET",
    "/marketplace/v1/customers/:customer",
    forCustomer(({ id, name, picture, gender, birthday, email, mobile, credit }: Customer) => ({
      ...done,
      profile: { id, name, address: null, picture, gender, birthday, email, mobile, credit },
    })),
  ),
  route(
    "PUT",
    "/marketplace/v1/customers/:customer/edit",
    forCustomer((customer, { query }) => {
      const field = editable[query.field ?? ""];
      // A value of nothing but blanks is refused, yet an accepted value is stored as it came,
      // untrimmed.
      if (!field || !query.value?.trim()) return refuse(400, "Please enter a value.");
      customer[field] = query.value;
      return done;
    }),
  ),
  route(
    "PUT",
    "/marketplace/v1/customers/:customer/edit/email",
    forCustomer((customer, { query, world }) => {
      if (!/^\S+@\S+\.\S+$/.test(query.email ?? "")) return refuse(400, "Please enter a valid e-mail address.");
      const owner = world.part(people).byEmail(query.email);
      // Finding the customer itself is fine: sending one's present address again succeeds.
      if (owner && owner !== customer) return taken;
      customer.email = query.email!;
      return done;
    }),
  ),
  route(
    "POST",
    "/marketplace/v1/customers/:customer/edit/picture",
    forCustomer((customer, { files, world }) => {
      const { picture } = files;
      if (!picture?.data.length) return refuse(400, "The picture is missing.");
      const name = `${world.newId()}`;
      // Each upload is stored under an id of its own. Nothing here removes the earlier picture, so
      // its path keeps working.
      world.part(uploads).set(name, picture);
      customer.picture = `/marketplace/uploads/${name}`;
      return done;
    }),
  ),
  route("GET", "/marketplace/uploads/:name", ({ params, world }) => {
    const picture = world.part(uploads).get(params.name!);
    return picture
      ? new Answer(200, picture.data, { "content-type": picture.type || "application/octet-stream" })
      : new Answer(404, { code: 404, message: "Not found" });
  }),
  route(
    "PUT",
    "/marketplace/v3/customers/:customer/edit",
    forCustomer((customer, { body, world }) => {
      // The comparison is negated on purpose of the missing case: without a body or a name,
      // undefined >= 3 is false, so the request is refused before body.dob is read.
      if (!(body?.name?.length >= 3) || !/^\d{4}-\d\d-\d\d$/.test(body.dob)) return refuse(400, "Some information is missing.");
      const owner = world.part(people).byEmail(body.email);
      if (owner && owner !== customer) return taken;
      customer.name = body.name;
      customer.gender = body.gender;
      customer.birthday = body.dob;
      // A body without an e-mail address leaves the present one in place.
      customer.email = body.email ?? customer.email;
      return done;
    }),
  ),
];
