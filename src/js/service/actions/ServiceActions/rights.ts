import { rightsAt } from "../../../common/actions/people/rights";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import { departmentAddress } from "../../utils/managedService";
import { ServiceActions } from ".";

const giving = rightsAt(departmentAddress, (): DeferredAction<unknown> => ServiceActions.Actions.FetchService());

/** What the service's people may do there. */
export const rightHandlers = {
  UpdateServiceUserAdminRights: giving("admin", "access"),
  UpdateServiceUserReportingRights: giving("reporting", "reporting"),
  UpdateServiceUserManagePatientFlow: giving("patientFlow", "access"),
  UpdateServiceUserConfigureReferralFormsRights: giving("configureReferralForms", "access"),
  UpdateServiceUserManageConfiguration: giving("manageConfiguration", "access"),
  UpdateServiceUserManageErsBooking: giving("manageErsBooking", "access"),
  UpdateServiceUserReportPID: giving("manageReportPid", "access"),
};
