/*
 * Searches for a patient by first name, surname and date of birth. The three values live in state
 * here, and a submit has to pass the form's validation, the date and both names before onSubmit
 * gets them. With them goes a callback from useSearchAnswer, which holds the handlers for one
 * patient, several or none, so the answer does not pass through this component's state.
 */
import { Button, Input, type InputProps, type InputRef } from "antd";
import { type FormEvent, type ReactElement, type Ref, useState } from "react";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextLink } from "../../../common/components/controls/TextLink";
import { trackEvent } from "../../../common/mixpanel";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { canTakeFocus } from "../../../common/utils/screen/device";
import { FOCUS_FIRST, useFirstFocus } from "../../../common/utils/screen/focusFirst";
import { straightApostrophes } from "../../../common/utils/texts/searchText";
import { toIsoDate } from "../../../common/utils/times/dates";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { DisplayDatePicker } from "./DisplayDatePicker";
import { isSearchableName } from "./isSearchableName";
import classes from "./PatientSearch.module.css";
import { type AwaitPatients, type ClaimCase, useSearchAnswer } from "./useSearchAnswer";
import { useShortNotice } from "./useShortNotice";

/**
 * Lets other modules import the date picker from here as well.
 */
export { DisplayDatePicker };

type PatientSearchDetailsProps = {
  busy: boolean;
  searchBusy: boolean;
  /** The date is sent as YYYYMMDD. */
  onSubmit: (search: { firstName: string; surname: string; dob: string; callback: ReturnType<AwaitPatients> }) => void;
  onSelectPatient: (patient: { nhsNumber: string }) => void;
  /** Several patients fit. */
  onFoundPatients: (patients: PdsPatient[]) => void;
  onShowPatientNotFound: (show: boolean) => void;
  /** To the search by NHS number. */
  changeTab: () => void;
  claimCase?: ClaimCase;
  usePlainDateInput?: boolean;
};

/** Finds a patient by name and date of birth. */
export function PatientSearchDetails({
  busy,
  searchBusy,
  onSubmit,
  onSelectPatient,
  onFoundPatients,
  onShowPatientNotFound,
  changeTab,
  claimCase,
  usePlainDateInput,
}: PatientSearchDetailsProps): ReactElement {
  const firstField = useFirstFocus<InputRef>();
  const [firstName, setFirstName] = useState("");
  const [surname, setSurname] = useState("");
  const [dob, setDob] = useState<string | null>(null);
  const [showDateRequired, askForDate] = useShortNotice();
  const awaitPatients = useSearchAnswer({
    claimCase,
    onSelectPatient,
    onFoundPatients,
    onNobodyFound: () => onShowPatientNotFound(true),
  });

  const submit = (event: FormEvent): void => {
    // The validation is called before busy is looked at, so it handles the event even when the
    // search is then held back.
    if (!handleFormValidation(event) || busy) return;
    const date = toIsoDate(dob ?? "");
    // Asked for before the names are checked, so a missing date and a malformed name are both
    // shown after one submit.
    if (!date) askForDate();
    if (!date || !isSearchableName(surname) || !isSearchableName(firstName)) return;
    trackEvent("Search Patient By patient details");
    // The apostrophes are changed only in what is sent; the fields keep the text as typed. The
    // date loses its hyphens, so "1980-02-29" goes out as "19800229". awaitPatients is called only
    // here, after all checks, so a refused submit awaits nothing.
    onSubmit({
      firstName: straightApostrophes(firstName),
      surname: straightApostrophes(surname),
      dob: date.replaceAll("-", ""),
      callback: awaitPatients(),
    });
  };

  // Where canTakeFocus() is false, the spread in the first field adds nothing, and the field is
  // not marked with FOCUS_FIRST.
  return (
    <form className={classes.form} onSubmit={submit}>
      <NameField
        label="First Name"
        ref={firstField}
        {...(canTakeFocus() && FOCUS_FIRST)}
        value={firstName}
        onChange={setFirstName}
        help="To search for different name spellings and abbreviations, use the first three characters and *. For example, to search for Annabel, use Ann*"
      />
      <NameField label="Surname" value={surname} onChange={setSurname} />
      <DisplayDatePicker
        dob={dob}
        onChange={setDob}
        showDateRequired={showDateRequired}
        usePlainDateInput={usePlainDateInput}
      />
      <Button type="primary" htmlType="submit" block>
        {searchBusy ? "Searching..." : "Search for patient"}
      </Button>
      <div>
        You can also <TextLink onClick={changeTab}>search by NHS number.</TextLink>
      </div>
    </form>
  );
}

/**
 * The change handler gets the bare text instead of the event, so that a state setter can be passed
 * as it is.
 */
type NameFieldProps = Omit<InputProps, "onChange" | "value"> & {
  ref?: Ref<InputRef>;
  label: string;
  help?: string;
  value: string;
  onChange: (name: string) => void;
};

/**
 * The ref travels among the attributes to the Input. They are spread first, so the id, value,
 * required and the other props set here win over a caller's.
 */
function NameField({ label, help, value, onChange, ...attributes }: NameFieldProps): ReactElement {
  // An empty name shows no format error, so an untouched form starts without complaints; required
  // takes care of it at submit.
  return (
    <LabelledField label={label} required error={value !== "" && !isSearchableName(value) && "Invalid name format."}>
      {(id) => (
        <Input
          {...attributes}
          id={id}
          autoComplete="off"
          required
          suffix={help && <InfoTip about={label}>{help}</InfoTip>}
          value={value}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
    </LabelledField>
  );
}
