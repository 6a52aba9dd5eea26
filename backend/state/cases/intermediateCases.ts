/*
 * Builds the tables of cases that a service shows to its members, one page at a time. Each case
 * first becomes a row or drops out, depending on the tab; the rows are then filtered, sorted and
 * paged, and only those of the asked page are described in full. An open case is judged by where
 * it is now, a completed one by the report that this service gave. Whoever does not answer for the
 * service is refused before any case is looked at.
 */
import dayjs from "dayjs";
import type {
  CasePathway,
  IntermediateCaseEntry,
  IntermediateTabAnswer,
  IntermediateTabFilter,
  ServiceMember,
} from "../../../src/js/common/records/cases/IntermediateCases";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { pageIn } from "../../paging";
import { describeClinician, describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Case } from "./Case";
import { answersFor, specialistsOf } from "./caseAccess";
import { isAwaited } from "./caseLists";
import { finishedAt, type Report } from "./Exchange";
import { distinct, isAmong, isFound, isUrgent, isWithin } from "./listFilters";
import { REDIRECT } from "./reporting";
import { describeForSpecialists, postedDate, sentAt } from "./specialistRecord";

export type IntermediateTab = "inbox" | "my" | "completed";

const PAGE_SIZE = 8;

/** What a table of a service that passes cases on shows to this member. */
export function listIntermediateCases(
  state: State,
  viewer: Person,
  tab: IntermediateTab,
  filter: Partial<IntermediateTabFilter>,
): IntermediateTabAnswer {
  const { departmentId = "", offset, sortByUrgent } = filter;
  const service = state.services.withId(Number(departmentId));
  // An unknown service gets the same refusal as one that the viewer does not answer for.
  if (!service || !answersFor(state, viewer, { service })) {
    throw new Refusal(403, "You do not answer for this service.");
  }
  // On the "my" tab the case's specialist counts before the worker: once a specialist is set,
  // being the assignee alone no longer brings the case up there.
  const rows = state.cases
    .list()
    .map((consultation) => rowOf(state, consultation, service.id, tab))
    .filter((row) => row !== undefined)
    .filter(({ consultation, worker }) => tab !== "my" || (consultation.specialist ?? worker)?.id === viewer.id);
  // Kept apart from `rows`, because the pathways and outcomes offered as filters come from the
  // unfiltered rows; otherwise ticking one would make the others vanish from the choice.
  const selected = rows.filter((row) => isSelected(state, row, filter));
  const order = tab === "completed" ? -1 : 1;
  // Lower ranks come first, and time decides only between equal ones. With `sortByUrgent`, an
  // urgent case of time 500 (rank 1) precedes a plain one of time 100 (rank 2). Between two plain
  // ones 100 comes before 500, as the oldest has waited longest; on the completed tab `order`
  // turns this round and the newest leads.
  const rank = ({ consultation, choice }: Row) => {
    // One that was passed on may still wait at the next service.
    if (tab !== "completed" && isAwaited(consultation)) return 0;
    return sortByUrgent && isUrgent(choice) ? 1 : 2;
  };
  selected.sort((a, b) => rank(a) - rank(b) || order * (a.time - b.time));
  // `count` covers whatever passed the filter, not just the page, so that the number of pages can
  // be worked out from it.
  return {
    items: pageIn({ offset }, PAGE_SIZE)(selected).map((row) => describeRow(state, viewer, row)),
    count: selected.length,
    pathways: [...new Map(rows.map(({ choice }) => [pathwayKey(choice), describePathway(choice)])).values()],
    specialists: membersOf(state, { service }),
    ...(tab === "completed" && {
      outcomesData: distinct(rows.flatMap(({ report }) => report ?? []).map(outcomeOf)),
    }),
  };
}

type Row = {
  consultation: Case;
  choice: Choice;
  /** Who is to deal with it, or has done so. */
  worker?: Person;
  /** By which the table is sorted. */
  time: number;
  /**
   * Set on the completed tab only. Its presence decides which dates, person and outcome the
   * described row carries.
   */
  report?: Report;
};

