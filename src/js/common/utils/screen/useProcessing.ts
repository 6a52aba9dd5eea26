import { useState } from "react";
import { useFocusBack } from "./useFocusBack";

/** Whether something that closes its screen is under way; when it fails, the buttons work again. */
export function useProcessing(): [isProcessing: boolean, process: (work: Promise<unknown>) => Promise<void>] {
  const [isProcessing, setIsProcessing] = useState(false);
  useFocusBack(isProcessing);
  async function process(work: Promise<unknown>): Promise<void> {
    setIsProcessing(true);
    await work.finally(() => setIsProcessing(false));
  }
  return [isProcessing, process];
}
