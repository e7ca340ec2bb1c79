/** What the made-up Dhaka is drawn from. Points are latitude and longitude. */
export type Point = readonly [number, number];

/** Areas of service, by the marketplace's ids. */
export const locations = {
  1: "Dhanmondi",
  2: "Mirpur",
  3: "Mohammadpur",
  4: "Gulshan",
  5: "Uttara",
  6: "Banani",
  7: "Bashundhara",
  8: "Badda",
  9: "Rampura",
  10: "Tejgaon",
  11: "Motijheel",
  12: "Old Dhaka",
  13: "Khilgaon",
  14: "Cantonment",
  15: "Mohakhali",
} as const;
/**
 * The numbers 1 to 15 as a type, read off the object above: a new area there widens it by itself,
 * and taking one away makes the quarters that still use its id fail to compile. The type holds
 * numbers, but `Object.keys(locations)` gives strings at run time, so an id read that way has to
 * be turned into a number before it is compared with a quarter's `location`.
 */
export type LocationId = keyof typeof locations;

/**
 * `planned` quarters have wide plots in long rows, `dense` ones short rows of small plots,
 * `open` ground has neither streets nor houses.
 */
export type Fabric = "planned" | "dense" | "open";

/**
 * One named point of the city with what is known about its surroundings; it has no outline, so
 * where one quarter ends and the next begins is not told here. Area of service and postcode are
 * independent of each other: Kafrul, Cantonment, Baridhara DOHS and Mohakhali DOHS share 1206 but
 * belong to the locations 2, 14, 4 and 15, while Uttarkhan has the 1230 of the Uttara sectors and
 * no location at all. Neither can be worked out from the other.
 */
export interface Quarter {
  /**
   * Not the name of the area of service, though the two are often alike: "Banani" is both a
   * quarter and location 6, but Niketan lies in location 4, "Gulshan", and no quarter is called
   * just "Gulshan", "Mirpur", "Uttara" or "Old Dhaka". Go from a quarter to its area by
   * `location`, not by comparing names. It is also the word that takes the place of "@" in
   * `placeKinds`, so it has to read well in front of "Post Office".
   */
  name: string;
  /**
   * Latitude first, as everywhere in these lists. GeoJSON wants longitude first, so the pair has
   * to be turned round for it. The type cannot tell a swapped pair, as both are plain numbers, but
   * the values can: here the first is near 23.8 and the second near 90.4, which would be no valid
   * latitude.
   */
  at: Point;
  /** None: nobody is served here. */
  location: LocationId | null;
  /**
   * Shared by many quarters, so it does not identify one: 1216 stands for most of those around
   * Mirpur and for Birulia, which is not served.
   */
  postcode: number;
  /**
   * Says nothing about service: Airport is "open" and still belongs to location 14, while
   * Purbachal is "planned" and Uttarkhan "dense" with no location. Code that looks for served
   * quarters has to ask `location`, and code that looks for houses has to ask this.
   */
  fabric: Fabric;
}

/**
 * Keeps the table below to one line a quarter: it joins the two coordinates into a point and takes
 * "dense" when no fabric is given. Turag, with 23.888, 90.36, null and 1711, becomes a dense
 * quarter at [23.888, 90.36] without a location. Swapping location and postcode does not compile,
 * since 1230 is no `LocationId`; swapping latitude and longitude does compile and puts the quarter
 * in the wrong place.
 */
const quarter = (
  name: string,
  lat: number,
  lng: number,
  location: LocationId | null,
  postcode: number,
  fabric: Fabric = "dense",
): Quarter => ({ name, at: [lat, lng], location, postcode, fabric });

/**
 * Runs roughly from north to south, but not strictly, so nothing should count on sorted latitudes.
 * Each location id occurs at least once; Banani is the only quarter of location 6, and without it
 * that area would have no place on the map. To judge a new point, 0.01 degrees are about 1.1 km in
 * latitude and 1.0 km in longitude here: Gulshan 2 and Gulshan 1, 0.015 and 0.0045 degrees apart,
 * lie some 1.7 km from each other.
 */
