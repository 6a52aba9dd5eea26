/*
 * Checks how long pauses cut a duty from 09:00 to 17:00 into the pieces that are drawn. Each piece
 * is written out as text with marks for its ends and for being paused, so a whole day compares as
 * one line.
 */
import { expect, test } from "vitest";
import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import { clockTime } from "../../../../common/utils/times/workingTime";
import { splitLongPauseTime } from "./splitLongPauseTime";

/**
 * The minutes are read from fixed positions, so hours need two digits: "09:00", not "9:00".
 */
const barOf = (times: string, isLongPause: boolean): RosterBar => {
  const [from = "", to = ""] = times.split("-");
  const minutesOf = (time: string): number => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));
  return { id: 1, fromMins: minutesOf(from), toMins: minutesOf(to), from, to, pause: isLongPause, isLongPause };
};

/** An end that a pause has made is marked, and so is what a pause covers. */
test.each([
  ["", "09:00-17:00"],
  ["12:00-13:00", "09:00-12:00| |13:00-17:00"],
  ["14:00-14:30 10:00-10:30", "09:00-10:00| |10:30-14:00| |14:30-17:00"],
  ["10:00-12:00 11:00-13:00", "09:00-10:00| |13:00-17:00"],
  ["08:00-10:00", "|10:00-17:00"],
  ["16:00-18:00", "09:00-16:00|"],
  ["09:00-17:00", "(09:00-17:00)"],
  ["12:00-13:00 13:00-23:59", "09:00-12:00| (|13:00-17:00)"],
  ["12:00-12:00", "09:00-17:00"],
])("long pauses %s leave %s of a day on duty", (pauses, expected) => {
  // The duty comes first, which lets the last check refer to it as bars[0].
  const bars = [
    barOf("09:00-17:00", false),
    ...pauses
      .split(" ")
      .filter(Boolean)
      .map((times) => barOf(times, true)),
  ];
  const pieces = splitLongPauseTime(bars);
  const texts = pieces.map(({ fromMins, toMins, startsAtPause, endsAtPause, pause }) => {
    const text = `${startsAtPause ? "|" : ""}${clockTime(fromMins)}-${clockTime(toMins)}${endsAtPause ? "|" : ""}`;
    return pause ? `(${text})` : text;
  });
  expect(texts.join(" ")).toBe(expected);
  // Compared by identity: each piece, even a paused one, has to carry the very duty it was cut
  // from, not a copy or the pause.
  expect(pieces.every(({ whole }) => whole === bars[0])).toBe(true);
});
