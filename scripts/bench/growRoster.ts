import type { Page } from "@playwright/test";
import dayjs from "dayjs";
import type { RosterBar, RosterEntry } from "../../src/js/common/records/services/RosterEntry";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import { changeAnswers } from "./changeAnswers";

const SPECIALISTS = 40;

/** On duty until shortly before midnight. */
const DUTY: RosterBar = {
  id: 1,
  fromMins: 0,
  toMins: 1425,
  from: "00:00 am",
  to: "23:45 pm",
  pause: false,
  isLongPause: false,
};

/** Gives the roster that the page shows forty specialists, all of them on duty. */
export async function growRoster(page: Page): Promise<void> {
  await changeAnswers<RosterEntry[]>(page, "**/rosters/*/*/*", (entries) => {
    const [first] = entries;
    if (!first) return;
    const rosters = { [dayjs().format(ISO_DATE)]: [DUTY] };
    const entryOf = (id: number): RosterEntry => ({ ...first, specialist: { ...first.specialist, id }, rosters });
    entries.splice(0, entries.length, ...Array.from({ length: SPECIALISTS }, (_, index) => entryOf(index + 1)));
  });
}