export const quarters: Quarter[] = [
  quarter("Abdullahpur", 23.889, 90.401, 5, 1230),
  quarter("Uttara Sector 9", 23.88, 90.399, 5, 1230, "planned"),
  quarter("Uttara Sector 11", 23.877, 90.388, 5, 1230, "planned"),
  quarter("Uttara Sector 7", 23.87, 90.397, 5, 1230, "planned"),
  quarter("Uttara Sector 13", 23.867, 90.385, 5, 1230, "planned"),
  quarter("Uttara Sector 4", 23.861, 90.4035, 5, 1230, "planned"),
  quarter("Uttara Sector 3", 23.86, 90.394, 5, 1230, "planned"),
  quarter("Uttara Sector 18", 23.862, 90.365, 5, 1230, "planned"),
  quarter("Dakshinkhan", 23.862, 90.426, 5, 1230),
  quarter("Uttarkhan", 23.884, 90.432, null, 1230),
  quarter("Turag", 23.888, 90.36, null, 1711),
  quarter("Airport", 23.844, 90.404, 14, 1229, "open"),
  quarter("Khilkhet", 23.832, 90.424, 7, 1229),
  quarter("Nikunja", 23.831, 90.4145, 7, 1229, "planned"),
  quarter("Bashundhara", 23.8185, 90.433, 7, 1229, "planned"),
  quarter("Kuril", 23.8195, 90.4205, 7, 1229),
  quarter("Purbachal", 23.842, 90.452, null, 1461, "planned"),
  quarter("Beraid", 23.802, 90.452, null, 1212),
  quarter("Cantonment", 23.82, 90.3985, 14, 1206, "planned"),
  quarter("Baridhara DOHS", 23.811, 90.4135, 4, 1206, "planned"),
  quarter("Mirpur DOHS", 23.837, 90.371, 2, 1216, "planned"),
  quarter("Pallabi", 23.826, 90.3625, 2, 1216),
  quarter("Mirpur 12", 23.824, 90.3745, 2, 1216),
  quarter("Rupnagar", 23.817, 90.351, 2, 1216),
  quarter("Mirpur 10", 23.8085, 90.3685, 2, 1216, "planned"),
  quarter("Mirpur 2", 23.8045, 90.3575, 2, 1216, "planned"),
  quarter("Mirpur 1", 23.795, 90.3525, 2, 1216),
  quarter("Mirpur 14", 23.803, 90.3805, 2, 1206),
  quarter("Kazipara", 23.796, 90.372, 2, 1216),
  quarter("Shewrapara", 23.788, 90.3745, 2, 1216),
  quarter("Kafrul", 23.791, 90.385, 2, 1206),
  quarter("Gabtoli", 23.782, 90.345, 3, 1216),
  quarter("Banani", 23.794, 90.3985, 6, 1213, "planned"),
  quarter("Gulshan 2", 23.7965, 90.41, 4, 1212, "planned"),
  quarter("Gulshan 1", 23.7815, 90.4145, 4, 1212, "planned"),
  quarter("Baridhara", 23.8005, 90.4215, 4, 1212, "planned"),
  quarter("Vatara", 23.8025, 90.4335, 8, 1212),
  quarter("Shahjadpur", 23.791, 90.4255, 8, 1212),
  quarter("Badda", 23.7795, 90.427, 8, 1212),
  quarter("Satarkul", 23.784, 90.443, 8, 1212),
  quarter("Niketan", 23.773, 90.4095, 4, 1212, "planned"),
  quarter("Mohakhali DOHS", 23.783, 90.394, 15, 1206, "planned"),
  quarter("Mohakhali", 23.778, 90.4035, 15, 1212),
  quarter("Aftabnagar", 23.767, 90.436, 9, 1212, "planned"),
  quarter("Banasree", 23.7605, 90.4385, 9, 1219, "planned"),
  quarter("Rampura", 23.762, 90.4205, 9, 1219),
  quarter("Tejgaon", 23.7655, 90.4015, 10, 1208, "planned"),
  quarter("Farmgate", 23.758, 90.3895, 10, 1215),
  quarter("Agargaon", 23.778, 90.3785, 10, 1207, "planned"),
  quarter("Sher-e-Bangla Nagar", 23.7655, 90.3795, 10, 1207, "planned"),
  quarter("Shyamoli", 23.774, 90.366, 3, 1207),
  quarter("Adabor", 23.771, 90.357, 3, 1207),
  quarter("Mohammadpur", 23.7605, 90.36, 3, 1207, "planned"),
  quarter("Basila", 23.752, 90.346, 3, 1207),
  quarter("Lalmatia", 23.7555, 90.3695, 3, 1207, "planned"),
  quarter("Dhanmondi", 23.7465, 90.3745, 1, 1209, "planned"),
  quarter("Kalabagan", 23.749, 90.3835, 1, 1205),
  quarter("Jigatala", 23.738, 90.3725, 1, 1209),
  quarter("Karwan Bazar", 23.7505, 90.393, 10, 1215),
  quarter("Eskaton", 23.7465, 90.401, 11, 1000),
  quarter("Moghbazar", 23.7505, 90.4085, 11, 1217),
  quarter("Malibagh", 23.7485, 90.4175, 11, 1217),
  quarter("Khilgaon", 23.7505, 90.428, 13, 1219, "planned"),
  quarter("Basabo", 23.739, 90.43, 13, 1214),
  quarter("Manda", 23.7355, 90.446, 13, 1214),
  quarter("Shantinagar", 23.7395, 90.4135, 11, 1217),
  quarter("Ramna", 23.7375, 90.4035, 11, 1000, "planned"),
  quarter("Shahbag", 23.738, 90.395, 1, 1000, "planned"),
  quarter("New Market", 23.733, 90.3845, 1, 1205),
  quarter("Hazaribagh", 23.7335, 90.3645, 1, 1209),
  quarter("Azimpur", 23.7265, 90.385, 12, 1205, "planned"),
  quarter("Motijheel", 23.732, 90.419, 11, 1000, "planned"),
  quarter("Paltan", 23.7325, 90.4115, 11, 1000),
  quarter("Lalbagh", 23.7185, 90.3875, 12, 1211),
  quarter("Chawkbazar", 23.716, 90.3965, 12, 1211),
  quarter("Gulistan", 23.724, 90.4095, 12, 1000),
  quarter("Wari", 23.7175, 90.418, 12, 1203, "planned"),
  quarter("Sadarghat", 23.7095, 90.409, 12, 1100),
  quarter("Jatrabari", 23.711, 90.434, 12, 1204),
  quarter("Kamrangirchar", 23.716, 90.371, null, 1211),
  quarter("Keraniganj", 23.7, 90.387, null, 1310),
  quarter("Basila Char", 23.735, 90.342, null, 1310, "open"),
  quarter("Aminbazar", 23.787, 90.33, null, 1348, "open"),
  quarter("Birulia", 23.835, 90.34, null, 1216, "open"),
  quarter("Demra", 23.715, 90.455, null, 1361),
];

