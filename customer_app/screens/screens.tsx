import { later } from "../widgets/later.tsx";

// Every screen that another feature opens, loaded with its first use.
export const LandingView = later(() => import("./landing_view.tsx").then((file) => file.LandingView));
export const LocationPermissionScreen = later(() =>
  import("./home_location_permission/location_permission_screen.tsx").then((file) => file.LocationPermissionScreen),
);
export * from "./not_built_yet.tsx";
