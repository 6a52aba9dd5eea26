/*
 * Takes a roster workbook from upload to import in one dialog. The workbook, the chosen columns,
 * the first on call and the overwrite choice all lie in the store under importRoster. From them
 * each render derives the sheet, its faults and the schedules to post. A sheet that can't be used
 * leads back to the upload with the reason; a good one leads to choosing columns, then to the
 * preview and the import. The derived values are memoised, because a sheet can be long and the
 * preview skips its work only while its props stay the same.
 */
import { Alert, Button } from "antd";
import { type ReactElement, useMemo } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { chooseFiles } from "../../../common/utils/files/chooseFiles";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import type { RosterImport } from "../../reducers/service/rosterImport";
import type { ServicePageState } from "../../store";
import { callStrategiesOf } from "../ServiceRoster/bars/callOrder";
import { ColumnMapping } from "./ColumnMapping";
import classes from "./ImportRosterModal.module.css";
import { SheetPreview } from "./SheetPreview";
import { checkRosterSheet, columnsOf, validateRosterHeader } from "./sheetRules";
import { schedulesOf } from "./sheetSchedules";

const {
  BulkCreateSchedules,
  CancelImportingRoster,
  ImportRosterFromExcel,
  SelectIfOverWrite,
  SelectRosterExcelColumn,
  SelectRosterExcelFirstOnCall,
} = ServiceActions.Actions;

/** Fills the service's roster from a workbook. */
export function ImportRosterModal(props: StoreProps<ServicePageState>): ReactElement | null {
  const service = props.store.get("service").get("selected");
  const imported = props.store.get("service").get("importRoster");
  // The dialog is there exactly as long as the store holds both a selected service and an import.
  // Nothing in here closes it directly: cancelling dispatches, and the change of state takes it
  // away.
  return service && imported ? <ImportDialog {...props} service={service} imported={imported} /> : null;
}

type ImportDialogProps = StoreProps<ServicePageState> & {
  service: Persistent<ServiceRecord>;
  imported: Persistent<RosterImport>;
};

function ImportDialog({ store, dispatch, ...held }: ImportDialogProps): ReactElement {
  // The rules work on plain objects. Converting them at each render would give new ones each time,
  // and the schedules and the preview would be worked out again after any change in the store.
  const service = useMemo(() => plain<ServiceRecord>(held.service), [held.service]);
  const { rosterColumns, firstOnCalls, overwrite } = useMemo(() => plain<RosterImport>(held.imported), [held.imported]);
  const { header, rows, columns, sheetFault, isRead, availabilityRules } = useSheet(held.imported);
  const dateColumn = held.imported.get("dateColumn");
  const roles = store.get("service").get("rosterParams").get("roles");
  const isBusy = store.get("ui").get("busy");
  // Closing counts as losing work once a roster column is chosen; before that, false is passed and
  // there is nothing to warn of. The title, the dismissal and Cancel all have to use this close.
  const close = useUnsavedWork(
    () => void dispatch(CancelImportingRoster()),
    rosterColumns.length > 0 && { name: `roster import ${service.id}`, loss: "The roster has not been imported." },
  );

  // Concerns the chosen headings only. A fault marks the preview's heading row and keeps the
  // import shut, while the rows are still checked one by one.
  const headerFault = validateRosterHeader(rosterColumns);
  // A service can have several call strategies, and one that begins with FirstOnCall is enough to
  // let names be chosen in the preview.
  const hasFirstOnCall = callStrategiesOf(held.service).some((strategy) => strategy?.startsWith("FirstOnCall"));
  // Empty until the columns are known. The length is the number on the import button and counts
  // duties, not rows: one row with two people on the same shift gives 2.
  const schedules = useMemo(
    () => (columns ? schedulesOf(service, { header, rows, columns, roles, firstOnCalls, availabilityRules }) : []),
    [service, header, rows, columns, roles, firstOnCalls, availabilityRules],
  );
  // An inline function would be new at each render, and the memoised preview would then draw its
  // rows again whenever the dialog does.
  const { chooseFirst } = useSteadyProps({
    chooseFirst: (choice: { date: string; specialistId: Id }) => void dispatch(SelectRosterExcelFirstOnCall(choice)),
  });

  return (
    <Dialog
      top
      size="lg"
      title={<DialogTitle onClose={close}>Import roster</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button danger disabled={isBusy} onClick={close}>
            Cancel
          </Button>
          {isRead && (
            <Button
              type="primary"
              disabled={isBusy || schedules.length === 0 || headerFault !== undefined}
              onClick={() =>
                dispatch(BulkCreateSchedules({ schedules, ifOverwrite: overwrite, departmentId: service.id }))
              }
            >
              {isBusy ? "Please wait..." : `Import (${schedules.length} records)`}
            </Button>
          )}
        </>
      }
    >
      {isRead ? (
        <div className={classes.sheet}>
          <ColumnMapping
            header={header}
            dateColumn={dateColumn}
            rosterColumns={rosterColumns}
            onChange={(choice) => dispatch(SelectRosterExcelColumn(choice))}
          />
          {columns ? (
            <>
              <Instructions hasFirstOnCall={hasFirstOnCall} />
              <SheetPreview
                service={service}
                header={header}
                headerFault={headerFault}
                rows={rows}
                columns={columns}
                availabilityRules={availabilityRules}
                firstOnCalls={firstOnCalls}
                onChooseFirst={hasFirstOnCall ? chooseFirst : undefined}
              />
            </>
          ) : (
            <EmptyListNotice glyph="info-circle">
              Please select columns in the spreadsheet that represent the date and the roster
            </EmptyListNotice>
          )}
          <Checkbox
            checked={overwrite}
            onChange={({ target }) => dispatch(SelectIfOverWrite({ overwrite: target.checked }))}
          >
            Overwrite existing roster of specialists
          </Checkbox>
        </div>
      ) : (
        <Upload fault={sheetFault} isBusy={isBusy} onFile={(file) => dispatch(ImportRosterFromExcel({ file }))} />
      )}
    </Dialog>
  );
}

