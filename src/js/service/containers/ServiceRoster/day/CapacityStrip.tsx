/*
 * Marks unanswered calls on a strip that stands for the whole day. The load decides what is seen:
 * the marks once it is "loaded", a notice with a retry when it has "failed", and an empty strip
 * otherwise. Fetching again is left to the owner, through onRetry.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { LoadFailure } from "../../../../common/components/lists/LoadFailure";
import type { CapacityEvent } from "../../../../common/records/services/RosterEntry";
import type { Load } from "../../../../common/reducers/loads";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { timeText } from "../../../../common/utils/times/workingTime";
import classes from "./CapacityStrip.module.css";
import { placeOf } from "./Hours";

export type CapacityEvents = List<Persistent<CapacityEvent>>;

export type CapacityStripProps = { load: Load; events: CapacityEvents; onRetry: () => void };

/** When calls found everybody in other calls. Those of another day or role are never shown. */
export function CapacityStrip({ load, events, onRetry }: CapacityStripProps): ReactElement {
  return (
    <div className={classes.strip}>
      {load === "failed" && <LoadFailure what="unanswered calls" onRetry={onRetry} />}
      {load === "loaded" &&
        events.map((event) => {
          // Counted from midnight, as placeOf expects: a call at minute 540 gets left: 37.5%,
          // which is 100 * 540 / 1440.
          const minute = event.get("eventMinutes");
          // The mark has no text inside, so this serves as both its label and its tooltip.
          const text = `Call unanswered at ${timeText(minute)}`;
          return (
            <span
              key={event.get("id")}
              className={classes.mark}
              role="img"
              aria-label={text}
              title={text}
              style={{ left: placeOf(minute) }}
            />
          );
        })}
    </div>
  );
}
