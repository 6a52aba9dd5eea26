/*
 * Lets the user pick PDF files, uploads them one after another and puts a linked paragraph for
 * each at the top of the editor. The upload action calls `link` with the stored file's details,
 * and `link` builds the download address and changes the document.
 */
import type { Editor } from "@tiptap/react";
import type { ReactElement } from "react";
import { ReferralFormActions, type UploadedFile } from "../../actions/ReferralFormActions";
import { chooseFiles } from "../../utils/files/chooseFiles";
import { useIsShown } from "../../utils/screen/useIsShown";
import { path } from "../../utils/server/path";
import type { Dispatch } from "../../utils/store/buildActions";
import { Tool } from "./Tool";

const { UploadFile } = ReferralFormActions.Actions;

/** Puts links to documents at the start of the text. */
export function UploadTool({ editor, dispatch }: { editor: Editor; dispatch: Dispatch }): ReactElement {
  const isShown = useIsShown();

  function link({ baseUrl, securityCode, name }: UploadedFile): void {
    if (!isShown()) return;
    const href = baseUrl + path`/api/admin/downloadFile/${securityCode}`;
    const line = {
      type: "paragraph",
      content: [{ type: "text", text: name, marks: [{ type: "link", attrs: { href } }] }],
    };
    // An empty editor still has a blank paragraph, so its whole range is replaced. Otherwise
    // position 0 puts the line above the existing text.
    editor.commands.insertContentAt(editor.isEmpty ? { from: 0, to: editor.state.doc.content.size } : 0, line);
  }

  async function upload(): Promise<void> {
    const files = await chooseFiles("application/pdf");
    // Each goes above the one before.
    for (const file of files.reverse()) await dispatch(UploadFile({ file, progressCallback: link }));
  }

  return <Tool icon="upload" title="Upload File" onClick={upload} />;
}
