/*
 * Shows a line of text from the store's `ui` part, with a button that opens an address from there.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { openBrowser } from "../../utils/detectBroswer";
import classes from "./StatusReportBar.module.css";

/** What is wrong with the service now, as its status page tells. */
export function StatusReportBar({ store }: StoreProps<CommonState>): ReactElement | null {
  const title = store.get("ui").get("showStatusReportBar");
  const address = store.get("ui").get("statusReportUrl");
  // The title alone decides: an address without one shows nothing, while a title without an
  // address shows the text and no button.
  if (!title) return null;
  return (
    <div className={classes.bar} role="status">
      <i className="fa fa-exclamation-triangle" aria-hidden="true" />
      <span>{title}</span>
      {address && (
        <button type="button" className={classes.details} onClick={() => openBrowser(address)}>
          View service status
        </button>
      )}
    </div>
  );
}
