import { useState } from "react";

const NOTICE_TIME = 2500;

/** Something to be said for a moment: whether it is shown now, and the way to show it. */
export function useShortNotice(): [isShown: boolean, show: () => void] {
  const [isShown, setIsShown] = useState(false);
  const show = (): void => {
    setIsShown(true);
    setTimeout(() => setIsShown(false), NOTICE_TIME);
  };
  return [isShown, show];
}
