import type {
  Position,
  PracticeReferrerStatistics,
  ServiceReferrerStatistics,
} from "../../../src/js/common/records/figures/ReferrerStatistics";
import { isSent } from "../cases/caseAccess";
import { isRestricted } from "../patients/patientForCase";
import type { State } from "../State";
import { positionOf } from "../services/servicePosition";
import type { Service } from "../services/services";
import { casesByHours } from "./casesByHours";
import { type CountedCase, isReceivedIn, type Period } from "./countedCases";
import { grouped } from "./counting";

/** Finds an address on the map, if its street is known. */
type Locate = (address: string) => Position | undefined;

/** Where a service's cases come from. */
export function referralsTo(
  state: State,
  service: Service,
  period: Period,
  cases: CountedCase[],
  locate: Locate,
): ServiceReferrerStatistics {
  const received = cases.filter((each) => isReceivedIn(period, each));
  return {
    casesByPractices: countBy(
      received,
      ({ consultation: { patient } }) => `${patient.practice.kind} ${patient.practice.id}`,
      ({ consultation: { patient } }) => {
        const { name, address, location } = patient.practice;
        return { practice: { name, address, lat: location?.lat, lng: location?.lng } };
      },
    ),
    casesByDoctors: countBy(
      received,
      ({ consultation }) => consultation.requester,
      ({ consultation: { requester, patient } }) => ({
        doctor: { fullname: requester.fullname, practice: patient.practice.name },
      }),
    ),
    // A call that reached nobody is its referrer's draft again: a service learns nothing of its patient.
    casesByLatLngs: homesOf(
      state,
      received.filter(({ consultation }) => isSent(consultation)),
      locate,
    ),
    casesByHours: casesByHours(state, service, period, received),
  };
}

/** Where a practice's cases go to: reports may have passed them on since. */
export function referralsFrom(
  state: State,
  period: Period,
  cases: CountedCase[],
  locate: Locate,
): PracticeReferrerStatistics {
  const created = cases.filter((each) => isReceivedIn(period, each));
  const sent = created.flatMap(({ consultation }) => {
    const { service } = consultation.exchange.firstChoice ?? {};
    return service ? (state.services.withId(service.id) ?? service) : [];
  });
  const answered = created.flatMap(({ consultation: { specialist, choice } }) =>
    specialist && choice ? { specialist, service: choice.service } : [],
  );
  return {
    casesByServices: countBy(
      sent,
      ({ id }) => id,
      (service) => ({
        service: {
          name: service.name,
          hospital: service.hospitalName,
          address: service.address || state.services.hospitalOf(service)?.location?.address,
          ...positionOf(state, service),
        },
      }),
    ),
    casesBySpecialists: countBy(
      answered,
      ({ specialist, service }) => `${specialist.id} ${service.id}`,
      ({ specialist, service }) => ({ doctor: { fullname: specialist.fullname, service: service.name } }),
    ),
    casesByLatLngs: homesOf(state, created, locate),
  };
}

function countBy<Item, Named>(items: Item[], keyOf: (item: Item) => unknown, name: (item: Item) => Named) {
  return [...grouped(items, keyOf).values()].flatMap((group) =>
    group.slice(0, 1).map((first) => ({ ...name(first), count: group.length })),
  );
}

/** Each patient's once. Where a restricted one lives is told to nobody. */
function homesOf(state: State, cases: CountedCase[], locate: Locate): Position[] {
  const patients = new Map(cases.map(({ consultation: { patient } }) => [patient.patientId, patient]));
  return [...patients.values()].flatMap((patient) => {
    const { details } = patient;
    if (isRestricted(state, patient)) return [];
    const { lat, lng } = (details.lat ? details : locate(details.address ?? "")) ?? {};
    return lat && lng ? { lat, lng } : [];
  });
}
