import type { CaseState, CaseType, ConsultationType } from "../../../src/js/common/records/figures/ConsultationType";
import type { Case } from "../cases/Case";
import { isSent } from "../cases/caseAccess";
import type { Entry } from "../journal";
import { isSame, type OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";

/** Milliseconds since 1970; it ends before `to`. */
export type Period = { from: number; to: number };

/** Whose cases a manager wants to have counted, and which. */
export type Chosen = {
  /** Nothing but training, or none of it; null is both. */
  training: boolean | null;
  /** By their ids; without it everybody is meant. What nobody has taken belongs to all of them. */
  people?: ReadonlySet<number>;
};

/** A case as one organisation counts it. */
export type CountedCase = {
  consultation: Case;
  type: ConsultationType;
  /** Calls are "assigned" once people have talked, "unassigned" while nobody answers, or "cancelled" by their callers. */
  state: CaseState;
  /** At a practice who referred it; at a service who holds it or has reported, if anybody. */
  person?: Person;
  /** Of what a service has passed on, where it was then. */
  choice?: Choice;
  /** When it reached the organisation's service, or the first one to which the practice turned. */
  received: number;
  /** When the latest report was sent, unless something has been asked about it since. */
  completed?: number;
  /** Somebody is still to report on it. */
  isOpen: boolean;
};

const EVERYTHING: Chosen = { training: null };

/** All that have ever left the practice, or come to the service. Which of them belong to a period is asked below. */
export function countedCases(state: State, organisation: OrganisationKey, chosen = EVERYTHING): CountedCase[] {
  const isMeant = isChosen(chosen);
  return state.cases.list().flatMap((consultation) => {
    const place = placeAt(organisation, consultation);
    // Whatever became of it after the report is for others to say.
    const caseState = place?.completed ? "assigned" : place && stateOf(consultation);
    if (!place || !caseState) return [];
    const { choice, completed } = place;
    // Every case passes here for every figure, and a spread takes longer than all the rest.
    const counted: CountedCase = {
      consultation,
      choice,
      completed,
      type: typeOf(consultation, choice),
      state: caseState,
      person: organisation.kind === "practice" || caseState === "assigned" ? place.person : undefined,
      received: arrivalAt(state, organisation, consultation) ?? consultation.created,
      isOpen: completed === undefined && (caseState === "assigned" || consultation.isUnclaimed),
    };
    return isMeant(counted) ? counted : [];
  });
}

export const isChosen =
  ({ training, people }: Chosen) =>
  ({ consultation, person }: Pick<CountedCase, "consultation" | "person">): boolean =>
    (training === null || consultation.training === training) && (!person || !people || people.has(person.id));

export const isWithin = ({ from, to }: Period, time: number | undefined): boolean =>
  time !== undefined && time >= from && time < to;

/** The table of cases holds these. */
export const isReceivedIn = (period: Period, { received }: CountedCase) => isWithin(period, received);

export const isCompletedIn = (period: Period, { completed }: CountedCase) => isWithin(period, completed);

/** However long ago it came, and whatever became of it later. */
export const isOpenAfter = ({ to }: Period, { received, completed, isOpen }: CountedCase) =>
  received < to && (isOpen || (completed !== undefined && completed >= to));

export const isOfType = (wanted: CaseType, type: ConsultationType) =>
  wanted === "CALLALL" ? type === "call" || type === "callback" : wanted === type.toUpperCase();

type Place = Pick<CountedCase, "person" | "choice" | "completed">;

/** What the organisation knows of a case; nothing of those that are others'. */
export function placeAt(organisation: OrganisationKey, consultation: Case): Place | undefined {
  const { type, patient, requester, choice, specialist, stage, stageForReferrer, exchange } = consultation;
  if (type === "HISTORICAL") return undefined;
  if (organisation.kind === "practice") {
    const completed = stageForReferrer === "completed" ? exchange.reports.at(-1)?.entry.at : undefined;
    return isSame(patient.practice, organisation) ? { person: requester, choice, completed } : undefined;
  }
  const { id } = organisation;
  const report = exchange.reportOf(id);
  if (choice?.service.id === id) {
    return { person: specialist, choice, completed: stage === "completed" ? report?.entry.at : undefined };
  }
  return report && { person: report.entry.person, choice: report.choice, completed: report.entry.at };
}

/** A draft has none, unless it is left over from a call that reached nobody. */
function stateOf(consultation: Case): CaseState | undefined {
  const { type, calls, specialist, stage, isRinging, isToBeDialled } = consultation;
  if (isInquiry(consultation)) return "unassigned";
  if (!isSent(consultation)) {
    if (type === "TEXT" || !calls.ring) return undefined;
    return calls.ring.ended?.event === "unanswered_call" ? "unassigned" : "cancelled";
  }
  const isTaken = specialist !== undefined || calls.talks.length > 0 || stage === "completed";
  return isTaken && (!isRinging || isToBeDialled) ? "assigned" : "unassigned";
}

function typeOf(consultation: Case, choice: Choice | undefined): ConsultationType {
  const { type, callback } = consultation;
  if (isInquiry(consultation)) return "patientQuestionnaire";
  if (choice?.service.isExternal) return "email";
  if (type === "CALL") return callback ? "callback" : "call";
  return type === "VIDEO" ? "video" : "text";
}

/** The patient was asked, and no service has been so far. */
const isInquiry = (consultation: Case) =>
  consultation.questionnaire !== undefined && !(consultation.choice && isSent(consultation));

const ARRIVALS: Entry["event"][] = ["case_sent_by_gp", "case_sent_by_secretary", "start_call", "redirect_case"];

/** When it came there for the first time. */
const arrivalAt = ({ journal }: State, { kind, id }: OrganisationKey, consultation: Case): number | undefined =>
  journal
    .of(consultation)
    .find(({ event, serviceId }) => ARRIVALS.includes(event) && (kind === "practice" || serviceId === id))?.at;
