/*
 * Puts together the page for a call in progress: heading, recording notice, video room or hang-up
 * button, the specialist's card, files, clinical record and previous cases. What is shown follows
 * from the call's type, its specialist and whether the browser itself placed it. Hanging up is the
 * only step with a question first; the rest is passed on to the parts with the shared store and
 * dispatch.
 */
import { Alert, Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import { VoIPActions } from "../../../../common/actions/VoIPActions";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import type { VoIPState } from "../../../../common/reducers/voip";
import { useIsShown } from "../../../../common/utils/screen/useIsShown";
import { useSteadyProps } from "../../../../common/utils/screen/useSteadyProps";
import { PatientClinicalRecord } from "../../../newVersion/component/PatientClinicalRecord";
import { caseFolderHandlers } from "../../../utils/caseFolderHandlers";
import { previousCasesHandlers } from "../../../utils/previousCasesHandlers";
import { AttachFiles } from "../../files/AttachFiles";
import { PreviousCases } from "../PreviousCases";
import type { ActiveCasePanelProps } from ".";
import classes from "./ActiveCasePanel.module.css";
import { SpecialistCard } from "./SpecialistCard";
import { VideoRoom } from "./VideoRoom";

type ConsultationViewProps = ActiveCasePanelProps & {
  /** The referrer has been told that the call is recorded. */
  isNoticeRead: boolean;
  /**
   * Whoever shows this view has to remember it and pass `isNoticeRead` back, or the notice would
   * return when the view is mounted again.
   */
  onReadNotice: () => void;
};

/** The referrer and the specialist are talking. */
export function ConsultationView(props: ConsultationViewProps): ReactElement {
  const { call, user, voip, store, dispatch, isNoticeRead, onReadNotice } = props;
  const folder = call.get("folder");
  const specialist = call.get("specialist");
  // A specialist without an id counts as none. A video call then has neither heading nor card, as
  // nobody has joined; a telephone call still has its heading.
  const hasSpecialist = Boolean(specialist?.get("id"));
  const isVideo = call.get("type") === "VIDEO";
  // A specialist who calls back, or again, rings the telephone: the browser's own call is about somebody else.
  const isPlacedHere = !isVideo && !call.get("callback") && call.get("followupCallStatus") !== "CONNECTED";
  // Both sets of handlers are built anew at each drawing, so they go through `useSteadyProps`
  // before `AttachFiles` and `PreviousCases` get them. Where both sets had a handler of one name,
  // the one for previous cases would win.
  const handlers = useSteadyProps({ ...caseFolderHandlers(folder, dispatch), ...previousCasesHandlers(dispatch) });

  return (
    <>
      {(hasSpecialist || !isVideo) && (
        <div className={classes.live}>
          <h2 role="status">You are now in a live consultation with specialist below.</h2>
          {isPlacedHere && <HangUpButton voip={voip} dispatch={dispatch} />}
        </div>
      )}
      {!isNoticeRead && (
        <Alert
          type="info"
          showIcon
          className={classes.notice}
          title="This call is recorded for the patient's medical record."
          closable={{ onClose: onReadNotice, "aria-label": "Close" }}
        />
      )}
      {isVideo && <VideoRoom call={call} isWithPatient={Boolean(user.get("videoConsultation"))} dispatch={dispatch} />}
      {hasSpecialist && specialist && <SpecialistCard specialist={specialist} dispatch={dispatch} />}
      <AttachFiles {...handlers} store={store} dispatch={dispatch} holder={call} />
      <PatientClinicalRecord
        patientRecordId={call.getIn(["patient", "patientRecord", "id"])}
        practiceId={call.get("practiceId")}
        checkHospitalDepartmentId={call.get("departmentId")}
      />
      <PreviousCases
        {...handlers}
        page={call.get("previousConsultations")}
        path={["call", "previousConsultations", "cases"]}
        user={user}
        dispatch={dispatch}
      />
    </>
  );
}

type HangUpButtonProps = Pick<ActiveCasePanelProps, "dispatch"> & { voip: MapOf<VoIPState> };

/** For a call that was placed from the browser. */
function HangUpButton({ voip, dispatch }: HangUpButtonProps): ReactElement | null {
  // Has to stand above the early return below, since React needs the same hooks at each drawing.
  const isShown = useIsShown();
  async function hangUp(): Promise<void> {
    const isSure = await confirmed({ dispatch }, { message: "Are you sure you want to hang up?" });
    // The question can stay open while the call ends and the page moves on. Without the second
    // check, a late "yes" could hang up a call that this button was not about.
    if (isSure && isShown()) dispatch(VoIPActions.Actions.HangUp());
  }
  // `isPlacedHere` tells only that the call is of the right kind. The button also needs a line
  // that is connected now.
  if (!voip.get("connected")) return null;
  return (
    <Button danger type="primary" size="large" icon={<MaterialIcon name="call_end" />} onClick={hangUp}>
      Hang Up
    </Button>
  );
}
