import { Button } from "antd";
import type { ReactElement } from "react";

/** Above an audit trail: everything that the search finds, as a table; not for every trail. */
export function ExportButton({ onClick }: { onClick?: () => void }): ReactElement {
  return (
    <Button
      type="text"
      className="apart"
      disabled={!onClick}
      icon={<i className="fa fa-download" aria-hidden="true" />}
      onClick={onClick}
    >
      Export data to CSV
    </Button>
  );
}
