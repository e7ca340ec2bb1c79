/*
 * Describes the cleaning branch of the catalogue as plain data, handed to builder functions that
 * turn it into services, categories and finally one master. Prices are set in three ways: for one
 * unit, with cheaper tiers for larger quantities; by the answers to one or more questions; or not
 * at all, where a quotation is needed. Some services also point at others by id, as an extra
 * offered along with them. The pricing test goes over all of this, so a changed price, tier or
 * minimum has to keep totals rising with the quantity.
 */
import { ask, byAnswers, category, fixed, master, percent, quotation, taka } from "./shapes.ts";

/**
 * The add-on of 12 names service 702, further down in the same list and marked `isAddOn`; the two
 * have to stay in step. Tiers need care at the quantity where they begin. With the tier price on
 * the whole order, four rooms cost 2000 and five 2250, and nine windows cost 1080 and ten 1100. A
 * window tier of 108 would make ten cost 1080 as well, and the test rejects an equal total. The
 * lowest quantity of 704 is 4, so its totals are checked from four windows on.
 */
const homeCleaning = category({
  id: 7,
  name: "Home Cleaning",
  picture: "home_cleaning",
  banner: "cleaning",
  delivery: 60,
  min: 1000,
  max: 5000,
  disclaimer: "Please keep valuables locked away while the team is at work.",
  rating: [4.8, 3124],
  overview: [
    ["What we clean", ["Floors, skirting and corners, wet and dry", "Windows, grills and sills from the inside", "Kitchen counters, cabinets from the outside, sink and stove", "Bathrooms: tiles, basin, commode and fittings"]],
    ["What we bring", ["Our own cleaning agents, safe for children and pets", "Vacuum cleaner, scrubbing machine and microfibre cloths"]],
    ["What we need from you", ["Running water and electricity", "Somebody at home when the work begins and ends"]],
  ],
  faqs: [
    ["How long does a deep clean take?", "Two cleaners need about an hour and a half for one room. A flat of three rooms is done in half a day."],
    ["Do I have to buy anything?", "No. The team brings all cleaning agents and machines."],
    ["What if I am not happy with the result?", "Tell us within 24 hours and we come again free of charge."],
    ["Can I choose the same team next time?", "Yes, preferred partners are offered to you when you place the order."],
  ],
  reviews: [
    ["Farhana Akter", 5, "They came ten minutes early and left the kitchen looking like the day we moved in."],
    ["Imran Hossain", 5, "Polite team, own machines, no mess left behind. \nWill order again before Eid."],
    ["Sadia Rahman", 4, "Very thorough work. The balcony took a little longer than planned."],
    ["Rezaul Karim", 5, "Booked in the evening, cleaned the next morning. Easy."],
    ["Maliha Chowdhury", 4, "Good value for a three-room flat. The windows could have used a second round."],
  ],
  services: [
    fixed(12, "Deep Clean", 500, {
      unit: "room",
      picture: "deep_cleaning",
      tiers: [[5, 450]],
      features: ["Two trained cleaners", "All cleaning agents included"],
      usp: ["Trained and verified cleaners", "Free second visit within 24 hours", "Agents safe for children and pets"],
      rating: [4.8, 1642],
      orders: 5210,
      about: "Every corner of a room, from the ceiling fan to the floor.",
      addon: ["Clean inside the fridge", "Shelves, drawers and seals, free of smell", 702],
      details: [
        ["What is included", ["Dusting of walls, ceiling fan and lights", "Floor scrubbed by machine and mopped", "Windows and grills from the inside"]],
        ["Good to know", ["Furniture above 30 kg stays where it is", "Walls with water damage are left out"]],
      ],
      faqs: [
        ["Is a balcony a room?", "A balcony up to 50 sft is cleaned together with its room."],
        ["Do you clean ceiling fans?", "Yes, with the power switched off."],
      ],
    }),
    byAnswers(
      701,
      "Full Home Deep Cleaning",
      [ask("How large is your home?", ["Up to 1,000 sft", "2 bedrooms, 2 cleaners"], ["1,001 – 1,500 sft", "3 bedrooms, 3 cleaners"], ["1,501 – 2,200 sft", "4 bedrooms, 4 cleaners"])],
      [2990, 3990, 4890],
      {
        unit: "home",
        discount: percent(10, 400),
        features: ["Done in half a day", "Machine-scrubbed floors"],
        usp: ["One price for the whole home", "Team leader on site", "Free second visit within 24 hours"],
        rating: [4.7, 860],
        details: [["What is included", ["All rooms, kitchen, bathrooms and balconies", "Inside of the windows and their grills", "Cabinets from the outside"]]],
      },
    ),
    fixed(702, "Fridge Inside Cleaning", 390, { unit: "fridge", picture: "fridge_repair", isAddOn: true, features: ["Shelves, drawers and seals"] }),
    fixed(703, "Balcony Cleaning", 350, { unit: "balcony", features: ["Floor, grill and drain", "Pigeon droppings removed"] }),
    fixed(704, "Window & Grill Cleaning", 120, { unit: "window", min: 4, tiers: [[10, 110]], features: ["Glass, frame and grill", "From the inside"] }),
  ],
});

