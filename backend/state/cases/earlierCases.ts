/*
 * Lists the other completed cases of a patient, each with its last report, for a specialist who is
 * looking at one case. The cases are restricted to what the viewer may read and sorted by that
 * report, latest first. The services to choose from are taken from this whole list; only then is
 * it narrowed to the chosen services, counted and cut to a page.
 */
import { describeClinician } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { concernsService } from "./caseAccess";
import { finishedAt, type Report } from "./Exchange";

type Answered = { earlier: Case; last: Report };

type EarlierCasesPage = {
  /** Of the services that reported last; all of them when absent. */
  serviceIds?: string[];
  /**
   * Gets the sorted and narrowed list; the count is taken before the cut, so it covers all pages.
   */
  pageOf: (answered: Answered[]) => Answered[];
};

/** What the patient of a case was seen for before, as far as this specialist may read it. */
export function describeEarlierCases(state: State, viewer: Person, asking: Case, page: EarlierCasesPage) {
  const { serviceIds, pageOf } = page;
  // A completed case without a report drops out, since slice(-1) of an empty list yields nothing
  // to map.
  const answered = state.cases
    .list()
    .filter((each) => each !== asking && each.patient.nhsNumber === asking.patient.nhsNumber)
    .filter((each) => each.stage === "completed")
    .filter((each) => concernsService(state, viewer, each) || asking.sharedCases.has(each))
    .flatMap((earlier): Answered[] => earlier.exchange.reports.slice(-1).map((last) => ({ earlier, last })))
    .sort((a, b) => finishedAt(b.last) - finishedAt(a.last));
  // Keyed by id, so a service appears once however many cases it answered. Built before the
  // narrowing, or the services not chosen would vanish from the choice.
  const services = new Map(answered.map(({ last }) => [String(last.choice.service.id), last.choice.service]));
  // Without serviceIds the test gives undefined and everything stays; an empty array keeps
  // nothing.
  const chosen = answered.filter(({ last }) => serviceIds?.includes(String(last.choice.service.id)) ?? true);
  return {
    completedCases: pageOf(chosen).map((each) => describe(state, each)),
    completedCasesCount: chosen.length,
    specialistServices: [...services.values()].map(({ id, name }) => ({ serviceId: id, serviceName: name })),
  };
}

function describe(state: State, { earlier, last }: Answered) {
  const { service, pathway, triageHub } = last.choice;
  const author = last.entry.person && describeClinician(state, last.entry.person);
  return {
    id: earlier.id,
    dateLastRespondedTimestamp: finishedAt(last),
    lastResponse: {
      service: service.name,
      pathway: pathway?.name,
      triageHub: triageHub?.name,
      specialist: author?.fullname,
      title: author?.qualification,
      hospital: service.hospitalName,
      outcome: last.outcome?.name,
    },
  };
}
