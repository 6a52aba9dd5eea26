import type { AreaRights } from "../../utils/session/systemAreas";
import type { Id, OrganisationEntry } from "./UserRecord";

/** The page that a sign-in led to. */
export type LoginApp =
  "doctor" | "specialist" | "practice" | "service" | "ccg" | "reports" | "users" | "practices" | "vornalixAdmin";

/** What the signed-in user may work for. */
export type UserOrganisationAnswer = AreaRights & {
  isSystemAdmin?: boolean;
  /** A system administrator's role. */
  role?: string;
  managingPractices: OrganisationEntry[];
  managingServices: OrganisationEntry[];
  managingCcgs: OrganisationEntry[];
  /** The user's most frequent sign-in. */
  mostLoginRecord?: { app: LoginApp; organisationId?: Id } | null;
};
