/*
 * Lets a specialist choose an outcome, answer the form that belongs to it and send the report, or
 * shows the finished report in its place. The case comes in as a prop and is never changed here:
 * choices and answers go out as actions and return with the next render. Sending passes through
 * one submit handler, which ends dictation, validates the fields, takes in a typed address and
 * looks for anything missing or unopened, before it dispatches a preview or the report.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useId, useRef } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { UIActions } from "../../../common/actions/UIActions";
import { finishDictation } from "../../../common/actions/UserActions/writeTranscript";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { AnswerChange } from "../../../common/utils/cases/referralForm";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import { useProcessing } from "../../../common/utils/screen/useProcessing";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import { centred, type Message } from "../../../common/utils/texts/markup";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { keepUnsent } from "../../../common/utils/typing/keepUnsent";
import { browserBoxes } from "../../../platform/browserBoxes";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { FieldChange } from "../../actions/LiveCallActions/report";
import { OUTCOME_ERROR } from "../../actions/submitText";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";
import { FIELDS_WILL_BE_CLEARED, hasAnswers } from "../../utils/clearingFields";
import { isIntermediate } from "../../utils/isIntermediate";
import { AttachFiles } from "../ReportEditor/AttachFiles";
import { refuseUnopenedFiles } from "../ReportEditor/checkFiles";
import { FinishedReport } from "../ReportEditor/FinishedReport";
import { namedDestination } from "../ReportEditor/namedDestination";
import { OutcomeChoice } from "../ReportEditor/OutcomeChoice";
import { formWith, needsDestination, passesOn, REDIRECT_CASE } from "../ReportEditor/outcomes";
import classes from "../ReportEditor/ReportEditor.module.css";
import { ReportForm } from "../ReportEditor/ReportForm";
import { ReportNote } from "../ReportEditor/ReportNote";
import { ReportPanel } from "../ReportEditor/ReportPanel";
import { useAnsweredForm } from "../ReportEditor/useAnsweredForm";
import { writerOf } from "../ReportEditor/writerOf";
import { OutcomeDateSelection } from "../Selections";
import { canSendDraftToErs } from "../SpecialistCallPanel/canSendDraftToErs";
import { ErsOutcomeNotice } from "../SpecialistCallPanel/ErsOutcomeNotice";
import { EmailCopies } from "./EmailCopies";
import { SendButton } from "./SendButton";
import { useReportCopies } from "./useReportCopies";

const {
  FieldsStarted,
  FieldValueChanged,
  OutcomeDateChanged,
  OutcomeValueChanged,
  PreviewDraft,
  QuitPreviewDraft,
  ReleaseCase,
  SaveDraftNow,
  SubmitSummary,
} = LiveCallActions.Actions;

type SummaryEditorProps = StoreProps<SpecialistState> & { call: OpenCase };

/** The specialist's first report on the case. What is written is the store's; it is saved as it changes. */
export function SummaryEditor({ call, store, dispatch }: SummaryEditorProps): ReactElement {
  // Ties the send button and the list of copies to the form, since both stand outside its element.
  const formId = useId();
  const user = store.get("user");
  const isOfIntermediate = isIntermediate(user);
  const ownAddress = user.get("email") ?? "";
  const [isProcessing, process] = useProcessing();
  // A ref, because the submit that follows the release of the button must read it at once, without
  // a render in between.
  const wantsPreview = useRef(false);
  const isShown = useIsShown();

  const { id, draftSummary, reassignment, previewing = false } = call;
  const copyList = useSteadyProps(useReportCopies(user.get("username") ?? "", ownAddress, id));
  const outcome = draftSummary?.outcome;
  // A case that is passed on needs no date. The date field, the refusal and the preview all go by
  // this, so they can't disagree.
  const showsDate = Boolean(outcome?.promptForDate) && !reassignment;
  const isErs = canSendDraftToErs(call);
  const form = useAnsweredForm(formInForce(call, outcome), draftSummary?.fieldValues);
  // Until the conversation is completed, the case can be neither sent nor given back, but it can
  // be saved.
  const isTalking = (call.type === "CALL" || call.type === "VIDEO") && call.status !== "COMPLETED";

  // Works out what the choice would cost before it tells the store. Going from an outcome with
  // form 3 to one with form 4 clears the answers, so if there are some the specialist is asked; on
  // a No nothing is dispatched and the old outcome stays.
  async function chooseOutcome(chosen: ReportOutcome | undefined): Promise<void> {
    // The forms are compared, not the outcomes: two outcomes that both use the case's template
    // keep what was written.
    const isOtherForm = formWith(chosen, call)?.id !== formWith(outcome, call)?.id;
    // Another destination alone clears nothing.
    const isPassedOn = passesOn(chosen) && chosen?.id !== outcome?.id;
    const clear = isPassedOn || isOtherForm;
    const losesAnswers = clear && hasAnswers(draftSummary?.fieldValues);
    // Where a destination is asked for, so is this.
    const isAsked = losesAnswers && !needsDestination(chosen);
    if (isAsked && !(await confirmed({ dispatch }, FIELDS_WILL_BE_CLEARED))) return;
    dispatch(OutcomeValueChanged({ ...chosen, clear, skipTip: !losesAnswers, redirectOutcome: passesOn(chosen) }));
  }
  // Turns a change known by its field's id into one known by its place in the form. With fields 1,
  // 2 and 3, an answer to 3 gets index 2. A field that isn't in the form in force gives index -1,
  // hence no field and an empty list.
  const answerOn = ({ id: fieldId, value, valueField }: AnswerChange): FieldChange[] => {
    const fields = formInForce(call, outcome)?.fields ?? [];
    const index = fields.findIndex((field) => field.id === fieldId);
    const field = fields[index];
    // Null stays null, as String would make it the word "null"; a number such as 0 becomes "0".
    return field ? [{ index, field, valueField, value: value === null ? null : String(value) }] : [];
  };
  function takeAnswer(answer: AnswerChange): void {
    for (const change of answerOn(answer)) dispatch(FieldValueChanged(change));
  }

  // Gives the first reason against sending, or undefined. The date comes last, since it matters
  // only once the outcome is settled.
  function refusal(): Message | undefined {
    if (draftSummary?.outcomes && !outcome && !reassignment) return centred("Please select a valid outcome.");
    if (needsDestination(outcome) && !reassignment) return OUTCOME_ERROR;
    if (!showsDate || draftSummary?.outcomeDate) return undefined;
    // The label stands in the middle of a sentence, so "Clinic date" becomes "Please enter the
    // clinic date." An empty label falls back to the general words, too.
    return centred(`Please enter the ${(outcome?.dateLabel || "date for the selected outcome").toLowerCase()}.`);
  }
  async function submit(event: FormEvent): Promise<void> {
    event.preventDefault();
    // Read and reset before the first await, so that a refused attempt leaves no wish for a
    // preview behind. An e-RS report always wants one: the first press shows it, the second, made
    // while previewing, sends.
    const isPreviewWanted = wantsPreview.current || isErs;
    wantsPreview.current = false;
    // Dictation has to end first, because its last words may fill a field that is checked next.
    if (!(await finishDictation(dispatch, isShown)) || !handleFormValidation(event)) return;
    // An address that was typed but not added counts as well. The result is used directly, as the
    // changed list reaches this component only with the next render.
    const emailAddresses = copyList.takeTyped();
    const message = refusal();
    if (message) {
      dispatch(UIActions.Actions.ShowAlert(message));
    } else if (call.folder?.unreadFileIds?.length) {
      refuseUnopenedFiles(dispatch, call.openAttachmentsOnDesktop);
    } else if (isPreviewWanted && !previewing) {
      dispatch(PreviewDraft());
      trackEvent("Long press to preview");
    } else {
      process(dispatch(SubmitSummary({ isErs, emailAddresses })));
      trackEvent("Submit case", { caseId: id });
    }
  }
  // A copy for the eye only; the draft in the store stays as it is. The date is overwritten even
  // with undefined, so one left from an earlier outcome isn't shown, and the named destination
  // comes last to win over the draft.
  function previewed(): OpenCase {
    const outcomeDate = showsDate ? draftSummary?.outcomeDate : undefined;
    const report = { ...draftSummary, outcomeDate, responder: writerOf(user), ...namedDestination(reassignment) };
    return { ...call, draftSummary: report };
  }
  // One button with two uses. Going back needs no saving, whereas saving waits for dictation to
  // end and is given up if that fails.
  async function saveOrGoBack(): Promise<void> {
    if (previewing) {
      dispatch(QuitPreviewDraft());
      trackEvent("Quit preview");
    } else {
      if (!(await finishDictation(dispatch, isShown))) return;
      process(dispatch(SaveDraftNow()));
      trackEvent("Save case", { caseId: id });
    }
  }
  // Only the id goes with the action, not the draft, so the specialist is asked before changes are
  // lost.
  function giveBack(): void {
    const question =
      "This case will be sent back to the shared inbox and your changes will not be saved. Do you want to continue?";
    if (!browserBoxes().confirm(question)) return;
    process(dispatch(ReleaseCase(id)));
    trackEvent("Return case to shared inbox", { caseId: id });
  }

  // The preview hides the fields and doesn't unmount them, so they are still filled on the way
  // back and the send button can submit the same form. A new form id or draft edition, however,
  // changes the key and mounts the fields afresh.
  return (
    <ReportPanel isPreview={previewing}>
      {previewing && <FinishedReport call={previewed()} dispatch={dispatch} />}
      {/* What is typed after the report has gone would be lost. */}
      <div hidden={previewing} inert={isProcessing}>
        {/* Only the report: what lies below has fields of its own, in which Enter must not send it. */}
        <form id={formId} className={classes.fields} noValidate onKeyDown={keepUnsent} onSubmit={submit}>
          <OutcomeChoice
            call={call}
            outcome={outcome}
            reassignment={reassignment}
            isIntermediate={isOfIntermediate}
            dispatch={dispatch}
            onChoose={chooseOutcome}
            onRedirectAgain={() => chooseOutcome(outcome && passesOn(outcome) ? outcome : REDIRECT_CASE)}
          />
          {outcome && showsDate && (
            <OutcomeDateSelection
              outcome={outcome}
              outcomeDate={draftSummary?.outcomeDate}
              onChange={(date) => dispatch(OutcomeDateChanged(date))}
            />
          )}
          {form && (
            <ReportForm
              key={`${form.get("id")} ${call.draftEdition ?? 0}`}
              form={form}
              outcome={outcome}
              dispatch={dispatch}
              onStart={(answers) => dispatch(FieldsStarted(answers.flatMap(answerOn)))}
              onChange={takeAnswer}
            />
          )}
        </form>
        {form && user.get("username") && (
          <EmailCopies
            copies={copyList.copies}
            ownAddress={ownAddress}
            onChange={copyList.change}
            typed={copyList.typed}
            onType={copyList.type}
            onAdd={copyList.takeTyped}
            formId={formId}
            dispatch={dispatch}
          />
        )}
      </div>
      {isOfIntermediate && <AttachFiles call={call} store={store} dispatch={dispatch} />}
      <ErsOutcomeNotice outcome={outcome} />
      <div className={classes.buttons}>
        <Button disabled={isTalking || isProcessing} icon={<MaterialIcon name="undo" />} onClick={giveBack}>
          Return case to shared inbox
        </Button>
        <Button disabled={isProcessing} icon={<MaterialIcon name="save" />} onClick={saveOrGoBack}>
          {previewing ? "Back" : "Save changes"}
        </Button>
        <SendButton
          form={formId}
          label={isErs ? "Send to e-RS outbox" : "Send response"}
          disabled={isTalking || isProcessing}
          canPreview={!previewing}
          onRelease={(isLongPress) => {
            // Set on each release, so a short press also takes back the wish of a long one.
            wantsPreview.current = isLongPress;
          }}
        />
      </div>
      <ReportNote call={call} />
    </ReportPanel>
  );
}

/** Where outcomes bring forms of their own, nothing is asked before one is chosen. */
function formInForce(call: OpenCase, outcome: ReportOutcome | null | undefined) {
  // One outcome with a form is enough. Without a choice there is then no form, and so no list of
  // copies either.
  const hasOwnForms = call.specialistOutcomes?.some(({ form }) => form);
  return hasOwnForms && !outcome ? undefined : formWith(outcome, call);
}
