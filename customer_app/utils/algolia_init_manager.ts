import { type LiteClient, liteClient } from "algoliasearch/lite";
import { Config } from "./config.ts";

type Requester = NonNullable<NonNullable<Parameters<typeof liteClient>[2]>["requester"]>;

/** Sends the client's requests to the search service that runs beside the app. */
const localRequester: Requester = {
  async send({ url, method, data, headers }) {
    const { pathname, search } = new URL(url);
    const reply = await fetch(`/search${pathname}${search}`, { method, headers, body: data as BodyInit });
    return { status: reply.status, content: await reply.text(), isTimedOut: false };
  },
};

/** Holds the app's one search client. Without credentials it asks the local stand-in. */
export class AlgoliaInitManager {
  static readonly instance = new AlgoliaInitManager();
  private client: LiteClient | undefined;

  get algolia(): LiteClient {
    this.client ??= Config.algoliaAppId
      ? liteClient(Config.algoliaAppId, Config.algoliaApiKey)
      : liteClient("local", "local", { requester: localRequester });
    return this.client;
  }
}
