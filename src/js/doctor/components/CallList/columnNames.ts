import type { describeColumns } from "./columns";

type ColumnName = keyof ReturnType<typeof describeColumns>;

/** Which cases the table lists: the first flag that is set decides, and without any they are answered ones. */
type ListKind = {
  isOutstanding?: boolean;
  isDrafts?: boolean;
  /** The patient's earlier cases, to share with a new one. */
  selectable?: boolean;
  isMissingOutcome?: boolean;
};

export type ColumnOptions = ListKind & {
  isPatientCase?: boolean;
  disableAttachments?: boolean;
  /** Somebody has to let the reports into the GP system. */
  offersSync?: boolean;
};

/** From left to right. */
const COLUMNS = {
  outstanding: [
    "id",
    "type",
    "dateCreated",
    "patientName",
    "speciality",
    "doctorAssistant",
    "doctorName",
    "outstandingOutcome",
    "displayStatus",
  ],
  drafts: [
    "id",
    "type",
    "lastUpdated",
    "patientName",
    "speciality",
    "secretary",
    "doctorAssistant",
    "displayStatus",
    "draftsActions",
  ],
  selectable: ["selectable", "id", "typeWithReport", "dateCreated", "speciality", "doctorName"],
  missingOutcome: [
    "id",
    "typeWithReport",
    "dateLastResponded",
    "patientName",
    "speciality",
    "doctorName",
    "specialistOutcome",
    "outcome",
    "rating",
  ],
  completed: [
    "id",
    "typeWithReport",
    "meaningfulUpdateDate",
    "patientName",
    "displayStatus",
    "speciality",
    "doctorAssistant",
    "doctorName",
    "specialistOutcome",
    "outcome",
    "sync",
  ],
} satisfies Record<string, ColumnName[]>;

function columnsOfList({ isOutstanding, isDrafts, selectable, isMissingOutcome }: ListKind): ColumnName[] {
  if (isOutstanding) return COLUMNS.outstanding;
  if (isDrafts) return COLUMNS.drafts;
  if (selectable) return COLUMNS.selectable;
  return isMissingOutcome ? COLUMNS.missingOutcome : COLUMNS.completed;
}

export function columnNames({ isPatientCase, disableAttachments, offersSync, ...kind }: ColumnOptions): ColumnName[] {
  const leftOut: { [Name in ColumnName]?: boolean } = {
    outcome: disableAttachments,
    outstandingOutcome: disableAttachments,
    displayStatus: !isPatientCase && !kind.isOutstanding && !kind.isDrafts,
    sync: !offersSync,
  };
  return columnsOfList(kind).filter((name) => !leftOut[name]);
}
