import type { Upload } from "../../../fields";
import { MAILBOX_ERROR } from "../../practices/transferOfCare";
import type { State } from "../../State";
import { randomToken } from "../../secrets";
import { titleOf } from "./describeJob";
import type { JobSettings } from "./jobSettings";
import { SFTP_HOST } from "./sftp";

/** Answers what has gone wrong. */
export function deliverFile(state: State, settings: JobSettings, address: string, file: Upload): string | undefined {
  const subject = titleOf(settings);
  const { communicationMethod, meshMailboxId: mailbox = "", meshWorkflowId: workflowId = "", meshSubject } = settings;
  if (communicationMethod === "Email") {
    const text = `The report "${file.name}" can be downloaded.`;
    state.outbox.send({ by: "email", to: address, subject, text, link: linkTo(state, file) });
    return undefined;
  }
  if (communicationMethod === "MESH") {
    if (!state.meshQueue.mailboxes.has(mailbox)) return MAILBOX_ERROR;
    state.meshQueue.add({ mailbox, workflowId, subject: meshSubject || subject, file });
    return undefined;
  }
  const { sftpIp, sftpPort, sftpUsername, sftpPath } = settings;
  if (sftpIp !== SFTP_HOST) return `Nobody answers at ${sftpIp}:${sftpPort}.`;
  const to = `${sftpUsername}@${sftpIp}`;
  state.outbox.send({ by: "upload", to, subject, text: `${sftpPath}/${file.name}`, link: linkTo(state, file) });
  return undefined;
}

/** Its readers have no account: the code is their key. */
function linkTo({ linkedFiles }: State, file: Upload): string {
  const code = randomToken();
  linkedFiles.set(code, file);
  return `/api/admin/downloadFile/${code}`;
}
