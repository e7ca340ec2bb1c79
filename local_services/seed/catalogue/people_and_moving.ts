/*
 * Covers two branches of the catalogue, care for people and everything around moving and vehicles,
 * and exports a master for each. Like the rest of the catalogue it is built once on import, by
 * nesting services in categories and categories in masters. Most prices depend on answers, so the
 * length and order of a price list are tied to the questions beside it. Car trips share a small
 * helper that fixes their question and leaves the prices and details to the caller.
 */
import { ask, byAnswers, category, fixed, master, type More, percent, quotation, shown, taka } from "./shapes.ts";

/**
 * `shown` adds pictures to a question: here one for each of the three facials, and one list of
 * further pictures for each, empty for the third. A new facial needs an entry in both, and a
 * price. Party Make-up has 3 × 2 prices, the day first and the styling within it: Party 2500 or
 * 3200, Engagement 4500 or 5500, Wedding 9000 or 11000. The four services together make up the
 * group "Before the Wedding".
 */
const womensSalon = category({
  id: 40,
  name: "Salon for Women",
  picture: "hair_care",
  banner: "beauty",
  delivery: 80,
  min: 800,
  max: 15000,
  terms: ["Only women come to your home, and only women may be present.", "Tell us about allergies before the treatment."],
  rating: [4.8, 2240],
  overview: [["A salon at your place", ["Single-use kits, opened before your eyes", "Beauticians with at least three years of experience"]]],
  faqs: [["What do I need at home?", "A chair, a socket and good light."], ["Can I book for two?", "Yes, raise the quantity. Two beauticians come from four treatments on."]],
  reviews: [["Nusrat Faria", 5, "So relaxing, and no traffic."], ["Sanjida Islam", 5, "Clean kit, gentle hands."], ["Priya Saha", 4, "Lovely facial. I wish there were later slots."]],
  services: [
    byAnswers(
      4001,
      "Facial",
      [
        shown(ask("Which facial would you like?", ["Fruit facial", "For every skin", "60 minutes"], ["Gold facial", "For a glow before a party", "75 minutes"], ["Anti-acne facial", "For oily skin", "60 minutes"]), ["facial", "spa", "hair_care"], [["facial", "hair_care"], ["spa", "hair_care"], []]),
      ],
      [900, 1500, 1200],
      { unit: "person", picture: "facial", discount: percent(15, 300), features: ["Single-use kit", "60 to 75 minutes"], usp: ["Single-use kits", "Trained beauticians", "Free head massage"], rating: [4.9, 1020] },
    ),
    fixed(4002, "Manicure & Pedicure", 990, { unit: "person", picture: "spa", features: ["Hands and feet", "75 minutes"], rating: [4.8, 760] }),
    fixed(4003, "Threading", 150, { unit: "person", features: ["Brows and upper lip"] }),
    byAnswers(4004, "Party Make-up", [ask("For which day?", "Party", "Engagement", "Wedding"), ask("With hair styling?", "Make-up only", "Make-up and hair")], [2500, 3200, 4500, 5500, 9000, 11000], { unit: "person", picture: "facial", features: ["Trial on request", "Lashes included"], rating: [4.7, 310] }),
  ],
});

/**
 * The tier for haircuts starts with the second person: one pays 300, two pay 2 × 260 = 520. 4101
 * is also listed in "Below ৳500", which holds for its price of 300.
 */
const mensSalon = category({
  id: 41,
  name: "Salon for Men",
  picture: "mens_salon",
  banner: "beauty",
  delivery: 60,
  min: 300,
  max: 8000,
  rating: [4.6, 812],
  overview: [["Barber at your door", ["Own chair cape and sterilised tools", "Hair swept up afterwards"]]],
  reviews: [["Rakib Hasan", 5, "Haircuts for the whole family on a Friday morning."]],
  services: [
    fixed(4101, "Haircut", 300, { unit: "person", picture: "mens_salon", tiers: [[2, 260]], features: ["Scissors or machine", "Cheaper for two and more"] }),
    fixed(4102, "Haircut & Shave", 450, { unit: "person", features: ["Hot towel included"] }),
  ],
});

/**
 * Two tiers follow each other, and the second leaves little room. Four sessions cost 4800 and five
 * 5500; nine cost 9900 and ten 10000. With 990 from the tenth session on, ten would cost the same
 * as nine, which the pricing test does not accept.
 */
const nursing = category({
  id: 42,
  name: "Physiotherapy & Nursing",
  picture: "spa",
  banner: "beauty",
  min: 500,
  max: 30000,
  terms: ["This is no emergency service. In an emergency call 999."],
  rating: [4.7, 356],
  overview: [["Care at home", ["Registered nurses and physiotherapists", "Notes for your doctor after every visit"]]],
  reviews: [["Golam Mostafa", 5, "My mother walks to the balcony again."]],
  services: [
    fixed(4201, "Physiotherapy Session", 1200, { unit: "session", picture: "spa", tiers: [[5, 1100], [10, 1000]], features: ["45 minutes", "Own equipment"], usp: ["Registered therapists", "Cheaper from the fifth session on"] }),
    fixed(4202, "Nurse for a Day", 1800, { unit: "day", features: ["12 hours", "Day or night"] }),
  ],
});

