/*
 * Sets up the message engines of two hospitals from shared defaults. The first is written straight
 * into the state as confirmed; the second goes through saveEngine and carries no confirmation.
 */
import dayjs from "dayjs";
import { DATE_TIME_FORMAT } from "../../src/js/common/utils/times/dates";
import { type EngineSettings, saveEngine } from "../state/administration/hospitalMessages/engines";
import { TRIAL_HOST } from "../state/administration/hospitalMessages/trials";
import type { State } from "../state/State";
import { SALTMARSH_HOSPITAL } from "./saltmarshServices";
import { infirmary } from "./serviceParts";

/**
 * Spread first in both cases, so that a hospital's own values replace these.
 */
const settings: EngineSettings = {
  available: true,
  paused: false,
  ip: TRIAL_HOST,
  port: "2575",
  attachmentType: "HYPERLINK",
  requireLoginToSeeAttachment: true,
  notifyEmail: "",
  confirmEmail: "",
};

/** One hospital hears of its cases, one still has to confirm it, and the others have not been set up. */
export function addHospitalMessages(state: State): void {
  const atInfirmary = { notifyEmail: "messages@eastvale.test", confirmEmail: "integration@eastvale.test" };
  // The mail went out 33 days ago and was confirmed a day later.
  state.hospitalEngines.set(infirmary.id, {
    ...settings,
    ...atInfirmary,
    confirmed: true,
    confirmEmailSendTime: daysAgo(33),
    confirmTime: daysAgo(32),
  });
  const atSaltmarsh = { ip: "10.24.8.15", attachmentType: "THUMBNAIL", confirmEmail: "it@saltmarsh.test" } as const;
  saveEngine(state, SALTMARSH_HOSPITAL, { ...settings, ...atSaltmarsh }, true);
}

/**
 * Defined below its use, which works because it is called only after the module has loaded.
 */
const daysAgo = (days: number): string => dayjs().subtract(days, "day").format(DATE_TIME_FORMAT);