/** Streams, lakes and rivers: a line down the middle and a width in metres. */
export const waters: { name: string; width: number; line: Point[] }[] = [
  {
    name: "Gulshan Lake",
    width: 130,
    line: [[23.8075, 90.4165], [23.8035, 90.417], [23.7985, 90.4165], [23.793, 90.4185], [23.788, 90.4205], [23.782, 90.4205], [23.7755, 90.4185], [23.7705, 90.4165]],
  },
  {
    name: "Banani Lake",
    width: 95,
    line: [[23.8035, 90.4045], [23.7995, 90.4042], [23.793, 90.4047], [23.7875, 90.406], [23.7825, 90.4083], [23.777, 90.409], [23.7705, 90.413]],
  },
  {
    name: "Hatirjheel",
    width: 210,
    line: [[23.7505, 90.398], [23.7545, 90.402], [23.7595, 90.4065], [23.764, 90.4105], [23.769, 90.4145], [23.7675, 90.4225]],
  },
  {
    name: "Dhanmondi Lake",
    width: 105,
    line: [[23.7555, 90.3765], [23.7525, 90.3755], [23.749, 90.377], [23.746, 90.376], [23.743, 90.3775], [23.7405, 90.379], [23.738, 90.3765]],
  },
  {
    name: "Uttara Lake",
    width: 85,
    line: [[23.884, 90.3935], [23.879, 90.3935], [23.8735, 90.392], [23.868, 90.391], [23.8625, 90.3895], [23.8575, 90.388]],
  },
  {
    name: "Turag River",
    width: 190,
    line: [[23.925, 90.35], [23.905, 90.378], [23.893, 90.375], [23.879, 90.353], [23.861, 90.346], [23.845, 90.3505], [23.83, 90.344], [23.812, 90.341], [23.798, 90.3415], [23.784, 90.3385], [23.768, 90.3415], [23.752, 90.3375], [23.74, 90.3495]],
  },
  {
    name: "Buriganga River",
    width: 330,
    line: [[23.74, 90.3495], [23.727, 90.3575], [23.7135, 90.363], [23.7075, 90.378], [23.7085, 90.394], [23.704, 90.409], [23.695, 90.424], [23.68, 90.44], [23.655, 90.452]],
  },
  {
    name: "Balu River",
    width: 130,
    line: [[23.925, 90.455], [23.893, 90.4525], [23.866, 90.4485], [23.84, 90.463], [23.812, 90.4655], [23.785, 90.4615], [23.758, 90.461], [23.73, 90.4655], [23.7, 90.475]],
  },
];

