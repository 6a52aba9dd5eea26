import type { List } from "immutable";
import type { UserColumn } from "../../actions/ServiceActions/people";
import type { ServiceUser } from "./serviceUser";

/** In plain character order: capitals come before small letters, and nothing before everything. */
export function sortUsers(users: List<ServiceUser>, column: UserColumn, order: "asc" | "desc"): List<ServiceUser> {
  const direction = order === "asc" ? 1 : -1;
  return users.sortBy(
    (user) => user.get(column) ?? "",
    (one, other) => direction * (Number(one > other) - Number(one < other)),
  );
}
