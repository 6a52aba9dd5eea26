import type { ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { CONSENT_MESSAGE, CONSENT_NOTE, CONSENT_STATEMENT } from "../../utils/consentTexts";
import classes from "./ConsentParagraph.module.css";

type ConsentParagraphProps = {
  /** What holds for pictures of children is said as well. */
  hasNote: boolean;
  /** Whether the pictures may be used for teaching; they may until the box is cleared. */
  onChange?: (consented: boolean) => void;
};

/** What a clinician confirms before a patient's pictures and videos are stored. */
export function ConsentParagraph({ hasNote, onChange }: ConsentParagraphProps): ReactElement {
  return (
    <div className={classes.consent}>
      {CONSENT_MESSAGE}
      <Checkbox className={classes.statement} defaultChecked onChange={(event) => onChange?.(event.target.checked)}>
        {CONSENT_STATEMENT}
      </Checkbox>
      {hasNote && (
        <div className={classes.note}>
          <i className="fa fa-exclamation-circle" aria-hidden="true" />
          {CONSENT_NOTE}
        </div>
      )}
    </div>
  );
}
