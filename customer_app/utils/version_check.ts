import { isConnected } from "toolkit/connectivity.ts";
import { packageVersion } from "toolkit/device.ts";
import type { AppUpdateData } from "../models/app_version_check_response.ts";
import { LoginRepository } from "../repository/login_repository.ts";

type VersionAnswer = AppUpdateData | "offline" | "failed";

let early: Promise<VersionAnswer> | undefined;

/** Asks before anything is drawn: the first screen waits for the answer, and the network is slow. */
export function askVersionEarly(): void {
  early = askVersion();
}

/** Whether this version must or may be updated. Each splash after the first asks anew. */
export function versionAnswer(): Promise<VersionAnswer> {
  const answer = early ?? askVersion();
  early = undefined;
  return answer;
}

async function askVersion(): Promise<VersionAnswer> {
  const version = (await packageVersion()).replaceAll(".", "");
  if (!(await isConnected())) return "offline";
  const reply = await new LoginRepository().getAppVersionCheckingData({ version });
  return (reply.ok && reply.data.data) || "failed";
}
