import type { ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import { fetchLatest } from "./saveConfiguration";

/** The people of the service at this address as they are by now, whatever the page shows. Somebody may be listed twice. */
export async function latestPeople(address: string): Promise<ServiceUserEntry[]> {
  const { specialists = [], admins = [] } = await fetchLatest(address);
  return [...specialists, ...admins];
}
