import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE, mondayOf } from "../../common/utils/times/dates";
import { ukTime } from "../../common/utils/times/ukTime";

/** "any" and "day" are told by a day of theirs. */
export type RotaWeek = { period: string | null; weekOf: string | null };

/** How the server is told a time of the rota. */
const ROTA_TIME = "YYYY-MM-DD-HHmm";

/** Nothing for a period that is not known, and for "any" without its day. */
export function referenceTime({ period, weekOf }: RotaWeek): Dayjs | undefined {
  switch (period) {
    case "thisweek":
      return ukTime();
    case "nextweek":
      return ukTime().add(1, "week");
    case "pastweek":
      return ukTime().subtract(1, "week");
    case "any":
      return weekOf ? readRotaTime(weekOf) : undefined;
    case "day":
      return readRotaTime(weekOf);
    default:
      return undefined;
  }
}

/** An address may name anything: what is no day stands for today. */
function readRotaTime(text: string | null): Dayjs {
  const time = dayjs(text ?? "", [ROTA_TIME, ISO_DATE], true);
  return time.isValid() ? time : ukTime();
}

type Duration = { from: string; to: string };

/** The week from Monday 00:00 to Sunday 23:59 that a period stands for. */
export function getDurationFromPeriod(week: RotaWeek): Duration | undefined {
  const reference = referenceTime(week);
  if (!reference) return undefined;
  const monday = mondayOf(reference);
  return { from: monday.format(ROTA_TIME), to: monday.add(6, "day").endOf("day").format(ROTA_TIME) };
}

/** The week so many weeks away from this one. */
export function neighbouringWeek(week: RotaWeek, weeks: 1 | -1): RotaWeek {
  const reference = referenceTime(week);
  if (!reference) return { period: null, weekOf: null };
  const monday = mondayOf(reference).add(weeks, "week");
  return { period: "any", weekOf: (weeks > 0 ? monday.endOf("day") : monday).format(ROTA_TIME) };
}
