import { Placeholder } from "@tiptap/extensions";
import { EditorContent, useEditor } from "@tiptap/react";
import { StarterKit } from "@tiptap/starter-kit";
import { type FocusEvent, type ReactElement, useEffect, useId, useRef, useState } from "react";
import { classNames } from "../../utils/screen/styled";
import type { Dispatch } from "../../utils/store/buildActions";
import { cleanHtml, PROFILE_TEXT } from "../../utils/texts/cleanHtml";
import text from "../people/ProfileText.module.css";
import { FormattingTools } from "./FormattingTools";
import classes from "./RichTextInput.module.css";
import { textFromElsewhere } from "./textFromElsewhere";
import { UploadTool } from "./UploadTool";

/** What readers are shown, and no more: see `PROFILE_TEXT`. */
const FORMATTING = StarterKit.configure({
  blockquote: false,
  code: false,
  codeBlock: false,
  horizontalRule: false,
  strike: false,
  heading: { levels: [1, 2, 3] },
  // It would add an empty paragraph to what is saved.
  trailingNode: false,
  link: {
    openOnClick: false,
    defaultProtocol: "https",
    HTMLAttributes: { target: null, rel: null },
    isAllowedUri: (address) => PROFILE_TEXT.addresses.test(address),
  },
});

/** Texts that were written elsewhere have their lines in blocks, of which the field makes paragraphs. */
const GIVEN_TEXT = { ...PROFILE_TEXT, tags: `div ${PROFILE_TEXT.tags}` };

const readable = (value: string): string => cleanHtml(textFromElsewhere(value), [], GIVEN_TEXT).html;

type RichTextEditorProps = {
  /** HTML. */
  value?: string | null;
  /** Hears every change of the text, at once, and nothing else; an emptied text is "". */
  onChange: (event: { target: { value: string } }) => void;
  label: string;
  placeholder?: string;
  /** PDF files can be linked; they are uploaded by `dispatch`. */
  showUploadBtn?: boolean;
  dispatch?: Dispatch;
};

/** The field itself. */
export function RichTextEditor(props: RichTextEditorProps): ReactElement {
  const { value, onChange, label, placeholder = "", showUploadBtn, dispatch } = props;
  const labelId = useId();
  const given = value ?? "";
  // With new ones at every drawing the editor would set itself up again at each key.
  const [options] = useState(() => ({
    extensions: [FORMATTING, Placeholder.configure({ placeholder })],
    content: readable(given),
    editorProps: {
      // In a list the editor would take the key for itself, and there is no other way back to the tools.
      handleDOMEvents: { keydown: (_view: unknown, { key, shiftKey }: KeyboardEvent) => key === "Tab" && shiftKey },
      transformPastedHTML: textFromElsewhere,
      attributes: {
        role: "textbox",
        "aria-multiline": "true",
        "aria-labelledby": labelId,
        class: classNames(text.text, classes.text),
      },
    },
  }));
  /** The value as the owner knows it. */
  const shown = useRef(given);
  const editor = useEditor({
    ...options,
    onUpdate({ editor }) {
      shown.current = editor.isEmpty ? "" : editor.getHTML();
      onChange({ target: { value: shown.current } });
    },
  });

  // Whoever has emptied an inherited text would find it under the cursor again.
  const [isInUse, setInUse] = useState(false);
  useEffect(() => {
    if (isInUse || given === shown.current) return;
    shown.current = given;
    editor.commands.setContent(readable(given), { emitUpdate: false });
  }, [editor, given, isInUse]);

  function leave({ currentTarget, relatedTarget }: FocusEvent): void {
    if (!currentTarget.contains(relatedTarget)) setInUse(false);
  }

  return (
    <div className={classes.editor}>
      <span id={labelId}>{label}</span>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only notes where the focus is */}
      <div className={classes.frame} onFocus={() => setInUse(true)} onBlur={leave}>
        <FormattingTools editor={editor}>
          {showUploadBtn && dispatch && <UploadTool editor={editor} dispatch={dispatch} />}
        </FormattingTools>
        <EditorContent editor={editor} />
      </div>
    </div>
  );
}
