/*
 * Renders the tools beside a long text: a toggle for dictation, a button that reads text out of a
 * picture, and the dictaphone while dictation runs. The textarea is reached through a ref, so text
 * from a picture is written into the element itself. No state is kept here: whether dictation runs
 * is read from the `dictation` object that the caller hands in.
 */
import type { ReactElement, RefObject } from "react";
import { classNames } from "../../../utils/screen/styled";
import type { Dispatch } from "../../../utils/store/buildActions";
import { Dictaphone } from "../Dictaphone";
import { MaterialIcon } from "../MaterialIcon";
import { insertImageText } from "./insertImageText";
import classes from "./LongText.module.css";
import type { Dictation } from "./useDictation";

type LongTextToolsProps = {
  input: RefObject<HTMLTextAreaElement | null>;
  dispatch: Dispatch;
  /** Where the field can be dictated into. */
  dictation: Dictation | undefined;
  hasImageText: boolean;
};

/** The buttons at the side of a long text. */
export function LongTextTools({ input, dispatch, dictation, hasImageText }: LongTextToolsProps): ReactElement {
  // No `dictation`, or one without `until`, counts as not dictating. The same flag sets the
  // pressed look and mounts `Dictaphone`, so clearing `until` also unmounts it.
  const isDictating = dictation?.until !== undefined;
  function readImage(): void {
    // While the textarea is not mounted the ref is null, and a click does nothing.
    if (input.current) void insertImageText(input.current, dispatch);
  }
  return (
    <>
      {dictation && (
        <AuxButton
          title="Transcribe text from speech"
          icon="mic"
          className={classNames("transcription-btn", isDictating && "transcription-btn-active")}
          isActive={isDictating}
          onClick={dictation.toggle}
        />
      )}
      {hasImageText && <AuxButton title="Extract text from image" icon="create" onClick={readImage} />}
      {/* Without a microphone there is no dictation: nobody is to speak to a clock that runs down. */}
      {isDictating && <Dictaphone dispatch={dispatch} autoStart onError={dictation.endWith} />}
    </>
  );
}

type AuxButtonProps = { title: string; icon: string; className?: string; isActive?: boolean; onClick: () => void };

function AuxButton({ title, icon, className, isActive, onClick }: AuxButtonProps): ReactElement {
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      aria-pressed={isActive}
      className={classNames(classes.tool, className)}
      onClick={onClick}
    >
      <MaterialIcon name={icon} />
    </button>
  );
}
