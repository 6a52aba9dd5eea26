import { Button, Progress } from "antd";
import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  type ReactElement,
  type TouchEvent,
  useEffect,
  useRef,
  useState,
} from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import classes from "./SendButton.module.css";

const TICK = 150;
const LONG_PRESS = 1500;
/** So many ticks later the button says what holding it is for. */
const TICKS_UNTIL_HINT = 2;

type SendButtonProps = {
  form: string;
  label: string;
  disabled: boolean;
  /** Held for a while, it asks for a preview. */
  canPreview: boolean;
  /** Told before the form is submitted. */
  onRelease: (isLongPress: boolean) => void;
};

/**
 * Submits the report, after a short press or a long one. A press that ends elsewhere counts for nothing, unless it was the
 * button that went: what arrives meanwhile may move the page.
 */
export function SendButton({ form, label, disabled, canPreview, onRelease }: SendButtonProps): ReactElement {
  const [ticks, setTicks] = useState(0);
  const timer = useRef<ReturnType<typeof setInterval>>(undefined);
  const isAbandoned = useRef(false);
  /** Where the button lay when it was pressed. */
  const pressed = useRef<DOMRect>(undefined);
  useEffect(() => () => clearInterval(timer.current), []);
  // As the button says, not by the clock: a short press on a page that is busy must not become a long one.
  const isLong = ticks * TICK > LONG_PRESS;

  function begin({ currentTarget: button }: { currentTarget: HTMLElement }): void {
    end();
    pressed.current = button.getBoundingClientRect();
    isAbandoned.current = false;
    setTicks(1);
    timer.current = setInterval(() => setTicks((count) => count + 1), TICK);
  }
  function end(): void {
    clearInterval(timer.current);
    timer.current = undefined;
    setTicks(0);
  }
  function abandon(): void {
    if (!timer.current) return;
    end();
    isAbandoned.current = true;
  }

  function click(event: MouseEvent): void {
    // Only a pointer can have left the button.
    if (isAbandoned.current && event.detail > 0) {
      event.preventDefault();
    } else {
      end();
      onRelease(isLong);
    }
  }
  function submitByHand(button: HTMLButtonElement): void {
    if (!timer.current) return;
    button.click();
    // A disabled button hears no click.
    end();
  }
  /** The button may have slipped away under the pointer. What has come to lie over it takes the press away, though. */
  function hasLeft(button: HTMLElement, { clientX: x, clientY: y }: Place): boolean {
    const isStillThere = lies(x, y, button.getBoundingClientRect());
    return isStillThere ? !button.contains(document.elementFromPoint(x, y)) : !lies(x, y, pressed.current);
  }
  function beginPointer(event: PointerEvent<HTMLButtonElement>): void {
    if (event.pointerType === "touch" || event.button !== 0) return;
    begin(event);
    // It is told here how the press ends, wherever the button is by then.
    event.currentTarget.setPointerCapture(event.pointerId);
  }
  function followPointer(event: PointerEvent<HTMLButtonElement>): void {
    if (event.pointerType !== "touch" && hasLeft(event.currentTarget, event)) abandon();
  }
  function endPointer(event: PointerEvent<HTMLButtonElement>): void {
    if (event.pointerType === "touch") return;
    const button = event.currentTarget;
    // Not every browser brings the click here, too, when something else lies under the pointer by now.
    if (hasLeft(button, event)) abandon();
    else setTimeout(() => submitByHand(button));
  }
  function endTouch(event: TouchEvent<HTMLButtonElement>): void {
    // The click after it would be a second, short press.
    event.preventDefault();
    const touch = event.changedTouches[0];
    const button = event.currentTarget;
    if (touch && !hasLeft(button, touch)) submitByHand(button);
    else abandon();
  }
  function pressKey(event: KeyboardEvent<HTMLButtonElement>): void {
    if (!isPressing(event)) return;
    event.preventDefault();
    if (!event.repeat) begin(event);
  }
  function releaseKey(event: KeyboardEvent<HTMLButtonElement>): void {
    if (!isPressing(event)) return;
    event.preventDefault();
    submitByHand(event.currentTarget);
  }

  const holding = {
    title: "Long press to preview",
    onPointerDown: beginPointer,
    onPointerMove: followPointer,
    onPointerUp: endPointer,
    onTouchStart: begin,
    onTouchEnd: endTouch,
    onTouchCancel: abandon,
    // The finger has begun to scroll: the button goes with it, and would lie under it when it is lifted.
    onPointerCancel: abandon,
    onContextMenu: (event: MouseEvent) => event.preventDefault(),
    onKeyDown: pressKey,
    onKeyUp: releaseKey,
    onBlur: abandon,
  };
  return (
    <Button
      type="primary"
      className={classes.send}
      htmlType="submit"
      form={form}
      disabled={disabled}
      icon={<MaterialIcon name="send" />}
      onClick={click}
      {...(canPreview && holding)}
    >
      {ticks <= TICKS_UNTIL_HINT && label}
      {ticks > TICKS_UNTIL_HINT && (isLong ? "Release to preview " : "Please hold ")}
      {ticks > TICKS_UNTIL_HINT && !isLong && (
        <Progress type="circle" size={16} showInfo={false} percent={Math.min(100, 10 * ticks)} />
      )}
    </Button>
  );
}

const isPressing = ({ key }: KeyboardEvent): boolean => key === "Enter" || key === " ";

type Place = { clientX: number; clientY: number };

const lies = (x: number, y: number, area?: DOMRect): boolean =>
  area !== undefined && x >= area.left && x < area.right && y >= area.top && y < area.bottom;
