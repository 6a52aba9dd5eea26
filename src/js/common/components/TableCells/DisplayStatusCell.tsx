/*
 * Shows a case's status in a table by handing the raw record to `CaseStatusDisplay`.
 */
import type { ReactElement } from "react";
import { CaseStatusDisplay } from "../cases/CaseStatusDisplay";
import type { CaseRowProps } from "./rows";

export function DisplayStatusCell({ rowData }: CaseRowProps): ReactElement {
  return <CaseStatusDisplay call={rowData.raw} />;
}
