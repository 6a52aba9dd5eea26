/*
 * Offers a referrer on a phone the ways to begin: a new case, a photo or video by camera, an
 * upload, or a message that asks the patient. The clicks go two ways. The case and the message are
 * dispatched as actions, while the three file tiles share one `CameraButton`, which hands them its
 * `capture` function. What the user belongs to decides the rest: the practice is named when there
 * are several, and the message to patients depends on a setting of the current practice.
 */
import type { MapOf } from "immutable";
import type { ReactElement, SyntheticEvent } from "react";
import { announceVideo } from "../../../common/actions/announceVideo";
import { UserActions } from "../../../common/actions/UserActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { PrimaryButton } from "../../../common/components/controls/PrimaryButton";
import { CameraButton } from "../../../common/components/files/CameraButton/CameraButton";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { CommonState } from "../../../common/reducers/CommonState";
import type { UserState } from "../../../common/reducers/user";
import { MODE_PHOTO, MODE_PHOTO_OR_VIDEO, MODE_VIDEO } from "../../../common/utils/files/captureModes";
import { isIOS } from "../../../common/utils/screen/device";
import { currentPractice } from "../../../common/utils/session/currentOrganisation";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { PracticeName } from "../../newVersion/component/StepBanner";
import classes from "./MobileHome.module.css";

/**
 * `user` comes separately from the store, of which the page reads `ui` for the `appId`.
 */
type MobileHomeProps = StoreProps<Pick<CommonState, "ui">> & { user: MapOf<UserState> };

/** What a referrer begins with on a phone: a case, or files about a patient. */
export function MobileHome({ store, user, dispatch }: MobileHomeProps): ReactElement {
  function startNewCase(): void {
    trackEvent("App - Start New Case");
    dispatch(LiveCallActions.Actions.MobileStartNewCase({ ifMobile: false }));
  }

  function invitePatient(): void {
    trackEvent("App - Click Send SMS to patient");
    // Sends nothing to a patient yet: it dispatches the action that arranges the request.
    dispatch(UserActions.Actions.ArrangePatientImageRequest());
  }

  // Two parts depend on the user. A missing list of practices counts as 0, so the name and its
  // switch stay away, as they do with exactly one. Without a current practice the tile for the
  // message to patients is left out as well.
  return (
    <section aria-label="Home">
      <div className={classes.band}>
        <PrimaryButton block onClick={startNewCase}>
          <i className="fa fa-pencil-square-o" aria-hidden="true" /> Start New Case
        </PrimaryButton>
        {(user.get("practices")?.size ?? 0) > 1 && (
          <PracticeName practice={currentPractice(user)} canSwitchPractice dispatch={dispatch} />
        )}
      </div>
      <CameraButton appId={store.get("ui").get("appId")} dispatch={dispatch}>
        {({ onClick: capture }) => (
          <>
            <Tile
              icon="add_a_photo"
              title="Take a photo"
              description="Use the camera on your phone to take a photo and add it to your files on Vornalix."
              onClick={(event) => {
                trackEvent("App - Click Take a photo");
                // "environment" is HTML's word for the camera that faces away from the user, the
                // one for taking a picture of somebody else.
                capture(event, MODE_PHOTO, "environment");
              }}
            />
            <Tile
              icon="videocam"
              title="Take a video"
              description="Use the camera on your phone to take a video and add it to your files on Vornalix."
              onClick={(event) => {
                // The condition covers the tracking alone; the video is announced and taken on
                // other devices too.
                if (isIOS()) trackEvent("App - Click Take a video");
                // The capture is passed as a callback, so it is `announceVideo` that determines
                // when the camera opens. The click's event goes along, as `capture` takes it
                // first.
                announceVideo(dispatch, () => capture(event, MODE_VIDEO, "environment"));
              }}
            />
            <Tile
              icon="photo_library"
              title="Upload a photo or video"
              description="Securely store a photo you've already taken with your phone in Vornalix."
              onClick={(event) => {
                trackEvent("App - Upload a photo or video");
                // Photos and videos are both accepted, and no camera is named, because the file
                // exists already.
                capture(event, MODE_PHOTO_OR_VIDEO);
              }}
            />
          </>
        )}
      </CameraButton>
      {currentPractice(user)?.get("enabledPatientUpload") && (
        <Tile
          icon="phone_iphone"
          title="Send SMS to patient"
          description="Ask a patient to complete a questionnaire or take a photo using their mobile phone."
          onClick={invitePatient}
        />
      )}
    </section>
  );
}

/**
 * Shared by the three file tiles and the one for the message to patients.
 */
type TileProps = {
  /** The name of a Material icon. */
  icon: string;
  title: string;
  description: string;
  /**
   * Gets the event of the click because the file tiles pass it on to `capture`; a handler that
   * doesn't need it, such as `invitePatient`, can leave it out.
   */
  onClick: (event: SyntheticEvent) => void;
};

/**
 * The whole tile is one button, so a tap on the icon or the description counts as well, and its
 * texts are spans because a button may not contain blocks such as paragraphs.
 */
function Tile({ icon, title, description, onClick }: TileProps): ReactElement {
  return (
    <button type="button" className={classes.tile} onClick={onClick}>
      <span className={classes.icon}>
        <MaterialIcon name={icon} />
      </span>
      <span>
        <strong className={classes.title}>{title}</strong>
        {description}
      </span>
    </button>
  );
}
