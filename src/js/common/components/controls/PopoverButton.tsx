import { Button, type ButtonProps, Popover, type PopoverProps } from "antd";
import { type KeyboardEvent, type ReactElement, type ReactNode, useEffect, useId, useRef, useState } from "react";
import classes from "./PopoverButton.module.css";
import { TextLink } from "./TextLink";

type PopoverButtonProps = ButtonProps &
  Pick<PopoverProps, "placement"> & {
    /** What the button opens; a choice that ends it calls `close`. */
    panel: (close: () => void) => ReactNode;
    /** Also while the pointer rests on the two; once pressed, it stays open. */
    opensOnHover?: boolean;
  };

/** A button that opens a few controls beside it. The keyboard goes from the button through them and on. */
export function PopoverButton(props: PopoverButtonProps): ReactElement {
  const { panel, placement, opensOnHover, ...attributes } = props;
  const [opened, setOpened] = useState<"pressed" | "hovered" | null>(null);
  const isPressed = opened === "pressed";
  const opensUnderPointer = opensOnHover && !isPressed;
  const buttonId = useId();
  const button = useRef<HTMLButtonElement>(null);
  const Opener = attributes.type === "link" ? TextLink : Button;
  const close = (): void => {
    setOpened(null);
    button.current?.focus();
  };
  const hear = (open: boolean): void => {
    const how = opensOnHover ? "hovered" : "pressed";
    setOpened(open ? how : null);
  };
  return (
    <Popover
      trigger={opensUnderPointer ? ["hover", "click"] : "click"}
      placement={placement}
      open={opened !== null}
      onOpenChange={hear}
      destroyOnHidden
      content={
        <Panel takesFocus={isPressed} labelId={buttonId} onClose={close}>
          {panel(close)}
        </Panel>
      }
    >
      <Opener
        // The toolkit hears the press first, and closes what the pointer has opened.
        onClick={opensUnderPointer ? () => setOpened("pressed") : undefined}
        {...attributes}
        ref={button}
        id={buttonId}
        aria-haspopup="dialog"
        aria-expanded={opened !== null}
      />
    </Popover>
  );
}

const CONTROLS = "input, button, a[href]";

/** The panel itself has the focus while there is nothing in it to press. */
function isLeaving({ target, currentTarget, shiftKey }: KeyboardEvent): boolean {
  const controls = [...currentTarget.querySelectorAll(CONTROLS)];
  const edge = controls.at(shiftKey ? 0 : -1);
  return target === edge || (target === currentTarget && (shiftKey || !edge));
}

type PanelProps = { takesFocus: boolean; labelId: string; onClose: () => void; children: ReactNode };

function Panel({ takesFocus, labelId, onClose, children }: PanelProps): ReactElement {
  const panel = useRef<HTMLDivElement>(null);

  useEffect(() => {
    if (takesFocus)
      (panel.current?.querySelector<HTMLElement>(CONTROLS) ?? panel.current)?.focus({ preventScroll: true });
  }, [takesFocus]);

  const answerKey = (event: KeyboardEvent): void => {
    // The press that opened the panel must not choose in it as well.
    if (event.key === "Enter" && event.repeat) event.preventDefault();
    if (event.key === "Escape") onClose();
    if (event.key === "Tab" && isLeaving(event)) {
      onClose();
      // Forwards the browser itself goes on from the button.
      if (event.shiftKey) event.preventDefault();
    }
  };
  return (
    <div
      ref={panel}
      role="dialog"
      tabIndex={-1}
      aria-labelledby={labelId}
      className={classes.panel}
      onKeyDown={answerKey}
    >
      {children}
    </div>
  );
}
