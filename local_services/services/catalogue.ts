/*
 * Answers the app's questions about what the marketplace sells: category trees and groups,
 * services with prices, reviews and search. Names and structure come straight from the fixed seed
 * catalogue, while services pass through the world's sale, which holds changed prices and
 * withdrawn offers. The steering route at the end writes to that sale, so its effect shows in
 * later answers. Search scores each record with rank, drops those that don't fit, and sorts the
 * rest with the lowest score first.
 */
import { refuse, route } from "../route.ts";
import {
  type Category,
  categories,
  categoryGroups,
  categoryOf,
  masters,
  picture,
  type Service,
  serviceGroups,
  serviceOf,
  services,
  trending,
} from "../seed/catalogue.ts";
import { locationAt } from "../seed/places.ts";
import { promotionByCode } from "../seed/promotions.ts";
import { sale } from "../seed/sale.ts";
import { mistaken, steering } from "../steering.ts";
import type { World } from "../world.ts";

const found = (data: object) => ({ code: 200, message: "Successful", ...data });
/**
 * One refusal, built at load and handed out by several routes, so no handler may alter it.
 */
const nothing = refuse(404, "Not found");

const isServed = ({ lat, lng }: Record<string, string>) => locationAt(Number(lat), Number(lng)) !== undefined;

const childOf = ({ id, name, thumb, app_thumb, icon_png, slug }: Category) => ({
  id,
  name,
  thumb,
  app_thumb,
  icon_png,
  icon_png_hover: icon_png,
  icon_png_active: icon_png,
  icon: icon_png,
  icon_hover: icon_png,
  is_auto_sp_enabled: 1,
  slug,
});

/**
 * Looks ids up in the sale, not in the seed, to get this world's prices. A service the sale
 * doesn't return becomes an empty list, which flatMap swallows, so it disappears from the answer
 * without leaving a gap.
 */
const sold = (ids: number[], world: World) => ids.flatMap((id) => world.part(sale).service(id) ?? []);

/** As a list carries it: what only the service's own page tells is left out. */
function listed(service: Service) {
  const { details: _, faqs: __, ...rest } = service;
  return rest;
}

const components = (blocks: [string, string[]][]) =>
  blocks.map(([title, value]) => ({ title, description: { type: "list", value }, short_description: null }));

function categoryWithServices(category: Category, world: World) {
  // Takes out the long texts and ratings, which have routes of their own. The category's own
  // services are used only for their ids and are replaced by what the sale holds for them.
  const { overview: _, faqs: __, reviews: ___, rating: ____, ...rest } = category;
  const parent = masters.find(({ id }) => id === category.parent_id);
  return {
    ...rest,
    parent_name: parent?.name,
    is_auto_sp_enabled: 1,
    is_vat_applicable: 0,
    services: sold(category.services.map(({ id }) => id), world).map(listed),
  };
}

function reviewsOf(category: Category, world: World) {
  // The position in the list makes up what the seed doesn't hold, so the same category gives the
  // same ids each time. The third review of category 7 (at = 2) gets id 702, partner 4107 and the
  // time 12:24:00 on world.day(-19). Ids stay distinct as long as a category has at most 100
  // reviews.
  return category.reviews.map(({ name, stars, text }, at) => ({
    id: category.id * 100 + at,
    category_id: category.id,
    customer_id: 250_000 + at,
    partner_id: 4100 + (category.id % 9),
    partner_name: "Dhaka Home Partners",
    customer_name: name,
    customer_picture: null,
    rating: stars,
    review: text,
    order_created_at: `${world.day(-3 - at * 8)} 1${at % 9}:24:00`,
  }));
}

function groupRating({ rating }: Category) {
  // Makes up a plausible spread of stars from the average and the count; it expects an average of
  // 4 or more. With 1000 ratings at 4.8, fives are 760, fours 80% of the other 240, so 192, and
  // the remaining 48 split into 29, 10 and 9. The single stars are what is left over, so rounding
  // can't make the sum differ from the count.
  const fives = Math.round(rating.ratings * (rating.average - 4) * 0.95);
  const fours = Math.round((rating.ratings - fives) * 0.8);
  const rest = rating.ratings - fives - fours;
  const three = Math.round(rest * 0.6);
  const two = Math.round(rest * 0.2);
  return { 5: fives, 4: fours, 3: three, 2: two, 1: rest - three - two };
}

