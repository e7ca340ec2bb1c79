import { CommonResponse } from "./common_response.ts";

/** The reply of a post that gives no data. */
export const CommonPostResponse = CommonResponse;
export type CommonPostResponse = CommonResponse;
