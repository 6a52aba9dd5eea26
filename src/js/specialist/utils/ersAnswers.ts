import { centred, type Message } from "../../common/utils/texts/markup";

/** What the e-Referral Service has against a request. */
export type ErsError = { code: string; text?: string };

export const refusalText = (error: ErsError | undefined): Message => centred(`Error ${error?.code}: ${error?.text}`);

/** `activity`: what the answer hindered, such as "uploading file to e-RS". */
export const unexpectedText = (activity: string, status: number): Message =>
  centred(`There was an unexpected error ${activity}. (Error Code: ${status})`);

/** The session has run out: the smart card opens another one. */
export const isUnauthorised = (status: number): boolean => status === 401 || status === 403;
