import { type ReactElement, type ReactNode, useState } from "react";
import type { AuditList, AuditRecord } from "../../../records/cases/AuditRecord";
import type { Id } from "../../../records/people/UserRecord";
import type { Load } from "../../../reducers/loads";
import { openDeletedReport } from "../../../utils/files/openDeletedReport";
import { useSteadyProps } from "../../../utils/screen/useSteadyProps";
import type { Holding } from "../../../utils/store/holding";
import type { Persistent } from "../../../utils/store/persistent";
import { auditEventLabel } from "../../../utils/texts/auditEventLabel";
import { TextLink } from "../../controls/TextLink";
import type { Column } from "../FilteredCases/CaseTable";
import { TablePage } from "../FilteredCases/TablePage";
import { EmptyHint } from "../NoResultFoundComponent";
import { AuditDrawer } from "./AuditDrawer";
import classes from "./AuditTable.module.css";
import { PAYLOAD_COLUMNS, type PayloadField } from "./payloadColumns";
import { levelOf, momentOf, whoDid } from "./texts";

type Audit = Persistent<AuditRecord>;

export type AuditTableProps = {
  audits: Persistent<AuditList>;
  load: Load;
  onFetchAtOffset: (offset: number) => void;
  /** Whoever gets the reports of deleted cases; nobody does without it. */
  user?: Holding<{ id?: Id | null }>;
  hiddenUser?: boolean;
  hiddenCase?: boolean;
  /** Heads the first column. */
  idName?: string;
  /** Values that have a column of their own. */
  showPayloadFields?: readonly PayloadField[];
  /** What the drawer calls a record's values, where it does not call them as the server does. */
  payloadTitles?: Record<string, string>;
  /** Also records without values open, if they tell of an exchange with another system. */
  opensAll?: boolean;
  /** The drawer tells all of a record, and not only what the table leaves out. */
  opensWhole?: boolean;
  /** Sends the message of a record once more. */
  onPress?: (messageId: Id) => Promise<unknown>;
  /** Tells what happened in place of the link to the drawer. */
  describe?: (audit: Audit) => ReactNode;
  empty?: string;
};

/** Who did what, page by page. */
export function AuditTable(props: AuditTableProps): ReactElement {
  const { audits, load, empty = "No audited actions" } = props;
  // While a message is sent again, something else may be searched for.
  const { onFetchAtOffset } = useSteadyProps({ onFetchAtOffset: props.onFetchAtOffset });
  const [opened, setOpened] = useState<Audit>();
  const offset = audits.get("offset");
  return (
    <>
      <TablePage
        columns={columnsOf({ ...props, onFetchAtOffset }, setOpened)}
        rows={audits.get("items")}
        what="audit trail"
        load={load}
        onRetry={() => onFetchAtOffset(offset)}
        empty={<EmptyHint text={empty} className="noData" />}
        offset={offset}
        max={audits.get("max")}
        count={audits.get("count")}
        onFetchAtOffset={onFetchAtOffset}
      />
      {opened && (
        <AuditDrawer
          audit={opened}
          titles={props.payloadTitles}
          isWhole={props.opensWhole}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  );
}

function columnsOf(props: AuditTableProps, onOpen: (audit: Audit) => void): Column<Audit>[] {
  const { idName = "ID", hiddenUser, hiddenCase, showPayloadFields = [], user, opensAll, describe } = props;
  const { onPress, onFetchAtOffset } = props;
  const link = (audit: Audit): ReactNode => {
    const label = auditEventLabel(audit.get("event"));
    const isExchange = Boolean(audit.get("request") || audit.get("response"));
    if (audit.get("payload").isEmpty() && !(opensAll && isExchange)) return label;
    return (
      <>
        <TextLink onClick={() => onOpen(audit)}>{label}</TextLink>
        {user && <DeletedReport audit={audit} user={user} />}
        {onPress && <SendAgain audit={audit} onPress={onPress} onSent={() => onFetchAtOffset(0)} />}
      </>
    );
  };
  return [
    { title: idName, cell: (audit) => audit.get("id") },
    { title: "Level", cell: levelOf },
    { title: "Date", cell: momentOf },
    ...(hiddenUser ? [] : [{ title: "User", cell: whoDid }]),
    ...showPayloadFields.map((field) => PAYLOAD_COLUMNS[field]),
    ...(hiddenCase ? [] : [{ title: "Case", cell: (audit: Audit) => audit.get("payload").get("caseId") || " - " }]),
    { title: "Description", cell: describe ?? link },
  ];
}

type DeletedReportProps = { audit: Audit } & Required<Pick<AuditTableProps, "user">>;

function DeletedReport({ audit, user }: DeletedReportProps): ReactElement | null {
  const caseId = audit.get("deleteCaseId");
  if (audit.get("event") !== "delete_case" || !caseId) return null;
  return (
    <TextLink className={classes.download} onClick={() => openDeletedReport(caseId, user.get("id"))}>
      (download report)
    </TextLink>
  );
}

type SendAgainProps = { audit: Audit; onSent: () => void } & Required<Pick<AuditTableProps, "onPress">>;

function SendAgain({ audit, onPress, onSent }: SendAgainProps): ReactElement | null {
  const messageId = audit.get("meshMessageId");
  if (messageId === undefined) return null;
  return (
    <TextLink className={classes.download} onClick={() => onPress(messageId).then(onSent)}>
      (send again)
    </TextLink>
  );
}
