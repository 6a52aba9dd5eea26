/*
 * Builds the handlers that give or take a single right of a person in the service. They share one
 * setup: the department's address, the latest list of people and the fetch of the service, while
 * the three strings of a handler tell which right it changes.
 */
import { rightsAt } from "../../../common/actions/people/rights";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import { departmentAddress } from "../../utils/managedService";
import { latestPeople } from "../latestPeople";
import { ServiceActions } from ".";

const giving = rightsAt({
  addressOf: departmentAddress,
  // Wrapped in a function so that `ServiceActions` is read at the time of the call; it may not
  // exist yet while this module loads.
  fetch: (): DeferredAction<unknown> => ServiceActions.Actions.FetchService(),
  latestPeople,
});

/** What the service's people may do there. */
export const rightHandlers = {
  UpdateServiceUserAdminRights: giving("admin", "access", "isServiceAdmin"),
  UpdateServiceUserReportingRights: giving("reporting", "reporting", "canReport"),
  UpdateServiceUserManagePatientFlow: giving("patientFlow", "access", "canManagePatientFlow"),
  UpdateServiceUserConfigureReferralFormsRights: giving(
    "configureReferralForms",
    "access",
    "canConfigureReferralForms",
  ),
  UpdateServiceUserManageConfiguration: giving("manageConfiguration", "access", "canManageConfiguration"),
  UpdateServiceUserManageErsBooking: giving("manageErsBooking", "access", "canBookErs"),
  UpdateServiceUserReportPID: giving("manageReportPid", "access", "canGenerateReportWithPID"),
};
