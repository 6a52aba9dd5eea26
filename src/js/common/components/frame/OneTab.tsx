import { type ReactElement, type ReactNode, useEffect, useState } from "react";
import { takeToThisTab, watchTabs } from "../../utils/session/oneTab";
import type { WorkName } from "../../utils/typing/unsavedWork";
import { InOtherTab } from "./InOtherTab";

type OneTabProps = {
  /** What is written here, as the guard for unsaved work knows it. */
  name: WorkName;
  /** Reads it again. Tells whether it could. */
  onResume: () => Promise<boolean>;
  children: ReactNode;
};

/** Where something is written that may be open in another tab as well: the one that has it last can change it. */
export function OneTab({ name, onResume, children }: OneTabProps): ReactElement {
  const [isElsewhere, setIsElsewhere] = useState(false);
  const [edition, setEdition] = useState(0);
  useEffect(() => watchTabs(name, setIsElsewhere), [name]);

  async function goOn(): Promise<void> {
    if (!(await onResume())) return;
    setIsElsewhere(false);
    // Fields keep what was typed in them.
    setEdition((count) => count + 1);
  }
  return (
    <>
      {isElsewhere && <InOtherTab text="You went on with this case in another tab." onGoOn={goOn} />}
      <div key={edition} inert={isElsewhere} onInput={() => void takeToThisTab(name)}>
        {children}
      </div>
    </>
  );
}
