/*
 * Describes as data the rights that can be switched for a service's people: the field that holds
 * each, its icon, its wording and the action that changes it. Code that shows the switches can go
 * through the list without knowing any single right. Nothing is dispatched here; change only
 * builds the action for its caller.
 */
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import type { DeferredAction } from "../../../common/utils/store/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";
import { VIEW_ICONS } from "../../components/viewIcons";
import type { Department } from "../../utils/managedService";

const {
  UpdateServiceUserAdminRights,
  UpdateServiceUserConfigureReferralFormsRights,
  UpdateServiceUserManageConfiguration,
  UpdateServiceUserManageErsBooking,
  UpdateServiceUserManagePatientFlow,
  UpdateServiceUserReportingRights,
} = ServiceActions.Actions;

/**
 * The union ties the mark to the flag. An entry for canConfigureReferralForms or
 * canManageConfiguration does not compile without isOwnToGive set to true, and the other four
 * cannot set it to true.
 */
type Flag =
  | { flag: "isServiceAdmin" | "canReport" | "canManagePatientFlow" | "canBookErs"; isOwnToGive?: false }
  /** Is given and taken only by whoever has it. */
  | { flag: "canConfigureReferralForms" | "canManageConfiguration"; isOwnToGive: true };

type Right = Flag & {
  icon: ReactElement;
  /** "Click to grant ...", "Click to revoke ...". */
  description: (toOrFrom: "to" | "from") => string;
  /** How the person loses it, when it is what the person belongs to the service by. */
  loss: string;
  /**
   * The user argument carries the department's fields beside the person's id, and the entries
   * spread it whole into the action.
   */
  change: (user: Department & { id: Id }, isGiven: boolean) => DeferredAction<unknown>;
};

/** What can be switched on and off for each of the service's people. */
export const RIGHTS: Right[] = [
  {
    flag: "isServiceAdmin",
    icon: VIEW_ICONS.users,
    // Granting takes "to" and revoking "from", as in "Click to grant administrative access to this
    // user" and "Click to revoke administrative access from this user".
    description: (toOrFrom) => `administrative access ${toOrFrom} this user`,
    loss: "the administrative access is revoked",
    change: (user, access) => UpdateServiceUserAdminRights({ ...user, access }),
  },
  {
    flag: "canReport",
    icon: VIEW_ICONS.analytics,
    description: (toOrFrom) => `the use of the reporting dashboard ${toOrFrom} this user`,
    loss: "access to report is revoked",
    // This action takes the new value as reporting, while the others in the list call it access.
    change: (user, reporting) => UpdateServiceUserReportingRights({ ...user, reporting }),
  },
  {
    flag: "canManagePatientFlow",
    icon: VIEW_ICONS.outcomes,
    // The wording names no user, so it ignores the argument and reads the same for granting and
    // revoking.
    description: () => "the permission to manage patient flow.",
    loss: "access is revoked",
    change: (user, access) => UpdateServiceUserManagePatientFlow({ ...user, access }),
  },
  {
    flag: "canConfigureReferralForms",
    icon: VIEW_ICONS.forms,
    isOwnToGive: true,
    description: () => "the permission to manage of referral forms.",
    loss: "access is revoked",
    change: (user, access) => UpdateServiceUserConfigureReferralFormsRights({ ...user, access }),
  },
  {
    flag: "canManageConfiguration",
    icon: VIEW_ICONS.configuration,
    isOwnToGive: true,
    description: () => "the permission to manage service configuration.",
    loss: "access is revoked",
    change: (user, access) => UpdateServiceUserManageConfiguration({ ...user, access }),
  },
  {
    flag: "canBookErs",
    icon: VIEW_ICONS.ers,
    description: () => "the permission to manage ERS Booking.",
    loss: "access is revoked",
    change: (user, access) => UpdateServiceUserManageErsBooking({ ...user, access }),
  },
];
