import { type HTMLAttributes, type MouseEvent, useRef } from "react";

/**
 * For what holds one `screen` after another, or things that go when they are pressed: the second half of a double click
 * that has brought the next screen, or has taken a dialog or an entry away, would choose whatever lies there now.
 */
export function useOwnClicks(screen = ""): Pick<HTMLAttributes<HTMLElement>, "onClickCapture"> {
  const first = useRef<{ screen: string; pressed: EventTarget }>(null);
  function refuseFormerClick(event: MouseEvent): void {
    const { detail, target: pressed } = event;
    if (detail <= 1 || !first.current) first.current = { screen, pressed };
    const isGone = first.current.screen !== screen || !(first.current.pressed as Element).isConnected;
    if (!isGone) return;
    event.preventDefault();
    event.stopPropagation();
  }
  return { onClickCapture: refuseFormerClick };
}
