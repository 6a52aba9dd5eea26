import type { CaseRecord, ReportOutcome } from "../../../common/records/CaseRecord";
import type { Reassignment } from "../../../common/records/Reassignment";
import type { ReassignmentRule, ServiceTarget } from "../../../common/records/ServiceTarget";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

type OnChoice = (choice?: Reassignment) => void;

/** Where a case goes on to, or which service adds to its report. */
export const handingOnHandlers = {
  ReassigningCase: SimpleAction<{ call: Persistent<CaseRecord>; skipTip?: boolean; callback?: OnChoice }>(),
  FetchedReassignmentRules: SimpleAction<{ rules: ReassignmentRule[] }>(),
  CancelReassigningCase: SimpleAction(),

  ReassigningOutcome: SimpleAction<{
    call: Persistent<CaseRecord>;
    outcome: Persistent<ReportOutcome>;
    callback?: OnChoice;
  }>(),
  CancelReassigningOutcome: SimpleAction(),
  ReassignOutcome: SimpleAction<Reassignment | null>(),

  AddaddendumCase: SimpleAction<{ call: Persistent<CaseRecord>; rules?: ServiceTarget[] }>(),
  CancelAddaddendumCase: SimpleAction(),
};
