import { later } from "../widgets/later.tsx";

// Every screen that another feature opens, loaded with its first use.
export const LandingView = later(() => import("./landing_view.tsx").then((file) => file.LandingView));
export const LocationPermissionScreen = later(() =>
  import("./home_location_permission/location_permission_screen.tsx").then((file) => file.LocationPermissionScreen),
);
export const WelcomeView = later(() => import("./login/welcome/welcome_view.tsx").then((file) => file.WelcomeView));
export const PhoneView = later(() => import("./login/phone/phone_view.tsx").then((file) => file.PhoneView));
export const OtpView = later(() => import("./login/otp/otp_view.tsx").then((file) => file.OtpView));
export const ProfileCompleteView = later(() =>
  import("./login/profile_complete/profile_complete_view.tsx").then((file) => file.ProfileCompleteView),
);
export const ScheduleView = later(() => import("./checkout/schedule/schedule_view.tsx").then((file) => file.ScheduleView));
export * from "./not_built_yet.tsx";
