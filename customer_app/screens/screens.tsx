import { later } from "../widgets/later.tsx";

// Every screen that another feature opens, loaded with its first use.
export const LandingView = later(() => import("./landing_view.tsx").then((file) => file.LandingView));
export * from "./not_built_yet.tsx";
