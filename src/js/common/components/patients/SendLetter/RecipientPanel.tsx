/*
 * Puts together the side of the dialog that says where a message goes. A text message needs no
 * more than its numbers; an e-mail also gets a choice of addressee and copies, and the fields that
 * go with it. The parts share one draft through the controls, so a choice in one decides what the
 * others show.
 */
import { type ReactElement, useId } from "react";
import type { CorrespondenceType } from "../../../records/patients/CorrespondenceRecord";
import type { Dispatch } from "../../../utils/store/buildActions";
import { Option } from "../../controls/FormField/Option";
import { LabelledField } from "../../controls/LabelledField";
import { AddresseeFields } from "./AddresseeFields";
import { RECIPIENT_TYPES } from "./letterDraft";
import { RecipientsInput } from "./RecipientsInput";
import classes from "./SendLetter.module.css";
import type { LetterDraftControls } from "./useLetterDraft";

export type RecipientPanelProps = { type: CorrespondenceType; controls: LetterDraftControls; dispatch: Dispatch };

/** Where the message goes, and for a letter whom it is addressed to. */
export function RecipientPanel({ type, controls, dispatch }: RecipientPanelProps): ReactElement {
  const { draft, change } = controls;
  // A letter to the patient needs no further fields unless the GP gets a copy. So "Patient" alone
  // shows nothing more, "Patient" with ccGP shows the GP's field, and "Custom" shows the
  // addressee's fields either way.
  const isAddressed = type === "EMAIL" && (draft.type !== "Patient" || draft.ccGP);
  return (
    <div className={classes.fields}>
      <LabelledField label="To:">
        {(id) => (
          <RecipientsInput
            id={id}
            type={type}
            recipients={draft.recipients}
            onChange={(recipients) => change({ recipients })}
          />
        )}
      </LabelledField>
      {type === "EMAIL" && <RecipientType {...controls} />}
      {isAddressed && !draft.ccGP && <hr />}
      {isAddressed && <AddresseeFields controls={controls} dispatch={dispatch} />}
    </div>
  );
}

/**
 * Nobody is offered a copy of their own letter: the patient's box is missing for "Patient", the
 * GP's for "GP Practice". The patient's copy is a plain change of the draft, while the type and
 * the GP's copy go through handlers of their own.
 */
function RecipientType({ draft, change, onSwitchRecipientType, onSelectCcGP }: LetterDraftControls): ReactElement {
  // Serves twice: it names the group for screen readers, and as the radios' shared name it keeps
  // them apart from other groups on the page.
  const labelId = useId();
  return (
    <div>
      <span id={labelId}>Recipient:</span>
      <div>
        <div role="radiogroup" aria-labelledby={labelId} className={classes.options}>
          {RECIPIENT_TYPES.map((type) => (
            <Option
              key={type}
              type="radio"
              name={labelId}
              text={type}
              checked={type === draft.type}
              onChange={() => onSwitchRecipientType(type)}
            />
          ))}
        </div>
        <div className={classes.options}>
          {draft.type !== "Patient" && (
            <Option
              type="checkbox"
              text="cc. patient"
              checked={draft.ccPatient}
              onChange={({ target }) => change({ ccPatient: target.checked })}
            />
          )}
          {draft.type !== "GP Practice" && (
            <Option
              type="checkbox"
              text="cc. patient's registered GP"
              checked={draft.ccGP}
              onChange={({ target }) => onSelectCcGP(target.checked)}
            />
          )}
        </div>
      </div>
    </div>
  );
}
