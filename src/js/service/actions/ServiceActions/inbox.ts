import type { CaseListEntry } from "../../../common/records/CaseRecord";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

/** The cases of the service, whoever holds them. */
export const inboxHandlers = {
  SetServiceInboxSpecialists: SimpleAction(),
  FetchServiceInboxCaseCount: SimpleAction(),
  FetchServiceInboxCases: SimpleAction<{ listType: "shared" | "worklist" | "ers" | "completed" }>(),
  ReleaseCase: SimpleAction<Persistent<CaseListEntry>>(),
};