/**
 * An answer is either a plain text or a list whose first entry is the answer and whose others
 * describe it, as with the kitchen sizes here. Only the number of answers counts for the prices:
 * three sizes, three prices. 801 offers the oven cleaning 804 as its add-on, so that id has to
 * remain in the catalogue. 802 has two tiers in rising order: one bathroom costs 790, two cost 2 ×
 * 740 = 1480 and three cost 3 × 690 = 2070. 801 and 802 also belong to "Festival Cleaning".
 */
const kitchenAndBath = category({
  id: 8,
  name: "Kitchen & Bathroom",
  picture: "kitchen_cleaning",
  banner: "cleaning",
  delivery: 60,
  min: 700,
  max: 10000,
  terms: ["The kitchen must be free of food and dishes when the team arrives.", "Stains older than a year may not come off completely."],
  rating: [4.7, 1480],
  overview: [["Why book it", ["Grease and limescale dissolved, not just wiped", "Exhaust fan and hood taken apart and cleaned"]]],
  faqs: [["Can I use the kitchen on the same day?", "Yes, an hour after the team has left."]],
  reviews: [
    ["Tahmina Islam", 5, "The tiles have their colour back. Worth every taka."],
    ["Shafiq Ullah", 4, "Hood and stove are spotless."],
    ["Nadia Haque", 5, "Quick, and they explained how to keep the limescale away."],
  ],
  services: [
    byAnswers(801, "Kitchen Deep Cleaning", [ask("Which size is your kitchen?", ["Small", "Up to 60 sft"], ["Medium", "61 – 100 sft"], ["Large", "Above 100 sft"])], [1290, 1690, 2190], {
      unit: "kitchen",
      features: ["Degreased from top to floor", "Hood and exhaust fan included"],
      usp: ["Food-safe agents", "Hood taken apart"],
      rating: [4.8, 690],
      addon: ["Clean the oven too", "Trays, door and inside", 804],
    }),
    fixed(802, "Bathroom Deep Cleaning", 790, {
      unit: "bathroom",
      picture: "deep_cleaning",
      tiers: [[2, 740], [3, 690]],
      features: ["Limescale and stains removed", "Fittings polished"],
      usp: ["Cheaper for two and more", "No acid on your fittings"],
      rating: [4.7, 934],
    }),
    fixed(803, "Water Tank Cleaning", 1490, { unit: "tank", picture: "water_purifier", features: ["Up to 1,000 litres", "Disinfected and rinsed twice"] }),
    fixed(804, "Oven Cleaning", 450, { unit: "oven", picture: "oven_repair", isAddOn: true, features: ["Trays, door and inside"] }),
  ],
});

/**
 * The price of 902 is for one square foot and has a fraction: the smallest order of 60 comes to
 * 750, while 61 comes to 762.5. Code that works with unit prices can't take them for whole
 * numbers. 12.5 is exact as a floating-point number, so multiplying it by a whole area adds no
 * rounding error; a price such as 12.3 would not have that property. For mattresses the tier
 * begins at the second one: 690 for one, 2 × 620 = 1240 for two.
 */
const sofaAndCarpet = category({
  id: 9,
  name: "Sofa & Carpet Cleaning",
  picture: "sofa_cleaning",
  banner: "cleaning",
  delivery: 60,
  min: 800,
  max: 15000,
  rating: [4.6, 1102],
  overview: [["How it works", ["Dust is drawn out first", "Foam loosens what sits deep", "The fabric is dry after four to six hours"]]],
  faqs: [["Can leather sofas be cleaned?", "Yes, with a cream in place of foam. Tell the team when they call."]],
  reviews: [
    ["Rafiqul Islam", 5, "Two tea stains that I had given up on are gone."],
    ["Anika Tabassum", 4, "Dry by the evening, just as they said."],
  ],
  services: [
    fixed(901, "Sofa Shampoo Cleaning", 240, { unit: "seat", min: 3, discount: taka(40), features: ["Price for one seat", "Dry in six hours"], usp: ["Stain treatment included"], rating: [4.7, 712] }),
    fixed(902, "Carpet Cleaning", 12.5, { unit: "sft", min: 60, picture: "deep_cleaning", features: ["Shampoo and vacuum", "At your home"], rating: [4.5, 388] }),
    fixed(903, "Mattress Cleaning", 690, { unit: "mattress", picture: "sofa_cleaning", tiers: [[2, 620]], features: ["Against dust mites", "Both sides"] }),
  ],
});

