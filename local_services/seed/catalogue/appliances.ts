/*
 * Builds the appliance repair branch of the catalogue: five categories, each holding its services,
 * gathered under one master. Everything runs once on import, from the inside out: `ask` makes a
 * question, `fixed`, `byAnswers` and `quotation` make services, `category` takes these in, and
 * `master` takes the categories. `catalogue.ts` then flattens the result and indexes it by id. Ids
 * therefore have to differ across all masters, not just here: a second service with a known id
 * stops the import with an error.
 */
import { ask, byAnswers, category, fixed, master, percent, quotation } from "./shapes.ts";

/**
 * 101 and 205 are also named in the "Summer Ready" group and 15 in `trending`, so a changed id has
 * to be changed there too. The two questions of 205 need 2 × 2 = 4 prices, listed with the last
 * question changing fastest: 1 ton costs 500 for a wash and 900 for a master service, 2 ton 700
 * and 1200. The tier of 101 begins at 4 units: with 550 for each of them, four cost 2200 against
 * 1800 for three, so the total still rises as the test demands.
 */
const acServicing = category({
  id: 15,
  name: "AC Servicing",
  picture: "ac_servicing",
  banner: "ac",
  max: 2500,
  rating: [4.7, 2816],
  disclaimer: "Gas and spare parts are billed separately after you have agreed.",
  overview: [
    ["What you get", ["Indoor and outdoor unit checked", "Filters and coils washed with a jet", "Cooling measured before and after"]],
    ["Warranty", ["7 days on every service", "30 days on repairs and parts"]],
  ],
  faqs: [
    ["How often should an AC be serviced?", "Twice a year: before the summer and after the rains."],
    ["Do you service inverter ACs?", "Yes, of all makers."],
    ["Is gas included?", "No. The technician measures the pressure and tells you the price before filling."],
  ],
  reviews: [
    ["Kamrul Hasan", 5, "Cools like new and the smell is gone."],
    ["Sharmin Nahar", 5, "The technician covered the bed and the floor before he started."],
    ["Ashraful Alam", 4, "Good work, came half an hour late because of the rain."],
    ["Lamia Ferdous", 5, "Honest: he said that I don’t need gas."],
  ],
  services: [
    fixed(101, "Basic Wash", 600, {
      picture: "ac_basic_wash",
      min: 2,
      tiers: [[4, 550]],
      discount: percent(10, 500),
      features: ["Filter and indoor unit washed", "Cooling checked"],
      usp: ["7 days of warranty", "Floor and furniture covered", "Cheaper from the fourth AC on"],
      about: "For an AC that cools well and should stay that way.",
      rating: [4.7, 1533],
      orders: 6240,
      details: [["What is included", ["Filter, front panel and blower washed", "Drain pipe blown free", "Gas pressure measured"]], ["Good to know", ["Gas is billed separately", "Outdoor units are reached up to the second floor"]]],
      faqs: [["Do I need a ladder?", "No, the technician brings one."]],
    }),
    byAnswers(205, "AC Repair", [ask("Which capacity does your AC have?", "1 ton", "2 ton"), ask("What does it need?", "Wash", "Master")], [500, 900, 700, 1200], {
      picture: "ac_repair",
      features: ["For split and window ACs", "30 days of warranty"],
      usp: ["Price known before the visit", "Original parts"],
      rating: [4.6, 702],
      details: [["Which one do I need?", ["Wash: the AC drips, smells or blows weakly", "Master: it does not cool, or stops by itself"]]],
    }),
    fixed(1501, "AC Installation", 1800, { picture: "ac_repair", features: ["Up to 10 feet of pipe", "Stand mounted"], rating: [4.5, 318] }),
    quotation(1502, "AC Gas Leak Inspection", { features: ["Leak found with nitrogen", "Price told on the spot"], usp: ["Free when you book the repair"], rating: [4.4, 141] }),
  ],
});

/**
 * 300 stands in the group "Below ৳500", which its price of 400 fits; at 500 or more the group's
 * name would no longer be true. The geyser repair asks one question, so its prices follow the
 * answers one to one: cold water 650, dripping 550, a tripping fuse 750.
 */