/** What the search knows of each thing that can be found. */
const indices: Record<string, Record<string, unknown>[]> = {
  categories: categories.map(({ id, parent_id, name, services: own }) => ({
    objectID: String(id),
    id,
    parent_id,
    name,
    publication_status: 1,
    total_services: own.length,
  })),
  services: services.map(({ id, category_id, name, is_add_on }) => ({
    objectID: String(id),
    id,
    category_id,
    category_name: categoryOf(category_id)?.name,
    name,
    publication_status: is_add_on ? 0 : 1,
  })),
};

/**
 * Splits at everything but Latin letters, digits and the Bengali block, so "Sofa & Carpet
 * Cleaning" gives sofa, carpet, cleaning. Missing text gives no words, and the filter removes the
 * empty strings split leaves at the ends.
 */
const wordsOf = (text: unknown) => String(text ?? "").toLowerCase().split(/[^a-z0-9\u0980-\u09ff]+/).filter(Boolean);
const begins = (own: string, word: string) => own.startsWith(word);

/** What people type for words of the catalogue. */
const otherNames: Record<string, string[]> = {
  home: ["house", "flat", "apartment"],
  cleaning: ["maid"],
  fridge: ["refrigerator"],
  tv: ["television"],
  shifting: ["moving"],
  salon: ["parlour", "barber"],
};

/** "cleaner" means "cleaning", and "house" means "home". */
function means(own: string, word: string): boolean {
  // Cuts "cleaning" down to "clean"; a typed "cleaner" starts with that and goes on with "er",
  // which begins "ers", so it fits. Half-typed endings such as "cleani" fit too. Stems of one or
  // two letters are left out, as they would match far too many words.
  const stem = own.replace(/(er|ing)?s?$/, "");
  const isForm = stem.length > 2 && word.startsWith(stem) && ["ers", "ings"].some((ending) => ending.startsWith(word.slice(stem.length)));
  return begins(own, word) || isForm || (otherNames[own]?.some((name) => begins(name, word)) ?? false);
}

/** How well a name answers a query whose last word may still be typed, 0 the best; -1 when it doesn't. */
function rank(record: Record<string, unknown>, query: string): number {
  const [typed, name] = [wordsOf(query), wordsOf(record.name)];
  if (!typed.length) return -1;
  // First choice: every typed word begins some word of the name. The score is where the first
  // typed word was found, so for "cleaning" the name "Home Cleaning" scores 1 and "Sofa & Carpet
  // Cleaning" scores 2.
  const places = typed.map((word) => name.findIndex((own) => begins(own, word)));
  if (!places.includes(-1)) return places[0]!;
  const all = [...name, ...wordsOf(record.category_name)];
  // Second choice, which also looks at the category's name: 100 when all typed words begin a word
  // there, 101 when some fit only by meaning. Starting at 100 keeps these behind the direct hits
  // on a name. "house cleaning" reaches "Home Cleaning" with 101, since "house" stands for "home".
  const level = [begins, means].findIndex((fits) => typed.every((word) => all.some((own) => fits(own, word))));
  return level < 0 ? -1 : 100 + level;
}

/** Conditions such as "parent_id>0 AND publication_status=1". */
function passes(record: Record<string, unknown>, filters = ""): boolean {
  return filters.split(" AND ").every((condition) => {
    // No filter at all is one empty condition, which passes. A condition that can't be read fails,
    // so a mistyped filter finds nothing instead of everything. A field the record lacks becomes
    // NaN and fails both comparisons.
    const [, field, sign, value] = /^(\w+)([=>])(\d+)$/.exec(condition.trim()) ?? [];
    if (!field) return condition.trim() === "";
    return sign === "=" ? Number(record[field]) === Number(value) : Number(record[field]) > Number(value);
  });
}

interface Search {
  indexName: string;
  query?: string;
  filters?: string;
  facetFilters?: string[];
  hitsPerPage?: number;
}

function searched({ indexName, query = "", filters, facetFilters = [], hitsPerPage = 20 }: Search, world: World) {
  // Every place of the marketplace has a number; a customer without one finds nothing.
  const hasPlace = facetFilters.every((filter) => /^locations:\d+$/.test(filter));
  // An unknown index has no records and gives an empty result, not an error. Services are also
  // checked against the sale at search time, because the index itself is built once at load and
  // doesn't notice a withdrawn one. The sort is stable, so equal scores keep the catalogue's
  // order.
  const hits = (indices[indexName] ?? [])
    .filter(({ id }) => indexName !== "services" || world.part(sale).service(Number(id)))
    .map((record) => ({ record, at: rank(record, query) }))
    .filter(({ record, at }) => at >= 0 && hasPlace && passes(record, filters))
    .toSorted((a, b) => a.at - b.at)
    .map(({ record }) => ({ ...record, _highlightResult: { name: { value: record.name, matchLevel: "full" } } }));
  // nbHits counts all that was found, before the list is cut to hitsPerPage.
  return { index: indexName, hits: hits.slice(0, hitsPerPage), nbHits: hits.length, page: 0, hitsPerPage, query };
}