/** What was read, and where things stand in it: the same until another file or column is chosen. */
function useSheet(imported: Persistent<RosterImport>) {
  // The parts are read one by one, so that the memos below depend on them alone. With the whole
  // import as dependency, ticking overwrite or choosing who is first would read the sheet again.
  const [data, rules] = [imported.get("data"), imported.get("availabilityRules")];
  const [dateColumn, rosterColumns] = [imported.get("dateColumn"), imported.get("rosterColumns")];
  const sheet = useMemo(() => {
    const table = plain<string[][]>(data);
    // The first row is the header and the others are data. Before an upload there is no table, and
    // both become empty lists.
    const [header = [], ...rows] = table ?? [];
    // Stays undefined while there is no table, so the first upload shows no error. isRead
    // therefore needs both: a table, and no fault in it.
    const sheetFault = table && checkRosterSheet(table);
    return { header, rows, sheetFault, isRead: table !== undefined && !sheetFault };
  }, [data]);
  const { header, isRead } = sheet;
  // Turns headings into positions, for example date 0 and roster [1, 2], by which rows are read
  // from here on. Null makes the dialog ask for the columns instead of showing a preview.
  const columns = useMemo(
    () => (isRead ? columnsOf(header, dateColumn, rosterColumns.toArray()) : null),
    [header, isRead, dateColumn, rosterColumns],
  );
  const availabilityRules = useMemo(() => plain<RosterImport["availabilityRules"]>(rules), [rules]);
  return { ...sheet, columns, availabilityRules };
}

type UploadProps = {
  /** Why the former workbook was of no use. */
  fault: string | undefined;
  isBusy: boolean;
  onFile: (file: File) => void;
};

function Upload({ fault, isBusy, onFile }: UploadProps): ReactElement {
  async function choose(): Promise<void> {
    // If no file was chosen the list is empty, file is undefined and nothing is dispatched, so a
    // former fault stays in view.
    const [file] = await chooseFiles(".xlsx", { multiple: false });
    if (file) onFile(file);
  }
  return (
    <div className={classes.upload}>
      <p>Please upload an Excel spreadsheet containing the roster data.</p>
      {fault && <Alert type="error" title={fault} />}
      <Button icon={<i className="fa fa-upload" aria-hidden="true" />} disabled={isBusy} onClick={choose}>
        Upload file
      </Button>
    </div>
  );
}

/**
 * Explains the preview below it. The line about clicking names appears only where the preview is
 * given onChooseFirst, as the names are plain text otherwise.
 */
function Instructions({ hasFirstOnCall }: { hasFirstOnCall: boolean }): ReactElement {
  return (
    <EmptyListNotice glyph="exclamation-circle">
      Please confirm below roster data has been extracted correctly before importing.
      <br />
      Lines in <u className={classes.refused}>pink</u> will not be imported.
      {hasFirstOnCall && (
        <>
          <br />
          Click on the name of specialist to assign as first on call.
        </>
      )}
    </EmptyListNotice>
  );
}
