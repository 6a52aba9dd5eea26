/*
 * Gives the rota its buttons for adding, deleting and syncing timeslots and for switching between
 * day and week. Delete and sync are run by the parent through optional handlers, the rest by
 * dispatched actions or by following a link. The parent also says which view is shown, and the
 * matching button appears pressed.
 */
import { Button, type ButtonProps } from "antd";
import type { Dayjs } from "dayjs";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { followLink } from "../../../common/utils/pages/history";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ISO_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import classes from "./Schedules.module.css";

const { FetchSchedules, ShowScheduleForm } = SpecialistScheduleActions.Actions;

type RotaToolbarProps = {
  reference: Dayjs;
  isDayShown: boolean;
  /** Without a slot to do it to there is no handler. */
  onDelete?: () => void;
  /**
   * Follows the same rule as onDelete: when it is absent, the sync button is disabled.
   */
  onCopy?: () => void;
  dispatch: Dispatch;
};

/** For specialists who keep their rota themselves. */
export function RotaToolbar({ reference, isDayShown, onDelete, onCopy, dispatch }: RotaToolbarProps): ReactElement {
  // Asks for the week around the shown reference date, so after browsing to 2025-03-05 the request
  // carries weekOf "2025-03-05-0000". The day view, by contrast, is reached by a link built from
  // the current UK date.
  const showWeek = (): void => {
    dispatch(FetchSchedules({ period: "any", weekOf: `${reference.format(ISO_DATE)}-0000` }));
  };
  return (
    <div className={classes.toolbar}>
      <ToolButton label="Add timeslot" icon="add" onClick={() => dispatch(ShowScheduleForm())} />
      <ToolButton label="Delete timeslot" icon="delete" disabled={!onDelete} onClick={onDelete} />
      <CustomTooltip title="Sync timeslot to all services" placement="bottom">
        <ToolButton label="Sync timeslot to all services" icon="content_paste" disabled={!onCopy} onClick={onCopy} />
      </CustomTooltip>
      <div className={classes.views}>
        <ToolButton title="Back" label="Back" icon="arrow_back" onClick={() => followLink("/dashboard/rota")} />
        <ToolButton
          title="Today"
          label="Today"
          icon="today"
          pressed={isDayShown}
          onClick={() => followLink(`/schedules/day/${ukTime().format(ISO_DATE)}`)}
        />
        <ToolButton title="This week" label="This week" icon="date_range" pressed={!isDayShown} onClick={showWeek} />
      </div>
    </div>
  );
}

/**
 * Leave pressed out for plain commands: undefined renders no aria-pressed, while false announces a
 * toggle that is off.
 */
type ToolButtonProps = ButtonProps & { label: string; icon: string; pressed?: boolean };

function ToolButton({ label, icon, pressed, ...attributes }: ToolButtonProps): ReactElement {
  // The caller's attributes are spread first, so type, icon and the aria values set here win over
  // them. The label is needed because the button shows nothing but an icon.
  return (
    <Button
      {...attributes}
      type={pressed ? "primary" : "default"}
      aria-label={label}
      aria-pressed={pressed}
      icon={<MaterialIcon name={icon} />}
    />
  );
}
