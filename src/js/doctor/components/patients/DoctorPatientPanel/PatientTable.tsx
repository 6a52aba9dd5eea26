/*
 * Lays out one page of patients as a table with a name, details and buttons in each row. The cells
 * read straight from the persistent record under rowData.raw, while the handlers for the buttons
 * reach the last column as its metadata. Paging props pass untouched to PagedTable, and a click on
 * a row goes to onOpen. The table is memoized, so its caller has to hand over props that keep
 * their identity while nothing has changed.
 */
import { Button, Tag } from "antd";
import type { List } from "immutable";
import { memo, type ReactElement } from "react";
import { NoResultFoundComponent } from "../../../../common/components/lists/NoResultFoundComponent";
import { PagedTable } from "../../../../common/components/lists/PagedTable";
import { column, type RowProps } from "../../../../common/components/lists/PagedTable/column";
import type { Page } from "../../../../common/components/lists/PagedTable/Pager";
import { RowControl } from "../../../../common/components/TableCells/blocks";
import type { PatientRecord } from "../../../../common/records/patients/PatientRecord";
import type { Load } from "../../../../common/reducers/loads";
import { formatNHSNumber } from "../../../../common/utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../../../common/utils/cases/patientDates";
import { patientName } from "../../../../common/utils/cases/patientName";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { RECORD_GENDER_LABELS } from "../../../../common/utils/texts/genderLabels";
import { ActionButtonGroup } from "../../CallList";
import classes from "./DoctorPatientPanel.module.css";

export type PatientRow = Persistent<PatientRecord>;
type PatientCellProps = RowProps<PatientRow>;

/**
 * Any date of death, whatever its value, adds the tag; the date itself is not shown.
 */
function NameCell({ rowData: { raw } }: PatientCellProps): ReactElement {
  return (
    <div className={classes.name}>
      {patientName(raw.get("firstName"), raw.get("surname"))}
      {raw.get("dateOfDeath") && <Tag>Deceased</Tag>}
    </div>
  );
}

const BirthCell = ({ rowData: { raw } }: PatientCellProps): ReactElement => (
  <>{dateOfBirthLabel(raw.get("dateOfBirth"))}</>
);

/**
 * A gender that has no label is shown as a dash.
 */
const GenderCell = ({ rowData: { raw } }: PatientCellProps): ReactElement => (
  <>{RECORD_GENDER_LABELS[raw.get("gender") ?? ""] ?? "-"}</>
);

/**
 * The number is held back unless the patient's type is exactly "Verified", so an "Unverified"
 * patient gets a dash even when the record has a number.
 */
const NhsNumberCell = ({ rowData: { raw } }: PatientCellProps): ReactElement => (
  <>{raw.getIn(["patient", "type"]) === "Verified" ? formatNHSNumber(raw.get("nhsNumber")) : "-"}</>
);

const AddressCell = ({ rowData: { raw } }: PatientCellProps): ReactElement => <>{raw.get("address")}</>;

type Actions = {
  onCreateCase: (patient: PatientRow) => void;
  /** Absent for those who write no letters. */
  onSendLetter?: (patient: PatientRow) => void;
};

/**
 * Returns null, and so an empty cell, for a patient who is not verified. RowControl wraps the
 * buttons because the whole row is clickable too, and starting a case must not also open the
 * patient.
 */
function ActionsCell({ rowData: { raw }, metadata }: PatientCellProps & { metadata: Actions }): ReactElement | null {
  // Both begin with the number that the national register knows the patient by.
  if (raw.getIn(["patient", "type"]) !== "Verified") return null;
  // These are the handlers given to the "actions" column below. Without onSendLetter the Letter
  // button is left out, not disabled.
  const { onCreateCase, onSendLetter } = metadata;
  return (
    <RowControl>
      <ActionButtonGroup>
        <Button size="small" onClick={() => onCreateCase(raw)}>
          New case
        </Button>
        {onSendLetter && (
          <Button size="small" onClick={() => onSendLetter(raw)}>
            Letter
          </Button>
        )}
      </ActionButtonGroup>
    </RowControl>
  );
}

/**
 * Made once, outside the component: a component type created while drawing would be new each time,
 * and React would mount it afresh.
 */
const NoPatients = NoResultFoundComponent("No patients were found");

type PatientTableProps = Page &
  Actions & {
    patients: List<PatientRow>;
    load: Load;
    onOpen: (patient: PatientRow) => void;
    onFetchAtOffset: (offset: number) => void;
  };

/** One page of patients, drawn again only when something in it has changed. */
export const PatientTable = memo(function PatientTable({
  patients,
  onOpen,
  onCreateCase,
  onSendLetter,
  ...page
}: PatientTableProps): ReactElement {
  // The columns are built again on every draw, which the memo around the component keeps rare.
  return (
    <PagedTable
      {...page}
      className={classes.patients}
      what="patients"
      columns={[
        column("fullName", "Patient", "column-patient-name", NameCell, {}),
        column("gender", "Gender", "column-gender", GenderCell, {}),
        column("dateOfBirth", "Date of birth", "column-dob", BirthCell, {}),
        column("nhsNumber", "NHS number", "column-nhs", NhsNumberCell, {}),
        column("address", "Address", "column-address", AddressCell, {}),
        column("actions", "", "column-actions", ActionsCell, { onCreateCase, onSendLetter }),
      ]}
      rows={patients}
      onRowClick={onOpen}
      NoData={NoPatients}
    />
  );
});
