import { route } from "../route.ts";

/** What the app asks for while it starts. */
export const routes = [
  route("GET", "/marketplace/v1/versions", ({ query }) =>
    query.app === "customer_app_android" && /^\d+$/.test(query.version ?? "")
      ? {
          code: 200,
          message: "Successful",
          data: { title: null, body: null, image_link: null, has_update: 0, is_critical: 0 },
        }
      : { code: 400, message: "The app and its version are required" },
  ),
  route("GET", "/marketplace/v2/car-rental-info", () => ({
    code: 200,
    message: "Successful",
    info: [
      { id: "222", name: "Inside City", parent_id: "221" },
      { id: "223", name: "Outside City", parent_id: "221" },
    ],
  })),
  route("GET", "/help-desk/zelvo/", () => ({ code: 200, message: "Successful" })),
];
