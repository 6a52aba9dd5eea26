/*
 * Changes one file on the server: rotates it, flags it as sensitive or turns over its `hasPid`
 * mark. The work runs through `attempt`, and the callback is called only if that gave an answer.
 * For the mark the server offers just a toggle, so TogglePid reads the file from its folder and
 * lets switchTo decide whether a request is needed.
 */
import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { HandlerContext } from "../../utils/store/buildActions";
import { attempt } from "../attempt";
import { switchTo } from "../switchTo";
import { filesIn } from "./filesIn";
import { NOT_FLAGGED } from "./notFlagged";

type Change = { id: Id; callback?: () => void };

type PidAnswer = { file: PatientFileRecord };

type MarkedFile = { folderId: Id; fileId: Id; hasPid?: boolean; callback?: (answer: PidAnswer) => void };

/** For the viewer, wherever a file is shown; whoever shows it is called back to fetch it anew. */
export const singleFileHandlers = {
  async RotateImage(context: HandlerContext, { id, callback }: Change): Promise<void> {
    context.dispatchMe();
    const rotate = () => http.post(path`/api/images/${id}/rotate`, {}, { unread: true });
    const answer = await attempt(context, rotate, "There was an error rotating the image. Please try again later.");
    if (answer !== undefined) callback?.();
  },

  async MakeImageSensitive(context: HandlerContext, { id, callback }: Change): Promise<void> {
    context.dispatchMe();
    const flag = () => http.post(path`/api/images/${id}/makeImageSensitive`, {}, { unread: true });
    const answer = await attempt(context, flag, NOT_FLAGGED);
    if (answer !== undefined) callback?.();
  },

  /** Turns over the mark that says that the file shows who the patient is; `hasPid` is the mark that was pressed. */
  async TogglePid(context: HandlerContext, { folderId, fileId, hasPid, callback }: MarkedFile): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(
      context,
      async () => {
        // Written by both functions below, so the callback gets the file as it was last read or
        // answered. If it was marked already and nothing is sent, that is the one from the folder.
        let answer: PidAnswer | undefined;
        const isOn = async (): Promise<boolean> => {
          answer = { file: await fileIn(folderId, fileId) };
          return answer.file.hasPid === true;
        };
        const turn = async (): Promise<void> => {
          answer = await http.post<PidAnswer>("/consultation/togglePatientFilePid", { folderId, fileId });
        };
        // The aim is the opposite of the mark that was pressed: false leads to true, even if a
        // colleague has set it meanwhile, and then nothing is turned. Without `hasPid` the present
        // mark is read first and its opposite is wanted.
        await switchTo(!(hasPid ?? (await isOn())), { isOn, turn });
        return answer;
      },
      "There was an error in the last operation. Please try again later.",
    );
    if (answer) callback?.(answer);
  },
};

async function fileIn(folderId: Id, fileId: Id): Promise<PatientFileRecord> {
  const file = (await filesIn(folderId)).find(({ id }) => id === fileId);
  // Thrown and not taken as unmarked, since isOn would otherwise say false for a file that isn't
  // there and the toggle could be sent for it.
  if (!file) throw new Error("The file has gone");
  return file;
}
