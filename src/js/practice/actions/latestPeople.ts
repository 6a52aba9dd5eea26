import type { PracticeRecord, PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import { http } from "../../common/utils/server/http";

/** The people of the practice at this address as they are by now, whatever the page shows. Somebody may be listed twice. */
export async function latestPeople(address: string): Promise<PracticeUserEntry[]> {
  const { doctors = [], admins = [] } = await http.get<PracticeRecord>(address);
  return [...doctors, ...admins];
}
