import type { PatientFileRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { HandlerContext } from "../../utils/store/buildActions";
import { attempt } from "../attempt";
import { NOT_FLAGGED } from "./notFlagged";

type Change = { id: Id; callback?: () => void };

type PidAnswer = { file: PatientFileRecord };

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

  /** Turns over the mark that says that the file shows who the patient is. */
  async TogglePid(
    context: HandlerContext,
    { folderId, fileId, callback }: { folderId: Id; fileId: Id; callback?: (answer: PidAnswer) => void },
  ): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post<PidAnswer>("/consultation/togglePatientFilePid", { folderId, fileId }),
      "There was an error in the last operation. Please try again later.",
    );
    if (answer) callback?.(answer);
  },
};
