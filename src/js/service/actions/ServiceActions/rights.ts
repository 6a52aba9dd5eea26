import { UserActions } from "../../../common/actions/UserActions";
import type { Id } from "../../../common/records/UserRecord";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { path } from "../../../common/utils/path";
import { type Department, departmentAddress } from "../../utils/managedService";
import { change } from "../change";
import { ServiceActions } from ".";

/** The new value goes out under the name that the server has for it. */
type RightChange<Field extends string> = Department & { id: Id } & Record<Field, boolean>;

/** What one of the service's people may do there is given and taken at an address of its own. */
export const rightHandlers = {
  UpdateServiceUserAdminRights: giving("admin"),
  UpdateServiceUserReportingRights: giving<"reporting">("reporting"),
  UpdateServiceUserManagePatientFlow: giving("patientFlow"),
  UpdateServiceUserConfigureReferralFormsRights: giving("configureReferralForms"),
  UpdateServiceUserManageConfiguration: giving("manageConfiguration"),
  UpdateServiceUserManageErsBooking: giving("manageErsBooking"),
  UpdateServiceUserReportPID: giving("manageReportPid"),
};

function giving<Field extends string = "access">(right: string) {
  return async (context: HandlerContext<RightChange<Field>>, given: RightChange<Field>): Promise<void> => {
    const { id, hospitalId, departmentId, ...value } = given;
    const address = departmentAddress({ hospitalId, departmentId }) + path`/users/${id}/${right}`;
    const isOwn = id === context.currentState().get("user").get("id");
    context.dispatchMe(given);
    await change(
      context,
      () => http.post(address, value),
      // The user's own buttons follow their rights.
      [ServiceActions.Actions.FetchService(), isOwn ? UserActions.Actions.FetchUser() : null],
    );
  };
}
