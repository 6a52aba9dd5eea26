/*
 * Offers round buttons that begin a task, such as an SMS, a video call or transport, behind a
 * toggle or open from the start. Which ones are drawn depends on the user's record, the props that
 * switch buttons off, what the browser can do and the rights of the practice. Simple actions close
 * the drawer and dispatch to the store. Transport needs a patient first, so it goes through a
 * prompt and reports back by a callback.
 */
import { type ReactElement, type ReactNode, useState } from "react";
import { UIActions } from "../../actions/UIActions";
import { UserActions } from "../../actions/UserActions";
import type { StoreProps } from "../../immutable-store";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import type { CommonState } from "../../reducers/CommonState";
import { later } from "../../utils/pages/later";
import { includeLiveChat } from "../../utils/screen/device";
import { classNames } from "../../utils/screen/styled";
import { isAssistantDoctor } from "../../utils/session/assistants";
import { currentPractice } from "../../utils/session/currentOrganisation";
import { isMediaRecorderSupported } from "../../utils/typing/isMediaRecorderSupported";
import { useWebrtcSupport } from "../calls/useWebrtcSupport";
import { MaterialIcon } from "../controls/MaterialIcon";
import { CameraButton } from "../files/CameraButton/CameraButton";
import { ButtonContainer } from "./ButtonContainer";
import classes from "./DrawerButton.module.css";
import { RoundButton } from "./RoundButton";
import { RoundTooltip } from "./RoundTooltip";

const DictaphoneButton = later(async () => (await import("../controls/DictaphoneButton")).DictaphoneButton, {
  ahead: false,
});

type DrawerButtonProps = StoreProps<Pick<CommonState, "ui" | "user">> & {
  /** Open from the start, and always. */
  autoShow?: boolean;
  /**
   * Has two effects: the button for contacting a practice goes, and a doctor's current practice
   * decides about the invitations.
   */
  fromDoctorPage?: boolean;
  /**
   * This flag and those like it leave a button out altogether; they do not grey it out.
   */
  callDisabled?: boolean;
  smsDisabled?: boolean;
  videoCallDisabled?: boolean;
  imageRequestDisabled?: boolean;
  dictationDisabled?: boolean;
  photoDisabled?: boolean;
  /**
   * Transport must be asked for with this, and transportDisabled still overrules it.
   */
  hasTransportOptions?: boolean;
  transportDisabled?: boolean;
  /** The patient who needs transport. */
  onTransportTabChanged?: (patient: PdsPatient) => void;
};

