/*
 * Holds a page of development records and two panels over it, one for writing a reflection and one
 * for a report. Each panel has a flag and a case that are set and cleared together. What is typed
 * goes into the panel's case and not into the rows of the list, so hiding the panel drops it from
 * this slice.
 */
import { List } from "immutable";
import type { CPDListActions } from "../actions/CPDListActions";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { giveWay, type Views } from "./giveWay";

export type CPDListState = {
  cpds: List<Persistent<CaseRecord>>;
  /** The category shown; null while another view is. */
  state: string | null;
  type: string;
  keyword: string | null;
  count: number;
  offset: number;
  max: number;
  ShowCPDReview: boolean;
  /** The case with the reflection that is being written. */
  cpdReview?: Persistent<CaseRecord> | null;
  ShowCPDReport: boolean;
  cpdReport: Persistent<CaseRecord> | null;
};

export const INITIAL_CPD_LIST_STATE = mapOf<CPDListState>({
  cpds: List(),
  state: null,
  type: "CALL",
  keyword: null,
  count: 0,
  offset: 0,
  max: 10,
  ShowCPDReview: false,
  cpdReview: null,
  ShowCPDReport: false,
  cpdReport: null,
});

/** The user's records of continuing professional development. */
export const cpdList = createReducer(INITIAL_CPD_LIST_STATE)
  .reactTo<typeof CPDListActions>({
    FetchedCPDs: (slice, { cpds, state, offset, count, keyword }) =>
      patch(slice, { cpds: persist(cpds), state, offset, count, keyword }),
    // The case is stored as it comes, without persist, and has to be immutable already: the edits
    // below call setIn on it.
    ShowCPDReview: (slice, cpdReview) => patch(slice, { ShowCPDReview: true, cpdReview }),
    HideCPDReview: (slice) => patch(slice, { ShowCPDReview: false, cpdReview: null }),
    ShowCPDReport: (slice, cpdReport) => patch(slice, { ShowCPDReport: true, cpdReport }),
    HideCPDReport: (slice) => patch(slice, { ShowCPDReport: false, cpdReport: null }),
    // Changes one property, named by valueField, of the summary field at this index. If no review
    // is open, the optional call gives undefined instead of failing.
    FieldValueChanged: (slice, { index, valueField, value }) =>
      slice.update("cpdReview", (review) => review?.setIn(["summary", "fieldValues", index, valueField], value)),
    // The text goes into the first entry of the question's answers, whatever the index of the
    // question is.
    QuestionValueChanged: (slice, { index, value }) =>
      slice.update("cpdReview", (review) =>
        review?.setIn(["request", "question", index, "answer", 0, "answer"], value),
      ),
  })
  .reactTo<Views>(giveWay((slice) => slice.set("state", null), ["FetchedCPDs"]))
  .build();
