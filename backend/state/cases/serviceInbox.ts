/*
 * Builds the lists in which a service's managers look through its cases, and counts what several
 * of these lists would hold. Both tasks go through rowsUnder: PLACES decides whether a case
 * belongs in the requested list, and with which choice, specialist and outcome, and the filters
 * then test the resulting rows. A row therefore carries the facts of its list, which can differ
 * from where the case stands now. listInbox sorts the rows before the caller's function cuts a
 * page, and describes only the rows of that page.
 */
import type {
  InboxCounts,
  InboxListAnswer,
  InboxListFilter,
  InboxListType,
  ServiceInboxEntry,
} from "../../../src/js/common/records/cases/ServiceInbox";
import { describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import { finishedAt } from "./Exchange";
import { written } from "./exchangeRecord";
import { distinct, isAmong, isAmongOrWithout, isFound, isUrgent, isWithin, kindOf } from "./listFilters";
import { REDIRECT } from "./reporting";
import { describeForSpecialists, postedDate } from "./specialistRecord";

const HOUR = 60 * 60_000;

/** What is null or absent restricts nothing. */
export type InboxFilter = Pick<InboxListFilter, "listType" | "sortBy"> & Partial<InboxListFilter>;

type Row = {
  consultation: Case;
  /**
   * In milliseconds: the latest of the case's creation, its last arrival and its open question.
   */
  posted: number;
  /** Where it is; of what the service has reported on, where it was then. */
  choice: Choice;
  /** Who holds it, or has reported. */
  specialist?: Person;
  /**
   * Only a name is needed, so REDIRECT fits here as well as a service's own outcome.
   */
  outcome?: { name: string };
  completed?: number;
};

/** A list in which managers find their service's cases, and one page of it. */
export function listInbox(
  state: State,
  viewer: Person,
  service: Service,
  filter: InboxFilter,
  pageOf: (rows: Row[]) => Row[],
): InboxListAnswer {
  // The pathways to choose from must not shrink to those already chosen, so this pass drops that
  // filter and the choice is applied to its rows afterwards. The other filters do narrow the
  // pathways on offer.
  const offered = rowsUnder(state, service, { ...filter, selectedPathwayIds: null });
  const pathways = offered.flatMap(({ choice: { pathway } }) => pathway ?? []);
  const rows = offered.filter((row) => isOn(row, filter.selectedPathwayIds));
  // Managers look up what is new there, and can't sort it.
  rows.sort(filter.listType === "completed" ? latestReport : ORDERS[filter.sortBy]);
  return {
    cases: pageOf(rows).map((row) => describeRow(state, viewer, row)),
    count: rows.length,
    pathways: distinct(pathways).map(({ id, name }) => ({ id, name })),
  };
}

/** How many cases each list would hold under the filter of one. */
export function countInbox(state: State, service: Service, filter: InboxFilter): InboxCounts {
  // Only the list type is swapped; dates, search, pathways and the rest restrict all three counts
  // alike.
  const count = (listType: InboxListType) => rowsUnder(state, service, { ...filter, listType }).length;
  return { sharedCount: count("shared"), worklistCount: count("worklist"), ersCount: count("ers") };
}

const latestReport = (a: Row, b: Row) => (b.completed ?? 0) - (a.completed ?? 0);

const ORDERS: Record<InboxListFilter["sortBy"], (a: Row, b: Row) => number> = {
  dateCreated: (a, b) => a.posted - b.posted,
  dateUpdated: (a, b) => b.consultation.updated - a.consultation.updated,
  latestCase: (a, b) => b.posted - a.posted,
  // Urgent cases give 1 against 0 and come first. Between two of equal urgency the difference is
  // 0, so the second comparison decides and the one that has waited longest leads.
  urgent: (a, b) => Number(isUrgent(b.choice)) - Number(isUrgent(a.choice)) || a.posted - b.posted,
};

function rowsUnder(state: State, service: Service, filter: InboxFilter): Row[] {
  return state.cases
    .list()
    .flatMap((consultation) => {
      // A case yields one row or none, since an empty array vanishes in flatMap.
      const found = PLACES[filter.listType](service, consultation);
      return found ? { consultation, posted: postedDate(state, consultation), ...found } : [];
    })
    .filter((row) => isSelected(row, filter) && isOn(row, filter.selectedPathwayIds));
}

type Place = Omit<Row, "consultation" | "posted">;

const isAt = ({ id }: Service, choice: Choice | undefined): choice is Choice => choice?.service.id === id;

/** Whether a case is in the service's list, and as what. */
const PLACES: Record<InboxListType, (service: Service, consultation: Case) => Place | undefined> = {
  shared: (service, { isUnclaimed, choice }) => (isUnclaimed && isAt(service, choice) ? { choice } : undefined),

  worklist(service, { stageAtService, specialist, choice }) {
    const isHeld = stageAtService === "outstanding" && specialist !== undefined;
    return isHeld && isAt(service, choice) ? { choice, specialist } : undefined;
  },

  ers(service, { exchange: { ersReferral } }) {
    // The referral's own choice is compared, not the case's, so the case stays in this list even
    // if its present choice is at another service.
    if (!ersReferral || !isAt(service, ersReferral.choice)) return undefined;
    const { choice, specialist, outcome, closed } = ersReferral;
    return { choice, specialist, outcome, completed: closed?.at };
  },

  /** For a service that has passed a case on, that is all. */
  completed(service, { exchange, stage, choice }) {
    const report = exchange.reportOf(service.id);
    // While the case is still at this service, an earlier report doesn't list it until its stage
    // is completed. Once it has gone to another service, the report alone is enough, whatever the
    // stage there.
    if (!report || (isAt(service, choice) && stage !== "completed")) return undefined;
    // The default applies only where the report has no outcome: a redirect made by an outcome
    // keeps that outcome's name, any other shows as REDIRECT.
    const { outcome = report.redirection && REDIRECT, entry } = report;
    return { choice: report.choice, specialist: entry.person, outcome, completed: finishedAt(report) };
  },
};

const isOn = ({ choice }: Row, pathwayIds: InboxFilter["selectedPathwayIds"]) =>
  isAmongOrWithout(pathwayIds, choice.pathway?.id);

function isSelected({ consultation, specialist, posted, completed }: Row, filter: InboxFilter): boolean {
  const { searchKey = "", from, to, types, selectedSpecialistIds, submissionStart, submissionEnd } = filter;
  // Any status makes the case count as "ERS" for the type filter, whatever kindOf would say. The
  // number is compared without spaces on both sides, so "12 34" finds 1234.
  const { ubrn, status } = consultation.exchange.ersReferral ?? {};
  const shownDay = filter.listType === "completed" ? (completed ?? posted) : posted;
  // Whole hours, rounded down: 90 minutes count as 1, so limits of 1 and 1 let through anything
  // from 60 to just under 120 minutes. Without an upper limit, hours is compared with itself and
  // passes. The age runs from the posting even in the completed list, where the dates go by the
  // report.
  const hours = Math.floor((Date.now() - posted) / HOUR);
  return (
    (isFound(consultation, searchKey) || ubrn?.replaceAll(" ", "") === searchKey.replaceAll(" ", "")) &&
    isWithin(shownDay, from, to) &&
    hours >= (submissionStart ?? 0) &&
    hours <= (submissionEnd ?? hours) &&
    isAmong(types, status ? "ERS" : kindOf(consultation)) &&
    isAmongOrWithout(selectedSpecialistIds, specialist?.id) &&
    isAmongOrWithout(filter.ersStatuses, status)
  );
}

/**
 * The general description follows the case as it is now, while choice, specialist and outcome come
 * from the row. A service that has passed a case on thus sees the pathway and specialist of its
 * own report, not those of the next service.
 */
function describeRow(state: State, viewer: Person, row: Row): ServiceInboxEntry {
  const { consultation, choice, specialist, posted, outcome, completed } = row;
  const described = describeForSpecialists(state, viewer, consultation);
  const { id, type, subType, patient, doctor, departmentId } = described;
  const { summary, request, clarified, responses, lastResponder } = described;
  const { ersReferral } = consultation.exchange;
  return {
    id,
    type,
    subType: choice.service.isExternal ? "Email" : subType,
    ersStatus: ersReferral?.status,
    ersReferralUbrn: ersReferral?.ubrn,
    patient,
    doctor,
    specialist: specialist && describeSpecialist(state, specialist, choice),
    departmentId,
    postedDate: posted,
    lastUpdated: written(consultation.updated),
    completedDate: completed ?? null,
    pathway: choice.pathway?.name,
    triageHub: choice.triageHub?.name,
    pathwayUrgent: choice.pathway?.urgent === true,
    triageHubUrgent: choice.triageHub?.urgent === true,
    latestOutcome: outcome ? { name: outcome.name } : null,
    summary,
    request,
    clarified,
    responses,
    lastResponder,
  };
}
