import type { CaseState, CaseType, ConsultationType } from "../../../src/js/common/records/figures/ConsultationType";
import type { Case } from "../cases/Case";
import { isSent } from "../cases/caseAccess";
import { finishedAt } from "../cases/Exchange";
import { ARRIVALS, type Entry } from "../journal";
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

/** Somebody was to report: at first, and whenever something was asked or added later. */
export type Turn = {
  from: number;
  /** When they did. Whatever is asked afterwards leaves it in the figures of its day. */
  completed?: number;
  /** At a practice who referred the case; at a service who has reported, or holds it now, if anybody. */
  person?: Person;
};

/** A case as one organisation counts it. */
export type CountedCase = {
  consultation: Case;
  /** What a service goes on with in writing, after another one has taken the call, is no call of its own. */
  type: ConsultationType;
  /**
   * Calls are "assigned" once people have talked, "unassigned" when nobody has answered, or "cancelled" by their callers.
   * Until one of these is settled they are "waiting".
   */
  state: CaseState | "waiting";
  /** At a practice who referred it; at a service who took the call, or else has reported or holds it, if anybody. */
  person?: Person;
  /** This person is meant. Otherwise only some of its turns are of interest. */
  isChosen: boolean;
  /** Of what a service has passed on, where it was then. */
  choice?: Choice;
  /** When it reached the organisation's service, or the first one to which the practice turned. */
  received: number;
  /** Those of the people who are meant. */
  turns: Turn[];
  /** When the first report was sent. */
  answered?: number;
  /** When the latest report was sent. */
  completed?: number;
  /** Somebody is still to report on it, perhaps once more. */
  isOpen: boolean;
  /** At a practice any stars that it gave; at a service those for its own answer. */
  rating?: number;
};

export const EVERYTHING: Chosen = { training: null };

/** All that have ever left the practice, or come to the service. Which of them belong to a period is asked below. */
export function countedCases(state: State, organisation: OrganisationKey, chosen = EVERYTHING): CountedCase[] {
  const isMeant = isChosen(chosen);
  return state.cases.list().flatMap((consultation) => {
    const place = placeAt(organisation, consultation);
    if (!place) return [];
    const { choice } = place;
    const received = arrivalAt(state, organisation, consultation) ?? consultation.created;
    const present = stateOf(organisation, consultation);
    const isAwaited = isSent(consultation) && (present === "assigned" || consultation.isUnclaimed);
    const turns = turnsAt(organisation, consultation, received).filter(({ completed }) => completed || isAwaited);
    const answered = turns.find((turn) => turn.completed)?.completed;
    const completed = turns.findLast((turn) => turn.completed)?.completed;
    // Whatever became of it after the report, or elsewhere, is for others to say.
    const caseState = completed || place.hasLeft ? "assigned" : present;
    if (!caseState) return [];
    const person = organisation.kind === "practice" || caseState === "assigned" ? place.person : undefined;
    // Every case passes here for every figure, and a spread takes longer than all the rest.
    const counted: CountedCase = {
      consultation,
      choice,
      answered,
      completed,
      type: typeOf(organisation, consultation, choice),
      state: caseState,
      person,
      isChosen: isMeant({ consultation, person }),
      received,
      turns: turns.filter((turn) => isMeant({ consultation, person: turn.person })),
      isOpen: turns.some((turn) => !turn.completed),
      rating: ratingAt(organisation, consultation),
    };
    return counted.isChosen || counted.turns.length > 0 ? counted : [];
  });
}

export const isChosen =
  ({ training, people }: Chosen) =>
  ({ consultation, person }: Pick<CountedCase, "consultation" | "person">): boolean =>
    (training === null || consultation.training === training) && (!person || !people || people.has(person.id));

export const isWithin = ({ from, to }: Period, time: number | undefined): boolean =>
  time !== undefined && time >= from && time < to;

/** The table of cases holds these. */
export const isReceivedIn = (period: Period, each: CountedCase) => each.isChosen && isWithin(period, each.received);

export const isCompletedIn = (period: Period, { turns }: CountedCase) => turns.some((turn) => endsIn(period, turn));

/** However long ago it came, and whatever became of it later. */
export const isOpenAfter = (period: Period, { turns }: CountedCase) => turns.some((turn) => lastsBeyond(period, turn));

export const endsIn = (period: Period, { completed }: Turn) => isWithin(period, completed);

export const lastsBeyond = ({ to }: Period, { from, completed }: Turn) =>
  from < to && (completed === undefined || completed >= to);

export const isOfType = (wanted: CaseType, type: ConsultationType) =>
  wanted === "CALLALL" ? type === "call" || type === "callback" : wanted === type.toUpperCase();

type Place = Pick<CountedCase, "person" | "choice"> & {
  /** The service has passed it on. */
  hasLeft?: boolean;
};

