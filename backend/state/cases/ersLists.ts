/*
 * Builds the lists of a service's e-RS referrals, by the state that each referral is in. A list
 * name picks the referral of each case, which makes a row; rows are sorted, filtered in two stages
 * and finally described for the client. The first stage also determines which clinicians, pathways
 * and outcomes are offered for the second.
 */
import type { ErsListName, ErsListPage, ErsOutboxEntry } from "../../../src/js/common/records/cases/ErsLists";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import { type ErsReferral, linkOf } from "./ErsReferral";
import { describeMember } from "./intermediateCases";
import { distinct, isAmong, isAmongOrWithout, isFound, isUrgent, isWithin } from "./listFilters";
import { withReportUnderway } from "./openedCase";
import { describeForSpecialists, postedDate } from "./specialistRecord";

/**
 * The referral goes along with its case because the list decides which of the case's referrals is
 * meant.
 */
type Row = { consultation: Case; referral: ErsReferral };

/** What is absent restricts nothing. */
type ErsFilter = Partial<
  Record<"searchKey" | "from" | "to" | "submitFrom" | "submitTo", string> &
    Record<"types" | "clinicians" | "pathways" | "outcomes", Id[]>
>;

/**
 * Gives the referral that puts a case on the list, or undefined if it does not belong there.
 */
const REFERRALS: Record<ErsListName, (consultation: Case) => ErsReferral | undefined> = {
  unsubmitted: withStatus("Queued"),
  failed: withStatus("Failed"),
  submitted: withStatus("Submitted"),
  // Goes by where the referral is kept, not by its status: resolveFailure copies it with "Failed"
  // still set and clears ersReferral, which takes it off the failed list.
  resolve: ({ exchange }) => exchange.resolvedReferral,
};

function withStatus(status: ErsReferral["status"]) {
  return ({ exchange: { ersReferral } }: Case) => (ersReferral?.status === status ? ersReferral : undefined);
}

/** A service's cases on their way to e-RS: of those that wait the urgent and oldest first, of those that are done the latest. */
export function listReferrals({ cases }: State, service: Service, list: ErsListName): Row[] {
  const rows = cases.list().flatMap((consultation): Row[] => {
    const referral = REFERRALS[list](consultation);
    // What counts is the service in the referral's own choice.
    return referral?.choice.service.id === service.id ? [{ consultation, referral }] : [];
  });
  // Urgency decides first; a difference of 0 falls through to the place in time.
  return rows.sort((a, b) => Number(isWaitingUrgently(b)) - Number(isWaitingUrgently(a)) || placeOf(a) - placeOf(b));
}

/**
 * A closed referral no longer counts as urgent, so finished ones are ordered by time alone.
 */
const isWaitingUrgently = ({ referral: { closed, choice } }: Row) => !closed && isUrgent(choice);

/**
 * Sorted ascending, the negated time puts the latest first: closed at 100 and 200 become -100 and
 * -200, so 200 leads. Waiting ones keep their queueing time, so 100 comes before 200; without one
 * they count as 0 and lead among those equally urgent.
 */
const placeOf = ({ consultation: { exchange }, referral: { closed } }: Row) =>
  closed ? -closed.at : (exchange.draft?.queued?.at ?? 0);

type Choices = Required<Pick<ErsListPage, "clinicians" | "pathways" | "outcomes">>;

/** A list under a filter, and what else it can be narrowed to. */
export function filterReferrals(
  state: State,
  service: Service,
  list: ErsListName,
  filter: ErsFilter,
): { selected: Row[]; choices: Choices } {
  // Search text, dates and types apply first. The choices below come from this result, so picking
  // one clinician does not remove the others from the offer.
  const found = listReferrals(state, service, list).filter((row) => isSelected(state, row, filter));
  const referrals = found.map(({ referral }) => referral);
  return {
    selected: found.filter(
      ({ referral: { specialist, choice, outcome } }) =>
        isAmong(filter.clinicians, specialist.id) &&
        isAmongOrWithout(filter.pathways, choice.pathway?.id) &&
        isAmong(filter.outcomes, outcome.id),
    ),
    choices: {
      clinicians: distinct(referrals.map(({ specialist }) => describeMember(state, specialist))),
      pathways: distinct(referrals.flatMap(({ choice }) => choice.pathway ?? [])).map(({ id, name }) => ({
        departmentId: service.id,
        departmentName: service.name,
        pathwayId: id,
        pathwayName: name,
      })),
      outcomes: distinct(referrals.map(({ outcome: { id, name } }) => ({ id, name }))),
    },
  };
}

/**
 * The search text may fit either the case or the specialist's name. A referral that is not closed
 * is tested against the submission dates with time 0.
 */
function isSelected(state: State, { consultation, referral }: Row, filter: ErsFilter): boolean {
  const { searchKey = "", from, to, submitFrom, submitTo, types } = filter;
  const { type, questionnaire } = consultation;
  const isClinician = fitsSearch(searchKey, referral.specialist.fullname);
  return (
    (isFound(consultation, searchKey) || isClinician) &&
    isWithin(postedDate(state, consultation), from, to) &&
    isWithin(referral.closed?.at ?? 0, submitFrom, submitTo) &&
    // Lists start without a tick at questionnaires, and none may be missing: they are found among those in writing.
    (isAmong(types, type) || (questionnaire !== undefined && isAmong(types, "PatientQuestionnaire")))
  );
}

/** Whole, as its report is read from the list. */
export function describeReferral(state: State, viewer: Person, { consultation, referral }: Row): ErsOutboxEntry {
  const described = describeForSpecialists(state, viewer, consultation);
  // The referral's specialist, department and pathway are set after the case's description is
  // spread, so they replace whatever it says under those names.
  const { outcome, specialist, choice, failures, resolution } = referral;
  return {
    ...(consultation.exchange.awaitsRelease ? withReportUnderway(state, viewer, consultation, described) : described),
    specialist: describeSpecialist(state, specialist, choice),
    department: choice.service.name,
    pathway: choice.pathway?.name,
    latestOutcome: { name: outcome.name },
    ersServiceLink: linkOf(state, referral),
    ersSubmissionErrors: failures.map(({ entry, ...failure }) => ({
      ...failure,
      dateCreated: entry.at,
      username: entry.person?.username ?? "",
    })),
    ersOutcome: resolution,
  };
}
