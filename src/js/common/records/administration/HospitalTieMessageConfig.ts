import type { Id } from "../people/UserRecord";

/** A case's document, or an addendum to it. */
export type TieMessageType = "T02" | "T06";

/** How a hospital's integration engine hears of its cases. */
export type TieSettings = {
  available: boolean;
  /** Null until somebody has decided it. */
  paused: boolean | null;
  /** Also a domain name. */
  ip: string;
  port: string;
  /** What the report holds of the case's attachments. */
  attachmentType: "" | "THUMBNAIL" | "HYPERLINK";
  requireLoginToSeeAttachment?: boolean;
  /** Who is told of messages that failed. */
  notifyEmail: string;
  /** Who is asked to confirm the settings. */
  confirmEmail: string;
  /** Absent until the confirmation was asked for, false while it is awaited. The server alone decides. */
  confirmed?: boolean;
  confirmTime?: string;
  confirmEmailSendTime?: string;
};

export type HospitalTieMessageConfig = {
  hospitalId: Id;
  hospitalName?: string;
  odsCode?: string;
  /** Absent until the hospital has settings. */
  config?: TieSettings;
  /** Another one after each change. */
  version?: number;
};

/** What became of a message that somebody has sent by hand. */
export type TieSendAnswer = { result: string; info: string };