/** What the organisation knows of a case; nothing of those that are others'. */
export function placeAt(organisation: OrganisationKey, consultation: Case): Place | undefined {
  const { type, patient, requester, choice, specialist, exchange } = consultation;
  if (type === "HISTORICAL") return undefined;
  if (organisation.kind === "practice") {
    return isSame(patient.practice, organisation) ? { person: requester, choice } : undefined;
  }
  const { id } = organisation;
  const report = exchange.reportOf(id);
  const talk = talkOf(consultation);
  const taker = talk?.serviceId === id ? talk.holder : undefined;
  const person = taker ?? report?.entry.person;
  if (choice?.service.id === id) return { person: person ?? specialist, choice };
  if (report) return { person, choice: report.choice, hasLeft: true };
  return taker && { person, choice: exchange.firstChoice, hasLeft: true };
}

/** When the referrer's call was over, whoever talked then, and where. Whatever they talk about later follows from it. */
export const talkOf = ({ calls }: Case): Entry | undefined => calls.talks[0]?.ended;

const isTakenElsewhere = ({ kind, id }: OrganisationKey, consultation: Case): boolean => {
  const talk = talkOf(consultation);
  return kind === "service" && talk !== undefined && talk.serviceId !== id;
};

/** In their order; the last one may still last. */
function turnsAt({ kind, id }: OrganisationKey, consultation: Case, received: number): Turn[] {
  const { choice, requester, specialist, exchange } = consultation;
  const asked = [{ kind: "question", entry: undefined, answer: exchange.report }, ...exchange.questions];
  let from = received;
  return asked.flatMap(({ kind: reason, entry, answer }): Turn | [] => {
    if (kind === "service") {
      const isHere = (answer?.choice ?? choice)?.service.id === id;
      const person = answer ? answer.entry.person : specialist;
      // Its specialist is done then, also while the referral with it is still to be made.
      const completed = answer ? finishedAt(answer) : exchange.draft?.queued?.at;
      return isHere ? { from: Math.max(received, entry?.at ?? 0), completed, person } : [];
    }
    const completed = answer?.entry.at;
    // The referrer still waits while services pass the case on, and hears of an addendum when it is sent.
    if (entry && reason === "question") from = entry.at;
    if (reason === "addendum") from = completed ?? from;
    return answer?.redirection || (reason === "addendum" && !answer) ? [] : { from, completed, person: requester };
  });
}

/** A draft has none, unless it is left over from a call. */
function stateOf(organisation: OrganisationKey, consultation: Case): CountedCase["state"] | undefined {
  const { type, calls, specialist, stage, isRinging, isToBeDialled } = consultation;
  if (isInquiry(consultation)) return "unassigned";
  const hasTalked = calls.talks.length > 0 && !isTakenElsewhere(organisation, consultation);
  if (!isSent(consultation)) {
    // Taken back since.
    if (hasTalked) return "assigned";
    if (type === "TEXT" || !calls.ring) return undefined;
    return calls.ring.ended?.event === "unanswered_call" ? "unassigned" : "cancelled";
  }
  const isTaken = specialist !== undefined || hasTalked || stage === "completed";
  if (isTaken && (!isRinging || isToBeDialled || calls.isRingingAgain)) return "assigned";
  return stage === "live" ? "waiting" : "unassigned";
}

function typeOf(organisation: OrganisationKey, consultation: Case, choice: Choice | undefined): ConsultationType {
  const { type, callback } = consultation;
  if (isInquiry(consultation)) return "patientQuestionnaire";
  if (choice?.service.isExternal) return "email";
  // Its referrer may have taken it back after the call, and gone on in writing.
  const isWritten = type === "TEXT" && !talkOf(consultation);
  if (isWritten || isTakenElsewhere(organisation, consultation)) return "text";
  if (type === "VIDEO") return "video";
  return callback ? "callback" : "call";
}

const ratingAt = ({ kind, id }: OrganisationKey, { feedback }: Case): number | undefined =>
  kind === "practice" || feedback.ratedAnswer?.serviceId === id ? feedback.rating : undefined;

/** Who reports on it, or has done so, as the organisation knows; of what a service has passed on, its own specialist. */
export function specialistOf({ consultation, choice, person }: CountedCase): Person | undefined {
  const { specialist, exchange } = consultation;
  return choice === consultation.choice ? (specialist ?? exchange.reportOf(choice?.service.id)?.entry.person) : person;
}

export const isCall = ({ type }: CountedCase) => ["call", "callback", "video"].includes(type);

/** The patient was asked, and no service has been so far. */
const isInquiry = (consultation: Case) =>
  consultation.questionnaire !== undefined && !(consultation.choice && isSent(consultation));

/** When it came there for the first time. */
const arrivalAt = ({ journal }: State, { kind, id }: OrganisationKey, consultation: Case): number | undefined =>
  journal
    .of(consultation)
    .find(({ event, serviceId }) => ARRIVALS.includes(event) && (kind === "practice" || serviceId === id))?.at;
