/*
 * Asks for pictures or a video and goes on once at least one file is there and none is still being
 * prepared. The files live in the store, the preparing in useFileChoice, which FilePicker shares.
 * The kind of link changes the wording and the order of accepted types, but both kinds take
 * pictures and videos.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { PatientActions } from "../actions/PatientActions";
import { FilePicker } from "./FilePicker";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";
import { TeachingConsent } from "./TeachingConsent";
import { useFileChoice } from "./useFileChoice";
import { addStep } from "./wayBack";

const PICTURES = {
  title: "Send your pictures",
  accept: "image/*,video/*",
  choose: "Take or choose pictures",
  missing: "Please add at least one picture.",
};

const VIDEOS = {
  title: "Send your video",
  accept: "video/*,image/*",
  choose: "Record or choose a video",
  missing: "Please add at least one video.",
};

/** For a link that asks for pictures or videos; questions may follow. */
export function UploadFiles({ store, dispatch }: ScreenProps): ReactElement {
  const { ChosenImages, SetConsented } = PatientActions.Actions;
  const patient = store.get("patient");
  const texts = patient.get("interaction")?.get("type") === "video" ? VIDEOS : PICTURES;
  const choice = useFileChoice(texts.accept, dispatch);
  // Null, where the patient has not decided yet, is shown as an empty box and passed on as false.
  const consented = patient.get("consented") ?? false;
  const [hasTried, setTried] = useState(false);
  const isMissing = patient.get("images").isEmpty();

  const consent = (given: boolean): void => {
    dispatch(SetConsented({ consented: given }));
  };
  const goOn = async (): Promise<void> => {
    // This is set before the checks, so that the complaint appears with the first press and not on
    // arrival. It goes by itself as soon as a file is added.
    setTried(true);
    if (isMissing || choice.isPreparing) return;
    // The step is added only after this has settled, so a rejected dispatch adds none.
    await dispatch(ChosenImages({ consented }));
    addStep();
  };
  const actions = (
    <Button type="primary" size="large" block disabled={choice.isPreparing} onClick={goOn}>
      Continue
    </Button>
  );
  return (
    <Page title={texts.title} actions={actions}>
      <p>Good light helps, and so does holding the phone still.</p>
      {hasTried && isMissing && <Problem>{texts.missing}</Problem>}
      <FilePicker store={store} dispatch={dispatch} choice={choice} label={texts.choose} />
      <TeachingConsent given={consented} onChange={consent} />
    </Page>
  );
}
