// No page shows this dialog. The wizard's search is in `doctor/newVersion/component/PatientSearchDetails`.

import { Button } from "antd";
import { type FormEvent, type MouseEvent, type ReactElement, useId, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { TextLink } from "../../../common/components/controls/TextLink";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { html } from "../../../common/utils/texts/markup";
import { toIsoDate } from "../../../common/utils/times/dates";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { DisplayDatePicker } from "../../newVersion/component/DisplayDatePicker";
import { FoundPatientRecordModal } from "../../newVersion/component/FoundPatientRecordModal";
import {
  GenderField,
  PatientForm,
  TextField,
  ThirdOfRow,
} from "../../newVersion/component/PatientRecordCreationModal/patientFields";
import { type AwaitPatients, useSearchAnswer } from "../../newVersion/component/useSearchAnswer";
import classes from "./PatientSearchModal.module.css";

/** As the national register names them. */
const GENDERS = [
  { value: "", label: "- not entered -" },
  { value: "male", label: "Male (including trans man)" },
  { value: "female", label: "Female (including trans woman)" },
  { value: "indeterminate", label: "Non-binary" },
  { value: "unknown", label: "Not Stated (Person asked but declined to provide a response)" },
];

/**
 * All four are strings, and a field left blank is an empty string. The format of dob depends on
 * the way out: submit sends it without hyphens, create passes on the date picker's own value.
 */
type Criteria = Record<"firstName" | "surname" | "gender" | "dob", string>;

type PatientSearchModalProps = {
  busy: boolean;
  dispatch: Dispatch;
  /** The date is sent as YYYYMMDD. */
  onSubmit: (search: Criteria & { callback: ReturnType<AwaitPatients> }) => void;
  onSelectingPatient: (patient: { nhsNumber: string; dob: string }) => void;
  /** Goes on by hand, with what has been typed. */
  onCreate?: (typed: Criteria) => void;
  onCancel: () => void;
};

/** Finds a patient by name, gender and date of birth. */
export function PatientSearchModal({
  busy,
  dispatch,
  onSubmit,
  onSelectingPatient,
  onCreate,
  onCancel,
}: PatientSearchModalProps): ReactElement {
  // Ties the Search button to the form: the button sits in the dialog's footer, outside the form
  // element, and submits it through its form attribute.
  const formId = useId();
  const [birthday, setBirthday] = useState("");
  // Null keeps the list of found patients closed. An array opens it, even an empty one, since the
  // check below is for truthiness.
  const [foundPatients, setFoundPatients] = useState<PdsPatient[] | null>(null);
  // Derived at each render rather than stored, so it cannot drift from the birthday. An ISO date
  // of 1980-03-09 becomes 19800309.
  const dob = toIsoDate(birthday).replaceAll("-", "");

  // Serves both the search hook and the list of found patients. The list is closed before the
  // owner hears of the choice, and the date of birth passed on is the one that was searched for,
  // not one read from the patient found.
  const selectPatient = ({ nhsNumber }: { nhsNumber: string }): void => {
    setFoundPatients(null);
    onSelectingPatient({ nhsNumber, dob });
  };
  // Sorts the answer to a search into its outcomes: one patient selected, several to choose from,
  // or nobody. The function it returns is called anew at each submit, to make the callback that
  // travels with that search.
  const awaitPatients = useSearchAnswer({
    onSelectPatient: selectPatient,
    onFoundPatients: setFoundPatients,
    onNobodyFound: () =>
      dispatch(UIActions.Actions.ShowAlert(html`<p class="text-center">No patient was found with these criteria.</p>`)),
  });

  const submit = (event: FormEvent<HTMLFormElement>): void => {
    // Validation stands first, so the handler sees every submit event, even one that is then
    // dropped because a search is still running.
    if (!handleFormValidation(event) || busy) return;
    onSubmit({ ...typedIn(event.currentTarget), dob, callback: awaitPatients() });
  };
  // Unlike submit, this skips validation, so required fields may still be blank when the typed
  // values are passed on.
  const create = ({ currentTarget }: MouseEvent<HTMLElement>): void => {
    // The link is no submit button, so the form has to be found from the clicked element. This
    // works as long as the link is rendered inside the form.
    const form = currentTarget.closest("form");
    if (form) onCreate?.({ ...typedIn(form), dob: birthday });
  };

  // The list of found patients is a sibling of the search dialog, not a replacement. Cancelling
  // the list therefore returns to the search with everything typed still in place.
  return (
    <>
      <Dialog
        title={<DialogTitle onClose={onCancel}>Search for patient</DialogTitle>}
        onDismiss={onCancel}
        size="lg"
        footer={
          <>
            <Button danger disabled={busy} onClick={onCancel}>
              Cancel
            </Button>
            <Button type="primary" htmlType="submit" form={formId} disabled={busy}>
              {busy ? "Searching..." : "Search"}
            </Button>
          </>
        }
      >
        <PatientForm id={formId} onSubmit={submit}>
          <TextField label="First Name" name="firstName" required />
          <TextField label="Surname" name="surname" required />
          <GenderField options={GENDERS} />
          <ThirdOfRow>
            <DisplayDatePicker usePlainDateInput dob={birthday} onChange={(date) => setBirthday(date ?? "")} />
          </ThirdOfRow>
          {onCreate && (
            <ThirdOfRow className={classes.byHand}>
              <TextLink onClick={create}>Manually create patient record</TextLink>
            </ThirdOfRow>
          )}
        </PatientForm>
      </Dialog>
      {foundPatients && (
        <FoundPatientRecordModal
          patients={foundPatients}
          onSelectPatient={selectPatient}
          onCancel={() => setFoundPatients(null)}
        />
      )}
    </>
  );
}

/**
 * Reads the fields from the form element, as they are not held in React state. The birthday is, so
 * the callers add dob themselves. The names must match those of the fields; one that is missing
 * from the form yields an empty string.
 */
function typedIn(form: HTMLFormElement): Omit<Criteria, "dob"> {
  const typed = new FormData(form);
  const textOf = (name: string): string => String(typed.get(name) ?? "");
  return { firstName: textOf("firstName"), surname: textOf("surname"), gender: textOf("gender") };
}
