/*
 * Draws the call step in one of two forms. Once a callback is arranged, it shows just that news
 * and a way to cancel. Otherwise a card with either the community notice or the call panel stands
 * above the upload area, and the props pass through to the panel and the preparations unchanged,
 * so both work on the same case.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import { CallPreparations, type CallPreparationsProps } from "../../../components/calls/CallPreparations";
import { CaseNews } from "../../../components/cases/ActiveCasePanel/CaseNews";
import livecall from "../livecall.module.css";
import { CallPanel } from "./CallPanel";
import { CommunityServicesNotice } from "./CommunityServicesNotice";
import classes from "./VornalixCallStepFour.module.css";

type VornalixCallStepFourProps = CallPreparationsProps & {
  /** Calls can be placed from the browser. */
  supportsVoIP: boolean;
  onMakeVoIPCall: () => void;
  /**
   * Ends the pending call; in this component it is wired to the Cancel button of an arranged
   * callback.
   */
  onInterruptCall: () => void;
};

/** The wizard's fourth step: the case exists, and the referrer calls the service. */
export function VornalixCallStepFour(props: VornalixCallStepFourProps): ReactElement {
  const { newCall, pendingCall, onInterruptCall } = props;
  // Comes before all else, so that a referrer who waits for a callback is offered neither the call
  // panel nor the uploads.
  if (pendingCall.get("callback")) return <CallbackArranged onCancel={onInterruptCall} />;

  // "COMMUNITY services" matches after lowering the case. A missing hub name gives undefined,
  // which does not match, so the ordinary call panel appears.
  const isCommunityService = newCall.get("triageHubName")?.toLowerCase() === "community services";
  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className="visually-hidden">
        Call the service
      </ScreenHeading>
      <section className={livecall.optionCard}>
        {isCommunityService ? <CommunityServicesNotice /> : <CallPanel {...props} />}
      </section>
      <CallPreparations
        {...props}
        prompt="Upload any images, videos, or documents you'd like to share with the specialist"
      />
    </div>
  );
}

function CallbackArranged({ onCancel }: { onCancel: () => void }): ReactElement {
  return (
    <div className={classes.connecting}>
      <CaseNews icon="ring_volume" title="Call Back has been arranged.">
        <p>Please be ready to answer.</p>
      </CaseNews>
      <Button danger onClick={onCancel}>
        Cancel Call
      </Button>
    </div>
  );
}
