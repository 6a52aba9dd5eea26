/*
 * Holds the cells particular to the inbox: type, origin, pathway and waiting time of a case. Each
 * is worked out from the row alone, without state. The type and the mark beside it follow the same
 * precedence, with e-RS before anything else.
 */
import dayjs from "dayjs";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { UrgentMark } from "../../../common/components/lists/FilteredCases/cells";
import type { ServiceInboxEntry } from "../../../common/records/cases/ServiceInbox";
import type { Persistent } from "../../../common/utils/store/persistent";
import { typeLabelOf } from "../ServiceAnalytics/caseTypes";
import classes from "./ServiceSharedInbox.module.css";

export type Row = Persistent<ServiceInboxEntry>;
type RowProps = { item: Row };

/**
 * An e-RS status outranks both types, and the subtype outranks the type: "TEXT" with the subtype
 * "Email" is labelled by "Email".
 */
export const typeLabel = (row: Row): string | undefined =>
  row.get("ersStatus") ? "e-RS" : typeLabelOf(row.get("subType") || row.get("type"));

/** Says that a case has a referral in e-RS, or how it came here from another service. */
export function RedirectComponent({ item }: RowProps): ReactElement | null {
  const origin = originOf(item);
  if (!origin) return null;
  return (
    <InfoTip about={`case ${item.get("id")}`} placement="bottomLeft">
      {origin}
    </InfoTip>
  );
}

/**
 * Gives the text of the mark, or undefined for none. A UBRN together with an e-RS status wins over
 * a redirection.
 */
function originOf(item: Row): string | undefined {
  const ubrn = item.get("ersReferralUbrn");
  if (item.get("ersStatus") && ubrn) return `UBRN: ${ubrn}`;
  // The last question is still to be answered; what was answered before it has passed the case on.
  const questions = item.get("request")?.get("question");
  // Index -2 is the last but one, so of three questions the second is read. If it has an answer,
  // that alone decides, even when it names no service; the summary counts just when there is no
  // such answer.
  const latestAnswer = questions && questions.size > 1 ? questions.get(-2)?.get("answer")?.get(0) : undefined;
  const redirection = latestAnswer
    ? latestAnswer.get("redirectedDepartment")
    : item.get("summary")?.get("redirectedDepartment");
  // A redirection counts once the case is clarified and the service has an id.
  if (!item.get("clarified") || !redirection?.get("id")) return undefined;
  const service = item.get("responses")?.last()?.get("department")?.get("name");
  return `Redirected${service ? ` from ${service}` : ""} by ${item.get("lastResponder")?.get("name") ?? ""}`;
}

/**
 * The cell shows the pathway alone; the tooltip repeats it with the triage hub in brackets, and
 * gets no title if there is no pathway.
 */
export function PathwayComponent({ item }: RowProps): ReactElement {
  const [pathway, triageHub] = [item.get("pathway"), item.get("triageHub")];
  const isUrgent = item.get("triageHubUrgent") || item.get("pathwayUrgent");
  const name = (
    <>
      {pathway}
      {triageHub && <div>({triageHub})</div>}
    </>
  );
  return (
    <CustomTooltip placement="bottomLeft" title={pathway && name}>
      <div className={classes.pathway}>
        <div className={classes.pathwayText}>{pathway}</div>
        {isUrgent && <UrgentMark>Urgent</UrgentMark>}
      </div>
    </CustomTooltip>
  );
}

const LONG = 7 * 24;

export function HoursSince({ time }: { time: number | undefined }): ReactElement {
  // Whole hours, cut off rather than rounded: 167.9 gives 167 and no warning, 168 gives one. dayjs
  // reads an undefined time as now, which shows 0 hours.
  const hours = dayjs().diff(time, "hour");
  return (
    <span>
      {hours >= LONG && <i className={`fa fa-warning ${classes.long}`} role="img" aria-label="Longer than a week" />}
      {hours} hours
    </span>
  );
}
