import { leaveFocusTo } from "../../../utils/screen/leaveFocusTo";

/** The `ref` of a control on a bar: when the bar is removed, the focus goes on to what carries `data-bars` around it. */
export const leaveFocusToBars = leaveFocusTo("[data-bars]");
