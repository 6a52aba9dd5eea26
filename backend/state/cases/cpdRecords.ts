import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { bareNumber } from "../patients/patientLookUp";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { isOwn, isReader } from "./caseAccess";
import { describeCase } from "./caseRecord";

/** Of a case that its referrer has not put into another category. */
export const UNASSIGNED = "UNASSIGNED";

type CpdRecord = CaseListEntry & { cpdState: string; record?: string };

/** The cases from which the person has learnt, by category; the keyword is part of the patient's name or number. */
export function listCpds(state: State, person: Person, category: string, keyword: string): Case[] {
  const isFound = ({ patient }: Case) =>
    fitsSearch(keyword, patient.fullName) || patient.nhsNumber.startsWith(bareNumber(keyword));
  return state.cases
    .list()
    .filter((each) => isOwn(person, each) && isRecorded(each) && categoryOf(each) === category)
    .filter((each) => !keyword || (isFound(each) && isReader(state, person, each)))
    .sort((a, b) => b.updated - a.updated);
}

const isRecorded = ({ feedback }: Case) => feedback.review !== undefined || feedback.reflection !== undefined;

const categoryOf = ({ feedback }: Case) => feedback.review?.category ?? UNASSIGNED;

/**
 * The case with the referrer's own words in the places of the answers. Whoever has left its practice keeps their
 * reflection, and leaves the case there.
 */
export function describeCpd(state: State, person: Person, shown: Case): CpdRecord {
  const { id, type, status, feedback } = shown;
  const { review, reflection } = feedback;
  const learnt = { cpdState: categoryOf(shown), record: reflection };
  if (!isReader(state, person, shown)) return { id, type, status, ...learnt };
  const described = describeCase(state, person, shown);
  const { summary, request } = described;
  return {
    ...described,
    ...learnt,
    summary: summary && {
      ...summary,
      fieldValues: summary.fieldValues?.map((value, index) => ({ ...value, ...review?.fieldValues[index] })),
    },
    request: request && {
      ...request,
      question: request.question?.map((question, index) => ({
        ...question,
        answer: question.answer?.map((answer, place) =>
          place === 0 ? { ...answer, answer: review?.answers[index] || answer.answer } : answer,
        ),
      })),
    },
  };
}
