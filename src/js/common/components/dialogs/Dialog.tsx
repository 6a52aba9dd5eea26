import { Modal } from "antd";
import {
  type FocusEvent,
  type HTMLAttributes,
  type KeyboardEvent,
  type ReactElement,
  type ReactNode,
  type SyntheticEvent,
  useEffect,
  useId,
  useRef,
  useState,
} from "react";
import { LAYERS } from "../../styles/theme";
import { beginsWithButton, focusOnOpening } from "../../utils/screen/focusFirst";
import { refuseSecondClick } from "../../utils/screen/refuseSecondClick";
import { classNames } from "../../utils/screen/styled";
import { useFocusReturn } from "../../utils/screen/useFocusReturn";
import { lastAnswerAt } from "../../utils/server/lastAnswer";
import { isTextField, isWriting, lastPressAt } from "../../utils/session/lastPress";
import classes from "./Dialog.module.css";

export { FOCUS_FIRST } from "../../utils/screen/focusFirst";

type DialogProps = {
  /** Also what a screen reader calls the dialog. */
  title: NonNullable<ReactNode>;
  /** What the dialog shows speaks for itself: the title is only read out. */
  hideTitle?: boolean;
  /** Escape and a click beside the dialog; without it there is no way out but the dialog's own controls. */
  onDismiss?: () => void;
  /** A click beside it changes nothing. */
  onlyByKey?: boolean;
  /** Tells something and asks nothing: any key may close it at once. */
  isNotice?: boolean;
  /** The page stays in sight. */
  noBackdrop?: boolean;
  footer?: ReactNode;
  size?: "lg";
  /** At the top of the window, for a dialog whose height changes as it is used. */
  top?: boolean;
  zIndex?: number;
  className?: string;
  children?: ReactNode;
};

/** The second half of a double click on what opened the dialog lands beside it. */
const BACKDROP_DELAY = 500;

/** So long nobody has read a question that opens by itself, and as long as they write on without a pause. */
const FIRST_LOOK = 1000;

/**
 * Keys that were meant for something else answer nothing: the rest of the press that opened the dialog, its repetitions,
 * and the next ones when it was an answer of the server that opened it, between two keys. What is typed is not lost.
 */
function useOwnKeyPresses(openedAt: number, isNotice = false): HTMLAttributes<HTMLElement> {
  // The next blank of a sentence would close even a notice before anybody has seen it.
  const [opensByItself] = useState(() => isWriting() || (!isNotice && lastAnswerAt() > lastPressAt()));
  const hasBegun = useRef(false);
  const unseenUntil = useRef(openedAt + FIRST_LOOK);
  function refuseFormerPress(event: KeyboardEvent): void {
    const { type, key, repeat, timeStamp, target } = event;
    const isTyped = key.length === 1 && isTextField(target);
    const isTooSoon = opensByItself && timeStamp < unseenUntil.current;
    hasBegun.current ||= type === "keydown" && !repeat;
    if (hasBegun.current && (isTyped || !isTooSoon)) return;
    if (isTooSoon && /^\S$/.test(key)) unseenUntil.current = timeStamp + FIRST_LOOK;
    event.preventDefault();
    event.stopPropagation();
  }
  return { onKeyDownCapture: refuseFormerPress, onKeyPressCapture: refuseFormerPress };
}

/** In characters. Nobody listens to more of it before they can answer. */
const LONGEST_DESCRIPTION = 1000;

/**
 * Whoever can't see a question hears it before its buttons. The toolkit has no property for that, and moves the focus
 * into the dialog before it says that it is open.
 */
function useDescription(): HTMLAttributes<HTMLElement> {
  const id = useId();
  function describe({ currentTarget }: FocusEvent): void {
    const dialog = currentTarget.querySelector("[role=dialog]");
    const body = dialog?.querySelector(".ant-modal-body");
    if (!dialog || !body) return;
    body.id = id;
    // A form is read answer by answer, whether somebody has filled it in or is about to.
    const isForm = body.querySelector(".vornalix-form-field-container, select") !== null;
    const isShort = !isForm && body.textContent.length <= LONGEST_DESCRIPTION;
    if (isShort && beginsWithButton(dialog)) dialog.setAttribute("aria-describedby", id);
    else dialog.removeAttribute("aria-describedby");
  }
  return { onFocusCapture: describe };
}

/** Every dialog of the client: mounted while it is open, centred, as wide as the screen allows. */
export function Dialog({
  title,
  hideTitle,
  onDismiss,
  onlyByKey,
  isNotice,
  noBackdrop,
  footer,
  size,
  top,
  zIndex,
  className,
  children,
}: DialogProps): ReactElement {
  const [openedAt] = useState(() => performance.now());
  const ownKeyPresses = useOwnKeyPresses(openedAt, isNotice);
  const description = useDescription();
  useFocusReturn();
  useEffect(() => refuseSecondClick, []);

  function dismiss({ type, timeStamp }: SyntheticEvent): void {
    const isTooSoon = type === "click" && timeStamp - openedAt < BACKDROP_DELAY;
    if (!isTooSoon) onDismiss?.();
  }

  return (
    <Modal
      open
      centered={!top}
      // The toolkit's own limits would leave a margin on phones.
      style={{ maxWidth: "none", margin: "0 auto", ...(top && { top: "var(--dialog-top)" }) }}
      closable={false}
      className={classNames(classes.dialog, size === "lg" && classes.lg, !noBackdrop && classes.covering, className)}
      width="var(--dialog-width)"
      classNames={{ header: hideTitle ? "visually-hidden" : undefined }}
      title={title}
      onCancel={dismiss}
      keyboard={onDismiss !== undefined}
      mask={{ enabled: !noBackdrop, closable: onDismiss !== undefined && !onlyByKey }}
      afterOpenChange={focusOnOpening}
      footer={footer ? <div className={classes.footer}>{footer}</div> : null}
      wrapProps={{ ...ownKeyPresses, ...description }}
      // Inside another dialog the toolkit would lift it over those that open later.
      zIndex={zIndex ?? LAYERS.dialog}
      transitionName=""
      maskTransitionName=""
    >
      {children}
    </Modal>
  );
}