/** The round buttons that begin something about a patient without a case. */
export function DrawerButton(props: DrawerButtonProps): ReactElement | null {
  const { store, dispatch, autoShow = false, onTransportTabChanged } = props;
  const [show, setShow] = useState(autoShow);
  // Must stay above the return for assistants, since React needs the same hooks in the same order
  // at every render. The answer can come after the first render, so the video button may appear
  // late.
  const canVideo = useWebrtcSupport();
  const user = store.get("user");
  if (isAssistantDoctor(user)) return null;

  // With autoShow the drawer is open whatever show says, so close has no visible effect and the
  // toggle is not drawn.
  const isOpen = autoShow || show;
  const close = (): void => setShow(false);
  // Stays undefined for users who are not doctors and on other pages, where the practice's rights
  // are not asked for.
  const practice = user.get("isDoctor") && props.fromDoctorPage ? currentPractice(user) : undefined;
  // No practice counts as consent. For example, a doctor whose practice lacks enabledPatientUpload
  // loses that invitation on the doctor page but keeps it elsewhere.
  const practiceAllows = (right: "enabledVirtualConsultation" | "enabledPatientUpload"): boolean =>
    !practice || Boolean(practice.get(right));

  function contactPractice(): void {
    close();
    dispatch(UserActions.Actions.ContactPracticeCall());
  }
  function writeTextMessage(): void {
    close();
    // An SMS goes through the same action as a letter, told apart by correspondenceType, and
    // starts with empty text.
    dispatch(UserActions.Actions.ComposeLetter({ text: "", correspondenceType: "SMS" }));
  }
  function arrangeVideoCall(): void {
    close();
    dispatch(UserActions.Actions.ArrangePatientVideoCall());
  }
  function askForImages(): void {
    close();
    dispatch(UserActions.Actions.ArrangePatientImageRequest());
  }
  // Does not close the drawer at once as the other actions do: it stays open until a patient is
  // found, so giving up the search leads back to the same buttons.
  function arrangeTransport(): void {
    dispatch(
      UIActions.Actions.ShowNhsNumberPrompt({
        title: "Arrange transport",
        icon: "directions_bus",
        noTestPatient: "Transport options are not available for test patient NHS numbers.",
        // The function itself is held in the store's ui state, under showNhsNumberPrompt, until it
        // is called with the outcome.
        callback: (patient) => {
          // null means that no patient was chosen; the drawer then stays as it is and the owner
          // hears nothing.
          if (!patient) return;
          close();
          onTransportTabChanged?.(patient);
        },
      }),
    );
  }

  // Closed slots stay in the page and merely lose the open class, so hiding them, also from the
  // keyboard, is up to the style sheet.
  return (
    <div className={classNames(classes.drawer, includeLiveChat() && classes.aboveChat)}>
      <div className={classNames(classes.slots, isOpen && classes.open)}>
        {!props.fromDoctorPage && user.get("isSpecialist") && !props.callDisabled && (
          <ActionButton label="Contact a practice directly" icon="phone" onClick={contactPractice} />
        )}
        {user.get("canUseExperimentalFeatures") && !props.smsDisabled && (
          <ActionButton label="Send SMS to patient" icon="sms" onClick={writeTextMessage} />
        )}
        {canVideo && !props.videoCallDisabled && practiceAllows("enabledVirtualConsultation") && (
          <ActionButton
            label="Invite participant to a virtual consultation"
            icon="video_call"
            onClick={arrangeVideoCall}
          />
        )}
        {!props.imageRequestDisabled && practiceAllows("enabledPatientUpload") && (
          <ActionButton
            label="Invite patient to send images, videos or answer questionnaire"
            icon="portrait"
            onClick={askForImages}
          />
        )}
        {!props.dictationDisabled && isMediaRecorderSupported() && (
          <Slot>
            <DictaphoneButton store={store} dispatch={dispatch} />
          </Slot>
        )}
        {!props.photoDisabled && (
          <Slot>
            <CameraButton appId={store.get("ui").get("appId")} dispatch={dispatch} />
          </Slot>
        )}
        {props.hasTransportOptions && !props.transportDisabled && (
          <ActionButton label="Arrange transport" icon="directions_bus" onClick={arrangeTransport} />
        )}
      </div>
      {!autoShow && <RoundDrawerButton isOpen={isOpen} onClick={() => setShow(!show)} />}
    </div>
  );
}

/**
 * Gives dictation and camera, which bring their own buttons, the same place in the row as an
 * ActionButton.
 */
const Slot = ({ children }: { children: ReactNode }): ReactElement => <div className={classes.slot}>{children}</div>;

type ActionButtonProps = { label: string; icon: string; onClick: () => void };

/**
 * The label serves as tooltip and as accessible name, since the button itself holds nothing but an
 * icon.
 */
function ActionButton({ label, icon, onClick }: ActionButtonProps): ReactElement {
  return (
    <Slot>
      <ButtonContainer>
        <RoundTooltip title={label}>
          <RoundButton aria-label={label} onClick={onClick}>
            <MaterialIcon name={icon} />
          </RoundButton>
        </RoundTooltip>
      </ButtonContainer>
    </Slot>
  );
}

function RoundDrawerButton({ isOpen, onClick }: { isOpen: boolean; onClick: () => void }): ReactElement {
  // Says what a click will do and not how things stand; the present state is given by
  // aria-expanded.
  const label = isOpen ? "Click to see less options" : "Click to see more options";
  return (
    <RoundTooltip title={label}>
      <RoundButton
        className={classNames(classes.toggle, isOpen && classes.turned)}
        aria-label={label}
        aria-expanded={isOpen}
        onClick={onClick}
      >
        <MaterialIcon name="more_horiz" />
      </RoundButton>
    </RoundTooltip>
  );
}
