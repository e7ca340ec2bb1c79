/*
 * Sets up the home repair branch: four categories of work written out by hand, and a fifth whose
 * services are computed. The written ones pass their data straight to the builders. The computed
 * shelf crosses a table of kinds with two makes and ten sizes, and derives id, name, price and
 * tier of each thing from its position in those lists. The order of these lists is therefore part
 * of the data, and inserting an entry changes the ids of what follows.
 */
import { ask, byAnswers, category, type Draft, fixed, master, quotation, taka } from "./shapes.ts";

/**
 * Both tiers keep the total rising where they begin: two fans cost 500 and three 600, three
 * cameras cost 2700 and four 3200. 3001 is named in "Below ৳500" and "Summer Ready", and category
 * 30 in `trending` and three category groups.
 */
const electrician = category({
  id: 30,
  name: "Electrician",
  picture: "electrician",
  banner: "repair",
  delivery: 40,
  min: 300,
  max: 12000,
  rating: [4.6, 1933],
  terms: ["The main switch is turned off during the work."],
  overview: [["Every electrician", ["Has a licence and five years of experience", "Brings tools, tape and screws", "Tests every line before leaving"]]],
  faqs: [["Who buys the parts?", "You can, or the electrician brings them and shows you the receipt."]],
  reviews: [["Nazmul Huda", 5, "Three fans and a socket in one hour."], ["Tania Akhter", 5, "Found the fault that two others had not found."], ["Faisal Mahmud", 4, "Neat work."]],
  services: [
    fixed(3001, "Ceiling Fan Installation", 250, { unit: "fan", picture: "electrician", tiers: [[3, 200]], features: ["Hook and wiring checked", "Balanced"], rating: [4.7, 870] }),
    fixed(3002, "Switch or Socket Repair", 150, { unit: "point", min: 2, features: ["Replaced or repaired", "Part not included"] }),
    fixed(3003, "Light Installation", 180, { unit: "light", features: ["Tube, spot or chandelier", "Up to 10 feet high"] }),
    fixed(3005, "IPS & Generator Check", 550, { picture: "ips_generator", features: ["Battery water and terminals", "Load tested"] }),
    fixed(3006, "CCTV Installation", 900, { unit: "camera", picture: "cctv", tiers: [[4, 800]], features: ["Cable and setting up", "Seen on your phone"] }),
    quotation(3004, "House Wiring", { features: ["Measured at your home", "Written offer"], usp: ["Offer within a day", "One year of warranty"] }),
  ],
});

/**
 * The prices of 3102 belong to the answers by position: sink 450, floor 400, commode 650. The
 * start price thus comes from the second answer, not the first.
 */
const plumber = category({
  id: 31,
  name: "Plumber",
  picture: "plumbing",
  banner: "repair",
  delivery: 40,
  min: 300,
  max: 12000,
  rating: [4.5, 1508],
  overview: [["What plumbers do", ["Taps, basins, commodes and showers", "Blocked drains and leaking pipes", "Pumps and tanks"]]],
  faqs: [["Is there a plumber at night?", "The last slot begins at 7 in the evening."]],
  reviews: [["Monira Parvin", 4, "The leak is gone and the wall stayed whole."], ["Arif Chowdhury", 5, "Came within two hours."]],
  services: [
    fixed(3101, "Tap or Shower Replacement", 220, { unit: "piece", features: ["Old one taken off", "Sealed and tested"], rating: [4.6, 610] }),
    byAnswers(3102, "Blocked Drain", [ask("Where is it blocked?", "Kitchen sink", "Bathroom floor", "Commode")], [450, 400, 650], { features: ["Cleared by machine", "7 days of warranty"] }),
    quotation(3103, "Pipe Leak in the Wall", { features: ["Leak located first", "Smallest possible opening"] }),
  ],
});

/**
 * The full painting is a quotation because its price is known only after a visit; a single wall
 * has a price of its own, less the discount.
 */
const painting = category({
  id: 32,
  name: "Painting & Renovation",
  picture: "painting",
  banner: "repair",
  max: 300000,
  terms: ["Furniture is moved and covered by the team; fragile things are yours to put away."],
  rating: [4.6, 377],
  overview: [["From first look to last coat", ["A visit with colour cards and a meter", "A written offer with a fixed end date", "Clean rooms when we leave"]]],
  faqs: [["How long does a flat take?", "Three rooms are done in four to five days."]],
  reviews: [["Zahid Hasan", 5, "Kept to the day and to the price."]],
  services: [
    quotation(3201, "Full Home Painting", { features: ["Visit and offer are free", "EMI for larger jobs"], usp: ["Fixed price and end date", "One year of warranty on the paint"], rating: [4.7, 184] }),
    fixed(3202, "One Wall in Colour", 3200, { unit: "wall", picture: "painting", discount: taka(300), features: ["Up to 150 sft", "Paint included"] }),
  ],
});

/**
 * The cheapest assembly is the last answer, 450 for a desk or shelf. The start price is the
 * minimum over all answers, so the prices need no sorting and have to stay in the order of the
 * answers.
 */
