import { type RefObject, useEffect, useRef } from "react";

/** Pages are turned at their foot and read from their top. The list is what stands around the buttons. */
export function useReadFromTop<Buttons extends HTMLElement>(offset: number): RefObject<Buttons | null> {
  const buttons = useRef<Buttons>(null);
  const shown = useRef(offset);
  useEffect(() => {
    const list = buttons.current?.parentElement;
    if (offset !== shown.current && list && list.getBoundingClientRect().top < 0) list.scrollIntoView();
    shown.current = offset;
  }, [offset]);
  return buttons;
}
