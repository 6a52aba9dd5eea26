/*
 * Edits a service's working hours and the notices about gaps in its roster. Opening fetches the
 * latest service, and the store then keeps two versions of the settings: as stored and as edited.
 * Saving brings both together with what the server holds by then, sends the result and closes the
 * editor once that has worked.
 */
import { is } from "immutable";
import { attempt } from "../../../common/actions/attempt";
import { overLatest } from "../../../common/actions/overLatest";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterRoleNotifier, ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/services/WorkingTime";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { persist, plain } from "../../../common/utils/store/persistent";
import { rosterSettingsOf } from "../../reducers/service/rosterSettings";
import { departmentAddress, ownServiceAddress, serviceState } from "../../utils/managedService";
import { changeTree, fetchLatest, isSavedFirst } from "../saveConfiguration";
import { ServiceActions } from ".";

export type RosterSettings = WorkingTime &
  Pick<ServiceRecord, "rosterNotificationType"> & {
    hospitalId: Id;
    departmentId: Id;
    roleWorkingHours: RoleWorkingHoursEntry[];
    rosterRoleNotifiers: RosterRoleNotifier[];
  };

/** When the service works, and who is told of gaps in its roster. */
export const rosterSettingHandlers = {
  async ConfigureRoster(context: HandlerContext<ServiceRecord>): Promise<void> {
    // Taken before the waits below, so that settings which arrive after the user has gone
    // elsewhere don't open over the new view.
    const isInView = claimMainView.join();
    if (!(await isSavedFirst(context))) return;
    const service = await attempt(context, () => fetchLatest(ownServiceAddress(context)));
    if (service && isInView()) context.dispatchMe(service);
  },

  UpdateRosterSettingsFields: SimpleAction<Partial<RosterSettings>>(),
  CancelConfigureRoster: SimpleAction(),

  async SaveRosterSettings(context: HandlerContext): Promise<void> {
    const service = serviceState(context);
    // Both are read before this action reaches the store, so the save works with one fixed pair.
    // If either is missing, no editor is open and nothing is saved.
    const [edited, stored] = [service.get("rosterSettings"), service.get("storedRosterSettings")];
    if (!edited || !stored) return;
    context.dispatchMe();
    // The address comes from the ids inside the settings, so it stays with the service they were
    // opened for.
    const address = departmentAddress(plain<RosterSettings>(edited));
    const merged = await overLatest(context, {
      // Brought into the same persistent form as `stored` and `edited`, so that the three can be
      // compared by value.
      fetch: async () => rosterSettingsOf(persist(await fetchLatest(address))),
      stored,
      edited,
      labels: LABELS,
    });
    // Without a merged result nothing is sent, and the editor stays open with the edits.
    if (!merged) return;
    const settings = plain<RosterSettings>(merged);
    // Compared as sets, so a different order alone is no change. An unchanged list is sent as
    // undefined, which JSON leaves out.
    const isUnchanged = is(edited.get("rosterRoleNotifiers").toSet(), stored.get("rosterRoleNotifiers").toSet());
    const isSaved = await changeTree(context, () =>
      http.postJson(address, {
        ...settings,
        // The server keeps those that it is not told.
        rosterRoleNotifiers: isUnchanged ? undefined : settings.rosterRoleNotifiers,
        skipResult: true,
      }),
    );
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelConfigureRoster());
  },
};

const LABELS = {
  workingHours: "Default working hours",
  dayWorkingHours: "Working hours",
  roleWorkingHours: "",
  rosterNotificationType: "Notification settings",
};
