import { List } from "immutable";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import { type FormLayout, isPlaced, PLACEMENT_KEYS, TRACK_KEYS, tracksOf } from "../../utils/cases/referralForm";
import { withPhonePlaces } from "../../utils/cases/withPhonePlaces";
import { checkIfShowByDependentField } from "../../utils/dependentFieldUtil";
import type { Persistent } from "../../utils/store/persistent";

export type Form = Persistent<ReferralForm>;
export type Field = Persistent<ReferralFormField>;

export type Arrangement = {
  /** As it is laid out. */
  form: Form;
  placed: Field[];
  unplaced: Field[];
  /** The row for the unplaced fields, in each layout. */
  freeRow: Record<FormLayout, number>;
};

type ArrangementOptions = {
  responsive?: boolean;
  mobile?: boolean;
  showGrid?: boolean;
  hideStaticText?: boolean;
  /** Leave out the fields that wait for another answer. */
  dependent: boolean;
};

/** Which layout's places hold; a responsive grid starts from the desktop's. */
export function layoutOf({ responsive, mobile }: Pick<ArrangementOptions, "responsive" | "mobile">): FormLayout {
  return mobile && !responsive ? "mobile" : "desktop";
}

/** On a narrow screen the mobile layout always holds, but whoever designs a form sees the layout that is edited. */
export const narrowLayout = (layout: FormLayout, designing: boolean): FormLayout => (designing ? layout : "mobile");

/** The fields to show: those with a place on the grid, then the others. */
export function arrangeFields(designed: Form, options: ArrangementOptions): Arrangement {
  const form = options.responsive ? withPhonePlaces(designed) : designed;
  const fields: List<Field> = form.get("fields") ?? List();
  const layouts: FormLayout[] = options.responsive ? ["desktop", "mobile"] : [layoutOf(options)];
  const hasPlace = (field: Field): boolean => layouts.every((layout) => isPlaced(field, layout));
  const isShown = (field: Field): boolean =>
    (!options.dependent || checkIfShowByDependentField(field, fields)) &&
    (!options.hideStaticText || isReported(field));

  const shown = fields.filter(isShown);
  const withPlace = fields.filter(hasPlace);
  const freeRow = (layout: FormLayout): number => {
    const cells = options.showGrid ? tracksOf(form.get(TRACK_KEYS[layout].rows)).length : 0;
    return firstFreeRow(withPlace, layout, cells);
  };
  return {
    form,
    placed: [...shown.filter(hasPlace)],
    unplaced: [...shown.filterNot(hasPlace)],
    freeRow: { desktop: freeRow("desktop"), mobile: freeRow("mobile") },
  };
}

/** A row counts as taken also while its fields are hidden: an answer elsewhere must not move the unplaced ones. */
function firstFreeRow(placed: Iterable<Field>, layout: FormLayout, after: number): number {
  const keys = PLACEMENT_KEYS[layout];
  const taken = new Set<number>();
  for (const field of placed) {
    const first = field.get(keys.row) ?? 0;
    for (let row = first; row < first + (field.get(keys.rowSpan) || 1); row++) taken.add(row);
  }
  let row = after + 1;
  while (taken.has(row)) row++;
  return row;
}

function isReported(field: Field): boolean {
  const kind = field.get("componentType");
  if (kind === "StaticText") return !field.get("hideOnReport");
  return kind !== "FileUpload" && kind !== "ThankPageText";
}

/** The fields that start in a cell where an earlier one starts already. */
export function conflictsIn(placed: Field[], layout: FormLayout): Set<Field> {
  const { row, col } = PLACEMENT_KEYS[layout];
  const taken = new Set<string>();
  return new Set(
    placed.filter((field) => {
      const cell = `${field.get(row)}-${field.get(col)}`;
      const conflict = taken.has(cell);
      taken.add(cell);
      return conflict;
    }),
  );
}