/** Parks and grounds: a centre, half the width and half the height in metres. */
export const parks: { name: string; at: Point; size: readonly [number, number] }[] = [
  { name: "Gulshan Lake Park", at: [23.8, 90.4138], size: [120, 230] },
  { name: "Banani Park", at: [23.7905, 90.4008], size: [110, 90] },
  { name: "Baridhara Park", at: [23.8035, 90.4225], size: [110, 120] },
  { name: "Ramna Park", at: [23.7385, 90.4005], size: [270, 420] },
  { name: "Orchard Green", at: [23.7325, 90.3985], size: [280, 230] },
  { name: "National Arboretum", at: [23.8135, 90.3465], size: [520, 620] },
  { name: "City Zoo", at: [23.8095, 90.3455], size: [330, 330] },
  { name: "Assembly Lawn", at: [23.762, 90.3775], size: [420, 340] },
  { name: "Moon Garden", at: [23.7665, 90.383], size: [230, 280] },
  { name: "Dhanmondi Ground", at: [23.7485, 90.3712], size: [120, 95] },
  { name: "Uttara Friends Park", at: [23.8695, 90.4015], size: [130, 95] },
  { name: "Sector 13 Park", at: [23.8655, 90.3825], size: [120, 100] },
  { name: "Bashundhara Green", at: [23.8165, 90.4375], size: [260, 150] },
  { name: "Cantonment Golf Course", at: [23.812, 90.4035], size: [330, 480] },
  { name: "Khilgaon Ground", at: [23.7495, 90.4305], size: [110, 90] },
  { name: "Old Fort Garden", at: [23.719, 90.3885], size: [120, 160] },
  { name: "Mirpur Stadium", at: [23.8065, 90.3635], size: [140, 140] },
];

