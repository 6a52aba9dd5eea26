import { type HTMLAttributes, type MouseEvent, useRef } from "react";

/**
 * For what a double click makes something on. The browser also reports one when only its second half fell here, because
 * the first has closed a dialog that lay above.
 */
export function useOwnDoubleClick(
  act: (event: MouseEvent) => void,
): Pick<HTMLAttributes<HTMLElement>, "onMouseDown" | "onDoubleClick"> {
  const areBothHere = useRef(false);

  function awaitSecondPress({ detail, currentTarget: place }: MouseEvent): void {
    if (detail > 1) return;
    areBothHere.current = false;
    const compare = ({ target }: Event): void => {
      areBothHere.current = place.contains(target as Node);
    };
    window.addEventListener("mousedown", compare, { capture: true, once: true });
  }
  return {
    onMouseDown: awaitSecondPress,
    onDoubleClick: (event) => {
      if (areBothHere.current) act(event);
      areBothHere.current = false;
    },
  };
}
