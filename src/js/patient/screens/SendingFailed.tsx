import { type ReactElement, useState } from "react";
import { Page } from "./Page";
import type { ScreenProps } from "./ScreenProps";
import { SendButton } from "./SendButton";
import { wayBack } from "./wayBack";

export function SendingFailed(props: ScreenProps): ReactElement {
  const [failures, setFailures] = useState(1);
  const back = wayBack(props.store.get("patient"));
  return (
    <Page
      key={failures}
      title="It was not sent"
      onBack={back && (() => props.dispatch(back))}
      actions={<SendButton {...props} label="Try again" onFailure={() => setFailures(failures + 1)} />}
    >
      <p>Everything is still here. Please check that you are connected to the internet, then try again.</p>
      {failures > 1 && <p>If it keeps failing, please contact the practice or hospital that sent you the link.</p>}
    </Page>
  );
}
