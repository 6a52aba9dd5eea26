import { memo, type ReactElement, useMemo } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RosterSheet } from "../../../common/records/services/RosterSheet";
import classes from "./ImportRosterModal.module.css";
import {
  type Columns,
  findSpecialist,
  parseRosterTimeSpan,
  type RosteredService,
  resolveRosterName,
  rosterHeaderLabel,
  validateRosterRow,
} from "./sheetRules";

type ChosenFirst = { date: string; specialistId: Id };

type SheetPreviewProps = {
  service: RosteredService;
  header: string[];
  /** What is wrong with the headings. */
  headerFault: string | undefined;
  rows: string[][];
  columns: Columns;
  availabilityRules: RosterSheet["availabilityRules"];
  firstOnCalls: Record<string, Id>;
  /** For services that call somebody first. */
  onChooseFirst?: (choice: ChosenFirst) => void;
};

/** What would be imported, row by row, with what is wrong with the others. */
export const SheetPreview = memo(function SheetPreview(props: SheetPreviewProps): ReactElement {
  const { service, header, headerFault, rows, columns, availabilityRules, firstOnCalls, onChooseFirst } = props;
  const faults = useMemo(
    () => rows.map((row) => validateRosterRow(service, row, columns, availabilityRules)),
    [service, rows, columns, availabilityRules],
  );

  /** Hours can be written in more ways than the checks know: here it shows that they were not understood. */
  function labelOf(column: number): string {
    const heading = header[column] ?? "";
    const hasUsualHours = !headerFault && !parseRosterTimeSpan(heading).timeFrom;
    return rosterHeaderLabel(heading) + (hasUsualHours ? " (usual hours)" : "");
  }

  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also by keys.
    <section className={classes.preview} tabIndex={0} aria-label="Preview">
      <table>
        <thead>
          <tr className={headerFault && classes.refused}>
            <th scope="col">#</th>
            <th scope="col">Date</th>
            {columns.roster.map((column) => (
              <th key={column} scope="col">
                {labelOf(column)}
              </th>
            ))}
            <th>
              <Status fault={headerFault} />
            </th>
          </tr>
        </thead>
        <tbody>
          {rows.map((row, index) => (
            <SheetRow
              // biome-ignore lint/suspicious/noArrayIndexKey: a row is known by its number alone.
              key={index}
              number={index + 1}
              row={row}
              fault={faults[index]}
              columns={columns}
              service={service}
              first={firstOnCalls[row[columns.date] ?? ""]}
              onChooseFirst={onChooseFirst}
            />
          ))}
        </tbody>
      </table>
    </section>
  );
});

type SheetRowProps = Pick<SheetPreviewProps, "service" | "columns" | "onChooseFirst"> & {
  number: number;
  row: string[];
  fault: string | undefined;
  /** Who is first on call on that day. */
  first: Id | undefined;
};

/** There may be thousands, of which a choice changes one. */
const SheetRow = memo(function SheetRow(props: SheetRowProps): ReactElement {
  const { number, row, fault, columns, service, first, onChooseFirst } = props;
  const date = row[columns.date] ?? "";

  function nameIn(column: number): ReactElement | string {
    const specialist = findSpecialist(service.specialists, row[column]);
    if (!onChooseFirst || !specialist) return resolveRosterName(service, row, column) || " - ";
    const isFirst = first === specialist.id;
    return (
      <>
        {/* The toolkit's buttons would take seconds for a long sheet. */}
        <button
          type="button"
          className={classes.name}
          aria-pressed={isFirst}
          onClick={() => onChooseFirst({ date, specialistId: specialist.id })}
        >
          {specialist.fullname}
        </button>
        {isFirst && (
          <abbr className={classes.first} title="First on call">
            F
          </abbr>
        )}
      </>
    );
  }

  return (
    <tr className={fault && classes.refused}>
      <td>{number}</td>
      <td>{date || " - "}</td>
      {columns.roster.map((column) => (
        <td key={column}>{nameIn(column)}</td>
      ))}
      <td>
        <Status fault={fault} />
      </td>
    </tr>
  );
});

function Status({ fault }: { fault: string | undefined }): ReactElement {
  if (!fault) return <i className="fa fa-check" role="img" aria-label="In order" />;
  return (
    <CustomTooltip title={fault} trigger={["hover", "focus", "click"]}>
      <button type="button" className={classes.fault} aria-label={fault}>
        <i className="fa fa-times" aria-hidden="true" />
      </button>
    </CustomTooltip>
  );
}
