import type { CaseRecord } from "../cases/CaseRecord";

/** A referrer waits in the video room of this case for a specialist to join. */
export type Invitation = { call: CaseRecord };
