import type { HttpTransport } from "toolkit/http.ts";

/** Holds requests back while so many are on their way to the same host. */
export class CustomHttpOverrides {
  static readonly connectionsPerHost = 5;
  private running = new Map<string, number>();
  private waiting = new Map<string, (() => void)[]>();

  limit(transport: HttpTransport): HttpTransport {
    return async (request) => {
      const { host } = new URL(request.url);
      const running = this.running.get(host) ?? 0;
      if (running < CustomHttpOverrides.connectionsPerHost) this.running.set(host, running + 1);
      // Whoever ends hands its place straight on.
      else await new Promise<void>((start) => this.waiting.set(host, [...(this.waiting.get(host) ?? []), start]));
      try {
        return await transport(request);
      } finally {
        const next = this.waiting.get(host)?.shift();
        if (next) next();
        else this.running.set(host, this.running.get(host)! - 1);
      }
    };
  }
}