/**
 * The master ids have to differ from those in the other branches; this file uses 4 and 5.
 */
export const peopleCare = master(4, "Beauty & Care", "hair_care", [womensSalon, mensSalon, nursing]);

/**
 * The van's six prices go van by van, with the helpers changing fastest: 1 ton costs 1500, 2500 or
 * 3500, and 2 ton 2600, 3600 or 4600. The 2 ton van with two helpers is thus the fifth entry,
 * 3600.
 */
const shifting = category({
  id: 50,
  name: "House Shifting",
  picture: "house_shifting",
  banner: "shifting",
  terms: ["Jewellery, cash and documents travel with you, not with us.", "The lift must be free for moving; ask your building."],
  rating: [4.5, 918],
  overview: [["A calm moving day", ["A supervisor looks at your home before", "Packing, carrying and putting up again", "Covered for damage up to ৳50,000"]]],
  faqs: [["When do I get the price?", "Right after the visit, in writing."], ["Do you move on Fridays?", "Yes, please book a week ahead."]],
  reviews: [["Sohel Rana", 5, "Everything arrived whole, down to the last cup."], ["Israt Jahan", 4, "Five men, four hours, done."]],
  services: [
    quotation(5001, "House Shifting", { features: ["Free visit before", "Covered for damage"], usp: ["Written price after the visit", "Packing material included", "Covered up to ৳50,000"], rating: [4.6, 602] }),
    byAnswers(5002, "Pick-up Van with Driver", [ask("Which van?", "1 ton, 7 feet", "2 ton, 12 feet"), ask("Helpers?", "None", "Two helpers", "Four helpers")], [1500, 2500, 3500, 2600, 3600, 4600], { picture: "house_shifting", features: ["Up to 10 km", "3 hours"] }),
  ],
});

/**
 * Here the car comes first and the wash second, so the prices form pairs: Sedan 450 and 850, SUV
 * 550 and 990, Microbus 650 and 1190. Another car is a new pair at the end, while a third wash
 * would need a price added to each pair.
 */
const carCare = category({
  id: 60,
  name: "Car Wash & Care",
  picture: "car_wash",
  banner: "car",
  min: 400,
  max: 15000,
  rating: [4.6, 734],
  overview: [["In your garage", ["40 litres of water in place of 200", "Wax that lasts for a month"]]],
  reviews: [["Tareq Aziz", 5, "Washed while I had breakfast."]],
  services: [
    byAnswers(6001, "Car Wash at Home", [ask("Which car do you drive?", "Sedan", "SUV", "Microbus"), ask("Which wash?", ["Outside", "Foam and dry"], ["Inside and outside", "With vacuum and dashboard"])], [450, 850, 550, 990, 650, 1190], { features: ["In your garage", "45 minutes"], rating: [4.7, 420] }),
    fixed(6002, "Engine Oil Change", 600, { unit: "car", picture: "driver", discount: taka(100), features: ["Labour only", "Old oil taken along"] }),
  ],
});

/** Booked on screens of their own. A trip costs what the chosen car costs: `seed/car_rental.ts` knows the rest. */
const trip = (id: number, name: string, about: string, prices: number[], more: More = {}) =>
  byAnswers(id, name, [ask("Which car?", "Sedan", "SUV", "Microbus")], prices, { unit: "trip", about, ...more });

/**
 * With no services it adds nothing to the flat list of services, yet `categoryOf(221)` still finds
 * it. Code that takes the first service of a category has to reckon with an empty list.
 */
const carRental = category({ id: 221, name: "Car Rental", picture: "car_rental", banner: "car", services: [] });
/**
 * `trip` is a constant, so it has to stand above the categories that call it on import. Its three
 * prices are for Sedan, SUV and Microbus in this order: half a day in a Microbus costs 4800. What
 * is passed last is spread over the defaults, so it can add a discount, as for the full day, or
 * replace the unit.
 */
const insideCity = category({
  id: 222,
  name: "Inside City",
  picture: "car_rental_inside_city",
  banner: "car",
  rating: [4.6, 540],
  services: [
    trip(2221, "Half Day", "A car with a driver for 5 hours and 50 km", [3000, 4200, 4800]),
    trip(2222, "Full Day", "A car with a driver for 10 hours and 100 km", [5000, 6800, 7500], { discount: taka(300) }),
  ],
});
/**
 * 222 and 223 are both named in the "Moving In" group, so their ids are used outside this file
 * too.
 */
const outsideCity = category({
  id: 223,
  name: "Outside City",
  picture: "car_rental_outside_city",
  banner: "car",
  rating: [4.7, 312],
  services: [
    trip(2231, "One Way", "Dropped off where you want to be", [6500, 9000, 9900]),
    trip(2232, "Round Trip", "There and back on the same day", [9500, 12500, 14000], { discount: taka(300) }),
    trip(2233, "Body Rent", "The car and its driver for a day, fuel not included", [4500, 6000, 6500]),
  ],
});

/**
 * The three rental categories are separate entries beside shifting and car care, not nested in
 * 221: a master holds a flat list of categories.
 */
export const moving = master(5, "Shifting & Vehicles", "house_shifting", [
  shifting,
  carCare,
  carRental,
  insideCity,
  outsideCity,
]);
