import { TransportFailure } from "toolkit/http.ts";

/** Data, message and code of a call, for repositories that give a result instead of taking callbacks. */
export class ApiResult<T> {
  readonly data: T | undefined;
  readonly msg: string | undefined;
  readonly code: number | undefined;

  constructor({ data, msg, code }: { data?: T; msg?: string; code?: number }) {
    this.data = data;
    this.msg = msg ?? (data === undefined ? "Something went wrong" : undefined);
    this.code = code;
  }

  static error<T>(error: unknown, message?: string): ApiResult<T> {
    const kind = error instanceof TransportFailure ? error.kind : undefined;
    if (kind === "socket") return new ApiResult<T>({ msg: "Check your internet connection" });
    if (kind === "timeout" || kind === "connectTimeout") return new ApiResult<T>({ msg: "Something went wrong" });
    return new ApiResult<T>({ msg: message });
  }
}
