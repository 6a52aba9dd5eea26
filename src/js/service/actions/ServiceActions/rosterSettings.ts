import { is } from "immutable";
import { attempt } from "../../../common/actions/attempt";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { RosterRoleNotifier, ServiceRecord } from "../../../common/records/ServiceRecord";
import type { Id } from "../../../common/records/UserRecord";
import type { RoleWorkingHoursEntry, WorkingTime } from "../../../common/records/WorkingTime";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { plain } from "../../../common/utils/persistent";
import type { ServicePageState } from "../../store";
import { departmentAddress, ownServiceAddress } from "../../utils/managedService";
import { changeTree, isSavedFirst } from "../saveConfiguration";
import { ServiceActions } from ".";
import type { ServiceAnswer } from "./service";

export type RosterSettings = WorkingTime &
  Pick<ServiceRecord, "rosterNotificationType"> & {
    hospitalId: Id;
    departmentId: Id;
    roleWorkingHours: RoleWorkingHoursEntry[];
    rosterRoleNotifiers: RosterRoleNotifier[];
  };

/** When the service works, and who is told of gaps in its roster. */
export const rosterSettingHandlers = {
  /** All of them are saved together: those that a page has held for hours would undo what others have changed since. */
  async ConfigureRoster(context: HandlerContext<ServiceRecord>): Promise<void> {
    const isInView = claimMainView.join();
    if (!(await isSavedFirst(context))) return;
    const answer = await attempt(context, () =>
      http.get<ServiceAnswer>(ownServiceAddress(context), { ignoreMetadata: true }),
    );
    if (answer && isInView()) context.dispatchMe(answer.department);
  },

  UpdateRosterSettingsFields: SimpleAction<Partial<RosterSettings>>(),
  CancelConfigureRoster: SimpleAction(),

  async SaveRosterSettings(context: HandlerContext): Promise<void> {
    const service = context.currentState<ServicePageState>().get("service");
    const [edited, stored] = [service.get("rosterSettings"), service.get("storedRosterSettings")];
    if (!edited) return;
    context.dispatchMe();
    const settings = plain<RosterSettings>(edited);
    const isUnchanged = is(edited.get("rosterRoleNotifiers").toSet(), stored?.get("rosterRoleNotifiers").toSet());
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
