/*
 * Explains why sending failed and offers what can still be done. If an earlier sending has
 * arrived, or the link is used up, the page has neither a way back nor a button. Otherwise it
 * offers to try again, and for a file that is too large or of the wrong kind it also lets the
 * patient take files out. Taking one out may lead to another screen, when no file is left or when
 * the remaining ones need new answers.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { PatientActions } from "../actions/PatientActions";
import type { PatientState } from "../reducers/PatientState";
import { ChosenFiles } from "./ChosenFiles";
import { Page } from "./Page";
import type { ScreenProps } from "./ScreenProps";
import { SendButton } from "./SendButton";
import { wayBack } from "./wayBack";

/** By the status of the server's answer: what is wrong with one of the files, or with all of them together. */
const FILE_PROBLEMS: Record<number, [one: string, unnamed: string]> = {
  413: ["is too large to be sent.", "Your pictures and videos are too large to be sent."],
  415: ["is of a kind that we can't receive.", "One of your files is of a kind that we can't receive."],
};

const USED = 409;

export function SendingFailed(props: ScreenProps): ReactElement {
  const { store, dispatch } = props;
  // It starts at 1 because this screen appears after a first failure. The advice to contact the
  // sender therefore comes with the second.
  const [failures, setFailures] = useState(1);
  const patient = store.get("patient");
  // Without a recorded failure the status is 0, which matches none of the cases below and ends in
  // the advice to check the connection.
  const { status = 0, answer, isFormerThere } = patient.get("sendingFailure") ?? {};
  const back = wayBack(patient);
  // This comes before the check of the status, since what was sent earlier has arrived whatever
  // the status says.
  if (isFormerThere) {
    return (
      <Page title="Your changes were not sent">
        <p>What you sent before has arrived. It can't be changed with this link any more.</p>
        <p>If you have something to correct or to add, please contact whoever sent you the link.</p>
      </Page>
    );
  }
  if (status === USED) {
    return (
      <Page title="It was not sent">
        <p>This link has been used already, or it was closed by whoever sent it.</p>
        <p>If you have something to add, please contact them.</p>
      </Page>
    );
  }

  const fileProblem = FILE_PROBLEMS[status];
  // A new key after each failure mounts the page afresh, so FileProblem looks for the file's name
  // in the latest answer and not in the former one.
  return (
    <Page
      key={failures}
      title="It was not sent"
      onBack={back && (() => dispatch(back))}
      actions={<SendButton {...props} label="Try again" onFailure={() => setFailures(failures + 1)} />}
    >
      {fileProblem ? (
        <FileProblem {...props} problem={fileProblem} answer={answer} />
      ) : (
        <p>Everything is still here. Please check that you are connected to the internet, then try again.</p>
      )}
      {failures > 1 && <p>If it keeps failing, please contact the practice or hospital that sent you the link.</p>}
    </Page>
  );
}

/** Answers go with their file: whether those that remain lack some now. */
function tookAnswers(patient: MapOf<PatientState>, index: number): boolean {
  const interaction = patient.get("interaction");
  if (patient.get("newQuestionnaire") || !interaction?.get("questionnaire")) return false;
  // The patient here is the one from before the removal, so the size still counts the file taken
  // out. With "Once" and three files, taking out the second leaves one that needs the shared
  // answers again. With two files nothing is left for them to be about.
  const isAboutTheRest = index === 1 && interaction.get("secondaryQuestionnaireMode") === "Once";
  return index === 0 || (isAboutTheRest && patient.get("images").size > 2);
}

type FileProblemProps = ScreenProps & { problem: [one: string, unnamed: string]; answer: unknown };

/** The rest can be sent without the file. */
function FileProblem({ store, dispatch, problem: [one, unnamed], answer }: FileProblemProps): ReactElement {
  const { BackToUpload, EditQuestionnaire, GotoFormFieldUploadPage, RemoveImage } = PatientActions.Actions;
  const patient = store.get("patient");
  const files = patient.get("images");
  // Without a message no file name is found in it, and the text that names no file is shown.
  const { message = "" } = (answer ?? {}) as { message?: string };
  // The answer was to all that was sent, also to what has been taken out since.
  const [named] = useState(() => files.map((chosen) => chosen.get("file").name).find((name) => message.includes(name)));

  const remove = async (index: number): Promise<void> => {
    await dispatch(RemoveImage(index));
    const isPartOfForm = patient.get("interaction")?.get("type") === "questionnaire";
    // This list is also from before the removal: a size of 1 means that none is left now, and the
    // patient has to choose again.
    if (files.size === 1) dispatch(isPartOfForm ? GotoFormFieldUploadPage() : BackToUpload());
    else if (tookAnswers(patient, index)) dispatch(EditQuestionnaire(index));
  };
  return (
    <>
      <p>{named ? `“${named}” ${one}` : unnamed}</p>
      <p>Everything is still here. Please take out what can't be sent, then try again.</p>
      <div data-files tabIndex={-1}>
        <ChosenFiles files={files} onRemove={remove} />
      </div>
    </>
  );
}
