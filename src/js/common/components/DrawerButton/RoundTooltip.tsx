import type { TooltipProps } from "antd";
import type { ReactElement } from "react";
import { useMediaQuery } from "../../utils/screen/useMediaQuery";
import { CustomTooltip } from "../controls/CustomTooltip";

/** Where the round buttons stand in a row; their style sheet knows the same sizes. */
const ROW = "(max-width: 767px), (max-height: 599px)";

/** What a round button does. It covers none of the others. */
export function RoundTooltip(props: TooltipProps): ReactElement {
  return <CustomTooltip {...props} placement={useMediaQuery(ROW) ? "top" : "left"} />;
}