const stoveAndGeyser = category({
  id: 22,
  name: "Gas Stove & Geyser",
  picture: "gas_stove",
  banner: "repair",
  rating: [4.6, 688],
  overview: [["Safety first", ["Every visit ends with a leak test", "Hoses and regulators replaced on request"]]],
  faqs: [["I smell gas. What should I do?", "Open the windows, close the valve and call the gas company’s emergency number first."]],
  reviews: [["Abdul Mannan", 5, "The flame is blue again. Twenty minutes of work."], ["Shila Begum", 4, "Friendly and careful."]],
  services: [
    fixed(300, "Gas Stove Servicing", 400, { unit: "stove", features: ["Burners cleaned and set", "Leak test included"], usp: ["Leak test included"], rating: [4.7, 421] }),
    byAnswers(2201, "Geyser Repair", [ask("What is wrong?", "Water stays cold", "Water drips", "Trips the fuse")], [650, 550, 750], { picture: "water_purifier", features: ["All sizes", "30 days of warranty"] }),
  ],
});

/**
 * Three kinds of fridge times three faults make nine prices, written kind by kind: single door
 * 690, 590, 590, then double door 790, 690, 690, then side by side 1190, 990, 990. A further fault
 * needs a new price after each group of three, not three at the end. 1602 is listed in "Below
 * ৳500" as well.
 */
const refrigerator = category({
  id: 16,
  name: "Refrigerator Repair",
  picture: "fridge_repair",
  banner: "repair",
  delivery: 50,
  min: 400,
  max: 20000,
  terms: ["The visit is charged when you decide against the repair."],
  rating: [4.5, 1274],
  overview: [["Common faults", ["Does not cool or freezes over", "Loud or always running", "Water under the fridge"]]],
  faqs: [["Will my food spoil?", "Most repairs take less than two hours. Keep the door closed until the technician arrives."]],
  reviews: [["Jahangir Kabir", 5, "Thermostat changed within the hour."], ["Mou Dutta", 4, "Fair price, he showed me the broken part."]],
  services: [
    byAnswers(1601, "Fridge Repair", [ask("Which kind of fridge?", "Single door", "Double door", "Side by side"), ask("What is wrong?", "Not cooling", "Too much ice", "Noise")], [690, 590, 590, 790, 690, 690, 1190, 990, 990], { features: ["Visit and labour", "Parts by price list"], rating: [4.5, 655] }),
    fixed(1602, "Fridge Check-up", 350, { features: ["All functions tested", "Taken off your repair bill"] }),
  ],
});

/**
 * `terms` and `faqs` are left out here, which `category` allows. The two prices of 1801 stand in
 * the order of the answers: 690 for a top loader, 890 for a front loader.
 */
const washingMachine = category({
  id: 18,
  name: "Washing Machine Repair",
  picture: "washing_machine_repair",
  banner: "repair",
  delivery: 50,
  min: 400,
  max: 15000,
  rating: [4.4, 532],
  overview: [["We repair", ["Top and front loaders of all makers", "Drum, pump, belt and board"]]],
  reviews: [["Habiba Khatun", 4, "Spins without jumping now."]],
  services: [
    byAnswers(1801, "Washing Machine Repair", [ask("Which kind?", "Top loader", "Front loader")], [690, 890], { features: ["Visit and labour", "30 days of warranty"] }),
    fixed(1802, "Drum Cleaning", 590, { features: ["Against smell and lint", "Descaled"] }),
  ],
});

/**
 * Services stand in the order of this list, not by id: 1703 comes before 1702. Lookups go through
 * a map by id, so moving an entry changes only its place in the list.
 */
const television = category({
  id: 17,
  name: "TV & Electronics",
  picture: "tv_repair",
  banner: "repair",
  delivery: 50,
  max: 20000,
  rating: [4.3, 410],
  overview: [["Good to know", ["Small faults are repaired at your home", "Panels go to the workshop, pick-up is free"]]],
  reviews: [["Sabbir Khan", 4, "Wall mount is straight and solid."]],
  services: [
    fixed(1701, "TV Wall Mounting", 650, { features: ["Up to 55 inches", "Bracket included"] }),
    byAnswers(1703, "Microwave Oven Repair", [ask("What is wrong?", "Does not heat", "Door or buttons")], [590, 490], { picture: "oven_repair", features: ["At your home", "30 days of warranty"] }),
    quotation(1702, "TV Panel Repair", { features: ["Looked at first", "Free pick-up"] }),
  ],
});

/**
 * The order in this array, not that of the constants above, is the one `categories` and `services`
 * keep when `catalogue.ts` flattens the masters. Stove and geyser therefore come fourth.
 */
export const appliances = master(2, "Appliance Repair", "appliance_repair", [acServicing, refrigerator, washingMachine, stoveAndGeyser, television]);
