/*
 * Saves which services this one passes cases on to, and which of them an outcome redirects to.
 * Both saves compare three states through `overLatest`: what was stored when the user began, what
 * the server holds now and what the user chose. The first two must be told apart, or a colleague's
 * change would be overwritten unnoticed. `isSavedFirst` has to agree before either save goes on,
 * and a dialog is closed only at the end, so it stays open when a step before stops.
 */
import { List } from "immutable";
import { faultOf } from "../../../common/actions/attempt";
import { overLatest } from "../../../common/actions/overLatest";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { mapOf, type Persistent, persist } from "../../../common/utils/store/persistent";
import { ownServiceAddress, serviceState } from "../../utils/managedService";
import { changeTree, fetchLatest, isSavedFirst } from "../saveConfiguration";
import { ServiceActions } from ".";

/** An organisation and one of its services, as far as they are chosen. */
export type IntermediateServiceChoice = { selectedHospital: string | null; selectedService: Id | null; uuid: string };

/** `id`: of the redirect that the outcome has. Without a service it loses that. */
type OutcomeService = { outcomeId: Id; serviceId: Id | null; id?: Id };

/** The services that this one passes cases on to. Unlike other settings they are saved at once. */
export const intermediateServiceHandlers = {
  /** Whichever was pressed: the dialog shows all of them, as they are by now, and they are saved together. */
  async EditIntermediateService(context: HandlerContext<unknown>, pressed: unknown): Promise<void> {
    // Joined before the fetch: if the main view has changed by the time the service arrives, the
    // dialog no longer opens over it.
    const isInView = claimMainView.join();
    await context.dispatch(ServiceActions.Actions.FetchService());
    if (isInView()) await context.dispatchMe(pressed);
  },
  CancelEditIntermediateService: SimpleAction(),

  async SaveIntermediateService(
    context: HandlerContext,
    choices: readonly IntermediateServiceChoice[] | null | undefined,
  ): Promise<void> {
    // Read before the first await, since the store may hold something newer afterwards and would
    // no longer tell what the user started from.
    const service = serviceState(context);
    const shown = service.get("selected")?.get("intermediateServices");
    const stored = idsOf(service.get("storedIntermediateServices") ?? shown);
    if (!(await isSavedFirst(context))) return;
    context.dispatchMe();
    const address = ownServiceAddress(context);
    const serviceIds = await overLatest(context, {
      async fetch() {
        // Brought into the order of `stored`, so that order alone does not pass for a colleague's
        // change: stored [4, 9] and latest [9, 4] come out equal. An id that is not in `stored`
        // has the position -1 and moves to the front.
        const latest = idsOf(persist(await fetchLatest(address)).get("intermediateServices"));
        // Nobody chooses their order.
        return latest.sortBy((id) => stored.indexOf(id));
      },
      stored,
      edited: List((choices ?? []).map(({ selectedService }) => selectedService)),
    });
    // Nothing to save came out of the comparison; the dialog is left as it is.
    if (!serviceIds) return;
    const send = () => http.post(`${address}/updateIntermediateService`, { serviceIds: serviceIds.toArray() });
    const isSaved = await changeTree(context, send, faultOf);
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelEditIntermediateService());
  },

  async SaveIntermediateOutcome(context: HandlerContext, { outcomeId, serviceId, id }: OutcomeService): Promise<void> {
    const { CancelEditOutcomeIntermediateService, FetchService } = ServiceActions.Actions;
    const service = serviceState(context);
    const shown = service.get("selected");
    const opened = service.get("showEditOutcomeIntermediateModal");
    // An open dialog remembers the redirect it was opened with, which counts more than what the
    // service shows by now. A null in it is kept as no redirect, since the check is for the dialog
    // and not for its value.
    const stored = targetOf(shown, opened ? opened.departmentId : redirectOf(shown, outcomeId));
    const edited = targetOf(shown, serviceId);
    if (!(await isSavedFirst(context))) return;
    context.dispatchMe();
    const address = ownServiceAddress(context);
    const target = await overLatest(context, {
      async fetch() {
        const latest = persist(await fetchLatest(address));
        return targetOf(latest, redirectOf(latest, outcomeId));
      },
      stored,
      edited,
    });
    if (!target) return;
    // The outcome of the comparison is not what the user chose, so the other state is to stand.
    // Nothing is sent then: the service is fetched to show that state, and the dialog closes. If
    // it is the user's own choice, the dialog closes only after the change has been saved.
    const isTheirs = !target.equals(edited);
    const change = () => http.post(address + path`/outcomes/${outcomeId}/updateIntermediateOutcome`, { serviceId, id });
    if (isTheirs) await context.dispatch(FetchService());
    if (isTheirs || (await changeTree(context, change))) await context.dispatch(CancelEditOutcomeIntermediateService());
  },
};

type Service = Persistent<ServiceRecord>;
type IntermediateServices = Persistent<NonNullable<ServiceRecord["intermediateServices"]>>;

/**
 * Missing services count as an empty list, so a comparison never meets undefined.
 */
const idsOf = (services: IntermediateServices | undefined): List<Id | null> =>
  (services ?? List()).map((service) => service.get("id"));

/**
 * Undefined if the service, the outcome or its redirect is missing. `targetOf` then finds no
 * service and gives an empty name.
 */
function redirectOf(service: Service | null, outcomeId: Id): Id | undefined {
  const outcome = service?.get("specialistOutcomes")?.find((one) => one.get("id") === outcomeId);
  return outcome?.get("redirectService")?.get("department").get("id");
}

/** By its name, for whoever chooses between two of them. */
function targetOf(service: Service | null, id: Id | null | undefined) {
  // Wrapped in a map so that states can be compared by value with `equals`. No target gives the
  // empty text, which makes losing a redirect a choice like the others.
  const target = service?.get("intermediateServices")?.find((one) => one.get("id") === id);
  return mapOf({ intermediateService: target ? `${target.get("hospitalName")} - ${target.get("name")}` : "" });
}
