/*
 * Gives the buttons in the title of the roster panel. Those that import or configure only dispatch
 * an action, and are there for users who may write. The month button is there for everybody and
 * dispatches nothing itself: it calls back to the parent, which holds the state and passes it down
 * again as `isMonthShown`.
 */
import type { ReactElement } from "react";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";
import { TitleButton } from "../../components/TitleButton";
import { showSerialNumber } from "./bars/callOrder";
import type { Service } from "./entries";
import classes from "./RosterButtons.module.css";

const { ConfigureRoster, ConfigureSpecialistOrdering, ImportingRoster } = ServiceActions.Actions;

type RosterButtonsProps = {
  service: Service;
  isMonthShown: boolean;
  onToggleMonth: () => void;
  dispatch: Dispatch;
};

export function RosterButtons({ service, isMonthShown, onToggleMonth, dispatch }: RosterButtonsProps): ReactElement {
  // Without this right only the month button remains. With it, the call ordering still depends on
  // `showSerialNumber`, so a service may offer the import and the settings but no ordering.
  const canWrite = service.get("canWrite");
  return (
    <>
      {canWrite && (
        <>
          <TitleButton
            showsTitle
            title="Import Roster"
            glyph="fa-upload"
            className={classes.roomy}
            onClick={() => dispatch(ImportingRoster())}
          />
          <TitleButton
            showsTitle
            title="Roster Notification Settings"
            glyph="fa-cog"
            className={classes.roomy}
            onClick={() => dispatch(ConfigureRoster())}
          />
        </>
      )}
      {canWrite && showSerialNumber(service) && (
        <TitleButton
          showsTitle
          title="Call Ordering"
          glyph="fa-list-ol"
          onClick={() => dispatch(ConfigureSpecialistOrdering())}
        />
      )}
      <TitleButton
        showsTitle
        title={`${isMonthShown ? "Hide" : "Show"} month view`}
        glyph="fa-calendar"
        isActive={isMonthShown}
        onClick={onToggleMonth}
      />
    </>
  );
}
