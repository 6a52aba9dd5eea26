import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Fields, Persistent } from "../../../common/utils/persistent";

/** A case as the server created it, with its view of the case being built. */
export type CreatedCase = { call: CaseRecord; newCall?: Partial<NewCall> };

/** Placing a call and following it. */
export const callHandlers = {
  PreConsultByCallback: SimpleAction(),
  CreatedCall: SimpleAction<CreatedCase>(),
  TryAgain: SimpleAction<string>(),
  ResumeCall: SimpleAction<Persistent<CaseRecord>>(),

  RefreshLiveCall: SimpleAction<Fields | undefined>(),
  RefreshedLiveCall: SimpleAction<{ call: CaseRecord | null }>(),
};
