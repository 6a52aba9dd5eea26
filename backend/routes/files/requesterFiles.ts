/*
 * Serves the files attached to the feedback of a case as a thumbnail, as a download link and as
 * the download itself. The first two find their file through commentFile, which needs the case to
 * be readable for the signed-in person; the download route passes its query on to sendDownload.
 */
import type { FastifyInstance } from "fastify";
import { texts } from "../../fields";
import { readableCase } from "../../state/cases/caseAccess";
import type { StoredFile } from "../../state/files/folders";
import { thumbnailOf } from "../../state/files/pictures";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendDownload, sendFile } from "../../uploads";

/** The files of the referrer's comment, for all who read the case. */
export function requesterFileRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/requesterFileThumbnail", ({ session: { person }, query }, reply) => {
    return sendFile(reply, thumbnailOf(commentFile(person, query)));
  });

  app.get("/consultation/requesterFileLink", ({ session: { person }, query }) => {
    return state.downloads.offerFile(commentFile(person, query));
  });

  app.get("/consultation/requesterFileDownload", ({ query }, reply) => sendDownload(reply, state, query));

  function commentFile(person: Person, query: unknown): StoredFile {
    const { id, fileId } = texts(query, "id", "fileId");
    const { commentFiles } = readableCase(state, person, id).feedback;
    // The search covers this case's comment files only, so the id of a file from elsewhere ends in
    // the 404. Ids are compared as text because the query supplies text.
    const file = commentFiles.find(({ record }) => String(record.id) === fileId);
    if (!file) throw new Refusal(404, "No such file was added to this case.");
    return file;
  }
}
