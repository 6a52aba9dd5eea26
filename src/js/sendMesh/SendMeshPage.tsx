/*
 * Shows a form that uploads one file with a mailbox, a workflow id and a subject, and tells in an
 * alert whether it was accepted. The values live in SendMeshPage; submit validates them, marks the
 * form as busy and hands them to sendFile, which turns success and failure into true or false. Two
 * buttons outside the form open other pages.
 */
import { Input } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { PrimaryButton } from "../common/components/controls/PrimaryButton";
import { Background } from "../common/components/frame/Background";
import { ModalBackground } from "../common/components/frame/ModalBackground";
import { openPage } from "../common/utils/pages/openPage";
import { styled } from "../common/utils/screen/styled";
import type { RequestFields } from "../common/utils/server/formEncode";
import { failureOf, http } from "../common/utils/server/http";
import { path } from "../common/utils/server/path";
import { handleFormValidation } from "../common/utils/typing/handleFormValidation";
import { browserBoxes } from "../platform/browserBoxes";
import classes from "./SendMeshPage.module.css";

const Spacer = styled("div", classes.spacer);

/**
 * Holds for the three text fields; the browser takes no more typing after 30 characters.
 */
const MAX_LENGTH = 30;

/** For trying out the delivery of a file through the national messaging service. */
export function SendMeshPage(): ReactElement {
  const [toDts, setToDts] = useState("");
  const [workflowId, setWorkflowId] = useState("");
  const [subject, setSubject] = useState("");
  // Undefined until a file is chosen, and again when the choice is taken back.
  const [file, setFile] = useState<File>();
  const [isSending, setSending] = useState(false);

  const submit = async (event: FormEvent): Promise<void> => {
    // The validation has to stay in front of the busy check: it gets the event of a repeated
    // submit, too, and nothing else in submit deals with the browser's own submission of the form.
    if (!handleFormValidation(event) || isSending) return;
    setSending(true);
    const isSent = await sendFile({ toDts, workflowId, subject, file });
    // Comes before the alert, and sendFile catches a failed upload, so the button does not stay
    // busy. The values are kept either way, and a failed send can be repeated without typing them
    // again.
    setSending(false);
    browserBoxes().alert(isSent ? "Send Success!" : "Send Failure!");
  };

  return (
    <>
      <Background />
      <ModalBackground>
        <form onSubmit={submit}>
          <h2>Send FHIR File</h2>
          <TextField label="MESH Mailbox" value={toDts} onChange={setToDts} />
          <TextField label="Workflow ID" value={workflowId} onChange={setWorkflowId} />
          <TextField label="Subject" value={subject} onChange={setSubject} />
          <label className={classes.file}>
            Attachment
            <input type="file" required onChange={(event) => setFile(event.target.files?.[0])} />
          </label>
          <Spacer />
          <PrimaryButton block htmlType="submit" loading={isSending}>
            Submit
          </PrimaryButton>
        </form>
        <Spacer />
        <PrimaryButton block onClick={exportXml}>
          Export Xml
        </PrimaryButton>
        <Spacer />
        <PrimaryButton block onClick={() => openPage("/meshQueue")}>
          Back
        </PrimaryButton>
      </ModalBackground>
    </>
  );
}

/**
 * Gives true just where the answer says success: true. An answer of {} gives false without a log
 * entry; a failed request gives false and logs its status.
 */
async function sendFile(fields: RequestFields): Promise<boolean> {
  try {
    const { success } = await http.upload<{ success?: boolean }>("/meshQueue/sendMeshFile", fields);
    return success === true;
  } catch (error) {
    console.error("the file could not be sent", failureOf(error).status);
    return false;
  }
}

type TextFieldProps = { label: string; value: string; onChange: (value: string) => void };

/**
 * There is no separate label element, so the label serves both as the placeholder and as the
 * accessible name, by which the tests find the field.
 */
function TextField({ label, value, onChange }: TextFieldProps): ReactElement {
  return (
    <Input
      className={classes.field}
      size="large"
      required
      maxLength={MAX_LENGTH}
      aria-label={label}
      placeholder={label}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}

function exportXml(): void {
  // Cancelling gives null and an empty entry gives "", and both leave the page where it is.
  const id = browserBoxes().prompt("Please Enter Consultation Id", "");
  // path is a template tag, so it receives the id apart from the fixed text of the address.
  if (id) openPage(path`/test/exportXml?id=${id}`);
}
