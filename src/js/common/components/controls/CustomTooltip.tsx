import { Tooltip, type TooltipProps } from "antd";
import type { ReactElement } from "react";

/** The toolkit's tooltip on a dark ground. */
export function CustomTooltip(props: TooltipProps): ReactElement {
  return <Tooltip color="#333" {...props} />;
}
