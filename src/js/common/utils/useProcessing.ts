import { useEffect, useRef, useState } from "react";

/**
 * Whether something that leaves the case is under way; when it fails, the buttons work again. What takes no keys
 * meanwhile loses the focus, and has it back then.
 */
export function useProcessing(): [isProcessing: boolean, process: (work: Promise<unknown>) => Promise<void>] {
  const [isProcessing, setIsProcessing] = useState(false);
  const focused = useRef<Element>(null);
  useEffect(() => {
    if (isProcessing || document.activeElement !== document.body) return;
    if (focused.current instanceof HTMLElement) focused.current.focus({ preventScroll: true });
  }, [isProcessing]);

  async function process(work: Promise<unknown>): Promise<void> {
    focused.current = document.activeElement;
    setIsProcessing(true);
    await work.finally(() => setIsProcessing(false));
  }
  return [isProcessing, process];
}
