/*
 * Shows why access was lost and, if unsaved texts came with the loss, offers them in a read-only
 * box with a button to copy them. Without texts only the reason appears.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { LostAccess } from "../../../actions/UserActions/lostPlace";
import { copyWithNotice } from "../../../utils/texts/copyWithNotice";
import { LabelledField } from "../../controls/LabelledField";
import { MultilineTextBox } from "../../controls/MultilineTextBox";
import { FOCUS_FIRST } from "../../dialogs/Dialog";
import classes from "./LostAccess.module.css";

/** Why something is closed, and what its user has written there. */
export function LossNote({ loss: { reason, texts } }: { loss: LostAccess }): ReactElement {
  // The box asks for the first focus only when there are texts. LostRight gives that mark to its
  // button only when there are none, so the two do not compete.
  return (
    <div className={classes.note}>
      <p role="status">{reason}</p>
      {texts && (
        <>
          <LabelledField label="What you have written could not be saved. Copy it if you still need it.">
            {(id) => <MultilineTextBox id={id} readOnly rows={5} value={texts} {...FOCUS_FIRST} />}
          </LabelledField>
          <Button onClick={() => copyWithNotice(texts, "Copied to the clipboard")}>Copy</Button>
        </>
      )}
    </div>
  );
}
