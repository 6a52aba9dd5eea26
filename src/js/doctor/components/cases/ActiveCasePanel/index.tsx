/*
 * Lays out the active case: the patient's banner on top, where the case has a patient record, and
 * below it the view for its present stage. `caseView` works out that stage from type, status and
 * follow-up status on each render, so a change in the store moves the panel on by itself. Waiting,
 * cancelled and unanswered requests go to `OpenRequest`, a consultation to `ConsultationView`, and
 * an ended one to `EndedView`, which can ask for feedback.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useState } from "react";
import { PatientInfoInline } from "../../../../common/components/patients/PatientBanner/PatientInfoInline";
import { PatientInSight } from "../../../../common/components/patients/PatientBanner/PatientInSight";
import type { StoreProps } from "../../../../common/immutable-store";
import type { CasePatient } from "../../../../common/records/cases/CaseRecord";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { UserState } from "../../../../common/reducers/user";
import type { VoIPState } from "../../../../common/reducers/voip";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { type Persistent, persist, plain } from "../../../../common/utils/store/persistent";
import livecall from "../../../newVersion/component/livecall.module.css";
import type { ActiveCase } from "../../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../../store";
import classes from "./ActiveCasePanel.module.css";
import { CallFeedbackPanel, type CallFeedbackPanelProps } from "./CallFeedbackPanel";
import { CaseNews } from "./CaseNews";
import { ConsultationView } from "./ConsultationView";
import { caseView } from "./caseView";
import { OpenRequest } from "./OpenRequest";

/**
 * `call` is a persistent record from the store: its fields are read with `get`, and `plain` turns
 * a nested one into an ordinary object.
 */
export type CaseViewProps = { call: Persistent<ActiveCase>; dispatch: Dispatch };

export type ActiveCasePanelProps = CaseViewProps & {
  user: MapOf<UserState>;
  voip: MapOf<VoIPState>;
  store: StoreProps<DoctorState>["store"];
};

/** The case under way with a service. The panel belongs to it: another case needs a panel of its own. */
export function ActiveCasePanel(props: ActiveCasePanelProps): ReactElement {
  const { call, user, dispatch } = props;
  // Kept here and not in `ConsultationView`, which is unmounted while another view shows. A case
  // that is COMPLETED and then gets a CONNECTED follow-up call comes back to the consultation with
  // its notice still read.
  const [isNoticeRead, setIsNoticeRead] = useState(false);
  const view = caseView({
    type: call.get("type"),
    status: call.get("status"),
    followupCallStatus: call.get("followupCallStatus"),
  });
  // It may be missing, and so may its `patientRecord`: the panel then has no banner.
  const patient = plain<CasePatient>(call.get("patient"));
  // It may come while its referrer is far down in another patient's case.
  useEffect(() => {
    // Runs when the panel is mounted and not again: later changes of status leave the reader's
    // place on the page alone.
    window.scrollTo(0, 0);
  }, []);

  return (
    <section className={livecall.noCallPanel} aria-label="Case">
      {patient?.patientRecord && (
        <>
          <PatientInSight {...patient.patientRecord} type={patient.type} />
          <header className={livecall.banner}>
            <PatientInfoInline
              patient={persist<PdsPatient>({ ...patient.patientRecord, type: patient.type })}
              dispatch={dispatch}
            />
          </header>
        </>
      )}
      {view === "consultation" ? (
        <div className={classNames(livecall.caseStep, classes.consultation)}>
          <ConsultationView {...props} isNoticeRead={isNoticeRead} onReadNotice={() => setIsNoticeRead(true)} />
        </div>
      ) : (
        <div className={classes.centred}>
          {view === "ended" ? (
            <EndedView call={call} user={user} dispatch={dispatch} />
          ) : (
            <OpenRequest view={view} call={call} dispatch={dispatch} />
          )}
        </div>
      )}
    </section>
  );
}

function EndedView(props: CallFeedbackPanelProps): ReactElement {
  // A case can end with no specialist on record. The title then says "the specialist", and without
  // an id the feedback panel is left out.
  const specialist = props.call.get("specialist");
  return (
    <>
      <CaseNews
        icon="check"
        title={`Your consultation with ${specialist?.get("name") ?? "the specialist"} has ended.`}
      />
      {specialist?.get("id") && <CallFeedbackPanel {...props} />}
    </>
  );
}
