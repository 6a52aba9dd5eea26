import { is } from "immutable";
import type { CaseAnswer, CaseReport, ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { FieldValue, ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { isSameId } from "../../../common/reducers/caseRows";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { answerTo } from "../../utils/answerTo";
import { formWith, passesOn, REDIRECT_CASE } from "../ReportEditor/outcomes";

/** What the specialist adds to a case, as its editor holds it. */
export type EditedAnswer = {
  outcome?: ReportOutcome | null;
  reassignment?: Reassignment | null;
  form?: Persistent<ReferralForm>;
};

/** Where an answer starts from: from what was saved of it, else from what the service has reported last. */
export function getCallInitData(call: OpenCase): EditedAnswer {
  const answers = (call.request?.question ?? []).map(({ answer }) => answer?.[0]);
  const latest = answers.at(-1);
  const reported = lastReport(call);
  const known = latest?.outcome ?? (reported && answers.findLast((answer) => answer?.user && answer.outcome)?.outcome);
  // Of a case that was redirected freely the destination is chosen again, as in the first report.
  const isPassedOn = known && known.id !== REDIRECT_CASE.id && latest?.draftRedirectedDepartment?.id;
  const outcome = isPassedOn ? call.specialistOutcomes?.find(({ id }) => isSameId(id, known.id)) : known;
  const reassignment: Reassignment | undefined = isPassedOn
    ? {
        id: call.id,
        departmentId: latest.draftRedirectedDepartment?.id,
        pathwayId: latest.draftRedirectedPathway?.id,
        triageHubId: latest.draftRedirectedTriageHub?.id,
        department: known.redirectService?.department,
        outcome: known,
      }
    : undefined;

  const written = latest?.user && latest.fieldValues?.length ? latest.fieldValues : reported?.fieldValues;
  // Without a destination it could never be sent.
  const isUnfinished = !reassignment && passesOn(outcome);
  return {
    outcome: isUnfinished ? undefined : outcome,
    reassignment,
    form: startedForm(call, outcome, written),
  };
}

/** Another service's advice is not the specialist's own: after a redirection there is nothing to start from. */
function lastReport({ summary, request, responses, departmentId }: OpenCase): CaseReport | CaseAnswer | undefined {
  const closed = request?.question?.slice(0, -1) ?? [];
  const report = closed.map(({ answer }) => answer?.[0]).findLast((answer) => answer?.user) ?? summary ?? undefined;
  const author = responses?.at(-1)?.department?.id;
  const isOthers = report?.redirectedDepartment || (author !== undefined && !isSameId(author, departmentId));
  return isOthers ? undefined : report;
}

/** Nobody has touched the text of the last report, which may say the opposite of what is known by now. */
export function repeatsLastReport(call: OpenCase, { outcome, form }: EditedAnswer): boolean {
  const written = lastReport(call)?.fieldValues;
  const untouched = startedForm(call, outcome, written);
  const isTaken = untouched?.get("fields").some((field) => Boolean(answerTo({ id: field.get("id") }, written)?.value));
  return Boolean(form && isTaken) && is(textsOf(form), textsOf(untouched));
}

const textsOf = (form: Persistent<ReferralForm> | undefined) =>
  form?.get("fields").map((field) => String(field.get("value") ?? ""));

function startedForm(
  call: OpenCase,
  outcome: ReportOutcome | null | undefined,
  written: FieldValue[] | undefined,
): Persistent<ReferralForm> | undefined {
  const form = formWith(outcome, call);
  return form
    ? withFirstOptions(persist<ReferralForm>({ ...form, fields: answered(form.fields, written) }))
    : undefined;
}

function answered(fields: ReferralFormField[], written: FieldValue[] | undefined): ReferralFormField[] {
  return fields.map((field) => {
    const answer = answerTo(field, written);
    if (!answer) return field;
    const { value, textValue, numericValue, dateValue, booleanValue } = answer;
    return { ...field, value, textValue, numericValue, dateValue, booleanValue };
  });
}

/** Of a group of options one is always chosen. */
export function withFirstOptions(form: Persistent<ReferralForm>): Persistent<ReferralForm> {
  return form.update("fields", (fields) =>
    fields.map((field) => {
      const first = field.get("description")?.split("\n")[0];
      if (field.get("componentType") !== "Radios" || !first) return field;
      const value = field.get("value") || first;
      return field.set("value", value).set("textValue", field.get("textValue") || value);
    }),
  );
}
