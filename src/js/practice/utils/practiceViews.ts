/*
 * Decides which views of the practice page a user may see, from one table of addresses and
 * required rights. maySee looks a view up there and checks the practice's record, then the
 * secretary's exception; firstViewFor asks it about a short list in order and takes the first view
 * allowed.
 */
import type { PracticeRights } from "../../common/records/people/UserRecord";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import type { View } from "../../common/reducers/ui";
import type { Persistent } from "../../common/utils/store/persistent";

type PracticeView = {
  address: string;
  /** Whoever may do this for the practice may see the view. */
  right: keyof PracticeRights;
  /** Its secretaries may, too. */
  isForSecretaries?: boolean;
};

export const PRACTICE_VIEWS = {
  admin: { address: "/admin", right: "canRead" },
  analytics: { address: "/analytics", right: "canReport" },
  forms: { address: "/admin/forms", right: "canConfigureReferralForms" },
  draftCases: { address: "/draftCases", right: "canManageDraftCases" },
  historicalCases: { address: "/historicalCases", right: "canManageHistoricalCases" },
  inbox: { address: "/inbox", right: "canWrite", isForSecretaries: true },
  files: { address: "/files", right: "canWrite", isForSecretaries: true },
  apiKey: { address: "/apiKey", right: "canWrite" },
} as const satisfies Partial<Record<View, PracticeView>>;

export type PracticeViewName = keyof typeof PRACTICE_VIEWS;

/** The page opens with the first one that its user may see. */
const FIRST_VIEWS: PracticeViewName[] = ["admin", "analytics", "forms", "draftCases"];

type Viewer = { practice: Persistent<PracticeRecord>; isSecretary: boolean | null | undefined };

/**
 * A view that isn't in the table is refused. For a secretary whose practice lacks `canWrite`,
 * "inbox" is shown because of `isForSecretaries`, while "apiKey" is not.
 */
export function maySee({ practice, isSecretary }: Viewer, view: View): boolean {
  // The wider type is needed to read `isForSecretaries`, which some entries lack, and to admit
  // that the cast name may find nothing.
  const shown: PracticeView | undefined = PRACTICE_VIEWS[view as PracticeViewName];
  return shown !== undefined && Boolean(practice.get(shown.right) || (shown.isForSecretaries && isSecretary));
}

/**
 * Undefined if the user may see none of the first views, even where another, such as the inbox, is
 * open to them.
 */
export function firstViewFor(viewer: Viewer): PracticeViewName | undefined {
  return FIRST_VIEWS.find((view) => maySee(viewer, view));
}