/** The roads that everybody knows. */
export const highways: { name: string; line: Point[] }[] = [
  {
    name: "Airport Road",
    line: [[23.925, 90.4], [23.893, 90.4015], [23.877, 90.4015], [23.862, 90.4005], [23.851, 90.409], [23.836, 90.418], [23.8245, 90.4195], [23.8165, 90.4095], [23.805, 90.401], [23.7935, 90.4], [23.779, 90.399], [23.7705, 90.3935], [23.758, 90.39], [23.7505, 90.3925], [23.7395, 90.3955], [23.728, 90.4], [23.7215, 90.4065], [23.709, 90.4115]],
  },
  {
    name: "Mirpur Road",
    line: [[23.7985, 90.3535], [23.783, 90.3555], [23.7735, 90.3655], [23.7585, 90.374], [23.7485, 90.379], [23.7385, 90.3835], [23.7265, 90.389]],
  },
  {
    name: "Progoti Avenue",
    line: [[23.8245, 90.4195], [23.812, 90.4225], [23.7975, 90.4238], [23.7805, 90.4255], [23.7655, 90.4218], [23.7525, 90.417], [23.742, 90.4145], [23.7335, 90.414], [23.7235, 90.413]],
  },
  {
    name: "Rokeya Avenue",
    line: [[23.829, 90.3655], [23.8075, 90.3688], [23.7925, 90.3745], [23.778, 90.3805], [23.765, 90.386], [23.758, 90.39]],
  },
  {
    name: "Gulshan Avenue",
    line: [[23.8085, 90.4125], [23.7965, 90.4138], [23.7815, 90.4165], [23.7735, 90.4145]],
  },
  {
    name: "Banani Eleven",
    line: [[23.7935, 90.4], [23.795, 90.4075], [23.7965, 90.4138], [23.798, 90.4238]],
  },
  {
    name: "Shaheed Link Road",
    line: [[23.779, 90.399], [23.7805, 90.4075], [23.7815, 90.4165], [23.7805, 90.4255]],
  },
  {
    name: "Purbachal Expressway",
    line: [[23.8245, 90.4195], [23.8285, 90.433], [23.834, 90.447], [23.842, 90.48]],
  },
  {
    name: "Aricha Highway",
    line: [[23.7985, 90.3535], [23.7865, 90.3445], [23.7875, 90.325], [23.8, 90.3]],
  },
  {
    name: "Chattogram Highway",
    line: [[23.7215, 90.4065], [23.716, 90.4215], [23.7105, 90.4345], [23.7065, 90.455], [23.7, 90.48]],
  },
];

/**
 * A single line from north to south, its latitude falling with each point. The order of the points
 * is the shape, so a new one belongs between its neighbours and not at the end. It starts at
 * 23.925, the latitude where Airport Road, the Turag and the Balu start too. Near 23.837 it lies
 * just east of Airport Road and at 23.8245 west of it, so the two cross in between; moving a point
 * of either line there moves the crossing.
 */
export const railway: Point[] = [
  [23.925, 90.408], [23.893, 90.408], [23.865, 90.407], [23.8515, 90.412], [23.837, 90.4195], [23.8245, 90.4155], [23.806, 90.4032], [23.79, 90.4018], [23.774, 90.3985], [23.762, 90.397], [23.7515, 90.3985], [23.7475, 90.412], [23.7405, 90.425], [23.732, 90.4265], [23.7225, 90.4255], [23.71, 90.426],
];

/** For journeys out of the city. */
export const towns: { name: string; at: Point }[] = [
  { name: "Gazipur", at: [23.9999, 90.4203] },
  { name: "Narayanganj", at: [23.6238, 90.5] },
  { name: "Savar", at: [23.8583, 90.2667] },
  { name: "Manikganj", at: [23.8644, 90.0047] },
  { name: "Tangail", at: [24.2513, 89.9167] },
  { name: "Cumilla", at: [23.4607, 91.1809] },
  { name: "Mymensingh", at: [24.7471, 90.4203] },
  { name: "Sylhet", at: [24.8949, 91.8687] },
  { name: "Chattogram", at: [22.3569, 91.7832] },
  { name: "Cox’s Bazar", at: [21.4272, 92.0058] },
  { name: "Barishal", at: [22.701, 90.3535] },
  { name: "Khulna", at: [22.8456, 89.5403] },
  { name: "Rajshahi", at: [24.3745, 88.6042] },
  { name: "Rangpur", at: [25.7439, 89.2752] },
  { name: "Bogura", at: [24.8465, 89.3773] },
  { name: "Jashore", at: [23.1664, 89.2081] },
];

