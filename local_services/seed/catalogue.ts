import { appliances } from "./catalogue/appliances.ts";
import { cleaning } from "./catalogue/cleaning.ts";
import { homeRepair } from "./catalogue/home_repair.ts";
import { moving, peopleCare } from "./catalogue/people_and_moving.ts";
import { type Category, type Master, picture, type Service } from "./catalogue/shapes.ts";

export type { Category, Master, Service };

/**
 * What the marketplace offers at the start. Names and pictures stay, so they are no part of the world: other
 * services look them up here. What is sold now, and for how much, `sale.ts` tells. Worth knowing: 7 Home Cleaning
 * (12 Deep Clean), 15 AC Servicing (101 by quantity, 205 by answers), 22 Gas Stove & Geyser (300), 34 has 300
 * services, 50 is priced after a visit, 221 to 223 are car rental.
 */
export const masters: Master[] = [cleaning, appliances, homeRepair, peopleCare, moving];
export const categories: Category[] = masters.flatMap((master) => master.children);
export const services: Service[] = categories.flatMap((category) => category.services);

const categoriesById = new Map(categories.map((category) => [category.id, category]));
const servicesById = new Map(services.map((service) => [service.id, service]));
if (servicesById.size !== services.length) throw new Error("Two services share an id");

export const categoryOf = (id: number | string) => categoriesById.get(Number(id));
export const serviceOf = (id: number | string) => servicesById.get(Number(id));

interface Group {
  id: number;
  name: string;
  picture: string;
  members: number[];
}

/** Hand-picked categories: the home screen and "Category Group" show them. */
export const categoryGroups: Group[] = [
  { id: 11, name: "Popular Near You", picture: "deep_cleaning", members: [7, 15, 30, 40, 31, 10] },
  { id: 12, name: "Beat the Heat", picture: "ac_servicing", members: [15, 16, 30, 60] },
  { id: 13, name: "Moving In", picture: "house_shifting", members: [50, 32, 33, 30, 7, 222, 223] },
  { id: 14, name: "Look Good, Feel Good", picture: "spa", members: [40, 41, 42] },
];

/** Hand-picked services. */
export const serviceGroups: Group[] = [
  { id: 21, name: "Below ৳500", picture: "gift_cards", members: [300, 3001, 4101, 3101, 1602, 703] },
  { id: 22, name: "Summer Ready", picture: "ac_servicing", members: [101, 205, 3001, 803] },
  { id: 23, name: "Festival Cleaning", picture: "kitchen_cleaning", members: [12, 701, 801, 802, 901, 902] },
  { id: 24, name: "Before the Wedding", picture: "facial", members: [4001, 4002, 4003, 4004] },
];

export const trending = [15, 7, 40, 30, 10];

export { picture };
