import type { RescheduleResponse } from "../../../models/reschedule_response.ts";

export interface ScheduleInterface {
  onRescheduleLoadingSuccess(reply: RescheduleResponse): void;
  onRescheduleLoadingFailure(message: string): void;
}
