/** The marketplace's own form of a service, as its replies carry it. */
export interface Service {
  id: number;
  category_id: number;
  name: string;
  unit: string;
  /**
   * Tells which price fields to read. "Fixed" comes with `fixed_price` and `fixed_upsell_price`,
   * "Options" with `questions` and `option_prices`. A quotation is "Fixed" too, with a price of 0.
   */
  variable_type: "Fixed" | "Options";
  min_quantity: number;
  thumb: string;
  app_thumb: string;
  banner: string;
  app_banner: string;
  slug: string;
  short_description: string;
  usp: string[];
  features: string[];
  terms_and_conditions: string[];
  is_inspection_service: 0 | 1;
  is_add_on: 0 | 1;
  /**
   * Lowest and highest price of one unit before any discount, with the cheaper tiers counted in.
   * `start_price` is another measure: the whole smallest order after the discount, so it can lie
   * above `max_price`.
   */
  min_price: number;
  max_price: number;
  start_price: number;
  fixed_price?: number;
  fixed_upsell_price?: Tier[];
  questions?: Question[];
  /**
   * `option` holds one answer index for each question, in the order of `questions`: [1, 0] is the
   * second answer to the first question and the first answer to the second.
   */
  option_prices?: { option: number[]; price: number; upsell_price: Tier[] }[];
  discount?: Discount;
  addon?: { title: string; description: string; icon: string; category_id: number; service_id: number };
  avg_rating: number;
  total_ratings: number;
  order_count: number;
  /** Only the service's own page tells these. */
  details: [string, string[]][];
  faqs: { question: string; answer: string }[];
}

export interface Tier {
  min: number;
  /**
   * Inclusive: a tier ends one unit before the next one begins.
   */
  max: number;
  price: number;
}

export interface Discount {
  /**
   * Percent of the order's price when `is_percentage` is 1, otherwise an amount taken off each
   * unit.
   */
  value: number;
  is_percentage: 0 | 1;
  /**
   * The most that a percentage may take off the whole order, not off a unit. `percent` asks for
   * it; `taka` leaves it out because flat amounts are not capped.
   */
  cap?: number;
}

export interface Question {
  title: string;
  question: string;
  answers: string[];
  /**
   * `key` is the answer's index in `answers`. An answer that has nothing more to say keeps its
   * entry without `content`, so both lists stay equally long.
   */
  answer_contents: { key: number; content?: AnswerContent }[];
}

interface AnswerContent {
  short_description: string;
  descriptions: string[];
  image: string;
  images: string[];
}

export interface Category {
  id: number;
  parent_id: number;
  name: string;
  slug: string;
  service_title: string;
  thumb: string;
  app_thumb: string;
  icon_png: string;
  banner: string;
  delivery_charge: number;
  min_order_amount?: number;
  max_order_amount?: number;
  terms_and_conditions: string[];
  disclaimer: string;
  services: Service[];
  overview: [string, string[]][];
  faqs: { question: string; answer: string }[];
  reviews: { name: string; stars: number; text: string }[];
  rating: { average: number; ratings: number; reviews: number };
}

export interface Master {
  id: number;
  name: string;
  icon_png: string;
  children: Category[];
}

export const picture = (name: string) => `/pictures/${name}.svg`;
/**
 * Each run of other characters becomes one dash, and dashes at the ends go: "AC Wash & Repair"
 * gives "ac-wash-repair". Letters outside a to z count as other characters, and nothing here keeps
 * two equal names from getting the same slug.
 */
const slugOf = (name: string) => name.toLowerCase().replace(/[^a-z0-9]+/g, "-").replace(/^-|-$/g, "");

type Pairs = [string, string][];
const asked = (faqs: Pairs) => faqs.map(([question, answer]) => ({ question, answer }));

/** Wide pictures for the tops of pages. */
export type Banner = "ac" | "beauty" | "car" | "cleaning" | "repair" | "shifting";

export interface More {
  unit?: string;
  min?: number;
  picture?: string;
  about?: string;
  features?: string[];
  usp?: string[];
  terms?: string[];
  discount?: Discount;
  /** From which quantity on a unit costs less, and what. */
  tiers?: [from: number, price: number][];
  details?: [string, string[]][];
  faqs?: Pairs;
  rating?: [average: number, ratings: number];
  orders?: number;
  isAddOn?: boolean;
  /** The add-on that goes with it: title, text and the add-on's service id. */
  addon?: [string, string, number];
}

/** Takes its category's id and picture when it is put into one. */
export type Draft = (category: { id: number; picture: string; banner: Banner }) => Service;

/**
 * The builder behind `fixed`, `quotation` and `byAnswers`. It waits for the category because the
 * id, the banner and the fallback picture come from there. `own` is spread last, so it wins over
 * the defaults; that is how a quotation turns `is_inspection_service` to 1.
 */
