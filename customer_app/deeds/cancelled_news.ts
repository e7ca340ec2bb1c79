import type { News } from "toolkit/news.tsx";
import { cancelledTitle } from "../utils/unpaid_visits.ts";
import { goToOrder } from "./ways.tsx";

/** In the place of the news that an order is placed or has its new time, when that is no longer so. */
export const cancelledNews = (jobId: number | undefined): News => ({
  message: "Nobody will come.",
  jobIds: jobId === undefined ? [] : [jobId],
  toDo: { title: cancelledTitle, button: "View order", go: () => goToOrder(jobId) },
});