/** Roads and rivers of the country around, for those who look from high above. */
export const countryRoads: Point[][] = [
  [[23.925, 90.4], [23.9999, 90.4203], [24.35, 90.39], [24.7471, 90.4203]],
  [[23.9999, 90.4203], [24.07, 90.2], [24.2513, 89.9167], [24.43, 89.72], [24.8465, 89.3773], [25.35, 89.32], [25.7439, 89.2752]],
  [[24.43, 89.72], [24.3, 89.15], [24.3745, 88.6042]],
  [[23.8, 90.3], [23.8583, 90.2667], [23.8644, 90.0047], [23.77, 89.75], [23.6, 89.55], [23.1664, 89.2081], [22.8456, 89.5403]],
  [[23.7, 90.48], [23.55, 90.75], [23.4607, 91.1809], [22.95, 91.45], [22.3569, 91.7832], [21.9, 92.05], [21.4272, 92.0058]],
  [[23.842, 90.48], [23.92, 90.72], [24.1, 91.05], [24.4, 91.4], [24.8949, 91.8687]],
  [[23.709, 90.4115], [23.66, 90.46], [23.6238, 90.5]],
  [[23.7, 90.387], [23.45, 90.26], [23.1, 90.2], [22.701, 90.3535]],
];
/**
 * The same shape as `waters`, but with widths of 3800 to 4800 against 85 to 330 there. Rivers meet
 * only because they repeat a point: the Jamuna ends at [23.8, 89.78], which is a bend of the
 * Padma, and the Padma ends at [23.25, 90.6], a bend of the Meghna. Whoever moves one of these
 * must move its twin, or a gap opens. The same goes for the roads above, which take up the ends of
 * city roads: [23.8, 90.3] is the end of Aricha Highway, [23.7, 90.48] that of Chattogram Highway.
 */
export const countryRivers: { name: string; width: number; line: Point[] }[] = [
  { name: "Jamuna River", width: 4200, line: [[25.9, 89.75], [25.2, 89.66], [24.6, 89.72], [24.1, 89.76], [23.8, 89.78]] },
  { name: "Padma River", width: 3800, line: [[24.35, 88.4], [24.1, 89.0], [23.8, 89.78], [23.5, 90.1], [23.43, 90.35], [23.25, 90.6]] },
  { name: "Meghna River", width: 4800, line: [[24.05, 91.0], [23.7, 90.73], [23.5, 90.65], [23.25, 90.6], [22.9, 90.68], [22.4, 90.85], [21.9, 91.0]] },
];

/** First words of what people name their businesses. */
export const names = [
  "Banyan", "Krishnachura", "Shapla", "Mohua", "Shimul", "Kadam", "Bokul", "Kingfisher", "Doyel", "Monsoon", "Lantern",
  "Copper", "Jolpai", "Tamarind", "Saffron", "Nokshi", "Padma", "Meghna", "Karnaphuli", "Sundarban", "Rickshaw", "Sonali",
  "Golap", "Cloudy Day", "Old Banyan", "Blue Gate", "Paper Boat", "Moyur", "Shiuli", "Palash",
];

/** What stands along the streets. "@" is the quarter, "*" one of the names. */
export const placeKinds = {
  food: ["* Café", "* Kitchen", "* Tea House", "* Bakery", "* Grill", "* Sweets"],
  shop: ["@ Kitchen Market", "* Shopping Mall", "* Grocers", "* Bookshop", "* Hardware", "* Handloom"],
  health: ["@ General Hospital", "* Pharmacy", "* Dental Care", "* Clinic"],
  school: ["@ Model School", "* Kindergarten", "* College"],
  faith: ["@ Central Mosque", "@ Jame Mosque"],
  public: ["@ Post Office", "@ Police Station", "@ Community Centre"],
  bank: ["* Trust Bank", "* Savings Bank"],
  hotel: ["Hotel *", "The * Inn"],
};
/**
 * The kinds with name patterns above, and four that have none, so `placeKinds` cannot be indexed
 * with a `PlaceKind` before those four are ruled out. A new key above joins the type by itself.
 * With the patterns, "@ Model School" in Badda reads "Badda Model School" and "Hotel *" with Doyel
 * "Hotel Doyel". Patterns with "@" alone give one name per quarter, so a second "@ Post Office" in
 * the same quarter would be named like the first; the six food patterns and thirty names make 180
 * different ones.
 */
export type PlaceKind = keyof typeof placeKinds | "park" | "town" | "quarter" | "road";
