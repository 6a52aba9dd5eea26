/*
 * Shows what became of a case sent by e-mail: first a note of the sending, then an entry for each
 * address that is not a mere copy. The wording of an entry follows from its delivery status. After
 * a failure its link can start `sendAction`, which asks for another address, has it verified and
 * mails the report there. Only entries of type "TO" can be opened, and they then show the e-mail
 * table of the case.
 */
import { type ReactElement, useState } from "react";
import type { CaseRecord, ExternalEmailEntry } from "../../records/cases/CaseRecord";
import type { Dispatch } from "../../utils/store/buildActions";
import { html } from "../../utils/texts/markup";
import { EmailsTable } from "../cases/ExternalEmailsModal";
import { getDeliveredStatus } from "../cases/ExternalEmailsModal/deliveries";
import { TextLink } from "../controls/TextLink";
import { emailReport } from "../ReportPreview/emailReport";
import { Bubble } from "./Bubble";

type ExternalEmailBoxesProps = { call: CaseRecord; dispatch: Dispatch };

/** What became of the e-mails that took the case to a service outside the system. */
export function ExternalEmailBoxes({ call, dispatch }: ExternalEmailBoxesProps): ReactElement {
  const emails = call.externalHospitalEmails ?? [];
  // The first "TO" entry supplies the date and the address of the opening note.
  const main = emails.find(({ type }) => type === "TO");
  return (
    <>
      <Bubble date={main?.dateSent} text={<p>Case sent via secure email to {main?.email} and other addresses.</p>} />
      {emails.map(
        (email, index) =>
          email.type !== "CC" && (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same address may be listed twice, and none ever moves
            <ExternalEmailBox key={index} call={call} email={email} dispatch={dispatch} />
          ),
      )}
    </>
  );
}

type ExternalEmailBoxProps = ExternalEmailBoxesProps & { email: ExternalEmailEntry };

function ExternalEmailBox({ call, email, dispatch }: ExternalEmailBoxProps): ReactElement {
  const [open, setOpen] = useState(false);
  // Other entries get no toggle, and as nothing else sets `open`, their table stays hidden.
  const isMain = email.type === "TO";
  return (
    <Bubble
      isReply
      date={email.dateSent}
      open={open}
      onToggle={isMain ? () => setOpen(!open) : undefined}
      text={
        <p>
          <b>
            <DeliveryText call={call} email={email} dispatch={dispatch} />
          </b>
        </p>
      }
    >
      {open && <EmailsTable call={call} />}
    </Bubble>
  );
}

/**
 * Any status besides "Yes" and "Pending" counts as a failure. The link is offered only if the case
 * has a summary and is not masked; otherwise the sentence just ends. An "Undelivered" address on
 * an unmasked case with a summary therefore gets the link.
 */
function DeliveryText({ call, email: entry, dispatch }: ExternalEmailBoxProps): ReactElement {
  const { email } = entry;
  switch (getDeliveredStatus(entry)) {
    case "Yes":
      return <>Email delivered to {email} (Status: Delivered).</>;
    case "Pending":
      return <>Sending by secure email to {email}.</>;
    default:
      // Nobody mails the report of a deleted case.
      if (call.archived) return <>Failed to deliver email to {email}.</>;
      return (
        <>
          Failed to deliver email to {email}. To send this report to another email
          {call.summary && !call.masked ? (
            <>
              , <TextLink onClick={() => sendAction(call, dispatch)}>click here.</TextLink>
            </>
          ) : (
            "."
          )}
        </>
      );
  }
}

/** Sends the report to another address, if that is a secure one. */
async function sendAction(call: CaseRecord, dispatch: Dispatch): Promise<void> {
  const { id, practiceId = "", selectedSendToPractice } = call;
  // Loaded on the click instead of with the list, and awaited first because `verify` below needs
  // the actions.
  const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
  await emailReport(dispatch, {
    id,
    message: html`<div>Please enter an email address to receive the report.<br></div>`,
    // The typed address travels as a list of one, together with the practice of the case and the
    // practice it was sent to, if there is one. `callback` is handed on inside the action and not
    // called here.
    verify: (emailAddress, callback) => {
      const receivers = { practiceId, selectedPracticeId: selectedSendToPractice?.id, emails: [emailAddress] };
      dispatch(MessageListActions.Actions.VerifyExternalSecureEmails({ ...receivers, callback }));
    },
  });
}