const change = { service: "number", option: "anything", price: "number", offered: "boolean", promo: "string", ended: "boolean" } as const;

export const routes = [
  route("GET", "/marketplace/v3/categories/tree", ({ query }) =>
    isServed(query)
      ? found({ categories: masters.map(({ id, name, icon_png, children }) => ({ id, name, icon_png, children: children.map(childOf) })) })
      : found({ categories: [] }),
  ),

  route("GET", "/marketplace/v2/category-groups", ({ query }) => {
    if (query.name === "trending") {
      // Each trending id must exist in the catalogue, or taking the category apart throws.
      const secondaries = trending.map((id) => categoryOf(id)!).map(({ id, parent_id, name }) => ({ id, parent_id, name }));
      return found({ category: { id: 1, name: "Trending", secondaries } });
    }
    return found({
      categories: categoryGroups.map(({ id, name, picture: image, members }) => ({
        id,
        name,
        icon_png: picture(image),
        children: members.map((member) => childOf(categoryOf(member)!)),
      })),
    });
  }),

  route("GET", "/marketplace/v2/service-groups", ({ world }) =>
    found({
      service_groups: serviceGroups.map(({ id, name, picture: image, members }) => ({
        id,
        name,
        thumb: picture(image),
        app_thumb: picture(`${image}_icon`),
        services: sold(members, world).map(({ id: service, category_id, name: label, thumb, app_thumb }) => ({ id: service, category_id, name: label, thumb, app_thumb })),
      })),
    }),
  ),

  route("GET", "/marketplace/v3/categories/:category/services", ({ params, query, world }) => {
    const category = categoryOf(params.category!);
    // An unserved place is refused here, while the tree route answers it with an empty list.
    if (!category || !isServed(query)) return refuse(404, "This service is not available in your area yet.");
    return found({ category: categoryWithServices(category, world) });
  }),

  route("GET", "/marketplace/v3/categories/:category", ({ params }) => {
    const category = categoryOf(params.category!);
    if (!category) return nothing;
    const { id, service_title, overview, faqs } = category;
    // With no overview blocks the length is 0, and spreading 0 adds nothing, so the key is left
    // out altogether.
    return found({
      category: {
        id,
        service_title,
        ...(overview.length && { overview: { title: "Overview", components: components(overview) } }),
        faqs,
      },
    });
  }),

  route("GET", "/marketplace/v2/categories/:category/reviews", ({ params, world }) => {
    const category = categoryOf(params.category!);
    if (!category?.reviews.length) return nothing;
    const { average, ratings, reviews } = category.rating;
    return found({
      reviews: reviewsOf(category, world),
      group_rating: groupRating(category),
      info: { avg_rating: average, total_rating_count: ratings, total_review_count: reviews },
    });
  }),

  route("GET", "/marketplace/v3/services/:service", ({ params, world }) => {
    const service = world.part(sale).service(params.service!);
    if (!service) return nothing;
    const category = categoryOf(service.category_id)!;
    return found({
      service: {
        ...listed(service),
        faqs: service.faqs,
        category: { id: category.id, name: category.name, slug: category.slug },
        ...(service.details.length && { overview: { title: "Details", components: components(service.details) } }),
      },
    });
  }),

  route("POST", "/search/1/indexes/*/queries", ({ body, world }) => ({
    results: (body?.requests ?? []).map((request: Search) => searched(request, world)),
  })),

  /** The services' prices, also those of a trip's cars, whether a service is offered, and the end of a promo code. */
  steering("catalogue", change, ({ service, option, price, offered, promo, ended }, { world }) => {
    // A promo code takes precedence: when one is given, the service fields of the same call are
    // ignored.
    if (promo !== undefined) {
      const promotion = promotionByCode(promo, world);
      if (!promotion || ended === undefined) return mistaken(promotion ? 'Has it "ended", true or false?' : "There is no such promo code.");
      promotion.isOver = ended;
      return found({});
    }
    if (!serviceOf(service ?? 0)) return mistaken("There is no such service.");
    if (price === undefined && offered === undefined) return mistaken('What is to change: its "price", or whether it is "offered"?');
    // The price goes first because it can be refused; the offer is then left unchanged as well.
    if (price !== undefined && !world.part(sale).setPrice(service!, price, option)) return mistaken("The service isn’t sold with this option.");
    if (offered !== undefined) world.part(sale).offer(service!, offered);
    return found({});
  }),
];
