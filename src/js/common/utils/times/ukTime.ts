import dayjs, { type Dayjs } from "dayjs";
import { serverNow } from "../server/serverNow";
import { ISO_DATE } from "./dates";

const CLOCK = new Intl.DateTimeFormat("sv-SE", { timeZone: "Europe/London", dateStyle: "short", timeStyle: "medium" });

/**
 * What clocks in the United Kingdom show, now or at another moment. Bookings, rotas and opening hours go by them: compare
 * their days and minutes with this, never with the clock of the machine, which may be wrong or set to any zone. Strictly
 * parsed, the hour that the machine's own zone leaves out in spring would be no date.
 */
export const ukTime = (moment: number | Date = serverNow()): Dayjs =>
  dayjs(CLOCK.format(moment), `${ISO_DATE} HH:mm:ss`);
