/** So long after the first one. */
const SECOND_CLICK = 500;

/** That of a double click on what closes with the first one would press whatever lies under it. */
export function refuseSecondClick(): void {
  const refuse = (event: MouseEvent): void => {
    if (event.detail <= 1) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener("click", refuse, true);
  setTimeout(() => window.removeEventListener("click", refuse, true), SECOND_CLICK);
}
