import type { Id } from "../../records/people/UserRecord";
import { path } from "../server/path";
import { SERVER_ADDRESS } from "../server/settings";

/** The address of its picture; only the service's record tells whether it has one. */
export const serviceLogo = (id: Id | undefined): string =>
  SERVER_ADDRESS + path`/consultation/hospitalDepartmentLogo/${id ?? ""}`;
