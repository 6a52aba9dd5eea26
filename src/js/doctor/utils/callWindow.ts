import type { Dayjs } from "dayjs";
import { ukTime } from "../../common/utils/times/ukTime";

/** The times as the server reads them; without a start the window is open. */
export type CallWindow = { from: string | null; to: string; inProgress: boolean };

type Span = { from?: Dayjs; to: Dayjs; inProgress?: boolean };

/** Weeks begin on Sundays. */
const SPANS: Record<string, (now: Dayjs) => Span> = {
  today: (now) => ({ from: now.startOf("day"), to: now.endOf("day") }),
  yesterday: (now) => ({ from: now.subtract(1, "day").startOf("day"), to: now.startOf("day") }),
  thisweek: (now) => ({ from: now.startOf("week"), to: now.endOf("week") }),
  lastweek: (now) => ({ from: now.subtract(1, "week").startOf("week"), to: now.startOf("week") }),
  past: (now) => ({ to: now.subtract(1, "week").startOf("week") }),
  inprogress: (now) => ({ to: now.endOf("week"), inProgress: true }),
};

/** The times between which a period's calls lie, by the clock that the server reads them by. */
export function callWindow(period: string): CallWindow {
  if (!Object.hasOwn(SPANS, period)) throw new Error("unknown time period");
  const { from, to, inProgress = false } = SPANS[period](ukTime());
  return { from: from ? sent(from) : null, to: sent(to), inProgress };
}

const sent = (time: Dayjs): string => time.format("YYYY-MM-DD-HHmm");
