import type { MapOf } from "immutable";
import type { UserRecord } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import type { AppId } from "../../reducers/ui";
import type { UserState } from "../../reducers/user";
import { isApp } from "../../utils/screen/device";
import type { Workplace } from "../../utils/session/ownOrganisation";
import { typedTexts } from "../../utils/typing/typedTexts";
import { isTurnedAway } from "./currentUser";
import type { OrganisationType } from "./organisations";

/** What the user may not do any more, though the page was open for it. */
export type LostAccess = {
  /** A sentence. */
  reason: string;
  /** What was written, and can't be saved now. */
  texts: string;
  /** The page shows nothing until another organisation of some kind is chosen. */
  place?: Exclude<OrganisationType, "system">;
};

type User = MapOf<UserState>;

type PageRole = {
  place: NonNullable<LostAccess["place"]>;
  slot: Workplace;
  list: "managingPractices" | "managingServices" | "managingCcgs";
  /** What the page is for. */
  role: string;
  /** What allows it, and says what can be done there. */
  rights(user: User): readonly string[];
};

const serviceOf = (user: User) =>
  user.get("managingServices")?.find((service) => service.get("id") === user.get("currentManagingServiceId"));

const PRACTICE_RIGHTS = [
  "canRead",
  "canWrite",
  "canManageDraftCases",
  "canManageHistoricalCases",
  "canReport",
  "canConfigureReferralForms",
  "isSecretary",
] as const;

const SERVICE_RIGHTS = [
  "canRead",
  "canWrite",
  "canReport",
  "canBookErs",
  "canConfigureReferralForms",
  "canManageConfiguration",
  "canManagePatientFlow",
  "isSpecialist",
] as const;

const PAGE_ROLES: Partial<Record<AppId, PageRole>> = {
  doctor: {
    place: "practice",
    slot: "currentPracticeId",
    list: "managingPractices",
    role: "a clinician",
    rights: (user) => (["isDoctor", "isDoctorAssistant"] as const).filter((right) => user.get(right)),
  },
  practice: {
    place: "practice",
    slot: "currentManagingPracticeId",
    list: "managingPractices",
    role: "an administrator",
    rights: (user) => PRACTICE_RIGHTS.filter((right) => user.get(right)),
  },
  specialist: {
    place: "service",
    slot: "currentManagingServiceId",
    list: "managingServices",
    role: "a specialist",
    rights: (user) => (serviceOf(user)?.get("isSpecialist") ? ["isSpecialist"] : []),
  },
  service: {
    place: "service",
    slot: "currentManagingServiceId",
    list: "managingServices",
    role: "an administrator",
    rights: (user) => SERVICE_RIGHTS.filter((right) => serviceOf(user)?.get(right)),
  },
  ccg: {
    place: "ccg",
    slot: "currentManagingCcgId",
    list: "managingCcgs",
    role: "an administrator",
    // Whoever belongs to a group may see its page.
    rights: () => ["canRead"],
  },
};

export function rightsOnPage(state: MapOf<CommonState>): readonly string[] {
  const app = state.getIn(["ui", "appId"]);
  return (app && PAGE_ROLES[app]?.rights(state.get("user"))) ?? [];
}

/**
 * Somebody else has taken the user's place at the page's organisation, or the role that the page is for. Null as long as
 * both are theirs, and once they are given back.
 */
export function lostPlace(app: AppId | undefined, before: User, after: User, answer: UserRecord): LostAccess | null {
  const page = app && PAGE_ROLES[app];
  const id = page && before.get(page.slot);
  if (!id) return null;
  const { place, slot, list, role, rights } = page;
  const isHeld = (user: User): boolean => rights(user).length > 0;
  const former = before.get("lostAccess");
  const wasThere = Boolean(former?.place) || isHeld(before);
  const isGone = isTurnedAway() || (isApp() && !answer[slot]);
  if (!isGone && (isHeld(after) || !wasThere)) return null;
  if (former?.place) return former;
  const name =
    before
      .get(list)
      ?.find((organisation) => organisation.get("id") === id)
      ?.get("name") ?? `this ${place}`;
  const reason = isGone ? `You no longer work for ${name}.` : `You are no longer ${role} at ${name}.`;
  return { place, reason, texts: typedTexts() };
}
