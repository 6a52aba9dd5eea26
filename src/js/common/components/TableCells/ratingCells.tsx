/*
 * Cells for rating a case and classifying it for CPD, and for reading ratings already given. The
 * cells that change something need an answered case and otherwise show whether a specialist holds
 * it. They hand the choice to callbacks from the list's metadata; the rating cell waits for the
 * reply and keeps the accepted value itself, while classifying expects none.
 */
import { Popover } from "antd";
import { type ReactElement, useState } from "react";
import { browserBoxes } from "../../../platform/browserBoxes";
import type { CaseListEntry } from "../../records/cases/CaseRecord";
import type { Id } from "../../records/people/UserRecord";
import { plain } from "../../utils/store/persistent";
import { StarRating } from "../controls/StarRating";
import type { CellProps, RowProps } from "../lists/PagedTable/column";
import { Glyph, RowControl } from "./blocks";
import { CPD_LABELS, type CpdState } from "./cpdStates";
import classes from "./ratingCells.module.css";
import { type AnyRow, type CaseRow, type CaseRowProps, fieldOf } from "./rows";

/**
 * Needs both: a summary without a specialist, or a specialist who hasn't reported, is not enough.
 */
const isAnswered = (raw: CaseRow): boolean => Boolean(raw.get("specialistId") && raw.get("summary"));

/** Whether a specialist holds the case. */
export function ConsultationStatus({ rowData }: CaseRowProps): ReactElement {
  return rowData.raw.get("specialistId") ? (
    <Glyph name="radio_button_checked" label="With a specialist" className={classes.accent} />
  ) : (
    <Glyph name="radio_button_unchecked" label="Not with a specialist yet" className={classes.accent} />
  );
}

/** Tells whether the rating was taken. */
export type RateCase = (id: Id, rating: number) => Promise<boolean>;

type RatingEntries = { onRateCase?: RateCase };

export function RatingCell({ rowData, metadata }: CellProps<CaseRow, RatingEntries>): ReactElement {
  const { raw } = rowData;
  // The row's rating is read when the cell mounts; after that, the last one accepted here is
  // shown.
  const [taken, setTaken] = useState(raw.get("rating"));
  // Serves only as a key. A refusal leaves `taken` as it was, so without a new key the stars would
  // keep what was clicked; going from 0 to 1 mounts them anew with `taken`.
  const [refusals, setRefusals] = useState(0);
  if (!isAnswered(raw)) return <ConsultationStatus rowData={rowData} />;

  const rate = async (rating: number): Promise<void> => {
    // Without a callback the awaited value is undefined, which counts as a refusal: the click
    // doesn't stick.
    if (await metadata.onRateCase?.(raw.get("id"), rating)) setTaken(rating);
    else setRefusals((count) => count + 1);
  };

  return (
    <RowControl>
      <StarRating
        // A refused rating gives way to the one that holds.
        key={refusals}
        name={`rating-${raw.get("id")}`}
        totalStars={5}
        size={15}
        rating={taken}
        editing
        onRatingClick={(_, { rating }) => rate(rating)}
      />
    </RowControl>
  );
}

/**
 * A case as a plain object with the chosen state added, not a persistent row.
 */
export type ClassifiedCase = CaseListEntry & { cpdState: CpdState };

type ClassifyEntries = { onDorpCPD?: (call: ClassifiedCase) => void };

export function ClassifyCPDCell({ rowData, metadata }: CellProps<CaseRow, ClassifyEntries>): ReactElement {
  const { raw } = rowData;
  if (!isAnswered(raw)) return <ConsultationStatus rowData={rowData} />;
  const classify = (cpdState: CpdState): void => {
    // The box blocks until it is answered, and declining ends here without a call to the list.
    if (!browserBoxes().confirm(`Classify this case into ${CPD_LABELS[cpdState]}`)) return;
    // Works on a plain copy, so the row in the store doesn't get the `cpdState`.
    metadata.onDorpCPD?.({ ...plain<CaseListEntry>(raw), cpdState });
  };
  // The select is held at the empty value and returns to its prompt after each choice. So the same
  // state can be picked again after declining, which otherwise would be no change and fire no
  // event.
  return (
    <RowControl>
      <select
        className={classes.classify}
        aria-label="Classify into CPD"
        value=""
        onChange={(event) => classify(event.target.value as CpdState)}
      >
        <option value="" disabled>
          Classify into CPD
        </option>
        {Object.entries(CPD_LABELS).map(([state, label]) => (
          <option key={state} value={state}>
            {label}
          </option>
        ))}
      </select>
    </RowControl>
  );
}

export function RatingWithClassifyCell(props: CellProps<CaseRow, RatingEntries & ClassifyEntries>): ReactElement {
  // Both cells make this check themselves; without it here, an unanswered case would show its
  // status twice.
  if (!isAnswered(props.rowData.raw)) return <ConsultationStatus rowData={props.rowData} />;
  return (
    <>
      <ClassifyCPDCell {...props} />
      <RatingCell {...props} />
    </>
  );
}

/** The referrer's rating, where it can only be read. */
export function RatedCell({ rowData: { raw } }: CaseRowProps): ReactElement | null {
  const rating = raw.get("rating");
  // A rating of 0 counts as none, like a missing one.
  if (raw.get("status") !== "COMPLETED" || !raw.get("summary") || !rating) return null;
  return (
    <span className={classes.accent}>
      <Glyph name="fa-star-o" /> {rating}
    </span>
  );
}

/** What a patient thought of a video consultation. */
export function EvaluateCell({ rowData: { raw } }: RowProps<AnyRow>): ReactElement | null {
  const stars = fieldOf<number>(raw, "evaluateStar") ?? 0;
  const comments = fieldOf<string>(raw, "evaluateComments");
  // Comments without stars are not shown either.
  if (stars <= 0) return null;
  const rating = (
    <span>
      {stars} <Glyph name="fa-star" label="stars" />
    </span>
  );
  return comments ? <Popover content={<RowControl>{comments}</RowControl>}>{rating}</Popover> : rating;
}
