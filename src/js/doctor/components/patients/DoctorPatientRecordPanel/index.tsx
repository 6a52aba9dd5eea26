/*
 * Shows one patient's details above a list of their cases, with a select for the type of case. The
 * open patient holds the record, the cases and the paging, and missing paging values get defaults
 * here. Requests for another page or a rating are completed with the type of case now listed,
 * which the list itself does not pass. Props shared with CallList go through unchanged.
 */
import { List, type MapOf } from "immutable";
import type { ComponentProps, ReactElement } from "react";
import { NoResultFoundComponent } from "../../../../common/components/lists/NoResultFoundComponent";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { OpenPatient, PatientCaseFilter, PatientListType } from "../../../../common/reducers/patientList";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { CallList } from "../../CallList";
import { type CaseTypeChoice, CaseTypeSelect } from "../../cases/CaseTypeSelect";
import { startCase } from "../../cases/startCase";
import classes from "./DoctorPatientRecordPanel.module.css";
import { PatientDetails } from "./PatientDetails";

type CallListProps = ComponentProps<typeof CallList>;

type DoctorPatientRecordPanelProps = Pick<
  CallListProps,
  | "load"
  | "user"
  | "dispatch"
  | "onShowExpiredQuestion"
  | "onRetractConsultation"
  | "onReadReport"
  | "updateFavouriteSpecialist"
  | "isFavouriteSpecialist"
  | "onShowFavourites"
> & {
  patient: Persistent<OpenPatient>;
  /**
   * Without it the select can still be used, but a choice has no effect.
   */
  patientCaseFilter?: MapOf<PatientCaseFilter>;
  /** Takes the NHS number in digits alone. */
  onCreateCase?: (nhsNumber: string) => void;
  onChangeType?: (filter: PatientCaseFilter) => void;
  /**
   * The id is the one inside the record's patient, not that of the record itself: 5001 and not 101
   * where the two differ.
   */
  onFetchAtOffset?: (patientId: Id, offset: number, type: PatientListType) => void;
  /**
   * Resolves to whether the rating was taken; when the handler is absent the list is told false.
   */
  onRateCase?: (id: Id, rating: number, type: PatientListType) => Promise<boolean>;
};

const NoConsultations = NoResultFoundComponent("No consultations were found for this patient");

/** One patient of the practice, with their cases. */
export function DoctorPatientRecordPanel({
  patient,
  patientCaseFilter,
  onCreateCase,
  onChangeType,
  onFetchAtOffset,
  onRateCase,
  ...list
}: DoctorPatientRecordPanelProps): ReactElement | null {
  const record = patient.get("record");
  // Nothing is drawn until the record is there.
  if (!record) return null;
  // Cases are taken to be calls when the open patient names no type.
  const type = patient.get("type") ?? "CALL";

  // Keeps the patient id of the former filter but goes back to offset 0, because an offset of 20
  // in one type of case says nothing about another.
  const chooseCaseType = (caseType: CaseTypeChoice): void => {
    if (!patientCaseFilter) return;
    // An address that came with a former request may be another patient's.
    onChangeType?.({ ...patientCaseFilter.toJS(), history: undefined, offset: 0, caseType });
  };

  // The dispatch taken from the list props serves startCase as well as the list.
  return (
    <>
      <PatientDetails record={record} onCreateCase={() => startCase(record, list.dispatch, onCreateCase)} />
      <div className={classes.bar}>
        <CaseTypeSelect
          selected={patientCaseFilter?.get("caseType") as CaseTypeChoice | undefined}
          onSelect={chooseCaseType}
        />
      </div>
      <CallList
        {...list}
        isPatientCase
        disableAttachments
        items={patient.get("consultations") ?? List()}
        offset={patient.get("offset") ?? 0}
        max={patient.get("max") ?? 10}
        count={patient.get("count") ?? 0}
        customNoDataComponent={NoConsultations}
        onFetchAtOffset={(offset) => onFetchAtOffset?.(record.getIn(["patient", "id"]), offset, type)}
        onRateCase={async (id, rating) => (await onRateCase?.(id, rating, type)) ?? false}
      />
    </>
  );
}
