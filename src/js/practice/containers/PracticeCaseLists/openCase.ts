import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { nextStepOf } from "../../../doctor/components/CallList/nextStepOf";
import { PracticeActions } from "../../actions/PracticeActions";

const { OpenReport, OpenRequest } = PracticeActions.Actions;

/** Its report, or as long as there is none what the service was asked. */
export function openCase(row: CaseRow, dispatch: Dispatch): void {
  dispatch(nextStepOf(row) === "readReport" ? OpenReport(row) : OpenRequest(row));
}
