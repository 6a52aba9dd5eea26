/*
 * Decides whether the dialog is looking up, asking for the birth date or taking typed details, and
 * puts the questions to the national register. The opening data choose the first step. An answer
 * then leads to onFound, to a confirmation before typing by hand, or back to the birth date. A
 * newer look-up takes the place of the awaited one, so a late answer to an older question is
 * dropped.
 */
import dayjs, { type Dayjs } from "dayjs";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import type { PatientCreation } from "../../../../common/records/cases/NewCall";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { html } from "../../../../common/utils/texts/markup";
import { SHOWN_DATE } from "../../../../common/utils/times/dates";

/** How the national register is asked for a date. */
const SENT_DATE = "YYYYMMDD";

type PatientSearch = { nhsNumber: string; dob: string; firstName?: string; surname?: string };

/** Null when the register knows nobody, and nothing when it could not be asked. */
type Answer = PdsPatient | null | undefined;

export type RegisterLookUp = {
  nhsNumber?: string | null;
  dispatch: Dispatch;
  /** Without it the patient's details can only be typed. */
  onGetPatientDetailsByNHSNumber?: (search: PatientSearch & { callback: (patient: Answer) => void }) => void;
};

type PatientCreationProps = RegisterLookUp & { opening: PatientCreation; onFound: (patient: PdsPatient) => void };

/** The way to a patient's details: from the national register when number and birth date find them there, else by hand. */
export function usePatientCreation({
  opening,
  nhsNumber,
  dispatch,
  onFound,
  onGetPatientDetailsByNHSNumber,
}: PatientCreationProps) {
  const details = opening.initialValue ?? {};
  // Strict parsing takes no impossible dates: "19800229" is valid, "19810229" is not, and neither
  // is the empty string that stands for no date.
  const knownBirthday = dayjs(opening.dob ?? details.dob ?? "", [SHOWN_DATE, SENT_DATE], true);
  const [birthday, setBirthday] = useState(knownBirthday.isValid() ? knownBirthday.format(SHOWN_DATE) : "");
  const [step, setStep] = useState<"lookingUp" | "askingBirthday" | "byHand">(() => {
    // With fromErs set, skipSearch is overruled and the register is still asked.
    if (opening.skipSearch && !opening.fromErs) return "byHand";
    return knownBirthday.isValid() ? "lookingUp" : "askingBirthday";
  });
  /** The look-up whose answer counts. */
  const awaited = useRef<PatientSearch>(null);

  const lookUp = (number: string | null | undefined, date: Dayjs): void => {
    const { firstName, surname } = details;
    const search = { nhsNumber: number ?? "", dob: date.format(SENT_DATE), firstName, surname };
    awaited.current = search;
    const answer = (patient: Answer): void => {
      // Compares the object itself, not its contents, so two look-ups for the same number and date
      // are still told apart.
      if (awaited.current !== search) return;
      if (patient) onFound(patient);
      else if (patient === null) askForDetails(search, date.format(SHOWN_DATE));
      else askForBirthday();
    };
    onGetPatientDetailsByNHSNumber?.({ ...search, callback: answer });
  };

  const askForDetails = async (
    { nhsNumber, firstName, surname }: PatientSearch,
    dateOfBirth: string,
  ): Promise<void> => {
    const isAccepted = await confirmed(
      { dispatch },
      {
        patient: { nhsNumber, dateOfBirth, firstName, surname },
        message: html`<p class="text-center">No patient is found on NHS Spine with the given details. <br/><br/>Would you like to enter patient details manually?</p>`,
      },
    );
    if (isAccepted) setStep("byHand");
    else askForBirthday();
  };

  const askForBirthday = (): void => {
    setBirthday("");
    setStep("askingBirthday");
  };

  // Unlike the bare setBirthday, which the typed form uses, this also asks the register once the
  // date is complete.
  const typeBirthday = (typed: string): void => {
    setBirthday(typed);
    // Dropped before the text is parsed: even a half-typed date makes the answer to the previous
    // one worthless.
    awaited.current = null;
    const date = dayjs(typed, SHOWN_DATE, true);
    if (date.isValid()) lookUp(nhsNumber, date);
  };

  // The first look-up takes the number from the opening data, those after a typed date take the
  // nhsNumber prop.
  const lookUpAtFirst = useEffectEvent(() => {
    if (step === "lookingUp") lookUp(opening.nhsNumber, knownBirthday);
  });
  // Runs at mount. The clean-up forgets the awaited look-up, so an answer that comes after the
  // dialog has gone calls nothing.
  useEffect(() => {
    lookUpAtFirst();
    return () => {
      awaited.current = null;
    };
  }, []);

  return { step, birthday, setBirthday, typeBirthday };
}
