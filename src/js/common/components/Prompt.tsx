/*
 * Shows one modal question whenever the ui state holds `showPrompt`, and hands the answer back by
 * dispatching `HidePrompt`. The options decide the body: a single button, a set of choices or a
 * field to type in. The button and the choices answer at once, while a typed answer stays in local
 * state until the form is submitted. All of these ways out, cancelling included, run through the
 * one `close` function.
 */
import { Button, Input, Select } from "antd";
import { isMap } from "immutable";
import { type FormEvent, type ReactElement, useId, useState } from "react";
import { UIActions } from "../actions/UIActions";
import type { StoreProps } from "../immutable-store";
import type { PromptAnswer, PromptOption, PromptOptions } from "../records/dialogs";
import type { CommonState } from "../reducers/CommonState";
import { useStepBack } from "../utils/pages/useStepBack";
import { classNames } from "../utils/screen/styled";
import { useIdentityKey } from "../utils/screen/useIdentityKey";
import type { Dispatch } from "../utils/store/buildActions";
import { toIsoDate } from "../utils/times/dates";
import { MaskedInput } from "./controls/MaskedInput";
import { Dialog, FOCUS_FIRST } from "./dialogs/Dialog";
import { MessageParagraph } from "./dialogs/MessageParagraph";
import classes from "./Prompt.module.css";
import { PatientInfoInline } from "./patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "./patients/PatientInfoHeader";

const { HidePrompt } = UIActions.Actions;

/** The dialog that asks for one value. */
export function Prompt({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const options = store.get("ui").get("showPrompt");
  // A changed key makes React mount a fresh `PromptModal`. Without that, the answer drafted for
  // one prompt would stay in the field of the next, because `useState` reads its initial value on
  // mounting only.
  const key = useIdentityKey(options);
  return options ? <PromptModal key={key} options={options.toObject()} dispatch={dispatch} /> : null;
}

type PromptModalProps = { options: PromptOptions; dispatch: Dispatch };

export function PromptModal({ options: prompt, dispatch }: PromptModalProps): ReactElement {
  // Ties the footer's submit button to the form: the button is handed to the dialog apart from the
  // form element, so it has to name the form by id.
  const formId = useId();
  const input = prompt.input ?? "";
  // A native date input accepts its value only as YYYY-MM-DD, so a date is converted before it
  // becomes the draft.
  const [answer, setAnswer] = useState<PromptAnswer>(prompt.date ? toIsoDate(input) : input);

  // The value tells the ways out apart: null for cancelling or stepping back, true for the single
  // button, otherwise the chosen or typed answer.
  const close = (value: PromptAnswer): void => {
    dispatch(HidePrompt(value));
  };
  const submit = (event: FormEvent): void => {
    // Without this the browser would send the form itself and load a page.
    event.preventDefault();
    close(answer);
  };
  // Such a one asks nothing, and has no other way out.
  useStepBack(() => close(null), Boolean(prompt.button));

  const choices = prompt.options?.map(toChoice);
  // Required choices take away the whole footer, so picking one is the way on. Optional choices
  // keep Cancel but get no Done, since a pick already answers.
  const mustChoose = choices !== undefined && prompt.required;

  return (
    <Dialog
      title={prompt.title || "Vornalix"}
      hideTitle={Boolean(prompt.patient) && !prompt.showHeader}
      footer={
        !prompt.button &&
        !mustChoose && (
          <>
            <Button danger onClick={() => close(null)}>
              {prompt.cancelLabel || "Cancel"}
            </Button>
            {!choices && (
              <Button type="primary" htmlType="submit" form={formId}>
                {prompt.okLabel || "Done"}
              </Button>
            )}
          </>
        )
      }
    >
      {prompt.patient && (
        <PatientInfoHeader>
          <PatientInfoInline compact patient={prompt.patient} dispatch={dispatch} />
        </PatientInfoHeader>
      )}
      <form id={formId} className={classes.form} onSubmit={submit}>
        {prompt.message && <MessageParagraph message={prompt.message} />}
        {prompt.button ? (
          <Button danger type="primary" className={classes.single} {...FOCUS_FIRST} onClick={() => close(true)}>
            {prompt.button}
          </Button>
        ) : choices ? (
          <Choices prompt={prompt} choices={choices} answer={answer} onChoose={close} />
        ) : (
          <AnswerField prompt={prompt} answer={String(answer)} onChange={setAnswer} />
        )}
      </form>
    </Dialog>
  );
}

type Choice = Exclude<PromptOption, string>;

/**
 * Brings the shapes an option may have to one. The string "Yes" becomes value "Yes" with label
 * "Yes". Maps turn up here because `toObject` on the options converts the outer level only.
 */
function toChoice(option: NonNullable<PromptOptions["options"]>[number]): Choice {
  if (typeof option === "string") return { value: option, label: option };
  return isMap(option) ? (option.toObject() as Choice) : (option as Choice);
}

type ChoicesProps = {
  prompt: PromptOptions;
  choices: Choice[];
  answer: PromptAnswer;
  onChoose: (value: PromptAnswer) => void;
};

function Choices({ prompt, choices, answer, onChoose }: ChoicesProps): ReactElement {
  // A select answers with strings: a choice whose value is 2 comes back as "2", while the buttons
  // below hand back the value as it was given.
  if (prompt.optionType === "select") {
    // The empty value keeps this line showing until something is chosen, and `onChange` ignores
    // it, so picking it does not close the prompt.
    const none = { value: "", label: `- ${prompt.selectPrompt || "Please select an option"} -` };
    // Not the browser's own list: an arrow key on that one, while it is closed, would answer with the first option.
    return (
      <Select
        aria-label={prompt.title || "Answer"}
        {...FOCUS_FIRST}
        value=""
        options={[none, ...choices.map(({ value, label }) => ({ value: String(value), label }))]}
        onChange={(value) => value && onChoose(value)}
      />
    );
  }
  // The pressed button marks the value that the prompt came with, as a click closes the prompt
  // without touching the draft. The comparison is strict: "2" does not match 2.
  return (
    <div className={classNames(classes.options, prompt.size === "lg" && classes.lg)} {...FOCUS_FIRST}>
      {choices.map(({ value, label }) => (
        <Button key={String(value)} aria-pressed={value === answer} onClick={() => onChoose(value)}>
          {label}
        </Button>
      ))}
    </div>
  );
}

type AnswerFieldProps = { prompt: PromptOptions; answer: string; onChange: (answer: string) => void };

function AnswerField({ prompt, answer, onChange }: AnswerFieldProps): ReactElement {
  const field = {
    "aria-label": prompt.title || "Answer",
    ...FOCUS_FIRST,
    required: prompt.required,
    value: answer,
    onChange: (event: { target: { value: string } }) => onChange(event.target.value),
  };
  // A pin comes before the other kinds and is required whatever the prompt says. The pattern wants
  // the space of the mask too: "123 456" passes, "123 45" does not.
  if (prompt.pin) {
    return <MaskedInput {...field} mask="999 999" type="tel" required pattern="\d{3} \d{3}" className={classes.pin} />;
  }
  // The first flag that is set wins, in the order date, text, number; with none of them the answer
  // gets a text area. Even a number is kept and answered as a string.
  const type = prompt.date ? "date" : prompt.text ? "text" : prompt.number ? "number" : undefined;
  return type ? <Input {...field} type={type} /> : <Input.TextArea {...field} rows={4} />;
}
