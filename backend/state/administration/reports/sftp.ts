import type { ScheduledReportConfig } from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { Refusal } from "../../Refusal";
import type { JobSettings } from "./jobSettings";
import type { ReportJob } from "./ReportJobs";

/** The one server that takes files. */
export const SFTP_HOST = "sftp.vornalix.test";

/** All that leaves of a stored password. */
export const PLACEHOLDER = "••••••••";

type Login = Pick<ScheduledReportConfig, "sftpIp" | "sftpUsername" | "sftpPwd">;

/** The placeholder stands for a stored password towards its own host and user alone. */
export function passwordOf({ sftpIp, sftpUsername, sftpPwd }: Login, stored: ReportJob[]): string | undefined {
  if (sftpPwd !== PLACEHOLDER) return sftpPwd;
  const known = stored.find(({ settings }) => settings.sftpIp === sftpIp && settings.sftpUsername === sftpUsername);
  return known?.settings.sftpPwd;
}

export function withPassword(settings: JobSettings, former: ReportJob | undefined): JobSettings {
  if (settings.sftpPwd === undefined) return settings;
  const sftpPwd = passwordOf(settings, former ? [former] : []);
  if (!sftpPwd) throw new Refusal(400, "Please type the password again: the stored one is for another host or user.");
  return { ...settings, sftpPwd };
}
