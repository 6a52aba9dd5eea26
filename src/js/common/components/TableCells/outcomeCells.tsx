/*
 * Renders the two table cells about a case's outcome: its name to read, and buttons for what can
 * be added to it. Both read the persistent row directly. Whether the buttons appear depends on the
 * row and on which callbacks the list passes as metadata. Commenting is handed to the list, while
 * the transport dialog is opened and closed by the cell's own state.
 */
import type { List } from "immutable";
import { type ReactElement, useState } from "react";
import type { TransportOptionGroup } from "../../records/patients/TransportOption";
import { isSameId } from "../../reducers/caseRows";
import { later } from "../../utils/pages/later";
import type { Dispatch } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";
import type { CellProps } from "../lists/PagedTable/column";
import { Glyph, NoValue, RowControl } from "./blocks";
import { OutcomeButton, OutcomeButtonGroup, OutcomeContainer } from "./outcomeButtons";
import classes from "./outcomeCells.module.css";
import type { CaseRow, CaseRowProps } from "./rows";

/**
 * Comes through a dynamic import, so the dialog's code is no static dependency of the tables.
 */
const TransportOptionModal = later(async () => (await import("./TransportOptionModal")).TransportOptionModal);

const BY_EMAIL = "No outcome in Vornalix because case referred via email";

/** The specialist's latest outcome. */
export function SpecialistOutcomeCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  // Just the last question counts: if it has no answer yet, an earlier question's answer is not
  // used and the name comes from the summary.
  const lastAnswer = raw.get("request")?.get("question")?.last()?.get("answer")?.last();
  const name = raw.get("isExternalHospital")
    ? BY_EMAIL
    : lastAnswer?.get("outcome")?.get("name") || raw.get("summary")?.get("outcome")?.get("name");
  if (!name) return <NoValue />;
  return (
    <OutcomeContainer title={name}>
      <span className={classes.name}>{name}</span>
    </OutcomeContainer>
  );
}

type OutcomeEntries = {
  onCommentOutcome?: (call: CaseRow) => void;
  /** Its presence offers transport. */
  onAttachTransportOption?: () => void;
  transportOptions?: List<Persistent<TransportOptionGroup>> | null;
  dispatch: Dispatch;
};

/**
 * The summary names its outcome by id; the flag is on the entry of the same id in the row's
 * `specialistOutcomes`. No outcome, no list or no match means false.
 */
function isCommentable(raw: CaseRow): boolean {
  const outcomeId = raw.get("summary")?.get("outcome")?.get("id");
  const outcomes = raw.get("specialistOutcomes");
  return Boolean(outcomeId && outcomes?.find((outcome) => isSameId(outcome.get("id"), outcomeId))?.get("commentable"));
}

/** What the referrer can add to an outcome: a comment with files, and transport for the patient. */
export function OutcomeCell({ rowData: { raw }, metadata }: CellProps<CaseRow, OutcomeEntries>): ReactElement {
  const { onCommentOutcome, onAttachTransportOption, transportOptions, dispatch } = metadata;
  // The dialog is mounted only while this is true, so its component state starts afresh at each
  // opening. The hook has to stay above the early return, as React needs the same hooks at each
  // render.
  const [choosingTransport, setChoosingTransport] = useState(false);
  // Undefined if the outcome takes no comment or if the list gave no callback; the button needs
  // both.
  const comment = isCommentable(raw) ? onCommentOutcome : undefined;
  if (!comment && !onAttachTransportOption) return <NoValue />;
  // An empty comment and an empty list of files don't count, so the dot stays away.
  const hasComment = Boolean(raw.get("requesterComment") || raw.get("requesterFiles")?.size);

  return (
    <RowControl>
      <OutcomeButtonGroup>
        {comment && (
          <OutcomeButton title="Click to attach files or comment to case" onClick={() => comment(raw)}>
            <Glyph name="fa-paperclip" />
            {hasComment && <span className="dot" />}
          </OutcomeButton>
        )}
        {onAttachTransportOption && (
          <OutcomeButton title="Arrange transport" onClick={() => setChoosingTransport(true)}>
            <Glyph name="directions_bus" />
          </OutcomeButton>
        )}
      </OutcomeButtonGroup>
      {choosingTransport && (
        <TransportOptionModal
          call={raw}
          transportOptions={transportOptions}
          dispatch={dispatch}
          onClose={() => setChoosingTransport(false)}
        />
      )}
    </RowControl>
  );
}
