/*
 * Fetches the managed service's record, its commissioning groups and its clinicians. In each fetch
 * managedService says which service is meant, dispatchMe is given its id, and the answer goes on
 * to the matching Fetched action. The record takes a longer way: its loader gets handlers that
 * request it, show it and tell whether one is shown already. Other modules refresh the page
 * through this same fetch after a change.
 */
import { attempt, quietly } from "../../../common/actions/attempt";
import { NO_ANSWER, recordLoader } from "../../../common/actions/recordLoader";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { typedTexts } from "../../../common/utils/typing/typedTexts";
import { managedService, selectedService, serviceAddress } from "../../utils/managedService";
import { followService } from "../shownView";
import { ServiceActions } from ".";

/** The service as the server tells it to the user, who may do more or less for it. */
export type ServiceAnswer = { department: ServiceRecord; templateKeys?: string[] };

/** A commissioning group with its services. */
export type ServiceCcg = {
  id?: Id;
  name?: string;
  hospitalDepartments: { id: Id; name?: string; hospitalName: string }[];
};

export type Clinician = { id: Id; fullname: string };

const loadService = recordLoader("service");

/** The service's record, on which all views stand. */
export const serviceHandlers = {
  /** Also brings up to date what the open view shows. */
  async FetchService(context: HandlerContext<Id>, callback: (() => void) | undefined): Promise<void> {
    const ids = managedService(context);
    // Without a managed service nothing is requested, and the callback isn't called either.
    if (!ids) return;
    context.dispatchMe(ids.serviceId);
    const handlers = {
      request: () => http.get<ServiceAnswer>(serviceAddress(ids), { ignoreMetadata: true, getTemplateKeys: true }),
      async show({ department, templateKeys }: Partial<ServiceAnswer>) {
        // An answer without a department is reported as not shown and leaves the state as it is.
        if (!department) return false;
        // Taken before FetchedService is dispatched, which replaces the service: followService
        // needs what was there before to bring the view along.
        const former = { service: selectedService(context), texts: typedTexts() };
        await context.dispatch(ServiceActions.Actions.FetchedService({ department, templateKeys }));
        followService(context, former);
        return true;
      },
      isShown: () => Boolean(selectedService(context)),
    };
    await loadService(context, ids, handlers, callback);
  },

  FetchedService: SimpleAction<ServiceAnswer>(),

  async FetchServiceCcgs(context: HandlerContext<Id>): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    context.dispatchMe(ids.serviceId);
    const answer = await attempt(
      context,
      () => http.get<{ ccgs: ServiceCcg[] }>(`${serviceAddress(ids)}/ccgs`),
      NO_ANSWER,
    );
    // Without an answer nothing is dispatched, so groups fetched earlier aren't overwritten from
    // here.
    if (answer) await context.dispatch(ServiceActions.Actions.FetchedServiceCcgs(answer));
  },

  FetchedServiceCcgs: SimpleAction<{ ccgs: ServiceCcg[] }>(),

  async FetchClinicians(context: HandlerContext<Id>): Promise<void> {
    const ids = managedService(context);
    if (!ids) return;
    context.dispatchMe(ids.serviceId);
    // Goes by the service's id alone, unlike the two requests above, which are built on the
    // service's address. A missing list leaves the clinicians in the state untouched.
    const clinicians = await quietly(context, () =>
      http.get<Clinician[]>(path`/api/admin/service/clinicians/${ids.serviceId}`),
    );
    if (clinicians) await context.dispatch(ServiceActions.Actions.FetchedClinicians(clinicians));
  },

  FetchedClinicians: SimpleAction<Clinician[]>(),
};
