/*
 * Puts together the column beside the specialist's report: referrer, referral, recording, files,
 * clinical record and related cases. It holds little itself, passing the call and dispatch on to
 * panels that mostly decide on their own whether they have something to show. The component is
 * memoised, so it renders again only when one of its props is replaced by another object or value,
 * or when its own state changes. Whether the call is live decides which referrer panel is used and
 * where it stands.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement, useState } from "react";
import type { CommonState } from "../../../common/reducers/CommonState";
import type { ImagesState } from "../../../common/reducers/images";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PatientClinicalRecord } from "../../../doctor/newVersion/component/PatientClinicalRecord";
import type { RelatedCompletedCases } from "../../reducers/livecall/LiveCallState";
import { CallRecordingPanel } from "./CallRecordingPanel";
import { isLive } from "./caseStates";
import { LiveReferrerPanel } from "./LiveReferrerPanel";
import { PrescreeningPanel } from "./PrescreeningPanel";
import { PreviousCompletedCasesPanel } from "./PreviousCompletedCasesPanel";
import { ReferralAndReportsPanel } from "./ReferralAndReportsPanel";
import { ReferrerPanel } from "./ReferrerPanel";
import { RegisteredPracticePanel } from "./RegisteredPracticePanel";
import { RelatedCasesPanel } from "./RelatedCasesPanel";
import type { Referral } from "./referral";
import { SharedFilesPanel } from "./SharedFilesPanel";
import { SubmittedByPanel } from "./SubmittedByPanel";
import { TextPanel } from "./TextPanel";

/**
 * The memo compares these by identity. A caller that builds one of them anew at every render would
 * undo it.
 */
type ReferralColumnProps = {
  call: Referral;
  hasEnded: boolean;
  /**
   * Passed on unconverted; the panel that shows the cases turns them into plain data itself, so
   * the reference compared here stays stable.
   */
  relCompletedCases?: Persistent<RelatedCompletedCases> | null;
  /** Of the store only what the files need: it changes with every key that is typed into the report. */
  ui: CommonState["ui"];
  images: MapOf<ImagesState>;
  dispatch: Dispatch;
};

/** What the specialist answers: the referral, and all that is known around it. */
export const ReferralColumn = memo(function ReferralColumn(props: ReferralColumnProps): ReactElement {
  const { call, hasEnded, relCompletedCases, ui, images, dispatch } = props;
  const { pathwaySelectionReason, prescreenFieldValues } = call;
  // Kept here and not in a referrer panel, because a change between live and not live swaps one
  // panel for the other, and an open profile would close with it.
  const [showProfile, setShowProfile] = useState(false);
  // Shared by both referrer panels, of which exactly one is rendered.
  const referrer = {
    call,
    hasEnded,
    showProfile,
    onShowProfile: () => setShowProfile(true),
    onHideProfile: () => setShowProfile(false),
  };
  // In a live call the referrer comes first, as the person being spoken to; otherwise the details
  // move down to just above the registered practice. The pre-screening panel needs at least one
  // answer, and a reason of nothing but spaces counts as none.
  return (
    <>
      {isLive(call) && <LiveReferrerPanel {...referrer} />}
      <ReferralAndReportsPanel call={call} dispatch={dispatch} />
      {prescreenFieldValues && prescreenFieldValues.length > 0 && <PrescreeningPanel call={call} dispatch={dispatch} />}
      {!call.clarified && <CallRecordingPanel call={call} />}
      {pathwaySelectionReason?.trim() && (
        <TextPanel title="Reason for selecting this pathway" text={pathwaySelectionReason} />
      )}
      <SharedFilesPanel call={call} ui={ui} images={images} dispatch={dispatch} />
      <PatientClinicalRecord
        patientRecordId={call.patient?.patientRecord?.id}
        hospitalDepartmentId={call.departmentId}
      />
      <RelatedCasesPanel call={call} dispatch={dispatch} />
      <PreviousCompletedCasesPanel caseId={call.id} relCompletedCases={relCompletedCases} dispatch={dispatch} />
      <SubmittedByPanel call={call} />
      {!isLive(call) && <ReferrerPanel {...referrer} />}
      <RegisteredPracticePanel call={call} />
    </>
  );
});
