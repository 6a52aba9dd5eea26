/*
 * Builds the columns of the deleted cases, each with a function that draws its cell from a
 * persistent row. Missing values are met in the cells: no specialist leaves the cell empty, no
 * outcome gives a dash, and no type is looked up as an empty string. The user's id is needed for
 * the link to the kept report alone.
 */
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Column } from "../../../common/components/lists/FilteredCases/CaseTable";
import { MomentCell, PatientCell, PersonCell } from "../../../common/components/lists/FilteredCases/cells";
import type { DeletedCaseEntry } from "../../../common/records/cases/DeletedCase";
import type { Id } from "../../../common/records/people/UserRecord";
import { openDeletedReport } from "../../../common/utils/files/openDeletedReport";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PathwayAlone, Submission } from "../../../practice/containers/PracticeInbox/cells";
import { typeLabelOf } from "../../../service/containers/ServiceAnalytics/caseTypes";

/** For the user who downloads their reports. */
export const columnsFor = (userId: Id | null | undefined): Column<Persistent<DeletedCaseEntry>>[] => [
  {
    title: "Case ID",
    // Links the number if a PDF exists. The report is opened by the id of the entry, not of the
    // case: entry 900 for case 12 shows 12 but opens 900.
    cell: (row) =>
      row.get("hasPdf") ? (
        <TextLink onClick={() => openDeletedReport(row.get("id"), userId)}>{row.get("caseId")}</TextLink>
      ) : (
        row.get("caseId")
      ),
  },
  { title: "Patient", cell: (row) => <PatientCell patient={row.get("patient")} /> },
  { title: "Referrer", cell: (row) => <PersonCell person={row.get("doctor")} /> },
  { title: "Submitted at", cell: (row) => <Submission row={row} time={row.get("dateCreatedOfCase")} /> },
  { title: "Specialist", cell: (row) => row.get("specialist") && <PersonCell person={row.get("specialist")} /> },
  { title: "Triaged at", cell: (row) => <MomentCell time={row.get("dateCreated")} /> },
  { title: "Type", cell: (row) => typeLabelOf(row.get("type") ?? "") },
  { title: "Pathway", cell: (row) => <PathwayAlone row={row} /> },
  { title: "Outcome", cell: (row) => row.get("outcome")?.get("name") || "-" },
];
