/*
 * Shows how long somebody has waited since a server time, reading the server's clock anew at each
 * tick instead of counting ticks.
 */
import { type ReactElement, useEffect, useState } from "react";
import { serverNow } from "../../../../common/utils/server/serverNow";
import { minutesAndSeconds } from "../../../../common/utils/times/minutesAndSeconds";
import classes from "./ActiveCasePanel.module.css";

/**
 * Four ticks a second, so that no second is skipped when a tick comes a little late.
 */
const TICK = 250;

/** By the clock: a page in the background gets few ticks. */
export function TimeWaited({ since }: { since: number }): ReactElement {
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    const timer = setInterval(() => setNow(serverNow()), TICK);
    return () => clearInterval(timer);
  }, []);
  return (
    <span role="timer" className={classes.large}>
      {label(Math.max(0, Math.floor((now - since) / 1000)))}
    </span>
  );
}

/**
 * 59 gives "59 seconds"; from 60 on it is minutes and seconds.
 */
function label(elapsed: number): string {
  if (elapsed < 60) return `${elapsed} second${elapsed > 1 ? "s" : ""}`;
  const { minutes, seconds } = minutesAndSeconds(elapsed);
  return `${minutes}:${seconds} minutes`;
}
