import type { Id } from "../people/UserRecord";
import type { ReassignmentRule } from "./ServiceTarget";

/** A service that cases may be passed on to. */
export type ReassignmentTarget = { id: Id; name: string; hospitalName?: string };

/** Without one for a target, nothing goes there. */
export type ServiceReassignmentRule = Pick<ReassignmentRule, "target"> & {
  department: { id: Id };
  targetDepartment: ReassignmentTarget;
};

export type SpecialistReassignmentRule = ServiceReassignmentRule & { specialist: { id: Id; name?: string } };

/** How the cases of a service may be passed on. */
export type ReassignmentRuleSet = {
  /** Of the specialists who have rules of their own: the others follow the service's. */
  rules?: SpecialistReassignmentRule[];
  departmentRules?: ServiceReassignmentRule[];
  /** The service itself may be among them. */
  targets: ReassignmentTarget[];
};