/** A case that was passed on is completed for the service that has done so. */
function rowOf(state: State, consultation: Case, serviceId: Id, tab: IntermediateTab): Row | undefined {
  const { choice, assignee, exchange, stageAtService } = consultation;
  const isHere = choice?.service.id === serviceId;
  if (tab !== "completed") {
    // An unclaimed case qualifies for both open tabs, an outstanding one for "my" only.
    const isWaiting = consultation.isUnclaimed || (tab === "my" && stageAtService === "outstanding");
    if (!choice || !isHere || !isWaiting) return undefined;
    return { consultation, choice, worker: assignee, time: postedDate(state, consultation) };
  }
  const report = exchange.reportOf(serviceId);
  // While the case is still at this service, a report is not enough: its stage has to be completed
  // too. Once it has moved on, the report suffices. The row takes its choice from the report, as
  // the case's own may name the next service by now.
  if (!report || (isHere && consultation.stage !== "completed")) return undefined;
  return { consultation, choice: report.choice, worker: report.entry.person, time: finishedAt(report), report };
}

/** Once it was passed on, it has arrived at another service. */
const submittedAt = (state: State, { consultation, choice }: Row): number =>
  consultation.choice?.service.id === choice.service.id ? postedDate(state, consultation) : sentAt(state, consultation);

function isSelected(state: State, row: Row, filter: Partial<IntermediateTabFilter>): boolean {
  const { searchKey, from, to, isBooking, selectedSpecialistIds, selectedPathwayIds, selectedOutcomeIds } = filter;
  const { consultation, choice, worker, report } = row;
  // A selection that was left out restricts nothing, while an empty one lets no row through, not
  // even those without a worker. Open rows have no report, so a selection of outcomes drops them.
  return (
    isFound(consultation, searchKey ?? "") &&
    isWithin(submittedAt(state, row), from, to) &&
    (isBooking === undefined || isBooking === Boolean((report ?? consultation).appointment)) &&
    // What nobody has yet goes with any choice of members.
    (worker ? isAmong(selectedSpecialistIds, worker.id) : selectedSpecialistIds?.length !== 0) &&
    isAmong(selectedPathwayIds, pathwayKey(choice)) &&
    isAmong(selectedOutcomeIds, report && outcomeOf(report).id)
  );
}

/**
 * Pathway 7 with triage hub 3 gives "7_3", pathway 7 alone "7". The ids in `selectedPathwayIds`
 * have to be built in the same way to match.
 */
const pathwayKey = ({ pathway, triageHub }: Choice) =>
  [pathway?.id, triageHub?.id].filter((id) => id !== undefined).join("_");

const describePathway = ({ pathway, triageHub }: Choice): CasePathway => ({
  pathwayId: pathway?.id,
  pathwayName: pathway?.name,
  triageHubId: triageHub?.id,
  triageHubName: triageHub?.name,
});

/**
 * The filter, the offered outcomes and the described row all go through this, so a report without
 * an outcome appears as a redirect in each of them.
 */
const outcomeOf = ({ outcome }: Report) => outcome ?? REDIRECT;

/** Whom its cases can be assigned to. */
export function membersOf(state: State, choice: Choice): ServiceMember[] {
  return specialistsOf(state, choice).map((member) => describeMember(state, member));
}

export function describeMember(state: State, member: Person): ServiceMember {
  const { firstName, surname } = member.profile;
  return { ...describeClinician(state, member), firstName, surname };
}

function describeRow(state: State, viewer: Person, row: Row): IntermediateCaseEntry {
  const { consultation, choice, worker, report } = row;
  const { id, patient, doctor, practice } = describeForSpecialists(state, viewer, consultation);
  const person = worker && describeSpecialist(state, worker, choice);
  // A report without an appointment does not fall back on the case's own, which may belong to
  // another service.
  const { appointment } = report ?? consultation;
  return {
    id,
    patient,
    doctor,
    practice,
    pathway: choice.pathway?.name,
    triageHub: choice.triageHub?.name,
    pathwayUrgent: choice.pathway?.urgent === true,
    triageHubUrgent: choice.triageHub?.urgent === true,
    postedDate: submittedAt(state, row),
    ...(report
      ? {
          selectedDateAppointment: appointment ? dayjs(appointment).valueOf() : null,
          completedUser: person,
          completedDate: finishedAt(report),
          selectedOutcome: { name: outcomeOf(report).name },
        }
      : { dateAppointment: toShownDate(appointment ?? ""), assignee: person }),
  };
}
