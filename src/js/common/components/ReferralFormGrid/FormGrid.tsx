import { type CSSProperties, type ReactElement, useId } from "react";
import type { FieldAnswer } from "../../records/forms/ReferralForm";
import { type AnswerChange, type FormLayout, TRACK_KEYS, tracksOf } from "../../utils/cases/referralForm";
import { styled } from "../../utils/screen/styled";
import { useSteadyProps } from "../../utils/screen/useSteadyProps";
import type { Dispatch } from "../../utils/store/buildActions";
import { NhsLook } from "../controls/FormField/nhsLook";
import { type Arrangement, conflictsIn, type Field, type Form, layoutOf, narrowLayout } from "./arrangeFields";
import { FieldBox } from "./FieldBox";
import { GridCells } from "./GridCells";
import classes from "./ReferralFormGrid.module.css";

const ReferralFormGridContainer = styled("div", classes.grid, {
  preview: classes.preview,
  alone: classes.alone,
  desktop: classes.desktop,
});

/** What both grids take. */
export type FormGridProps = {
  form: Form;
  /** Lay out by the width of the screen, and hide fields that wait for another answer. */
  responsive?: boolean;
  /** Preview the mobile layout. */
  mobile?: boolean;
  /** The form is being designed. */
  showGrid?: boolean;
  selected?: Field | null;
  onSelectField?: (field: Field) => void;
  onFieldChange?: (change: AnswerChange) => void;
  readonly?: boolean;
  /** Nothing has to be filled in, whatever the form says. */
  optional?: boolean;
  dispatch?: Dispatch;
  disableSpeechRecognition?: boolean;
  disableOcr?: boolean;
  /** For reports: without the texts and pages that belong to the asking only. */
  hideStaticText?: boolean;
  /** Wear the look of the NHS.UK design system, whose sheet the page brings. */
  nhsMode?: boolean;
  className?: string;
};

type ArrangedGridProps = FormGridProps & {
  arrangement: Arrangement;
  /** One field by itself, wherever its place is. */
  alone?: boolean;
  hideLabel?: boolean;
  /** Tell the form's designer of row numbers, links and conflicts. */
  annotated?: boolean;
  defaultOf?: (field: Field) => FieldAnswer | undefined;
};

export function FormGrid(grid: ArrangedGridProps): ReactElement {
  const { arrangement, responsive = false, mobile = false, showGrid = false, alone = false } = grid;
  const { form } = arrangement;
  const { readonly = false, nhsMode = false } = grid;
  const annotated = showGrid && (grid.annotated ?? false);
  const prefix = useId();
  const callbacks = useSteadyProps({ onFieldChange: grid.onFieldChange, onSelectField: grid.onSelectField });

  const layout = layoutOf(grid);
  const narrow = narrowLayout(layout, showGrid);
  const { rows, columns } = TRACK_KEYS[layout];
  const conflicts = annotated ? conflictsIn(arrangement.placed, layout) : undefined;
  const draw = (field: Field, placed: boolean): ReactElement => (
    <FieldBox
      key={field.get("id")}
      field={field}
      prefix={prefix}
      layout={layout}
      responsive={responsive}
      placed={placed}
      defaultValue={grid.defaultOf?.(field)}
      readonly={readonly}
      optional={grid.optional ?? false}
      hideLabel={grid.hideLabel ?? false}
      dispatch={grid.dispatch}
      disableSpeechRecognition={readonly || (grid.disableSpeechRecognition ?? false)}
      disableOcr={readonly || (grid.disableOcr ?? false)}
      designing={showGrid}
      selected={showGrid && field.get("id") === grid.selected?.get("id")}
      conflict={conflicts?.has(field) ?? false}
      showLink={annotated}
      {...callbacks}
    />
  );

  return (
    <NhsLook value={nhsMode}>
      <ReferralFormGridContainer
        className={nhsMode ? "nhsuk-form-grid" : grid.className}
        style={alone ? undefined : templateOf(form, layout, narrow, annotated)}
        preview={mobile && !responsive}
        alone={alone}
        desktop={narrow === "desktop"}
      >
        {showGrid && (
          <GridCells rows={tracksOf(form.get(rows))} columns={tracksOf(form.get(columns))} numbered={annotated} />
        )}
        {arrangement.placed.map((field) => draw(field, true))}
        {arrangement.unplaced.length > 0 && (
          <div className={classes.unplaced} style={rowsFor(arrangement.freeRow, layout, narrow)}>
            {showGrid && <h5>Unconfigured Fields</h5>}
            {arrangement.unplaced.map((field) => draw(field, false))}
          </div>
        )}
      </ReferralFormGridContainer>
    </NhsLook>
  );
}

/** Only while a form is designed: beside a form to fill in, the empty column would push it out of line. */
const ROW_NUMBERS = "20px";

/** The tracks, for the sheet: those of the layout, and those of a narrow screen. */
function templateOf(form: Form, layout: FormLayout, narrow: FormLayout, numbered: boolean): CSSProperties {
  const template = (tracks: FormLayout): string => {
    const rows = tracksOf(form.get(TRACK_KEYS[tracks].rows)).map(rowSize);
    const columns = tracksOf(form.get(TRACK_KEYS[tracks].columns)).map(columnSize);
    if (numbered) columns.push(ROW_NUMBERS);
    return `${rows.join(" ")} / ${columns.join(" ")}`;
  };
  return { "--template": template(layout), "--narrow-template": template(narrow) } as CSSProperties;
}

function rowsFor(freeRow: Arrangement["freeRow"], layout: FormLayout, narrow: FormLayout): CSSProperties {
  return { "--row": freeRow[layout], "--narrow-row": freeRow[narrow] } as CSSProperties;
}

const isShare = (size: string): boolean => size.endsWith("fr") && Number.parseFloat(size) > 0;
const fitsContent = (size: string): boolean => size.endsWith("fr") && !isShare(size);

/** A row of a given height still grows with its content; otherwise the fields would lie over each other. */
function rowSize(size: string): string {
  if (fitsContent(size)) return "min-content";
  return isShare(size) ? size : `minmax(${size}, auto)`;
}

/** A column keeps to its share of the width, whatever long word it holds. */
function columnSize(size: string): string {
  if (fitsContent(size)) return "min-content";
  return isShare(size) ? `minmax(0, ${size})` : size;
}
