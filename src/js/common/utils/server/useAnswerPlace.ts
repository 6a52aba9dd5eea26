import { useEffect, useState } from "react";
import { placeOnScreen } from "../../actions/placeOnScreen";

/** For what a screen asks for: of several requests the last one's answer counts, and none once the screen has gone. */
export function useAnswerPlace(): ReturnType<typeof placeOnScreen> {
  const [claim] = useState(placeOnScreen);
  useEffect(() => () => void claim(), [claim]);
  return claim;
}