/**
 * 1001 asks for the size and then for the frequency, and its four prices go size by size: a
 * smaller home pays 1490 once or 3690 for three times a year, a larger one 1990 or 4890. Swapping
 * the questions without reordering the prices would charge the larger home 3690 for a single
 * treatment. The start price has to come from the cheapest combination, here 1490. 1003 is a
 * quotation and takes no price argument at all, just an id, a name and the further details.
 */
const pestControl = category({
  id: 10,
  name: "Pest Control",
  picture: "pest_control",
  banner: "cleaning",
  min: 900,
  max: 25000,
  terms: ["Children, pets and people with asthma stay out of the treated rooms for four hours.", "Cover or put away all food before the team arrives."],
  rating: [4.5, 964],
  overview: [["Safe and lasting", ["Odourless agents with a government licence", "30 days of warranty: we treat again for free"]]],
  faqs: [
    ["When will I see fewer insects?", "After two to three days. The effect lasts for about three months."],
    ["Do I have to empty my cabinets?", "Only those in the kitchen."],
  ],
  reviews: [
    ["Mahbub Alam", 5, "No cockroach for two months now."],
    ["Rumana Sultana", 4, "They explained well what to cover and when to come back."],
  ],
  services: [
    byAnswers(
      1001,
      "Cockroach & Ant Control",
      [ask("How large is your home?", "Up to 1,200 sft", "1,201 – 2,000 sft"), ask("How often?", ["Once", "30 days of warranty"], ["Three times a year", "Warranty all year round"])],
      [1490, 3690, 1990, 4890],
      { features: ["Odourless gel and spray", "30 days of warranty"], usp: ["Licensed agents", "Free second treatment"], rating: [4.6, 540] },
    ),
    fixed(1002, "Bed Bug Treatment", 1390, { unit: "room", min: 1, features: ["Two visits", "Heat and spray"], rating: [4.4, 233] }),
    quotation(1003, "Termite Treatment", { features: ["We look at it first", "5 years of warranty"], usp: ["Drilled and sealed"], rating: [4.5, 96] }),
  ],
});

/**
 * Shirts are ordered from five pieces on and get cheaper from ten. The step is narrow: nine cost
 * 270 and ten cost 280 when all ten are charged at 28. At 27 the tenth shirt would add nothing,
 * and the test would report the service. The other two have no tier, so their price before any
 * discount grows evenly with the quantity.
 */
const laundry = category({
  id: 11,
  name: "Laundry & Ironing",
  picture: "laundry",
  banner: "cleaning",
  delivery: 40,
  min: 300,
  max: 6000,
  rating: [4.5, 702],
  overview: [["Picked up and brought back", ["Counted with you at the door", "Back within 48 hours", "Ironed, folded or on a hanger"]]],
  reviews: [["Ishrat Lubna", 5, "The sarees came back like new."], ["Mizanur Rahman", 4, "Shirts well ironed, one day later than promised."]],
  services: [
    fixed(1101, "Shirt or Kameez", 30, { unit: "piece", min: 5, tiers: [[10, 28]], features: ["Washed and ironed"], rating: [4.6, 380] }),
    fixed(1102, "Saree Dry Wash", 180, { unit: "piece", features: ["Cotton, silk or jamdani"] }),
    fixed(1103, "Blanket or Curtain", 250, { unit: "piece", features: ["Up to 3 kg each"] }),
  ],
});

/**
 * `masters` in `catalogue.ts` puts this branch first, so Home Cleaning opens the flattened list of
 * categories and Deep Clean that of services. The ids of categories and services are looked up in
 * separate maps, which is why a service may be called 12 without regard to category ids.
 */
export const cleaning = master(1, "Cleaning & Pest Control", "home_cleaning", [homeCleaning, kitchenAndBath, sofaAndCarpet, pestControl, laundry]);
