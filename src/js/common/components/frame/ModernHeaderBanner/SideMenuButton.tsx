/*
 * Draws the toggle of a side menu whose open state belongs to the caller. While the menu is shown,
 * Escape anywhere on the page asks the caller to toggle it.
 */
import { type ReactElement, useEffect, useEffectEvent, useRef } from "react";
import { BarButton } from "./BarButton";

type SideMenuButtonProps = { isMenuShown: boolean; onToggleMenu: () => void };

/** Opens and closes the menu that slides in on narrow screens. A menu that closes leaves the focus here. */
export function SideMenuButton({ isMenuShown, onToggleMenu }: SideMenuButtonProps): ReactElement {
  const button = useRef<HTMLButtonElement>(null);
  // Sees the latest onToggleMenu without being a dependency of the effect. Otherwise a new
  // callback from the caller would run the cleanup and pull the focus to the button while the menu
  // is still open.
  const closeWithEscape = useEffectEvent(({ key, target }: KeyboardEvent) => {
    // Escape pressed inside a dialog or another menu is meant for that one and leaves the side
    // menu as it is.
    const isInFront = target instanceof Element && target.closest("[role=dialog], [role=menu]");
    if (key === "Escape" && !isInFront) onToggleMenu();
  });
  useEffect(() => {
    if (!isMenuShown) return;
    const close = (event: KeyboardEvent): void => closeWithEscape(event);
    window.addEventListener("keydown", close);
    return () => {
      window.removeEventListener("keydown", close);
      // Runs when isMenuShown turns false, whichever way the menu was closed.
      button.current?.focus();
    };
  }, [isMenuShown]);

  return (
    <BarButton
      ref={button}
      icon="fa-bars"
      className="hamburger"
      aria-label="Menu"
      aria-expanded={isMenuShown}
      onClick={onToggleMenu}
    />
  );
}
