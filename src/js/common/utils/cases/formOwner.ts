import type { Id } from "../../records/people/UserRecord";
import { path } from "../server/path";
import type { Holding } from "../store/holding";

/** A service and a practice have forms of their own. */
export type FormOwnerType = "service" | "practice";

/** Whose form it is, as all actions on forms are told. */
export type FormOwner =
  { entityType: "service"; hospitalId: Id; departmentId: Id } | { entityType: "practice"; practiceId: Id };

export function ownerOf(entity: Holding<{ id: Id; hospitalId?: Id }>, entityType: FormOwnerType): FormOwner {
  const id = entity.get("id");
  if (entityType === "practice") return { entityType, practiceId: id };
  return { entityType, hospitalId: entity.get("hospitalId") ?? "", departmentId: id };
}

export function ownerAddress(owner: FormOwner): string {
  return owner.entityType === "practice"
    ? path`/api/admin/practices/${owner.practiceId}`
    : path`/api/admin/hospitals/${owner.hospitalId}/departments/${owner.departmentId}`;
}
