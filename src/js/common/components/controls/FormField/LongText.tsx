/*
 * Renders a text area and, where possible, tools to dictate into it or to insert the text of a
 * picture. The dictation's state comes from useDictation and is shared with the tools, which start
 * and stop it; here it locks the box, shows the time left and tells why a dictation ended. The
 * text itself stays in the element behind the input ref, which the tools work on as well.
 */
import { type ReactElement, type RefObject, type TextareaHTMLAttributes, useState } from "react";
import { later } from "../../../utils/pages/later";
import { classNames } from "../../../utils/screen/styled";
import { isMediaRecorderSupported } from "../../../utils/typing/isMediaRecorderSupported";
import { Countdown } from "../Countdown";
import { type ControlProps, textOf } from "./fieldProps";
import classes from "./LongText.module.css";
import { RequiredMirror } from "./RequiredMirror";
import { useDictation } from "./useDictation";

/**
 * The tools are imported dynamically, so the box can be there before its buttons are.
 */
const LongTextTools = later(async () => (await import("./LongTextTools")).LongTextTools);

const TIME_OVER = "Timer expired. Press the microphone again to keep dictating.";

type LongTextProps = {
  field: ControlProps;
  input: RefObject<HTMLTextAreaElement | null>;
  attributes: TextareaHTMLAttributes<HTMLTextAreaElement>;
};

/** Several lines, into which one can dictate and read the text of a picture where the form allows it. */
export function LongText({ field, input, attributes }: LongTextProps): ReactElement {
  const { dispatch, componentType, value } = field;
  const dictation = useDictation();
  // The end time is set just while a dictation runs, so it serves as the sign of one, too.
  const isDictating = dictation.until !== undefined;
  // Passed as a function, the check runs on the first render only, and its result holds for as
  // long as the field is mounted.
  const [canRecord] = useState(isMediaRecorderSupported);
  // Without dispatch there are no tools at all, whatever the form allows.
  const hasDictation = canRecord && Boolean(dispatch) && !field.disableSpeechRecognition;
  const hasImageText = Boolean(dispatch) && !field.disableOcr;

  // The given attributes are spread first, so that the class, readOnly and title set after them
  // win. While dictating the box can't be typed into, which keeps typing and transcript from
  // mixing. When the countdown ends, endWith closes the dictation with a message that appears in
  // the status line; that line is rendered before any message, so screen readers notice the
  // change.
  return (
    <>
      <div className={classNames(classes.frame, (hasDictation || hasImageText) && classes.withTools)}>
        <textarea
          {...attributes}
          ref={input}
          className={classNames(
            attributes.className,
            hasDictation && "transcription-supported",
            isDictating && "transcription-formfield",
          )}
          rows={field.rows ?? (componentType === "LongText" ? 5 : 10)}
          readOnly={isDictating}
          title={isDictating ? "Transcribing... please wait!" : attributes.title}
        />
        {/* The browser does not check a field that can't be typed into. */}
        {isDictating && field.required && <RequiredMirror field={field} answered={textOf(value).trim() !== ""} />}
        {dispatch && (hasDictation || hasImageText) && (
          <div className={classes.tools}>
            <LongTextTools
              input={input}
              dispatch={dispatch}
              dictation={hasDictation ? dictation : undefined}
              hasImageText={hasImageText}
            />
          </div>
        )}
      </div>
      {hasDictation && (
        <div className={classes.time}>
          {dictation.until !== undefined && (
            <Countdown
              until={dictation.until}
              onEnd={() => dictation.endWith(TIME_OVER)}
              renderer={({ minutes, seconds }) => `Remaining time: ${Number(minutes)}:${seconds}`}
            />
          )}
          <span role="status">{dictation.notice}</span>
        </div>
      )}
    </>
  );
}
