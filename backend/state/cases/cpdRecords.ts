import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { bareNumber } from "../patients/patientLookUp";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { isOwn } from "./caseAccess";
import { describeCase } from "./caseRecord";

/** Of a case that its referrer has not put into another category. */
export const UNASSIGNED = "UNASSIGNED";

type CpdRecord = CaseListEntry & { cpdState: string; record?: string };

/** The cases from which the person has learnt, by category; the keyword is part of the patient's name or number. */
export function listCpds({ cases }: State, person: Person, category: string, keyword: string): Case[] {
  return cases
    .list()
    .filter((each) => isOwn(person, each) && isRecorded(each) && categoryOf(each) === category)
    .filter(({ patient }) => fitsSearch(keyword, patient.fullName) || patient.nhsNumber.startsWith(bareNumber(keyword)))
    .sort((a, b) => b.updated - a.updated);
}

const isRecorded = ({ feedback }: Case) => feedback.review !== undefined || feedback.reflection !== undefined;

const categoryOf = ({ feedback }: Case) => feedback.review?.category ?? UNASSIGNED;

/** The case with the referrer's own words in the places of the answers. */
export function describeCpd(state: State, person: Person, shown: Case): CpdRecord {
  const described = describeCase(state, person, shown);
  const { summary, request } = described;
  const { review, reflection } = shown.feedback;
  return {
    ...described,
    cpdState: categoryOf(shown),
    record: reflection,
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
