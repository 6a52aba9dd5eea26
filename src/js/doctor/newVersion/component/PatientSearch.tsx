/*
 * Looks up a patient by NHS number, either when the input reports one or when the form is
 * submitted. Both ways meet in lookUp, which keeps the number so that the button can repeat the
 * search. If the caller reports that the register can't be reached, the not-found notice is asked
 * for with its error flag set.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextLink } from "../../../common/components/controls/TextLink";
import { NHSNumberInput } from "../../../common/components/NHSNumberInput";
import { trackEvent } from "../../../common/mixpanel";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import classes from "./PatientSearch.module.css";

type PatientSearchProps = {
  busy: boolean;
  /**
   * Changes only the button's text; busy is what holds a submit back.
   */
  searchBusy: boolean;
  /** The callback hears that the national register can't be reached. */
  onNumberChanged: (nhsNumber: string, onPdsApiError: () => void) => void;
  onShowPatientNotFound: (show: boolean, ifPdsApiError?: boolean) => void;
  /** To the search by name and date of birth. */
  changeTab: () => void;
  /** In place of the way there. */
  switchBar?: ReactNode;
};

/** Finds a patient by NHS number, as soon as it is complete. */
export function PatientSearch({
  busy,
  searchBusy,
  onNumberChanged,
  onShowPatientNotFound,
  changeTab,
  switchBar,
}: PatientSearchProps): ReactElement {
  // Null until the input reports a number and again once it reports an error, so that the button
  // can't repeat an outdated one.
  const [number, setNumber] = useState<string | null>(null);

  const lookUp = (nhsNumber: string): void => {
    setNumber(nhsNumber);
    trackEvent("Search Patient By NHS number");
    onNumberChanged(nhsNumber, () => onShowPatientNotFound(true, true));
  };
  const submit = (event: FormEvent): void => {
    // The validation stands first so that it handles the event of each submit, even when busy or a
    // missing number then stops the search.
    if (handleFormValidation(event) && number && !busy) lookUp(number);
  };

  return (
    <form className={classes.form} onSubmit={submit}>
      <LabelledField label="NHS number" required>
        {(id) => <NHSNumberInput id={id} onNumberChanged={lookUp} onHandleError={() => setNumber(null)} />}
      </LabelledField>
      <Button type="primary" htmlType="submit" block>
        {searchBusy ? "Searching..." : "Search for patient"}
      </Button>
      <div>
        {switchBar ?? (
          <>
            No NHS number? <TextLink onClick={changeTab}>Search by patient details.</TextLink>
          </>
        )}
      </div>
    </form>
  );
}