function service(id: number, name: string, more: More, prices: number[], own: Partial<Service>): Draft {
  return (category) => {
    const image = picture(more.picture ?? category.picture);
    const icon = picture(`${more.picture ?? category.picture}_icon`);
    const min = more.min ?? 1;
    // Without a given rating the count follows from the id, so it is the same on each start: id
    // 400 gives 60 + 60 = 120 ratings, and from them 360 orders.
    const [average, ratings] = more.rating ?? [4.6, 60 + (id % 340)];
    return {
      id,
      category_id: category.id,
      name,
      unit: more.unit ?? "unit",
      variable_type: "Fixed",
      min_quantity: min,
      thumb: image,
      app_thumb: image,
      banner: picture(`banner_${category.banner}`),
      app_banner: picture(`banner_${category.banner}`),
      slug: slugOf(name),
      short_description: more.about ?? "",
      usp: more.usp ?? [],
      features: more.features ?? [],
      terms_and_conditions: more.terms ?? [],
      is_inspection_service: 0,
      is_add_on: more.isAddOn ? 1 : 0,
      ...rangeOf(prices, own.fixed_price, min, more.discount),
      discount: more.discount,
      addon: more.addon && {
        title: more.addon[0],
        description: more.addon[1],
        icon,
        category_id: category.id,
        service_id: more.addon[2],
      },
      avg_rating: average,
      total_ratings: ratings,
      order_count: more.orders ?? ratings * 3,
      details: more.details ?? [],
      faqs: asked(more.faqs ?? []),
      ...own,
    };
  };
}

/**
 * The start price uses the fixed price where there is one, since the lowest price may be a tier
 * that the smallest order does not reach. Prices 500 and 450, fixed price 500, at least 2 units
 * and 10 percent off up to 80 give a range of 450 to 500 and a start of 1000 - 80 = 920.
 */
function rangeOf(prices: number[], fixedPrice: number | undefined, min: number, discount: Discount | undefined) {
  // `Math.min` of nothing is Infinity, so a service without prices gets 0 instead.
  const lowest = prices.length ? Math.min(...prices) : 0;
  return {
    min_price: lowest,
    max_price: prices.length ? Math.max(...prices) : 0,
    start_price: afterDiscount(fixedPrice ?? lowest, min, discount),
  };
}

/** The service at another price, however many units are ordered: for one combination of answers, or for all. */
export function repriced(service: Service, price: number, option?: unknown): Service {
  const { min_quantity, discount, option_prices } = service;
  // Compared as text, so the list [0, 1] and the string "0,1" mean the same combination. Order
  // counts: "1,0" is another one.
  const isMeant = (own: number[]) => option === undefined || String(own) === String(option);
  const options = option_prices?.map((own) => (isMeant(own.option) ? { ...own, price, upsell_price: [] } : own));
  // Tiers are emptied along with the price, or larger orders would still get the old cheaper
  // units. A service without `option_prices` takes the new price whatever `option` says.
  const own = options ? { option_prices: options } : { fixed_price: price, fixed_upsell_price: [] };
  const prices = options?.map((one) => one.price) ?? [price];
  // A copy with its range and start price worked out anew; the service passed in stays as it was.
  return { ...service, ...own, ...rangeOf(prices, own.fixed_price, min_quantity, discount) };
}

/** What the smallest order of a service costs. */
function afterDiscount(unitPrice: number, quantity: number, discount: Discount | undefined): number {
  const price = unitPrice * quantity;
  if (!discount) return price;
  // With 15 percent up to 100, an order of 1000 loses 100 and not 150. With a flat 50, three units
  // at 200 lose 150 and cost 450.
  const off = discount.is_percentage ? Math.min((price * discount.value) / 100, discount.cap ?? 0) : discount.value * quantity;
  return Math.max(0, price - off);
}

/** The last one has no end: whoever orders more never loses the better price. */
const asTiers = (tiers: More["tiers"] = []): Tier[] =>
  tiers.map(([min, price], at) => ({ min, max: (tiers[at + 1]?.[0] ?? 10_000) - 1, price }));

/** One price for a unit. */
export function fixed(id: number, name: string, price: number, more: More = {}): Draft {
  // Tiers must come in rising order, as each takes its end from the next one's start: [3, 450] and
  // [5, 400] become 3 to 4 units at 450 and 5 to 9999 at 400.
  const tiers = asTiers(more.tiers);
  return service(id, name, more, [price, ...tiers.map((tier) => tier.price)], {
    fixed_price: price,
    fixed_upsell_price: tiers,
  });
}

