/*
 * Asks for the date of birth in three fields and has it checked before anything else is shown.
 * Typing keeps only digits; on submit the parts are joined and tested here first, and only a
 * possible date is dispatched to be verified. Nothing here leads on after a success: this screen
 * only deals with what went wrong.
 */
import { Button } from "antd";
import dayjs from "dayjs";
import { type ChangeEvent, type ReactElement, useId, useState } from "react";
import { plainDigits } from "../../common/utils/texts/plainDigits";
import { SHOWN_DATE } from "../../common/utils/times/dates";
import { PatientActions } from "../actions/PatientActions";
import classes from "./Identity.module.css";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";

/**
 * The names are also the keys of the typed state and, after "bday-", the autocomplete tokens of
 * the browser, so they have to change together.
 */
const PARTS = [
  { name: "day", label: "Day", digits: 2 },
  { name: "month", label: "Month", digits: 2 },
  { name: "year", label: "Year", digits: 4 },
] as const;

const PROBLEMS = {
  noDate: "Please enter a real date, for example 27 3 1962.",
  refused: "This is not the date of birth that we have. Please check it and try again.",
  notJudged: "We could not check the date of birth just now. Please try again in a moment.",
};

/** Those who get these links treat the patient. */
const FOR_CLINICIANS = ["doctor_download_report", "specialist_download_report"];

const EMPTY = { day: "", month: "", year: "" };

/** DD/MM/YYYY, or nothing for what can be no date of birth. */
function dateOf({ day, month, year }: typeof EMPTY): string | undefined {
  // Day 1, month 2 and year 1950 give 01/02/1950. The year is not padded, so a short one such as
  // 62 fails the strict parsing below instead of being guessed.
  const text = `${day.padStart(2, "0")}/${month.padStart(2, "0")}/${year}`;
  // Strict parsing refuses 31/02/1950, which would otherwise roll over into March.
  const date = dayjs(text, SHOWN_DATE, true);
  // Today still passes, as it is parsed as midnight; tomorrow does not.
  return date.isValid() && !date.isAfter(dayjs()) ? text : undefined;
}

/** Nothing about the patient is shown before. */
export function Identity({ store, dispatch }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  const [typed, setTyped] = useState(EMPTY);
  // Read at the first render only: an error already in the store is shown at once, and later ones
  // come through confirm.
  const [problem, setProblem] = useState(patient.get("error") ? PROBLEMS.refused : undefined);
  const problemId = useId();

  const type = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    // Digits of other scripts have to be converted first, because \D matches them and would delete
    // them: "۱" becomes "1", while a letter or a slash disappears.
    setTyped({ ...typed, [target.name]: plainDigits(target.value).replace(/\D/g, "") });
  };
  const confirm = async (): Promise<void> => {
    if (patient.get("busy")) return;
    // The old message goes before the server is asked, so that the same refusal appears anew and
    // is read out again.
    setProblem(undefined);
    const dateOfBirth = dateOf(typed);
    if (!dateOfBirth) {
      setProblem(PROBLEMS.noDate);
      return;
    }
    const result = await dispatch(PatientActions.Actions.VerifyInteraction({ dateOfBirth }));
    // True needs no message here, and false is a refusal. Null or undefined means that nothing was
    // decided, and any other result is shown as the message itself.
    if (result !== true) setProblem(result === false ? PROBLEMS.refused : (result ?? PROBLEMS.notJudged));
  };

  // Without an interaction the type counts as empty, and the wording is the one for patients.
  const isForClinician = FOR_CLINICIANS.includes(patient.get("interaction")?.get("type") ?? "");
  const title = isForClinician ? "The patient's date of birth" : "What is your date of birth?";
  const actions = (
    <Button type="primary" size="large" block htmlType="submit" loading={patient.get("busy")}>
      Continue
    </Button>
  );
  return (
    <Page title={title} actions={actions} onSubmit={confirm}>
      <p>
        {isForClinician
          ? "Please enter it to open the report."
          : "We ask so that nobody else can open your link. If you do this for someone else, enter their date of birth."}
      </p>
      {problem && <Problem id={problemId}>{problem}</Problem>}
      <fieldset className={classes.date} aria-describedby={problem && problemId}>
        <legend className="visually-hidden">Date of birth</legend>
        {PARTS.map(({ name, label, digits }) => (
          <label key={name}>
            {label}
            <input
              name={name}
              className={digits === 4 ? classes.year : undefined}
              inputMode="numeric"
              autoComplete={`bday-${name}`}
              maxLength={digits}
              required
              value={typed[name]}
              onChange={type}
            />
          </label>
        ))}
      </fieldset>
    </Page>
  );
}
