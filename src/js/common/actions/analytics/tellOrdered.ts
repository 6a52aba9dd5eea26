import { notify } from "../notify";

/** Large reports are made in their own time. */
export const tellOrdered = (): Promise<void> =>
  notify("success", "The report is being generated. You will be notified by e-mail when it's ready for download.");
