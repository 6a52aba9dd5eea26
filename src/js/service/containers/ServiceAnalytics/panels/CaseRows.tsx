/*
 * Produces the table rows for case counts and average times, without a table of its own, so the
 * caller has to place them in a table body. The list of types decides both which cases are added
 * up and which averages have a row.
 */
import type { ReactElement } from "react";
import type { Holding } from "../../../../common/utils/store/holding";
import { secondsToMinutes } from "../../../../common/utils/times/secondsToMinutes";
import { InformationRow } from "../analyticsBlocks";
import { type ConsultationType, TYPE_LABELS } from "../caseTypes";
import { percentageLabel } from "../percentageLabel";
import { type ConsultationCounts, countOf, totalOf, withShare } from "./figures";

type CaseRowsProps = {
  /** Beside the number of all cases. */
  totalLabel: string;
  types: readonly ConsultationType[];
  /**
   * An average may be null, which is a different thing from an average of 0 seconds.
   */
  analytics: ConsultationCounts &
    Holding<Record<`average${"Call" | "Video" | "CallWait"}DurationInSecs`, number | null>>;
};

/** Cases by type, and how long calls waited and lasted. */
export function CaseRows({ totalLabel, types, analytics }: CaseRowsProps): ReactElement {
  // Cases of a type that is not listed are left out: with call and text listed, 296 calls, 1 text
  // and 50 videos make 297.
  const total = totalOf(analytics, types);
  // A dash stands for a missing average and for any average when no cases are counted. Testing for
  // a number lets 0 seconds through, which a plain truth test would drop.
  const minutes = (seconds?: number | null): string =>
    total > 0 && typeof seconds === "number" ? `${secondsToMinutes(seconds)} min(s)` : "-";
  // Callback alone brings no row for a duration or for the waiting time.
  const [hasCalls, hasVideo] = [types.includes("call"), types.includes("video")];
  return (
    <>
      <InformationRow heading={totalLabel}>{total}</InformationRow>
      {types.map((type) => (
        <InformationRow key={type} heading={`${TYPE_LABELS[type]} cases`}>
          {withShare(countOf(analytics, type), total, percentageLabel)}
        </InformationRow>
      ))}
      {hasCalls && (
        <InformationRow heading="Avg. Call Duration">
          {minutes(analytics.get("averageCallDurationInSecs"))}
        </InformationRow>
      )}
      {hasVideo && (
        <InformationRow heading="Avg. Video Duration">
          {minutes(analytics.get("averageVideoDurationInSecs"))}
        </InformationRow>
      )}
      {(hasCalls || hasVideo) && (
        <InformationRow heading="Avg. call waiting time">
          {minutes(analytics.get("averageCallWaitDurationInSecs"))}
        </InformationRow>
      )}
    </>
  );
}
