/*
 * Turns the raw values of a case into the text of a table cell; a formatter answers undefined or
 * null where there is nothing to show, and emptyValue turns that into a dash.
 */
import type { AnalyticsCaseRow } from "../../../../common/records/figures/AnalyticsCases";
import { TYPE_LABELS } from "../../../../common/records/figures/ConsultationType";
import type { Holding } from "../../../../common/utils/store/holding";

/** What the tables show of a value that a case may not have. */
export const emptyValue = <Value>(value: Value): NonNullable<Value> | " - " => value ?? " - ";

/**
 * Pads but never cuts, so 100 hours keep their three digits.
 */
const twoDigits = (number: number): string => String(number).padStart(2, "0");

export function hhmmss(seconds: number | null | undefined): string | undefined {
  // Zero counts as no duration, just like null and undefined. For 3725 seconds there are 62
  // minutes, which gives 1 hour, 2 minutes and 5 seconds: 01:02:05.
  if (!seconds) return undefined;
  const minutes = Math.floor(seconds / 60);
  return [Math.floor(minutes / 60), minutes % 60, Math.floor(seconds % 60)].map(twoDigits).join(":");
}

export function caseTypeLabel(row: Holding<Pick<AnalyticsCaseRow, "type" | "subType" | "callback">>): string | null {
  // The subtype matters for TEXT alone and the callback flag for CALL alone.
  switch (row.get("type")) {
    case "TEXT":
      return row.get("subType") === "Email" ? TYPE_LABELS.email : TYPE_LABELS.text;
    case "CALL":
      return row.get("callback") ? TYPE_LABELS.callback : TYPE_LABELS.call;
    case "VIDEO":
      return TYPE_LABELS.video;
    default:
      return null;
  }
}
