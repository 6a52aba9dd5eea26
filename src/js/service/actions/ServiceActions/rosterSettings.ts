import { is, List } from "immutable";
import type { RosterRoleNotifier, ServiceRecord } from "../../../common/records/ServiceRecord";
import type { Id } from "../../../common/records/UserRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/WorkingTime";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { plain } from "../../../common/utils/persistent";
import type { ServicePageState } from "../../store";
import { departmentAddress, selectedService } from "../../utils/managedService";
import { changeTree, isSavedFirst } from "../saveConfiguration";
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
  async ConfigureRoster(context: HandlerContext): Promise<void> {
    if (await isSavedFirst(context)) context.dispatchMe();
  },

  UpdateRosterSettingsFields: SimpleAction<Partial<RosterSettings>>(),
  CancelConfigureRoster: SimpleAction(),

  async SaveRosterSettings(context: HandlerContext): Promise<void> {
    const edited = context.currentState<ServicePageState>().get("service").get("rosterSettings");
    if (!edited) return;
    context.dispatchMe();
    const settings = plain<RosterSettings>(edited);
    const stored = selectedService(context)?.get("rosterRoleNotifiers") ?? List();
    const isUnchanged = is(edited.get("rosterRoleNotifiers").toSet(), stored.toSet());
    const isSaved = await changeTree(context, () =>
      http.postJson(departmentAddress(settings), {
        ...settings,
        // The server keeps those that it is not told.
        rosterRoleNotifiers: isUnchanged ? undefined : settings.rosterRoleNotifiers,
        skipResult: true,
      }),
    );
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelConfigureRoster());
  },
};
