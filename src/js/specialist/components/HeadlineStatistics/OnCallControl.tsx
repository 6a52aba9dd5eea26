/*
 * Turns the availability state into one main button and, while the specialist is on call or paused
 * for a while, a second one that opens a menu. Presses dispatch schedule actions and change
 * nothing here; the new label and look come with the next `state`. Going on call and ending a
 * pause for the day are also tracked.
 */
import { Button, Space } from "antd";
import type { ReactElement } from "react";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import { trackEvent } from "../../../common/mixpanel";
import { firstClick } from "../../../common/utils/screen/firstClick";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import type { Availability } from "./availability";
import classes from "./HeadlineStatistics.module.css";

const PAUSES = [10, 20, 30];

type OnCallControlProps = Pick<Availability, "state"> & { dispatch: Dispatch };

/** Takes the specialist on call and off again; its menu pauses the calls for all services. */
export function OnCallControl({ state, dispatch }: OnCallControlProps): ReactElement {
  const { GoOnline, PauseSchedule } = SpecialistScheduleActions.Actions;
  const isPaused = state === "paused";

  // The same action is sent when off call, on call and paused; which way it switches is not
  // decided here.
  const toggle = (): void => {
    dispatch(GoOnline());
  };
  const goOnCall = (): void => {
    toggle();
    trackEvent("Click Go on call");
  };
  const resume = (): void => {
    // Zero minutes end a pause, and without a `departmentId` the action names no single service.
    dispatch(PauseSchedule({ minutes: 0 }));
  };
  const resumeDay = (): void => {
    resume();
    trackEvent("Click On call");
  };

  // Stands for the pressed look as well: off call and paused for the day have neither the menu nor
  // `aria-pressed`.
  const hasMenu = state === "onCall" || isPaused;
  const look = isPaused ? { className: classes.paused } : { danger: hasMenu };
  // Each state needs an entry here. Someone paused for the day is still online, so that button
  // ends the pause instead of sending `GoOnline`.
  const { label, press } = {
    offCall: { label: "Go on call", press: goOnCall },
    onCall: { label: "On Call", press: toggle },
    paused: { label: "Paused", press: toggle },
    pausedForTheDay: { label: "On call", press: resumeDay },
  }[state];
  const pauses = PAUSES.map((minutes) => ({
    key: minutes,
    label: `Pause for ${minutes} minutes`,
    onClick: () => dispatch(PauseSchedule({ minutes })),
  }));
  return (
    <Space.Compact block>
      {/* One button for every state: it keeps the focus when the state changes. */}
      <Button type="primary" {...look} block aria-pressed={hasMenu || undefined} onClick={firstClick(press)}>
        {label}
      </Button>
      {hasMenu && (
        <MenuButton
          items={isPaused ? [{ key: "resume", label: "Resume", onClick: resume }] : pauses}
          placement="bottomRight"
        >
          <Button
            type="primary"
            {...look}
            aria-label={isPaused ? "Resume calls" : "Pause calls"}
            icon={<i className="fa fa-caret-down" />}
          />
        </MenuButton>
      )}
    </Space.Compact>
  );
}
