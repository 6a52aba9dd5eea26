/*
 * Sorts, switches, exports, imports and assigns the services of a group. Apart from the export,
 * which is left to the browser, the requests run through attempt, and a failed one ends the
 * handler before any follow-up. What follows a success depends on the answer: where it carries the
 * group it is stored directly, and where it merely confirms, the group is fetched again.
 */
import { attempt } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { http } from "../../../common/utils/server/http";
import { mustBeConfirmed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ccgAddress, ownCcg, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";
import { tellSaved } from "./tellSaved";

type InHospital = { hospitalId: Id; departmentId: Id };
/**
 * The status is passed to the server as it comes; nothing here checks its values.
 */
type ServiceMode = InHospital & { status: unknown };

/** Success means here that the service stays as it was. */
type ModeAnswer = CcgRecord | { success: true; errors?: string };

/** The services that the group pays for. */
export const serviceHandlers = {
  async UpdateServiceSort(context: HandlerContext, hospitalDepartments: unknown): Promise<void> {
    context.dispatchMe();
    const address = `${ownCcgAddress(context)}/updateServiceSort`;
    const answer = await attempt(context, () => http.post(address, { hospitalDepartments }));
    // The answer itself is not used, so the new order reaches the store through a fresh fetch of
    // the group.
    if (answer !== undefined) await context.dispatch(CcgActions.Actions.FetchCcg());
  },

  async SwitchServiceMode(context: HandlerContext<ServiceMode & { ccgId: Id }>, mode: ServiceMode): Promise<void> {
    const { hospitalId, departmentId, status } = mode;
    // The store is told the group's id along with the mode, as the caller supplies just the
    // hospital, the department and the status.
    context.dispatchMe({ ccgId: ownCcg(context), ...mode });
    const address = ownCcgAddress(context) + path`/hospitals/${hospitalId}/departments/${departmentId}`;
    const answer = await attempt(context, () => http.postJson<ModeAnswer>(address, { status }));
    if (!answer) return;
    // A group's record has no success field, which is how the two kinds of answer are told apart.
    // For example { success: true, errors: "In <use>" } shows that text and leaves the stored
    // group alone, while a record replaces it.
    if ("success" in answer && answer.success) await context.dispatch(UIActions.Actions.ShowAlert(answer.errors));
    else await context.dispatch(CcgActions.Actions.FetchedCcg(answer as CcgRecord));
    // Awaited after the answer has been dealt with, so the figures are requested once the server
    // has decided on the switch.
    await context.dispatch(CcgActions.Actions.FetchCcgData());
  },

  ExportService(context: HandlerContext<InHospital & { ccgId: Id }>, service: InHospital): void {
    context.dispatchMe({ ccgId: ownCcg(context), ...service });
    // The department alone selects what is exported; the hospital's id goes no further than the
    // action. The handler does not wait for the download and cannot tell how it ended.
    openBrowser(SERVER_ADDRESS + path`/api/admin/exportDepartment/${service.departmentId}`, "_system");
  },

  async ImportCcgServiceSettings(
    context: HandlerContext<() => void>,
    { hospitalId, file, progressCallback }: { hospitalId: Id; file: File; progressCallback: () => void },
  ): Promise<void> {
    context.dispatchMe(progressCallback);
    const address = ownCcgAddress(context) + path`/hospitals/${hospitalId}/importService`;
    // The text given here replaces the general failure message, whatever the reason for the
    // failure was.
    const answer = await attempt(
      context,
      // The server reads the same id under both names.
      () => http.upload(address, { ccgId: ownCcg(context), departmentId: hospitalId, file }),
      "Import error, please use a valid import file.",
    );
    // Called for any answer but undefined, an empty one included. After a failure the caller hears
    // nothing through the callback, so it must not wait for it to end a progress display.
    if (answer !== undefined) progressCallback();
  },

  async StartConfigureCcgService(context: HandlerContext): Promise<void> {
    context.dispatchMe();
    const services = await attempt(context, () => http.get("/api/admin/listAllCcgServices"));
    // An empty answer such as null is dropped, and FetchedCcgServices is not dispatched.
    if (services) await context.dispatch(CcgActions.Actions.FetchedCcgServices(services));
  },

  FetchedCcgServices: SimpleAction<unknown>(),
  CloseConfigureCcgService: SimpleAction(),

  /** `id`: the group's. */
  async SaveConfigureCcgService(
    context: HandlerContext,
    { id, departmentIds }: { id: Id; departmentIds: Id[] },
  ): Promise<void> {
    context.dispatchMe();
    const address = `${ccgAddress(id)}/departments`;
    // An answer without a confirmation is treated as a failure by mustBeConfirmed, so a request
    // that merely went through does not count as saved.
    const answer = await attempt(context, async () =>
      mustBeConfirmed(await http.postJson(address, { selected: departmentIds })),
    );
    if (!answer) return;
    await tellSaved();
    // The confirmation does not contain the group, so its record is loaded again to show the new
    // selection.
    await context.dispatch(CcgActions.Actions.FetchCcg());
  },
};
