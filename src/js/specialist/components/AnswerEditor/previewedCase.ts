/*
 * Builds a copy of the case in which the last question carries the edited answer, so that it can
 * be shown like a finished one. The given case stays unchanged.
 */
import dayjs from "dayjs";
import type { CaseAnswer, CasePerson } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { plain } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { namedDestination } from "../ReportEditor/namedDestination";
import type { EditedAnswer } from "./getCallInitData";

/** The case as it will be read with this answer in it. */
export function previewedCase(
  call: OpenCase,
  { outcome, reassignment, form }: EditedAnswer,
  user: CasePerson,
): OpenCase {
  const questions = call.request?.question ?? [];
  const last = questions.at(-1);
  // With no question there is no place for the answer.
  if (!last) return call;
  const template = plain<ReferralForm>(form);
  // What was saved comes first and is overwritten, so an outcome that was cleared since doesn't
  // show up again.
  const answer: CaseAnswer = {
    ...last.answer?.[0],
    template,
    fieldValues: template?.fields.map((field) => ({ ...field, field })),
    user,
    outcome,
    ...namedDestination(reassignment),
    dateCreated: dayjs().format("DD/MM/YYYY h:mma"),
    addendumDate: last.addendumDate,
  };
  // Of three questions the first two are kept as they are and the third is replaced.
  const question = [...questions.slice(0, -1), { ...last, answer: [answer] }];
  return { ...call, request: { ...call.request, question } };
}
