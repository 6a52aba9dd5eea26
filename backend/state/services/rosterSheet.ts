/*
 * Reads an uploaded workbook into rows of plain texts, and adds the holidays of the service's
 * specialists, keyed by username, so that both reach the page together. Nothing is stored here.
 */
import type { RosterSheet } from "../../../src/js/common/records/services/RosterSheet";
import { ISO_DATE, toShownDate } from "../../../src/js/common/utils/times/dates";
import type { Upload } from "../../fields";
import { serviceKey } from "../people/organisations";
import { Refusal } from "../Refusal";
import { holidaysOf } from "./availability";
import type { Managing } from "./servicePeople";
import { readWorkbook } from "./workbook";

/** The first one of a workbook. */
export async function readRosterSheet({ state, service }: Managing, { bytes }: Upload): Promise<RosterSheet> {
  // Whatever makes the reading fail, the caller gets the same refusal with status 415.
  const rows = await readWorkbook(bytes).catch(() => {
    throw new Refusal(415, "This is no workbook, or too large a one.");
  });
  const specialists = state.memberships.at(serviceKey(service)).filter(({ roles }) => roles.isSpecialist);
  return {
    excel: rows.map((cells) => cells.map(shownText)),
    availabilityRules: Object.fromEntries(
      specialists.map(({ person }) => [
        person.username,
        holidaysOf(state, person, service.id).map(({ startDate, endDate }) => ({
          start: startDate.replaceAll("-", "/"),
          end: endDate.replaceAll("-", "/"),
        })),
      ]),
    ),
  };
}

/**
 * Turns dates into the shown format, booleans into "TRUE" or "FALSE", and empty cells into an
 * empty text.
 */
function shownText(cell: unknown): string {
  // Whatever the time zone is here, a workbook's day comes as its midnight in UTC.
  if (cell instanceof Date) return toShownDate(cell.toISOString().slice(0, ISO_DATE.length));
  if (typeof cell === "boolean") return String(cell).toUpperCase();
  // With `??` instead of `||`, a cell holding 0 stays "0".
  return String(cell ?? "");
}
