/*
 * Holds the screens for a link that shows no task: still opening, failed to open, refused, or
 * closed. They take no props and keep no state, so the caller decides which one applies. Only the
 * failure offers a button, as trying again may help there; the refused and the closed link send
 * the patient to the message or to its sender.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { reloadPage } from "../../common/utils/pages/openPage";
import { Page } from "./Page";

export function LinkLoading(): ReactElement {
  return (
    <Page title="Opening your link">
      <p role="status">Please wait a moment.</p>
    </Page>
  );
}

export function LinkFailure(): ReactElement {
  // Page gets no onSubmit here and so renders no form: the button works by its click, not by
  // submitting.
  const actions = (
    <Button type="primary" size="large" block onClick={reloadPage}>
      Try again
    </Button>
  );
  return (
    <Page title="We could not open your link" actions={actions}>
      <p>Please check that you are connected to the internet, then try again.</p>
      <p>If it still does not open, contact the practice or hospital that sent it to you.</p>
    </Page>
  );
}

export function LinkRefused(): ReactElement {
  return (
    <Page title="This link does not work any more">
      <p>It may be too old, or some of it may be missing.</p>
      <p>Please open it again from your message. If that does not help, ask whoever sent it for a new one.</p>
    </Page>
  );
}

export function LinkClosed(): ReactElement {
  return (
    <Page title="There is nothing more to do">
      <p>This link has been used already, or it was closed by whoever sent it.</p>
      <p>If you have something to add, please contact them.</p>
      <p>You can close this page now.</p>
    </Page>
  );
}
