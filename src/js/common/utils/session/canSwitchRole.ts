/*
 * Says yes as soon as one kind of organisation or the roles number more than one, or one area
 * right is set.
 */
import type { List } from "immutable";
import type { Holding } from "../store/holding";
import { AREA_RIGHTS, type AreaRights } from "./systemAreas";

type RoleHolder = Holding<
  AreaRights & {
    managingPracticesCount?: number | null;
    managingServicesCount?: number | null;
    managingCcgsCount?: number | null;
    roles?: List<unknown> | null;
  }
>;

/** Whether the signed-in user has another organisation or role to go to. */
export function canSwitchRole(user: RoleHolder): boolean {
  // Missing and null count as 0. Kinds are not added up: one practice and one service are no
  // choice.
  const several = (count: number | null | undefined): boolean => (count ?? 0) > 1;
  return (
    several(user.get("managingPracticesCount")) ||
    several(user.get("managingServicesCount")) ||
    several(user.get("managingCcgsCount")) ||
    AREA_RIGHTS.some((right) => user.get(right)) ||
    several(user.get("roles")?.size)
  );
}
