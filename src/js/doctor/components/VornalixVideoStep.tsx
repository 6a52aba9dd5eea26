/*
 * Shows the wizard's step for a video call whose case is already created. Readiness is worked out
 * from the files of the new call, and it decides both whether the large button and the text link
 * can start the call and which hint is shown. The shared preparations below get the same props.
 */
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { TextLink } from "../../common/components/controls/TextLink";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { Id } from "../../common/records/people/UserRecord";
import livecall from "../newVersion/component/livecall.module.css";
import { missingFiles, wantedFiles } from "../utils/wantedFiles";
import { CallButton } from "./calls/CallButton";
import { CallPreparations, type CallPreparationsProps } from "./calls/CallPreparations";

type VornalixVideoStepProps = CallPreparationsProps & { onStartVideoCall: (caseId: Id) => void };

/** The wizard's tenth step: the case exists, and the referrer starts its video call. */
export function VornalixVideoStep(props: VornalixVideoStepProps): ReactElement {
  const { newCall, pendingCall, onStartVideoCall } = props;
  // With a minimum of two attachments and one uploaded, files are missing and this is false.
  const isReady = !missingFiles(newCall);
  // Both the button and the link use this. While files are missing the button gets no handler and
  // the link is plain text, so neither can call it.
  const start = (): void => onStartVideoCall(pendingCall.get("id"));

  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name="video_call" />
        Video Call
      </ScreenHeading>
      <section className={`${livecall.optionCard} ${livecall.ways}`}>
        <CallButton icon="video_call" label="Video Call" active={isReady} onClick={isReady ? start : undefined} />
        <ol className={livecall.callActions}>
          <li>{wantedFiles(newCall) || "Upload files to share with specialist (optional)"}</li>
          <li aria-disabled={!isReady}>
            {isReady ? (
              <TextLink onClick={start}>Click here to start video call with a specialist</TextLink>
            ) : (
              "Start video call"
            )}
          </li>
        </ol>
      </section>
      <CallPreparations {...props} />
    </div>
  );
}
