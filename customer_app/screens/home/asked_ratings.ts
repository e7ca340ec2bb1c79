import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";

const key = "asked_ratings";

/** The jobs whose stars the home has asked the customer for. It asks once for each, also after a restart. */
async function asked(): Promise<string[]> {
  return (await SharedPreference.getValue(key))?.split(",") ?? [];
}

export const wasAskedFor = async (job: number) => (await asked()).includes(String(job));

export async function rememberAskedFor(job: number): Promise<void> {
  await SharedPreference.setValue(key, [...(await asked()), job].join());
}
