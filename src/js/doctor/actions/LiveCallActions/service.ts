/*
 * Fetches the services open to a patient or a practice, and takes a choice of service, pathway or
 * triage hub on to its forms, its availability or a written request. Handlers put what was asked
 * into the store with dispatchMe and pass what comes back to a further action. Two claims guard
 * the slow answers: claimChoice tells whether a newer choice has been made, and claimWizard.join
 * whether the case is still the same one. Both have to be taken before the request starts, since
 * they compare that moment with the time of the answer.
 */
import { attempt, isToldByThePage, notCompleted, quietly } from "../../../common/actions/attempt";
import { ifRefused } from "../../../common/actions/lostAnswers";
import type { ConsultationAvailability } from "../../../common/records/cases/ConsultationAvailability";
import type { HospitalGroup, ServiceChoice } from "../../../common/records/cases/NewCall";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { Id } from "../../../common/records/people/UserRecord";
import type { PathwayOffer, ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { pageHas } from "../../../common/utils/pages/abilities";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { claimChoice, claimWizard } from "../caseInWizard";
import type { OfferedOptions } from "../offeredOptions";
import { LiveCallActions } from ".";
import { askForClinician } from "./askForClinician";

/** The services that are open to a patient. */
export type OpenServices = {
  specialities: ServiceOffer[];
  showPatientConsent?: boolean;
  requiresSummaryMailbox?: boolean;
  patient?: PdsPatient;
};

type ServiceForms = {
  inputForm?: ReferralForm | null;
  prescreenForm?: ReferralForm | null;
  signpostOutcomeId?: Id | null;
};

type ChosenIds = Pick<ServiceChoice, "specialityId" | "pathwayId" | "triageHubId"> & { signpostOutcomeId?: Id | null };

/**
 * With noChangeStep a failed fetch stays without a message, and the flag travels on with the
 * services. The callback runs after they have been handed to the store, and not at all when they
 * don't come.
 */
type ServiceRequest = { noChangeStep?: boolean; callback?: () => unknown };

/**
 * Also serves as a marker: SelectedSpeciality compares the failure text with it to tell a refusal
 * from a server that gave no answer.
 */
const PATHWAY_GONE = "The selected pathway is no longer available";

/** The service, pathway and triage hub. */
export const serviceHandlers = {
  /** Tells whether the services have come. */
  async FetchSpecialities(context: HandlerContext, callback: (() => unknown) | undefined): Promise<boolean> {
    const { FetchedSpecialities } = LiveCallActions.Actions;
    context.dispatchMe();
    return showServices(context, "/consultation/availableDepartments", {}, async (services) => {
      await context.dispatch(FetchedSpecialities(services));
      await callback?.();
    });
  },

  async FetchHospitalSpecialities(context: HandlerContext, request: ServiceRequest | undefined): Promise<boolean> {
    const { FetchedHospitalSpecialities } = LiveCallActions.Actions;
    const { noChangeStep, callback } = request ?? {};
    context.dispatchMe();
    const address = "/consultation/availableHospitalDepartments";
    const show = async (services: OpenServices): Promise<void> => {
      await context.dispatch(FetchedHospitalSpecialities({ ...services, noChangeStep }));
      await callback?.();
    };
    // A call that is ready to be made goes on without them.
    return showServices(context, address, { filterFormData: true }, show, !noChangeStep);
  },

  FetchedSpecialities: SimpleAction<OpenServices>(),
  FetchedHospitalSpecialities: SimpleAction<OpenServices & { noChangeStep?: boolean }>(),

  /** Those open to the practice, whoever the patient is. */
  async FetchAvailableDepartments(
    context: HandlerContext,
    { onLoadingHomePage, hasLoadServiceData }: { onLoadingHomePage?: boolean; hasLoadServiceData?: boolean },
  ): Promise<void> {
    const { FetchedAvailableDepartments } = LiveCallActions.Actions;
    const state = context.currentState();
    // On the home page, data that is there already is enough; elsewhere it is fetched anew even
    // then.
    if (!pageHas("ownCases") || (onLoadingHomePage && hasLoadServiceData)) return;
    const practiceId = state.getIn(["user", "currentPracticeId"]);
    const fields = { practiceId, loadSimpleData: onLoadingHomePage === true, includeExternalHospital: true };
    // Without an answer the store keeps the list it had.
    const services = await quietly(context, () => http.get<OpenServices>("/consultation/availableDepartments", fields));
    if (services) await context.dispatch(FetchedAvailableDepartments(services));
  },

  FetchedAvailableDepartments: SimpleAction<{ specialities: ServiceOffer[] }>(),

  FetchedHospitals: SimpleAction(),
  SelectedHospital: SimpleAction<Persistent<HospitalGroup>>(),
  SwitchHospitalChoose: SimpleAction<boolean>(),
  SelectSpecialityMode: SimpleAction<0 | 1>(),

  async SelectSpeciality({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    // The result is not looked at, so dispatchMe follows even when no services came.
    await dispatch(LiveCallActions.Actions.FetchSpecialities());
    dispatchMe();
  },

  /** The callback gets null when there are no forms to be had. */
  async FetchSpecialityForm(
    context: HandlerContext<ChosenIds>,
    { callback, ...choice }: ChosenIds & { callback?: (forms: ServiceForms | null) => void },
  ): Promise<void> {
    const { FetchedSpecialityForm } = LiveCallActions.Actions;
    // If pathway 12 is pressed while the forms of 11 are on their way, the claim of 11 is no
    // longer the latest: its answer or failure is dropped without a message.
    const isLatest = claimChoice();
    const isSameCase = claimWizard.join();
    context.dispatchMe(choice);
    const forms = await attempt(
      context,
      () => http.query<ServiceForms>("/consultation/fetchSelectForm", idsOf(choice)),
      (error) => {
        if (!isLatest()) return undefined;
        // A caller with a callback is told of any failure in general words; without one, a refusal
        // is told as the pathway being gone.
        return callback ? notCompleted(error) : pathwayGone(error);
      },
    );
    // An overtaken request never calls back, so a caller must not depend on hearing from each one.
    if (!isLatest() || !isSameCase()) return;
    // The forms are dispatched before the callback runs, so it can already find the store updated.
    if (forms) await context.dispatch(FetchedSpecialityForm(forms));
    callback?.(forms ?? null);
  },

  FetchedSpecialityForm: SimpleAction<ServiceForms>(),

  /** Asks how the choice can be reached now. The callback gets null when it is gone, and nothing without an answer. */
  async SelectedSpeciality(
    context: HandlerContext<ServiceChoice>,
    {
      signpostOutcomeId,
      callback,
      ...choice
    }: ServiceChoice & {
      signpostOutcomeId?: Id | null;
      callback?: (options: OfferedOptions | null | undefined) => void;
    },
  ): Promise<void> {
    const { PromptForConsultationOption } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const isLatest = claimChoice();
    const isSameCase = claimWizard.join();
    const id = currentState<DoctorState>().getIn(["livecall", "newCall", "id"]);
    // The signpost outcome and the callback were split off above: the first goes into the query
    // alone, and neither is part of the stored choice.
    dispatchMe(choice);
    // Set by the error handler below and read after the attempt, whose result doesn't say why it
    // failed.
    let failure: string | undefined;
    const isAnswered = await attempt(
      context,
      async () => {
        const fields = { id, ...idsOf({ ...choice, signpostOutcomeId }) };
        const options = await http.query<ConsultationAvailability>("/consultation/availability", fields);
        // On success the callback is handed on with the options and is not called here.
        if (isLatest() && isSameCase()) await dispatch(PromptForConsultationOption({ options, callback }));
        // True even for an answer that came too late, so that it isn't taken for a failure below.
        return true;
      },
      (error) => {
        failure = pathwayGone(error);
        // Whoever passed a callback gets the outcome through it, so no message is shown as well.
        return callback || !isLatest() ? undefined : failure;
      },
    );
    // A refusal such as 400 gives null; a server that is away, such as 503, gives undefined, and
    // the choice may still exist.
    if (!isAnswered && isLatest() && isSameCase()) callback?.(failure === PATHWAY_GONE ? null : undefined);
  },

  /** For a choice that takes written requests only. */
  async SelectedSpecialityStraightForMail(
    context: HandlerContext<ServiceChoice>,
    choice: ServiceChoice,
  ): Promise<void> {
    const { ConsultByMail, HideTriagehubMap } = LiveCallActions.Actions;
    // The claim itself is not needed here. Taking it makes answers to earlier choices outdated, so
    // that none of them appears over the written request.
    claimChoice();
    // This comes before anything is stored: when it returns true, the choice is not kept and no
    // request is begun.
    if (askForClinician(context)) return;
    context.dispatchMe(choice);
    context.dispatch(HideTriagehubMap());
    await context.dispatch(ConsultByMail("text"));
  },

  ShowNavigator: SimpleAction<Persistent<PathwayOffer>>(),
  HideNavigator: SimpleAction(),
  ShowTriagehubMap: SimpleAction<Persistent<PathwayOffer>>(),
  HideTriagehubMap: SimpleAction(),
};

/**
 * A choice may carry more, such as triageHubName; picking the ids keeps that out of the requests.
 */
const idsOf = ({ specialityId, pathwayId, triageHubId, signpostOutcomeId }: ChosenIds) => ({
  specialityId,
  pathwayId,
  triageHubId,
  signpostOutcomeId,
});

/**
 * Undefined stands for no further message, as the page has told of the error itself.
 */
const pathwayGone = (error: unknown): string | undefined =>
  isToldByThePage(error) ? undefined : ifRefused(PATHWAY_GONE)(error);

/** Of the case's patient, and only while the case is still about them. */
async function showServices(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  address: string,
  fields: { filterFormData?: true },
  show: (services: OpenServices) => Promise<void>,
  isNeeded = true,
): Promise<boolean> {
  const state = context.currentState<DoctorState>();
  const nhsNumber = state.getIn(["livecall", "newCall", "nhsNumber"]);
  // Patient and practice are read once, before the request, along with the claim on the case.
  const practiceId = state.getIn(["user", "currentPracticeId"]);
  const isSameCase = claimWizard.join();
  const fetch = async (): Promise<boolean> => {
    const services = await http.get<OpenServices>(address, {
      nhsNumber,
      practiceId,
      ...fields,
      includeExternalHospital: true,
    });
    // Services for a case that has been left are dropped. Returning false, and not throwing, keeps
    // this from being reported as a failure.
    if (!isSameCase()) return false;
    // Awaited inside the attempt, so an error while showing the services is handled like a failed
    // request.
    await show(services);
    return true;
  };
  const isShown = await attempt(context, fetch, (error) =>
    isNeeded && isSameCase() ? notCompleted(error) : undefined,
  );
  if (isShown) window.scrollTo(0, 0);
  // A failed attempt gives no true, so callers get a plain false both then and when the case has
  // changed.
  return isShown === true;
}
