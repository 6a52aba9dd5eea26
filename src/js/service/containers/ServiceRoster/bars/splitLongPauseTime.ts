import type { RosterBar } from "../../../../common/records/services/RosterEntry";
import { clockTime, END_OF_DAY } from "../../../../common/utils/times/workingTime";

/** What is drawn of a time on duty: all of it, or what a long pause has left. */
export type BarPiece = RosterBar & {
  key: string;
  /** As the server keeps it: changed and removed as a whole. */
  whole: RosterBar;
  /** It is not its own time, but a pause that begins or ends it there. */
  startsAtPause: boolean;
  endsAtPause: boolean;
  /** Also of a duty that a long pause covers. */
  pause: boolean;
};

export function splitLongPauseTime(bars: RosterBar[]): BarPiece[] {
  const longPauses = bars.filter((bar) => bar.isLongPause);
  return bars
    .filter((bar) => !bar.isLongPause)
    .flatMap((bar) =>
      longPauses
        .reduce(cutOut, [{ ...bar, key: "", whole: bar, startsAtPause: false, endsAtPause: false }])
        .map((piece, index) => ({ ...piece, key: `${bar.id} ${index}` })),
    );
}

function cutOut(pieces: BarPiece[], { fromMins, ...pause }: RosterBar): BarPiece[] {
  if (fromMins === pause.toMins) return pieces;
  // A duty may go on until 24:00.
  const toMins = pause.toMins === END_OF_DAY ? END_OF_DAY + 1 : pause.toMins;
  return pieces.flatMap((piece) => {
    const isInside = (minute: number): boolean => piece.fromMins < minute && minute < piece.toMins;
    const left: BarPiece[] = [];
    if (isInside(fromMins)) left.push({ ...piece, toMins: fromMins, to: barTime(fromMins), endsAtPause: true });
    if (isInside(toMins)) left.push({ ...piece, fromMins: toMins, from: barTime(toMins), startsAtPause: true });
    if (left.length > 0) return left;
    const isCovered = fromMins <= piece.fromMins && piece.toMins <= toMins;
    return [{ ...piece, pause: piece.pause || isCovered }];
  });
}

/** 09:30 am, 13:30 pm */
export const barTime = (minutes: number): string => `${clockTime(minutes)} ${minutes < 12 * 60 ? "am" : "pm"}`;
