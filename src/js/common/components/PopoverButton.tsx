import { Button, type ButtonProps, Popover, type PopoverProps } from "antd";
import { type KeyboardEvent, type ReactElement, type ReactNode, useEffect, useId, useRef, useState } from "react";
import classes from "./PopoverButton.module.css";
import { TextLink } from "./TextLink";

type PopoverButtonProps = ButtonProps &
  Pick<PopoverProps, "placement"> & {
    /** What the button opens; a choice that ends it calls `close`. */
    panel: (close: () => void) => ReactNode;
  };

/** A button that opens a few controls beside it. The keyboard goes from the button through them and on. */
export function PopoverButton({ panel, placement, ...attributes }: PopoverButtonProps): ReactElement {
  const [isOpen, setIsOpen] = useState(false);
  const buttonId = useId();
  const button = useRef<HTMLButtonElement>(null);
  const Opener = attributes.type === "link" ? TextLink : Button;
  const close = (): void => {
    setIsOpen(false);
    button.current?.focus();
  };
  return (
    <Popover
      trigger="click"
      placement={placement}
      open={isOpen}
      onOpenChange={setIsOpen}
      destroyOnHidden
      content={
        <Panel isOpen={isOpen} labelId={buttonId} onClose={close}>
          {panel(close)}
        </Panel>
      }
    >
      <Opener {...attributes} ref={button} id={buttonId} aria-haspopup="dialog" aria-expanded={isOpen} />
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

type PanelProps = { isOpen: boolean; labelId: string; onClose: () => void; children: ReactNode };

function Panel({ isOpen, labelId, onClose, children }: PanelProps): ReactElement {
  const panel = useRef<HTMLDivElement>(null);

  useEffect(() => {
    if (isOpen) (panel.current?.querySelector<HTMLElement>(CONTROLS) ?? panel.current)?.focus({ preventScroll: true });
  }, [isOpen]);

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
