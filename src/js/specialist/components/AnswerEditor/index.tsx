/*
 * Lets a specialist write, save, preview and send an answer to a case that already has its report.
 * The outer component decides when the editor must start afresh, and the inner one holds the
 * answer through `useEditedAnswer`. Changes pass through `change`, which updates a ref, a map
 * shared by the module and the React state, and handlers then dispatch what it returns. Sending is
 * reached through the preview, which opens after dictation has ended and the checks have passed.
 */
import { Button } from "antd";
import { fromJS, is } from "immutable";
import { type FormEvent, type ReactElement, useEffect, useId, useLayoutEffect, useMemo, useRef, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { textNamed } from "../../../common/actions/TextState";
import { UIActions } from "../../../common/actions/UIActions";
import { finishDictation } from "../../../common/actions/UserActions/writeTranscript";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import { type AnswerChange, withAnswer } from "../../../common/utils/cases/referralForm";
import { checkIfShowByDependentField } from "../../../common/utils/dependentFieldUtil";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import { useProcessing } from "../../../common/utils/screen/useProcessing";
import { formEncode } from "../../../common/utils/server/formEncode";
import { type Persistent, persist, plain } from "../../../common/utils/store/persistent";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import type { WorkName } from "../../../common/utils/typing/unsavedWork";
import { browserBoxes } from "../../../platform/browserBoxes";
import { unsavedAnswer } from "../../actions/answerSaving";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { EMPTY_VALUE_ERROR, OUTCOME_ERROR } from "../../actions/submitText";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { FIELDS_WILL_BE_CLEARED, hasAnswers } from "../../utils/clearingFields";
import { isIntermediate } from "../../utils/isIntermediate";
import { AttachFiles } from "../ReportEditor/AttachFiles";
import { refuseUnopenedFiles } from "../ReportEditor/checkFiles";
import { FinishedReport } from "../ReportEditor/FinishedReport";
import { OutcomeChoice } from "../ReportEditor/OutcomeChoice";
import { formWith, needsDestination, passesOn } from "../ReportEditor/outcomes";
import classes from "../ReportEditor/ReportEditor.module.css";
import { ReportForm } from "../ReportEditor/ReportForm";
import { ReportNote } from "../ReportEditor/ReportNote";
import { ReportPanel } from "../ReportEditor/ReportPanel";
import { writerOf } from "../ReportEditor/writerOf";
import { ErsOutcomeNotice } from "../SpecialistCallPanel/ErsOutcomeNotice";
import { type EditedAnswer, getCallInitData, repeatsLastReport, withFirstOptions } from "./getCallInitData";
import { previewedCase } from "./previewedCase";
import { answerToSave, answerToSend } from "./submissions";

const {
  AnswerEdited,
  CancelAddendum,
  ReassigningCase,
  ReassigningOutcome,
  ReleaseCase,
  SaveAnswer,
  SaveDraftNow,
  StartCompleteReport,
  SubmitAnswer,
} = LiveCallActions.Actions;

/**
 * Asked by `send` when the text equals the last report. Declining leads back from the preview to
 * the fields.
 */
const SAID_BEFORE = {
  message: "Your answer is the text of the last report, unchanged. Do you want to send it again?",
  okLabel: "Send unchanged",
  cancelLabel: "Edit answer",
};

type AnswerEditorProps = StoreProps<SpecialistState> & { call: OpenCase };

/** What the specialist adds to a case that has its report: an answer to a further question, or an addendum. */
export function AnswerEditor(props: AnswerEditorProps): ReactElement {
  const { answerEdition: read = 0 } = props.call;
  // `read` is the edition last received, `shown` the one the open editor started from. If edition
  // 4 arrives while 3 is shown, the same content gives `read` 4 and `shown` 3, so the key stays.
  // Other content sets both to 4.
  const [edition, setEdition] = useState({ read, shown: read });
  // Where it says what stands there already, the cursor stays, too.
  if (edition.read !== read) setEdition({ read, shown: isAsEdited(props.call) ? edition.shown : read });
  // The next question may begin with the same words, but not in the preview of the former answer.
  const question = props.call.request?.question?.at(-1)?.id;
  // A new key makes React drop the old editor with its state, its preview included, and mount
  // another.
  return <OpenAnswer key={`${question} ${edition.shown}`} {...props} />;
}

/** It holds what is written, from what was saved of it on. */
function OpenAnswer({ call, store, dispatch }: AnswerEditorProps): ReactElement {
  // The submit button stands outside the form and is tied to it by this id.
  const formId = useId();
  const user = store.get("user");
  const isOfIntermediate = isIntermediate(user);
  const [isProcessing, process] = useProcessing();
  // `answer` belongs to this render. Handlers that wait for something, or may run twice in a turn,
  // read `latest()` instead, or they would go on from old text.
  const { answer, edition, change, latest } = useEditedAnswer(call);
  const isShown = useIsShown();
  // While this is set the preview shows. It is a copy of the case made when the preview opened.
  const [previewed, setPreviewed] = useState<OpenCase>();
  const { id, isAddendum } = call;
  const { outcome, reassignment, form } = answer;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only once, when it opens
  useEffect(() => {
    // An editor that took over unsaved work reports it as edited again. `latest()` already returns
    // that work here, as it was the initial state.
    if (unsavedEditing(id)) dispatch(AnswerEdited(answerToSave(id, latest())));
  }, []);
  const fields = plain<ReferralForm["fields"]>(form?.get("fields"));
  // Decides whether clearing the form needs a confirmation and whether the tip is skipped in the
  // destination dialogs.
  const isTyped = hasAnswers(fields?.map((field) => ({ field, value: field.value })));

  function takeAnswer(given: AnswerChange): void {
    const { form: current } = latest();
    if (!current) return;
    const changed = change({ form: withAnswer(current, given) });
    dispatch(AnswerEdited(answerToSave(id, changed)));
  }
  // Sets several values in one change, each built on the one before. Unlike `takeAnswer` it
  // dispatches nothing, so these values are not announced as an edit.
  function start(answers: AnswerChange[]): void {
    const { form: current } = latest();
    if (current) change({ form: answers.reduce(withAnswer, current) });
  }

  /** An outcome that the service no longer offers still stands with its destination. */
  const shownOutcome = reassignment?.outcome ?? outcome;
  /** Asks where the case goes with this outcome. Another place alone clears nothing. */
  function passOn(chosen: ReportOutcome): void {
    // With the same outcome chosen again, just the destination is in question and the form stays.
    const isKept = chosen.id === shownOutcome?.id;
    const ownForm = call.outputFormTemplate ? persist<ReferralForm>(call.outputFormTemplate) : undefined;
    // For a kept outcome, no target means no change, and a target replaces the old one. For a new
    // outcome, a target brings the outcome, the destination and the case's own form together, with
    // fields that start afresh.
    const callback = (target?: Reassignment): void => {
      if (isKept && !target) return;
      if (isKept || !target) change({ reassignment: target });
      else change({ outcome: chosen, reassignment: target, form: ownForm }, true);
      // `change` has already updated the ref, so `latest()` includes the new destination before
      // any render.
      if (target) dispatch(AnswerEdited(answerToSave(id, latest())));
    };
    // The tip is left out when nothing is typed or the outcome is kept, since no text is lost
    // then.
    const question = { call: persist<OpenCase>(call), skipTip: !isTyped || isKept, callback };
    if (passesOn(chosen)) dispatch(ReassigningOutcome({ ...question, outcome: persist<ReportOutcome>(chosen) }));
    else dispatch(ReassigningCase(question));
  }

  async function chooseOutcome(chosen: ReportOutcome | undefined): Promise<void> {
    // An outcome that needs a destination changes nothing yet. The answer changes once the dialog
    // calls back.
    if (chosen && needsDestination(chosen)) {
      passOn(chosen);
      return;
    }
    const next = formWith(chosen, call);
    // Forms are compared by id, and having no form before and after counts as the same. Going from
    // form 1 to form 2 asks first if something is typed; going between two outcomes that share
    // form 1 keeps the text.
    const isOtherForm = next?.id !== form?.get("id");
    if (isOtherForm && isTyped && !(await confirmed({ dispatch }, FIELDS_WILL_BE_CLEARED))) return;
    // The current form is read after the confirmation may have been awaited, so it holds the
    // newest text.
    const fitting = isOtherForm ? next && persist<ReferralForm>(next) : latest().form;
    // This outcome needs no destination, so an earlier one is dropped and would not be sent along.
    const decided = { outcome: chosen, reassignment: undefined, form: fitting ? withFirstOptions(fitting) : undefined };
    const changed = change(decided, isOtherForm);
    // Opened anew, a live call would be cut.
    const reload = () => store.get("livecall").get("livecall") || dispatch(StartCompleteReport({ id }));
    dispatch(SaveAnswer({ ...answerToSave(id, changed), callback: reload }));
  }

  async function showPreview(event: FormEvent): Promise<void> {
    // This must come before the first `await`: the browser submits the form by itself once the
    // handler has given back control.
    event.preventDefault();
    // Dictation ends first, so that its last words are in the answer when it is checked and
    // previewed.
    if (!(await finishDictation(dispatch, isShown)) || !handleFormValidation(event)) return;
    const written = latest();
    const { folder, responses = [], request, openAttachmentsOnDesktop } = call;
    // Unread ids alone don't block the preview. The case must also have files in its folder or in
    // a response.
    const hasFiles = Boolean(folder?.files?.length) || responses.some(({ files }) => files?.length);
    // The checks run in this order and the first that fails gives the one message. An outcome with
    // `fieldOptional` skips the check for blank fields but not the later ones.
    if (written.form && !written.outcome?.fieldOptional && isIncomplete(written.form)) {
      dispatch(UIActions.Actions.ShowAlert(EMPTY_VALUE_ERROR));
    } else if (needsDestination(written.outcome) && !written.reassignment) {
      dispatch(UIActions.Actions.ShowAlert(OUTCOME_ERROR));
    } else if (folder?.unreadFileIds?.length && hasFiles) {
      refuseUnopenedFiles(dispatch, openAttachmentsOnDesktop);
    } else if (request?.question?.some(({ files }) => files?.some(({ read }) => !read))) {
      // Files attached to the questions carry their own `read` flag and are not covered by the
      // folder's unread ids.
      refuseUnopenedFiles(dispatch);
    } else {
      setPreviewed(previewedCase(call, written, writerOf(user)));
      trackEvent("Preview case", { caseId: id });
    }
  }
  function quitPreview(): void {
    setPreviewed(undefined);
    trackEvent("Quit preview", { caseId: id });
  }
  async function send(): Promise<void> {
    // The question is asked just for a repeated text; a changed answer goes straight on.
    const isMeant = !repeatsLastReport(call, answer) || (await confirmed({ dispatch }, SAID_BEFORE));
    // The editor may have been left while the question was open, and then nothing is sent.
    if (!isShown()) return;
    if (!isMeant) {
      quitPreview();
      return;
    }
    process(dispatch(SubmitAnswer(answerToSend(call, answer))));
    trackEvent("Submit case", { caseId: id });
  }
  async function save(): Promise<void> {
    // Spoken text has to be in the answer before it is decided whether there is something unsaved.
    if (!(await finishDictation(dispatch, isShown))) return;
    // An editor in which nothing was written holds the last report, or what was saved before another device went on.
    process(dispatch(unsavedAnswer() ? SaveAnswer(answerToSave(id, latest())) : SaveDraftNow()));
    trackEvent("Save case", { caseId: id });
  }
  async function giveBack(): Promise<void> {
    if (!browserBoxes().confirm("Are you sure you want to release this case so other specialists can claim?")) return;
    // Dictation goes on if the release is declined, because it is ended after the confirmation.
    if (!(await finishDictation(dispatch, isShown))) return;
    process(dispatch(ReleaseCase(id)));
    trackEvent("Return case to shared inbox", { caseId: id });
  }
  async function cancelAddendum(): Promise<void> {
    if (!(await confirmed({ dispatch }, { message: "Are you sure you want to cancel this addendum?" }))) return;
    process(dispatch(CancelAddendum(id)));
    trackEvent("Cancel case addendum", { caseId: id });
  }

  // The form stays mounted and merely hidden during a preview. `ReportForm` has `edition` as its
  // key, so its fields are built anew when the form is replaced but keep the cursor while somebody
  // types.
  return (
    <ReportPanel isPreview={previewed !== undefined}>
      {previewed && (
        <>
          <FinishedReport call={previewed} dispatch={dispatch} />
          <div className={classes.buttons}>
            <Button type="link" disabled={isProcessing} onClick={quitPreview}>
              Back
            </Button>
            <Button type="primary" disabled={isProcessing} onClick={send}>
              Send
            </Button>
          </div>
        </>
      )}
      {/* The texts in its fields are there again after the preview. */}
      <div hidden={previewed !== undefined}>
        <form id={formId} className={classes.fields} noValidate onSubmit={showPreview}>
          <OutcomeChoice
            call={call}
            outcome={outcome}
            reassignment={reassignment}
            isIntermediate={isOfIntermediate}
            dispatch={dispatch}
            onChoose={chooseOutcome}
            onRedirectAgain={() => shownOutcome && passOn(shownOutcome)}
          />
          {form && (
            <ReportForm
              key={edition}
              form={form}
              outcome={outcome}
              dispatch={dispatch}
              onStart={start}
              onChange={takeAnswer}
            />
          )}
        </form>
        {isOfIntermediate && <AttachFiles call={call} store={store} dispatch={dispatch} />}
        {/* What is added to a referral may keep its outcome, and makes no second one. */}
        {!call.ersStatus && <ErsOutcomeNotice outcome={outcome} />}
        <div className={classes.buttons}>
          {isAddendum ? (
            <Button disabled={isProcessing} icon={<MaterialIcon name="close" />} onClick={cancelAddendum}>
              Cancel addendum
            </Button>
          ) : (
            <Button disabled={isProcessing} icon={<MaterialIcon name="undo" />} onClick={giveBack}>
              Return case to shared inbox
            </Button>
          )}
          <Button disabled={isProcessing} icon={<MaterialIcon name="save" />} onClick={save}>
            Save & Close
          </Button>
          <Button
            type="primary"
            htmlType="submit"
            form={formId}
            disabled={isProcessing}
            icon={<MaterialIcon name="send" />}
          >
            Preview & Send
          </Button>
        </div>
        <ReportNote call={call} />
      </div>
    </ReportPanel>
  );
}

/** `edition` changes with the form, whose fields then start afresh. */
type Editing = { answer: EditedAnswer; edition: number; forms: unknown };

/** The latest of each case. */
const latestChanges = new Map<WorkName, Editing>();

/** What the server doesn't have yet goes on when its case is opened again: the text that comes with that is older. */
function unsavedEditing(id: Id): Editing | undefined {
  // Entries stay in `latestChanges` after a save, so finding one there doesn't mean that it is
  // unsaved. The two checks below decide that.
  const name = `case ${id}` as const;
  // Of a live call that was left and comes back, it may still be on its way.
  const isUnsaved = unsavedAnswer()?.name === name || textNamed(name).left;
  return isUnsaved ? latestChanges.get(name) : undefined;
}

/** A server would be sent the same. */
function isAsEdited(call: OpenCase): boolean {
  // Without an edit in the map the result is false, and the editor starts from what came in.
  const edited = latestChanges.get(`case ${call.id}`)?.answer;
  // Comparing the encoded requests ignores what a save leaves out, such as the destination of a
  // free redirection.
  const requestWith = (answer: EditedAnswer) => formEncode(answerToSave(call.id, answer));
  return edited !== undefined && requestWith(edited) === requestWith(getCallInitData(call));
}

/**
 * Holds the answer in three places: the state is for rendering, the ref for several changes within
 * one turn, and the map for an editor that is closed and opened again.
 */
function useEditedAnswer(call: OpenCase) {
  const { chatFormTemplate, outputFormTemplate } = call;
  // A form that was changed keeps its id.
  const forms = useMemo(() => fromJS([chatFormTemplate, outputFormTemplate]), [chatFormTemplate, outputFormTemplate]);
  // Runs once per mount. Unsaved work brings the `forms` it was written with, so a template that
  // changed in the meantime is noticed below.
  const [state, setState] = useState<Editing>(
    () => unsavedEditing(call.id) ?? { answer: getCallInitData(call), edition: 0, forms },
  );
  const current = useRef(state);
  // Brings the ref in line after the state was set during rendering, which doesn't go through
  // `change`. A layout effect does so before the browser paints.
  useLayoutEffect(() => {
    current.current = state;
  }, [state]);
  // `is` compares contents, so equal templates in new objects change nothing. Setting the state
  // here makes React render again at once, and it ends there because the new state holds these
  // `forms`.
  if (!is(state.forms, forms)) {
    // The service has another form now; what was chosen stays.
    const answer = { ...state.answer, form: getCallInitData(call).form };
    setState({ answer, edition: state.edition + 1, forms });
  }

  /** Several changes may come in one turn: each goes on from the one before. */
  function change(changes: Partial<EditedAnswer>, isNewForm = false): EditedAnswer {
    const { answer, edition, ...rest } = current.current;
    // Typing at edition 2 leaves it at 2; another form makes it 3, and the fields are mounted
    // anew.
    const editing = { ...rest, answer: { ...answer, ...changes }, edition: edition + (isNewForm ? 1 : 0) };
    // The state arrives with the next render, so the ref is written now. Otherwise a second change
    // in the same turn would overwrite the first.
    current.current = editing;
    latestChanges.set(`case ${call.id}`, editing);
    setState(editing);
    // Callers dispatch this result without waiting for a render.
    return editing.answer;
  }
  return { answer: state.answer, edition: state.edition, change, latest: () => current.current.answer };
}

const SHOWN_ONLY = ["StaticText", "FileUpload", "ThankPageText"];

/** A field that nobody has ever touched is left to the browser's own check. */
function isIncomplete(form: Persistent<ReferralForm>): boolean {
  const fields = form.get("fields");
  return fields.some((field) => {
    const value = field.get("value");
    // Spaces alone count as blank: "  " is refused just like "".
    const isBlank = typeof value === "string" && value.trim() === "";
    const isAsked = field.get("required") && !SHOWN_ONLY.includes(field.get("componentType"));
    // A required field that isn't shown, because of what another field says, doesn't hold up the
    // preview.
    return isBlank && Boolean(isAsked) && checkIfShowByDependentField(field, fields);
  });
}
