import { mayLeave, type WorkName } from "../../../../common/utils/typing/unsavedWork";
import { useUnsavedWork } from "../../../../common/utils/typing/useUnsavedWork";

const NAME: WorkName = "unadded item 0";

/** For the row that adds to a list: `loss` tells what would go with another tab, node or view, while something is typed. */
export function useUnaddedItem(reset: () => void, loss: string | false): void {
  useUnsavedWork(reset, loss !== false && { name: NAME, loss });
}

/** Before another tab or node is shown. */
export const mayLeaveRow = (): Promise<boolean> => mayLeave(NAME);
