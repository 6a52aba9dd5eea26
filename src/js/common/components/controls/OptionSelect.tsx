import { Select, type SelectProps } from "antd";
import type { KeyboardEvent, ReactElement } from "react";
import { useOwnClicks } from "../../utils/screen/useOwnClicks";

/**
 * The toolkit's select, mostly for several entries (`mode`): Tab only leaves it, and a double click on an entry's cross
 * takes out no other one.
 */
export function OptionSelect<Value>(props: SelectProps<Value>): ReactElement {
  const ownClicks = useOwnClicks();
  return <Select<Value> {...props} {...ownClicks} onInputKeyDown={leaveByTab} />;
}

/**
 * An open list would take the key for a choice: whoever goes on to the next field would add the marked entry, or take
 * away the one chosen last.
 */
function leaveByTab(event: KeyboardEvent): void {
  if (event.key === "Tab") event.stopPropagation();
}
