import type { CaseRecord } from "../../../common/records/CaseRecord";
import { buildActions, SimpleAction } from "../../../common/utils/buildActions";

/** What the specialist does with a case. */
export const LiveCallActions = buildActions(
  {
    /** With the access code that the address brings. */
    Open: SimpleAction<string | null>(),
    RefreshLiveCall: SimpleAction<{ videocall?: boolean } | undefined>(),
    RefreshedLiveCall: SimpleAction<{ call: CaseRecord | null }>(),
  },
  "SpecialistLiveCall",
);
