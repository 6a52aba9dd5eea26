import type { PracticeRecord, PracticeUserEntry } from "../../common/records/practices/PracticeRecord";
import { http } from "../../common/utils/server/http";
import { persist, plain } from "../../common/utils/store/persistent";
import { peopleOf } from "../utils/peopleOf";

/** The people of the practice at this address as they are by now, whatever the page shows. */
export async function latestPeople(address: string): Promise<PracticeUserEntry[]> {
  return plain<PracticeUserEntry[]>(peopleOf(persist(await http.get<PracticeRecord>(address))));
}
