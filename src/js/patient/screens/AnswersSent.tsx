/*
 * Thanks the patient after sending, with the closing text from the store if there is one and a
 * fixed sentence otherwise. The text is HTML: it passes through cleanHtml before it is shown, and
 * clicks in it go to openLinkOutside.
 */
import type { ReactElement } from "react";
import { Html } from "../../common/components/controls/Html";
import { openLinkOutside } from "../../common/utils/pages/openLinkOutside";
import { cleanHtml } from "../../common/utils/texts/cleanHtml";
import { NotForEmergencies } from "./NotForEmergencies";
import { Page } from "./Page";
import type { ScreenProps } from "./ScreenProps";

export function AnswersSent({ store }: ScreenProps): ReactElement {
  // An empty text counts as none, so the fixed sentence is shown then too.
  const closingText = store.get("patient").get("uploadSuccessMessage");
  return (
    <Page title="Thank you, it is sent">
      {closingText ? (
        <Html message={cleanHtml(closingText)} onClick={openLinkOutside} />
      ) : (
        <p>Those who asked for it can see it now. They will contact you if they need anything else.</p>
      )}
      <NotForEmergencies />
      <p>You can close this page.</p>
    </Page>
  );
}
