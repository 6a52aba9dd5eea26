import dayjs from "dayjs";
import { CASE_STATES, CASE_TYPES, type CaseState } from "../../../src/js/common/records/figures/ConsultationType";
import { ISO_DATE, SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { textList, texts } from "../../fields";
import { day, oneOf, optional, recordOf } from "../../readers";
import type { TableQuery } from "../../state/cases/caseTable";
import type { Chosen, Period } from "../../state/figures/countedCases";

/** Both days are part of it; a half-typed one is refused. */
export function periodIn(fields: unknown, format = SHOWN_DATE): Period {
  const { from, to } = recordOf({ from: day(format), to: day(format) })(fields);
  const begin = (date: string) => dayjs(date, ISO_DATE, true);
  return { from: begin(from).valueOf(), to: begin(to).add(1, "day").valueOf() };
}

const readTraining = oneOf("true", "false", "");

/** "true": nothing but training, "false": none of it. */
export function trainingIn(fields: unknown): Chosen["training"] {
  const training = readTraining(texts(fields, "training").training);
  return training ? training === "true" : null;
}

/** In a list, or in one text with commas; without any, nobody is meant. */
export const peopleIn = (fields: unknown, name: "specialistIds" | "doctorIds"): ReadonlySet<number> =>
  new Set(textList(fields, name).flatMap((text) => text.split(",").filter(Boolean).map(Number)));

const readCaseType = optional(oneOf(...CASE_TYPES));
const readCaseState = optional(oneOf(...CASE_STATES));

/** Of the table of cases. */
export const tableQueryIn = (fields: unknown, people: Parameters<typeof peopleIn>[1]): TableQuery => ({
  period: periodIn(fields),
  training: trainingIn(fields),
  people: peopleIn(fields, people),
  caseType: readCaseType(texts(fields, "caseType").caseType) ?? "CALLALL",
});

export const caseStateIn = (fields: unknown): CaseState => readCaseState(texts(fields, "type").type) ?? "assigned";
