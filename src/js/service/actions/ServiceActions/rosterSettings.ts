import { is } from "immutable";
import { attempt } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterRoleNotifier, ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/services/WorkingTime";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { patch, persist, plain } from "../../../common/utils/store/persistent";
import { rosterSettingsOf } from "../../reducers/service/rosterSettings";
import type { ServicePageState } from "../../store";
import { departmentAddress, ownServiceAddress } from "../../utils/managedService";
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
    const isInView = claimMainView.join();
    if (!(await isSavedFirst(context))) return;
    const service = await attempt(context, () => fetchLatest(ownServiceAddress(context)));
    if (service && isInView()) context.dispatchMe(service);
  },

  UpdateRosterSettingsFields: SimpleAction<Partial<RosterSettings>>(),
  CancelConfigureRoster: SimpleAction(),

  async SaveRosterSettings(context: HandlerContext): Promise<void> {
    const service = context.currentState<ServicePageState>().get("service");
    const [edited, stored] = [service.get("rosterSettings"), service.get("storedRosterSettings")];
    if (!edited || !stored) return;
    context.dispatchMe();
    const address = departmentAddress(plain<RosterSettings>(edited));
    const isSaved = await changeTree(context, async () => {
      // All of them are saved together: what nobody has touched here may have been changed by others meanwhile.
      const latest = rosterSettingsOf(persist(await fetchLatest(address)));
      const touched = edited.filterNot((value, key) => is(value, stored.get(key as keyof RosterSettings)));
      const settings = plain<RosterSettings>(patch(latest, touched.toObject()));
      const isUnchanged = is(edited.get("rosterRoleNotifiers").toSet(), stored.get("rosterRoleNotifiers").toSet());
      return http.postJson(address, {
        ...settings,
        // The server keeps those that it is not told.
        rosterRoleNotifiers: isUnchanged ? undefined : settings.rosterRoleNotifiers,
        skipResult: true,
      });
    });
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelConfigureRoster());
  },
};