/** The price is told once somebody has looked at it. */
export function quotation(id: number, name: string, more: More = {}): Draft {
  return service(id, name, more, [], { fixed_price: 0, is_inspection_service: 1 });
}

/** A question whose answers may say more than their name: points, a picture and photos. */
export function ask(question: string, ...answers: (string | [string, ...points: string[]])[]): Question {
  // Plain strings become lists of one, so both forms go the same way below: the first element is
  // the name, the rest are points, and the first point doubles as the short description.
  const named = answers.map((answer) => (typeof answer === "string" ? [answer] : answer));
  return {
    title: question,
    question,
    answers: named.map(([answer]) => answer!),
    answer_contents: named.map(([, ...points], key) => ({
      key,
      ...(points.length && { content: { short_description: points[0]!, descriptions: points, image: "", images: [] } }),
    })),
  };
}

/** Pictures for the answers of a question: one each, and photos for those that have some. */
export function shown(question: Question, images: string[], photos: string[][] = []): Question {
  // Changes the question it was given and returns that same object. `images` needs a name for each
  // answer, in the order of the answers; `photos` may be shorter.
  question.answer_contents.forEach((entry, at) => {
    // Keeps the points that `ask` has put there and fills in empty content only where there is
    // none.
    entry.content ??= { short_description: "", descriptions: [], image: "", images: [] };
    entry.content.image = picture(images[at]!);
    entry.content.images = (photos[at] ?? []).map(picture);
  });
  return question;
}

/** A price for every combination of answers, the last question's answers changing fastest. */
export function byAnswers(id: number, name: string, questions: Question[], prices: number[], more: More = {}): Draft {
  // Starts with one empty combination, because extending an empty list would yield nothing. Two
  // questions with 2 and 3 answers grow it to [0,0], [0,1], [0,2], [1,0], [1,1], [1,2], and
  // `prices` must follow that order.
  let combinations: number[][] = [[]];
  for (const { answers } of questions) {
    combinations = combinations.flatMap((chosen) => answers.map((_, answer) => [...chosen, answer]));
  }
  // Stops at once when the counts differ; otherwise prices would be missing or left over. Prices
  // in a wrong order are not noticed.
  if (combinations.length !== prices.length) throw new Error(`${name} has ${combinations.length} prices to tell`);
  const own: Partial<Service> = {
    variable_type: "Options",
    questions,
    option_prices: combinations.map((option, at) => ({ option, price: prices[at]!, upsell_price: [] })),
  };
  return service(id, name, more, prices, own);
}

export interface About {
  id: number;
  name: string;
  picture: string;
  banner: Banner;
  title?: string;
  delivery?: number;
  min?: number;
  max?: number;
  terms?: string[];
  disclaimer?: string;
  overview?: [string, string[]][];
  faqs?: Pairs;
  reviews?: [name: string, stars: number, text: string][];
  rating?: [average: number, ratings: number];
  services: Draft[];
}

/**
 * `about` itself is handed to each draft, as it carries the id, picture and banner a draft asks
 * for. `parent_id` is left to `master`.
 */
export function category(about: About): Omit<Category, "parent_id"> {
  const image = picture(about.picture);
  const reviews = (about.reviews ?? []).map(([name, stars, text]) => ({ name, stars, text }));
  // Defaults follow from the id: category 10 gets 240 + 130 = 370 ratings and, at 40 percent, 148
  // reviews, or as many as are written out if those are more.
  const [average, ratings] = about.rating ?? [4.7, 240 + about.id * 13];
  return {
    id: about.id,
    name: about.name,
    slug: slugOf(about.name),
    service_title: about.title ?? about.name,
    thumb: image,
    app_thumb: image,
    icon_png: picture(`${about.picture}_icon`),
    banner: picture(`banner_${about.banner}`),
    delivery_charge: about.delivery ?? 0,
    min_order_amount: about.min,
    max_order_amount: about.max,
    terms_and_conditions: about.terms ?? [],
    disclaimer: about.disclaimer ?? "",
    services: about.services.map((make) => make(about)),
    overview: about.overview ?? [],
    faqs: asked(about.faqs ?? []),
    reviews,
    rating: { average, ratings, reviews: Math.max(reviews.length, Math.round(ratings * 0.4)) },
  };
}

/**
 * Copies each child to add its `parent_id`, so the same category can be put under two masters
 * without one changing the other.
 */
export function master(id: number, name: string, icon: string, children: Omit<Category, "parent_id">[]): Master {
  return { id, name, icon_png: picture(`${icon}_icon`), children: children.map((child) => ({ ...child, parent_id: id })) };
}

export const percent = (value: number, cap: number): Discount => ({ value, is_percentage: 1, cap });
export const taka = (value: number): Discount => ({ value, is_percentage: 0 });
