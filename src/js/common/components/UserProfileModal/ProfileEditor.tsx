/*
 * Lets people edit their profile as formatted text and reports it as HTML. The given profile is
 * cleaned by the rules of `PROFILE_TEXT` before the editor gets it, and the extensions are
 * configured to match those rules. From then on the editor holds the text, and each update goes
 * out through `onChange`.
 */
import { Placeholder } from "@tiptap/extensions";
import { EditorContent, useEditor } from "@tiptap/react";
import { StarterKit } from "@tiptap/starter-kit";
import { type ReactElement, useId } from "react";
import { cleanHtml, PROFILE_TEXT } from "../../utils/cleanHtml";
import { classNames } from "../../utils/styled";
import text from "../ProfileText.module.css";
import { FormattingTools } from "./FormattingTools";
import classes from "./ProfileEditor.module.css";

const SAMPLE_RESUME = "Short biography:\n\nWrite a paragraph about you and your experience.\n";

/** What readers are shown, and no more: see `PROFILE_TEXT`. */
const EXTENSIONS = [
  StarterKit.configure({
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
      // Links are tested against the same pattern that belongs to the cleaning rules, so the two
      // don't drift apart.
      isAllowedUri: (address) => PROFILE_TEXT.addresses.test(address),
    },
  }),
  Placeholder.configure({ placeholder: SAMPLE_RESUME }),
];

type ProfileEditorProps = {
  /** Read at the start only. */
  profile?: string | null;
  /** Hears every change, at once. */
  onChange: (profile: string) => void;
};

/** What people write about themselves. */
export function ProfileEditor({ profile, onChange }: ProfileEditorProps): ReactElement {
  // The editable area is no native form field, so it gets its name from the visible text by this
  // id.
  const labelId = useId();
  const editor = useEditor({
    extensions: EXTENSIONS,
    content: cleanHtml(profile ?? "", [], PROFILE_TEXT).html,
    editorProps: {
      attributes: {
        role: "textbox",
        "aria-multiline": "true",
        "aria-labelledby": labelId,
        class: classNames(text.text, classes.text),
      },
    },
    // An empty document would still serialise as an empty paragraph; callers get an empty string
    // instead and can test for that.
    onUpdate: ({ editor }) => onChange(editor.isEmpty ? "" : editor.getHTML()),
  });
  return (
    <div className={classes.editor}>
      <span id={labelId}>Personal profile</span>
      <div className={classes.frame}>
        <FormattingTools editor={editor} />
        <EditorContent editor={editor} />
      </div>
    </div>
  );
}
