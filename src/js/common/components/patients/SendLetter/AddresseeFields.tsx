/*
 * Draws the inputs for the addressee of a letter, depending on the recipient type in the draft. A
 * practice or trust is searched for first, and its name and address fields appear once one is
 * chosen; a custom addressee gets them at once. Nothing is stored here: values come from the
 * draft, changes go back through the controls, and searches are dispatched to the store.
 */
import type { ReactElement } from "react";
import { UserActions } from "../../../actions/UserActions";
import { LabelledField } from "../../controls/LabelledField";
import { TextBox } from "../../controls/TextBox";
import { OrganisationSelect } from "./OrganisationSelect";
import type { RecipientPanelProps } from "./RecipientPanel";

const { SearchGPPractices, SearchNhsTrusts } = UserActions.Actions;

/** What a letter needs to know of an addressee other than the patient, and of the practice that gets a copy. */
export function AddresseeFields({ controls, dispatch }: Omit<RecipientPanelProps, "type">): ReactElement {
  const { draft, onSelectPractice, onSelectTrust, onUpdateRecipient, onNameCcGP } = controls;
  const { type, practice, trust, recipient } = draft;
  const isPractices = type === "GP Practice";
  const isTrusts = type === "NHS Trust";
  // For "Patient" this is false, so the field for the GP's copy is then the only one that can
  // show. For "NHS Trust" it stays unset until a trust is chosen, which keeps the letter from
  // being addressed by hand before that.
  const isPlaceKnown = type === "Custom" || (isPractices && practice) || (isTrusts && trust);

  // The address can be typed for "Custom" alone; otherwise it comes with the chosen organisation,
  // while the name stays open to change. The department needs a chosen trust. The GP's field hangs
  // on ccGP and not on the type, so it can stand beside the others.
  return (
    <>
      {isPractices && (
        <LabelledField label="GP Practice:">
          {(id) => (
            <OrganisationSelect
              id={id}
              placeholder="Name of GP practice"
              notFound="No GP practice is found"
              chosen={practice}
              onSearch={(search) => dispatch(SearchGPPractices(search))}
              onChoose={onSelectPractice}
            />
          )}
        </LabelledField>
      )}
      {isTrusts && (
        <LabelledField label="NHS Trust:">
          {(id) => (
            <OrganisationSelect
              id={id}
              placeholder="Name of NHS trust"
              notFound="No NHS trust is found"
              chosen={trust}
              onSearch={(search) => dispatch(SearchNhsTrusts({ ...search, busy: true }))}
              onChoose={onSelectTrust}
            />
          )}
        </LabelledField>
      )}
      {isTrusts && trust && (
        <TextField
          label="Department:"
          placeholder="Department"
          value={recipient.department}
          onChange={(department) => onUpdateRecipient({ department })}
        />
      )}
      {isPlaceKnown && (
        <>
          <TextField
            label="Name:"
            placeholder={`Name of recipient e.g. Name of ${isPractices ? "GP" : "doctor"} (if known)`}
            value={recipient.name}
            onChange={(name) => onUpdateRecipient({ name })}
          />
          <TextField
            label="Address:"
            placeholder="Postal address of recipient"
            readOnly={type !== "Custom"}
            value={recipient.address}
            onChange={(address) => onUpdateRecipient({ address })}
          />
        </>
      )}
      {draft.ccGP && (
        <TextField
          label="Name and address of GP:"
          placeholder="Name and address of GP"
          value={draft.ccGPName}
          onChange={onNameCcGP}
        />
      )}
    </>
  );
}

type TextFieldProps = {
  label: string;
  placeholder: string;
  value?: string | null;
  readOnly?: boolean;
  onChange: (text: string) => void;
};

/**
 * LabelledField hands an id to its child function, which ties the label to the box. A value of
 * null or undefined becomes an empty string, since React takes an input without a value for an
 * uncontrolled one. Callers get the text and not the event, so they can pass it straight into the
 * draft.
 */
function TextField({ label, value, onChange, ...attributes }: TextFieldProps): ReactElement {
  return (
    <LabelledField label={label}>
      {(id) => (
        <TextBox {...attributes} id={id} value={value ?? ""} onChange={({ target }) => onChange(target.value)} />
      )}
    </LabelledField>
  );
}