const carpenter = category({
  id: 33,
  name: "Carpenter",
  picture: "furniture_assembly",
  banner: "repair",
  delivery: 40,
  min: 300,
  max: 20000,
  rating: [4.5, 642],
  overview: [["At your home", ["Doors, locks, beds and cabinets", "New furniture put together"]]],
  reviews: [["Sumaiya Jahan", 5, "The door closes again without a sound."]],
  services: [
    fixed(3301, "Door Lock Replacement", 350, { unit: "lock", features: ["All common locks", "Lock not included"] }),
    byAnswers(3302, "Furniture Assembly", [ask("What should we put together?", "Bed", "Wardrobe", "Desk or shelf")], [690, 990, 450], { features: ["By the maker’s manual", "Waste taken along"] }),
  ],
});

/**
 * Each list holds exactly ten sizes, from small to large. Ten is the room that the ids leave for
 * one make: an eleventh size would get the id of the first size of the next make. The rising order
 * matters too, since the price grows with the position and not with the size itself.
 */
const sizes = {
  pipe: ["½ inch", "¾ inch", "1 inch", "1¼ inch", "1½ inch", "2 inch", "2½ inch", "3 inch", "4 inch", "6 inch"],
  door: ["2 inch", "2½ inch", "3 inch", "3½ inch", "4 inch", "5 inch", "6 inch", "8 inch", "10 inch", "12 inch"],
  screw: ["16 mm", "20 mm", "25 mm", "30 mm", "35 mm", "40 mm", "50 mm", "60 mm", "75 mm", "100 mm"],
  cable: ["1 sq mm", "1.5 sq mm", "2.5 sq mm", "4 sq mm", "6 sq mm", "10 sq mm", "16 sq mm", "25 sq mm", "35 sq mm", "50 sq mm"],
  current: ["6 A", "10 A", "16 A", "20 A", "25 A", "32 A", "40 A", "50 A", "63 A", "100 A"],
  light: ["3 W", "5 W", "7 W", "9 W", "12 W", "15 W", "18 W", "20 W", "25 W", "30 W"],
};
/**
 * `price` is for the smallest size in the standard make; all others are derived from it. New kinds
 * belong at the end, because the row number goes into the id.
 */
const kinds: [name: string, unit: string, price: number, sizes: string[]][] = [
  ["PVC Pipe", "piece", 45, sizes.pipe], ["GI Elbow", "piece", 38, sizes.pipe], ["Pipe Union", "piece", 70, sizes.pipe], ["Ball Valve", "piece", 160, sizes.pipe],
  ["Hose Clamp", "piece", 15, sizes.pipe], ["LED Bulb", "piece", 130, sizes.light], ["Copper Cable", "metre", 32, sizes.cable], ["Circuit Breaker", "piece", 260, sizes.current],
  ["Isolator Switch", "piece", 320, sizes.current], ["Door Hinge", "pair", 85, sizes.door], ["Cabinet Handle", "piece", 60, sizes.door], ["Tower Bolt", "piece", 70, sizes.door],
  ["Wood Screws", "box", 75, sizes.screw], ["Wall Anchors", "set", 55, sizes.screw], ["Machine Bolts", "box", 90, sizes.screw],
];
/**
 * The position sets both the surcharge and the id, and there is room for two makes. A third would
 * begin at 34020 for PVC pipes, which is already the smallest standard GI elbow.
 */
const makes = ["Standard", "Premium"];

/** A shelf as long as that of a real hardware shop: 300 things. */
const shelf: Draft[] = kinds.flatMap(([name, unit, smallest, fitting], kind) =>
  makes.flatMap((make, better) =>
    fitting.map((size, at) => {
      // Each size adds 20% of the smallest price and Premium puts 35% on top, rounded to whole
      // taka. A 1 inch GI elbow in Premium: 38 × 1.4 × 1.35 = 71.82, so 72.
      const price = Math.round(smallest * (1 + at * 0.2) * (1 + better * 0.35));
      // The same elbow is kind 1, make 1, size 2 and gets 34000 + 20 + 10 + 2 = 34032. The ids run
      // without gaps from 34000 to 34299. Sizes at positions 0, 3, 6 and 9 get 5% off from ten
      // pieces on. Even the cheapest, at 15, keeps its total rising: its tier price is 14, so ten
      // cost 140 and nine 135.
      return fixed(34000 + kind * 20 + better * 10 + at, `${name}, ${size}, ${make}`, price, {
        unit,
        tiers: at % 3 ? [] : [[10, Math.round(price * 0.95)]],
        features: ["Delivered with your plumber or electrician", "Money back within 7 days"],
      });
    }),
  ),
);

/**
 * `shelf` has to be computed above this point, as the category reads it while the module loads.
 */
const fittings = category({
  id: 34,
  name: "Fittings & Spare Parts",
  picture: "appliance_repair",
  banner: "repair",
  delivery: 80,
  min: 200,
  max: 30000,
  rating: [4.4, 289],
  overview: [["Right part, first time", ["Not sure about the size? Send us a photo in the chat", "Money back within 7 days"]]],
  reviews: [["Delwar Hossain", 4, "Cheaper than at the corner shop, and I did not have to go out."]],
  services: shelf,
});

export const homeRepair = master(3, "Home Repair", "plumbing", [electrician, plumber, painting, carpenter, fittings]);
