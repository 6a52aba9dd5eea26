/*
 * Draws the tools above a rich text and turns their clicks into commands for the editor it is
 * given. The editor holds the text and the selection; the buttons are drawn from a snapshot of
 * them, so a command shows its effect by way of the editor and not through state kept here. The
 * one thing remembered here is whether the form for a link is open.
 */
import { type Editor, useEditorState } from "@tiptap/react";
import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import { PlainSelect } from "../controls/PlainSelect";
import { type LinkAttributes, LinkEditor } from "./LinkEditor";
import classes from "./RichTextInput.module.css";
import { Tool } from "./Tool";

/**
 * Values are strings because they are compared with `level` in the snapshot; "0" means no heading.
 */
const PARAGRAPH_STYLES = [
  { value: "0", label: "Normal" },
  { value: "1", label: "Heading Large" },
  { value: "2", label: "Heading Medium" },
  { value: "3", label: "Heading Small" },
] as const;

type Level = 1 | 2 | 3;

/**
 * The editor changes without React knowing, so this runs at its transactions, and the tools are
 * drawn again when one of the values differs. `can()` tries a command without carrying it out.
 * With the cursor in a heading of level 2, `level` is "2" and the select shows "Heading Medium";
 * outside headings it is "0".
 */
const readFormatting = ({ editor }: { editor: Editor }) => ({
  canUndo: editor.can().undo(),
  canRedo: editor.can().redo(),
  isBold: editor.isActive("bold"),
  isItalic: editor.isActive("italic"),
  isUnderlined: editor.isActive("underline"),
  isBulleted: editor.isActive("bulletList"),
  isNumbered: editor.isActive("orderedList"),
  isLink: editor.isActive("link"),
  hasSelection: !editor.state.selection.empty,
  level: String(editor.isActive("heading") ? editor.getAttributes("heading").level : 0),
});

type FormattingToolsProps = {
  editor: Editor;
  /** Further tools. */
  children?: ReactNode;
};

export function FormattingTools({ editor, children }: FormattingToolsProps): ReactElement {
  const [isLinking, setLinking] = useState(false);
  const formatting = useEditorState({ editor, selector: readFormatting });
  // A click on a tool may take the focus from the text, so each command first gives it back.
  // Nothing happens until `run()`. The focus also closes the link form, which is why the link tool
  // doesn't start from here.
  const edit = () => editor.chain().focus();

  // Whoever goes back to the text may choose another place in it, for which the address was not meant.
  useEffect(() => {
    const close = (): void => setLinking(false);
    editor.on("focus", close);
    return () => {
      editor.off("focus", close);
    };
  }, [editor]);

  function chooseParagraphStyle(level: string): void {
    if (level === "0") edit().setParagraph().run();
    else
      edit()
        .setHeading({ level: Number(level) as Level })
        .run();
  }

  // Without attributes there is no change, and the writer is just put back into the text.
  // Otherwise the range first grows to the whole link around the cursor, so that no half of it
  // keeps the old address.
  function link(changed?: LinkAttributes): void {
    setLinking(false);
    if (changed) edit().extendMarkRange("link").setLink(changed).run();
    else edit().run();
  }

  // A link needs text to lie on: either a selection or a link that is already there. `LinkEditor`
  // is mounted anew at each opening, so its fields begin with the attributes of the link at the
  // selection.
  return (
    <>
      <div className={classes.tools} role="toolbar" aria-label="Formatting" data-tools>
        <Tool icon="undo" title="Undo" disabled={!formatting.canUndo} onClick={() => edit().undo().run()} />
        <Tool icon="repeat" title="Redo" disabled={!formatting.canRedo} onClick={() => edit().redo().run()} />
        <span className={classes.gap} />
        <Tool icon="bold" title="Bold" active={formatting.isBold} onClick={() => edit().toggleBold().run()} />
        <Tool icon="italic" title="Italic" active={formatting.isItalic} onClick={() => edit().toggleItalic().run()} />
        <Tool
          icon="underline"
          title="Underline"
          active={formatting.isUnderlined}
          onClick={() => edit().toggleUnderline().run()}
        />
        <span className={classes.gap} />
        <Tool
          icon="list-ul"
          title="UL"
          active={formatting.isBulleted}
          onClick={() => edit().toggleBulletList().run()}
        />
        <Tool
          icon="list-ol"
          title="OL"
          active={formatting.isNumbered}
          onClick={() => edit().toggleOrderedList().run()}
        />
        <span className={classes.gap} />
        <Tool
          icon="link"
          title="Link"
          active={formatting.isLink}
          disabled={!formatting.hasSelection && !formatting.isLink}
          onClick={() => setLinking(!isLinking)}
        />
        <Tool
          icon="unlink"
          title="Remove link"
          disabled={!formatting.isLink}
          onClick={() => edit().extendMarkRange("link").unsetLink().run()}
        />
        <span className={classes.gap} />
        <PlainSelect
          aria-label="Paragraph style"
          options={[...PARAGRAPH_STYLES]}
          value={formatting.level}
          onChange={chooseParagraphStyle}
        />
        {children}
      </div>
      {isLinking && <LinkEditor link={editor.getAttributes("link")} onDone={link} />}
    </>
  );
}
