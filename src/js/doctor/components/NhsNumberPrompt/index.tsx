/*
 * Chooses which step of the patient prompt to show, from `showNhsNumberPrompt` in the `ui` part of
 * the store. Nothing is drawn while that is unset. Otherwise the `validated` result picks the tip,
 * the form for a new record, the found patient or the search, in that order. The steps report back
 * by dispatching actions, and the changed store then leads to the next step.
 */
import { type ReactElement, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import type { StoreProps } from "../../../common/immutable-store";
import type { PatientCreation } from "../../../common/records/cases/NewCall";
import type { FoundPatient } from "../../../common/records/dialogs";
import type { CommonState } from "../../../common/reducers/CommonState";
import { currentPractice, type SignedInUser } from "../../../common/utils/session/currentOrganisation";
import { persist, plain } from "../../../common/utils/store/persistent";
import { PatientRecordCreationModal } from "../../newVersion/component/PatientRecordCreationModal";
import { PatientRecordTipCreationModal } from "../../newVersion/component/PatientRecordTipCreationModal";
import type { HoldsRecentPatients } from "../../utils/recentPatients";
import { ConfirmedPatient } from "./ConfirmedPatient";
import { PatientFinder } from "./PatientFinder";

export { ConsentParagraph } from "../patients/ConsentParagraph";

const { CheckedNhsNumber, CreatePatientRecord, HideNhsNumberPrompt } = UIActions.Actions;

/**
 * Built once outside the component, so every render hands the form the same object.
 */
const BY_HAND = persist<PatientCreation>({ nhsNumber: null, skipSearch: true });

/** Finds the patient whom an action outside the new-case view needs, and has the user confirm who it is. */
export function NhsNumberPrompt({
  store,
  dispatch,
  user,
}: StoreProps<CommonState & HoldsRecentPatients> & { user: SignedInUser }): ReactElement | null {
  // Read once, when the component mounts, and kept from then on. The hook has to stay above the
  // early return, because React needs the same hooks to run on every render.
  const [searchesByDetails] = useState(() => Boolean(currentPractice(user)?.get("searchByDetails")));
  const prompt = store.get("ui").get("showNhsNumberPrompt");
  if (!prompt) return null;

  const busy = store.get("ui").get("busy");
  const validated = prompt.get("validated");
  const patient = validated?.get("patient");

  // `null` closes the prompt without a patient; confirming dispatches the same action with one.
  const close = (): void => {
    dispatch(HideNhsNumberPrompt(null));
  };
  const warn = prompt.get("warningClose");
  // With a warning set, closing is left to it: it receives `close` and the prompt stays until that
  // is called.
  const giveUp = (): void => {
    if (warn) warn(close);
    else close();
  };
  /** Whoever would lose something can look for another patient instead. */
  const cancel = (): void => {
    if (warn) dispatch(CheckedNhsNumber({}));
    else close();
  };

  // Tested before `createNew`, which is why going on by hand sends `createNewTip: false` together
  // with `createNew: true`.
  if (validated?.get("createNewTip")) {
    return (
      <PatientRecordTipCreationModal
        skipCancel
        onCancel={giveUp}
        onCreatePatientManually={() =>
          dispatch(CheckedNhsNumber({ patient: null, createNew: true, createNewTip: false }))
        }
      />
    );
  }
  // Comes before the test for a patient, so a wish to create a record wins over a found one.
  if (validated?.get("createNew")) {
    return (
      <PatientRecordCreationModal
        initialValue={BY_HAND}
        busy={busy}
        dispatch={dispatch}
        onSubmit={(details) => dispatch(CreatePatientRecord(details))}
        onCancel={cancel}
        onClose={giveUp}
      />
    );
  }
  // `toObject` unwraps the outermost level only; nested values remain as the store holds them.
  const options = prompt.toObject();
  if (patient) {
    return (
      <ConfirmedPatient
        patient={plain<FoundPatient>(patient)}
        options={options}
        busy={busy}
        searchesByDetails={searchesByDetails}
        onCancel={cancel}
        onClose={giveUp}
        onConfirm={(confirmed) => dispatch(HideNhsNumberPrompt(confirmed))}
      />
    );
  }
  // The search is where `cancel` would lead back to, so cancelling here gives up instead.
  return (
    <PatientFinder
      options={options}
      notFound={Boolean(validated?.get("requiresDob"))}
      searchesByDetails={searchesByDetails}
      store={store}
      dispatch={dispatch}
      onCancel={giveUp}
    />
  );
}
