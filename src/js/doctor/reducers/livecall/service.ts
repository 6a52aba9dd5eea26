/*
 * Keeps the services on offer and the referrer's choice among them. Services come by two ways: the
 * full list goes to the slice's services, and those open to the patient go to newCall, where they
 * take precedence. FetchedHospitals then groups the latter by provider, so it has to follow the
 * action that brought them. Choosing a service clears what was said for the former choice before
 * the new one is merged.
 */
import type { List } from "immutable";
import type { HospitalGroup, NewCall, ServiceChoice } from "../../../common/records/cases/NewCall";
import type { ReportDestination } from "../../../common/records/cases/ReportDestination";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { LiveCallSlice } from "./LiveCallState";
import { build, type LiveCallReactions } from "./newCall";

/** Providers in the order of their first service. */
function groupByHospital(services: List<Persistent<ServiceOffer>>): List<Persistent<HospitalGroup>> {
  // Services of Elm, Oak and Elm give two groups: Elm with two services, then Oak with one.
  return services
    .groupBy((service) => service.get("hospitalName"))
    .map((specialities, hospitalName) => mapOf({ hospitalName, specialities }))
    .toList();
}

type OpenServices = Pick<NewCall, "specialities" | "showPatientConsent" | "requiresSummaryMailbox" | "patient">;

function offerServices(
  state: LiveCallSlice,
  { specialities, showPatientConsent, requiresSummaryMailbox, patient }: OpenServices,
): LiveCallSlice {
  // The fields are named even where the answer lacks them, so that a value from the former
  // services doesn't stay behind.
  return build(state, {
    specialities,
    showPatientConsent,
    requiresSummaryMailbox,
    patient,
    showNhsNumberConfirmationModal: false,
    showPatientDetailConfirmationModal: null,
  });
}

/** What the referrer expected of a call to the former choice is not for this one. */
const choose = (state: LiveCallSlice, choice: ServiceChoice): LiveCallSlice =>
  build(state, { reasonOfCall: undefined, ...choice });

/**
 * The Record type demands an entry for each key of ReportDestination: a field added there fails to
 * compile until it is cleared here, too.
 */
const NO_DESTINATION: Record<keyof ReportDestination, undefined> = {
  summaryMailbox: undefined,
  summaryDecision: undefined,
  optionalSummaryDecisions: undefined,
  selectedSendToPracticeId: undefined,
  sendReportToPatientViaSms: undefined,
  externalHospitalEmails: undefined,
};

/** The service, pathway and triage hub. */
export const serviceReactions: LiveCallReactions = {
  FetchedAvailableDepartments: (state, { specialities }) => {
    const services = persist(specialities);
    const hospitals = groupByHospital(services);
    const known = state.set("services", services);
    // The referrer may have gone on to those that are open to the patient.
    if (state.getIn(["newCall", "specialities"])) return known;
    // A sole provider is selected at once and several open the selector; an empty list does
    // neither.
    return known.update("newCall", (newCall) =>
      patch(newCall, {
        hospitals,
        selectHospital: hospitals.size === 1 ? hospitals.first() : undefined,
        showSelector: hospitals.size > 1,
      }),
    );
  },
  // A service that requires a summary mailbox holds the wizard at step 1 instead of moving it on
  // to 2.
  FetchedSpecialities: (state, services) =>
    build(offerServices(state, services), { step: services.requiresSummaryMailbox ? 1 : 2 }),
  // With noChangeStep the services are replaced while the wizard stays where it is.
  FetchedHospitalSpecialities: (state, { noChangeStep, ...services }) => {
    const offered = offerServices(state, services);
    return noChangeStep ? offered : build(offered, { step: 2 });
  },
  FetchedHospitals: (state) =>
    state.update("newCall", (newCall) => {
      // Before any services were fetched for the patient this is an empty list: no groups, no
      // selection and no selector.
      const hospitals = groupByHospital(newCall.get("specialities") ?? persist([]));
      const providerName = newCall.get("providerName");
      const remembered = providerName && hospitals.find((group) => group.get("hospitalName") === providerName);
      // A sole provider wins over the remembered name. With Elm and Oak, a providerName of Oak
      // selects Oak and keeps the selector closed; with no name, or one that isn't among the
      // groups, the selection is null and the selector opens.
      const selectHospital = hospitals.size === 1 ? hospitals.first() : remembered || null;
      return patch(newCall, { hospitals, selectHospital, showSelector: hospitals.size > 1 && !selectHospital });
    }),

  // The name is kept beside the group because FetchedHospitals looks the provider up by it when
  // the groups are made anew.
  SelectedHospital: (state, group) =>
    state.update("newCall", (newCall) =>
      patch(newCall, { selectHospital: group, providerName: group.get("hospitalName"), showSelector: false }),
    ),
  SwitchHospitalChoose: (state, isShown) => build(state, { showSelector: isShown }),
  SelectSpeciality: (state) => build(state, { step: 2, mode: 0 }),
  SelectSpecialityMode: (state, mode) => build(state, { mode }),
  SelectedSpeciality: choose,
  // Nobody is asked where its report goes: what was said for another choice would hold unseen.
  SelectedSpecialityStraightForMail: (state, choice) => choose(build(state, NO_DESTINATION), choice),
  FetchedSpecialityForm: (state, { inputForm, prescreenForm, signpostOutcomeId }) =>
    build(state, { inputForm, prescreenForm, signpostOutcomeId }),
};
