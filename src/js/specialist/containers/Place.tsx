import type { ReactElement } from "react";
import { followLink } from "../../common/utils/pages/history";
import { NavigationBreadcrumb } from "../../doctor/components/frame/NavigationBreadcrumb";

/** Names the view that is shown, and leads back to the dashboard. */
export function Place({ name }: { name: string }): ReactElement {
  return (
    <NavigationBreadcrumb spaced naviItems={{ path: "Home", onClick: () => followLink("/"), child: { path: name } }} />
  );
}
