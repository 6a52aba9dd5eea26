/*
 * Turns mouse, touch and pointer events on the current picture into pans, pinches and swipes. Each
 * event first has to pass `shouldHandleEvent` and is then reduced to pointer records, so that
 * `press`, `move` and `lift` need not care where it came from. These three share the source being
 * heard, the pointers that are down and the gesture under way. A press begins a gesture, moves
 * feed it, and a lift ends it and begins another with the fingers that remain.
 */
import {
  ACTION_MOVE,
  ACTION_NONE,
  ACTION_PINCH,
  ACTION_SWIPE,
  isInSameOriginIframe,
  SOURCE_ANY,
  SOURCE_MOUSE,
  SOURCE_POINTER,
  SOURCE_TOUCH,
} from "../../utils/imageLightboxUtil";
import type { Point } from "./geometry";

type Source = typeof SOURCE_ANY | typeof SOURCE_MOUSE | typeof SOURCE_TOUCH | typeof SOURCE_POINTER;

type PointerRecord = Point & { id: string | number; source: Source };

/**
 * Pan and pinch keep the last position and report steps; a swipe keeps its start, as only the
 * whole way counts.
 */
type Gesture =
  | { action: typeof ACTION_NONE }
  | { action: typeof ACTION_MOVE; at: Point }
  | { action: typeof ACTION_SWIPE; from: Point; to: Point }
  | { action: typeof ACTION_PINCH; distance: number };

type GestureResponses = {
  /** What one finger does: it pans an enlarged picture, and swipes a fitted one to the next. */
  isZoomed: () => boolean;
  onPan: (by: Point) => void;
  onPanEnd: () => void;
  /**
   * `growth` is the change in pixels since the last move, not a ratio: fingers going from 100 to
   * 130 apart give 30.
   */
  onPinch: (growth: number, centre: Point) => void;
  onSwipe: (by: Point, event: Event) => void;
  /** The click that follows belongs to the gesture. */
  onEnd: (event: Event) => void;
};

/**
 * Recognised by identity, so "no gesture" has to be this very object and not an equal one.
 */
const NO_GESTURE: Gesture = { action: ACTION_NONE };

/** Follows what happens to the current picture, until the function that comes back is called. */
export function listenForGestures(outer: HTMLElement, respond: GestureResponses): () => void {
  let eventsSource: Source = SOURCE_ANY;
  let pointers: PointerRecord[] = [];
  let gesture = NO_GESTURE;

  /** One touch may arrive as pointer, touch and mouse: the best source that has spoken is heard, alone. */
  function shouldHandleEvent(source: Source): boolean {
    if (source === eventsSource) return true;
    const takesOver =
      eventsSource === SOURCE_ANY ||
      source === SOURCE_TOUCH ||
      (source === SOURCE_POINTER && eventsSource === SOURCE_MOUSE);
    if (!takesOver) return false;
    eventsSource = source;
    // The source given up is no longer heard, so its records would never be lifted. A finger that
    // came as a pointer and then as a touch would count as two and pinch.
    pointers = pointers.filter((pointer) => pointer.source === source);
    return true;
  }

  function begin(): void {
    const [first, second] = pointers;
    if (pointers.length > 2 || !first) gesture = NO_GESTURE;
    else if (second) gesture = { action: ACTION_PINCH, distance: distanceOf(first, second) };
    else if (respond.isZoomed()) gesture = { action: ACTION_MOVE, at: first };
    else gesture = { action: ACTION_SWIPE, from: first, to: first };
  }

  // `press` passes no event: a swipe cut short by a second finger is dropped, while a pan is still
  // told that it ended.
  function finish(event?: Event): void {
    if (gesture.action === ACTION_MOVE) respond.onPanEnd();
    if (gesture.action === ACTION_SWIPE && event) respond.onSwipe(difference(gesture.to, gesture.from), event);
    gesture = NO_GESTURE;
  }

  function press(pressed: PointerRecord[], event: Event): void {
    // Pointer events are mouse events too, so this covers both; touches have no button.
    const isOtherButton = event instanceof MouseEvent && event.button > 0;
    if (isOtherButton || !isTargetMatchImage(event.target)) return;
    // A known id is replaced, not added again, so a mouse press whose release was missed doesn't
    // make a second pointer.
    pointers = [...pointers.filter(({ id }) => !pressed.some((other) => other.id === id)), ...pressed];
    finish();
    begin();
    // A touch that is refused at its start can't become a double tap.
    if (eventsSource !== SOURCE_TOUCH && gesture !== NO_GESTURE) event.preventDefault();
  }

  function move(moved: PointerRecord[], event: Event): void {
    // Comes before `preventDefault`, which leaves moves outside a gesture to the browser.
    if (gesture === NO_GESTURE) return;
    pointers = pointers.map((pointer) => moved.find(({ id }) => id === pointer.id) ?? pointer);
    const [first, second] = pointers;
    if (!first) return;
    event.preventDefault();
    if (gesture.action === ACTION_MOVE) {
      respond.onPan(difference(first, gesture.at));
      // Moved along each time, so that the next step isn't counted from the start again.
      gesture.at = first;
    } else if (gesture.action === ACTION_SWIPE) {
      gesture.to = first;
    } else if (gesture.action === ACTION_PINCH && second) {
      const distance = distanceOf(first, second);
      respond.onPinch(distance - gesture.distance, { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 });
      gesture.distance = distance;
    }
  }

  function lift(lifted: PointerRecord[], event: Event): void {
    pointers = pointers.filter(({ id }) => !lifted.some((other) => other.id === id));
    if (gesture !== NO_GESTURE) {
      // `onEnd` is called before `onPanEnd` or `onSwipe`.
      respond.onEnd(event);
      finish(event);
    }
    // The source is chosen anew only when nothing is down. After a pinch, the finger that stays
    // starts a pan or swipe from where it lies.
    if (pointers.length === 0) eventsSource = SOURCE_ANY;
    else begin();
  }

  type Respond = (pointers: PointerRecord[], event: Event) => void;
  const onMouse = (react: Respond) => (event: MouseEvent) => {
    if (shouldHandleEvent(SOURCE_MOUSE)) react([parseMouseEvent(event)], event);
  };
  const onTouch = (react: Respond) => (event: TouchEvent) => {
    if (shouldHandleEvent(SOURCE_TOUCH)) react([...event.changedTouches].map(parseTouchPointer), event);
  };
  const onPointer = (react: Respond) => (event: PointerEvent) => {
    if (shouldHandleEvent(SOURCE_POINTER)) react([parsePointerEvent(event)], event);
  };

  const listening = new AbortController();
  const { signal } = listening;
  outer.addEventListener("mousedown", onMouse(press), { signal });
  outer.addEventListener("mousemove", onMouse(move), { signal });
  outer.addEventListener("touchstart", onTouch(press), { signal, passive: true });
  // `move` cancels the browser's own scrolling, which a passive listener could not do.
  outer.addEventListener("touchmove", onTouch(move), { signal, passive: false });
  // What began on the picture may end anywhere.
  const pages = isInSameOriginIframe() ? [window, window.top as Window] : [window];
  for (const page of pages) {
    page.addEventListener("mouseup", onMouse(lift), { signal });
    page.addEventListener("touchend", onTouch(lift), { signal });
    page.addEventListener("touchcancel", onTouch(lift), { signal });
    // Heard on the whole page, but the target check in `press` keeps it to the picture.
    page.addEventListener("pointerdown", onPointer(press), { signal });
    page.addEventListener("pointermove", onPointer(move), { signal });
    page.addEventListener("pointerup", onPointer(lift), { signal });
    page.addEventListener("pointercancel", onPointer(lift), { signal });
  }
  return () => listening.abort();
}

const isTargetMatchImage = (target: EventTarget | null): boolean =>
  (target as Partial<Element> | null)?.classList?.contains("ril-image-current") ?? false;

const pointAt = ({ clientX, clientY }: { clientX: number; clientY: number }): Point => ({
  x: Math.trunc(clientX),
  y: Math.trunc(clientY),
});

/**
 * The fixed id lets moves and the release find the record of the press.
 */
const parseMouseEvent = (event: MouseEvent): PointerRecord => ({
  id: "mouse",
  source: SOURCE_MOUSE,
  ...pointAt(event),
});

const parseTouchPointer = (touch: Touch): PointerRecord => ({
  id: touch.identifier,
  source: SOURCE_TOUCH,
  ...pointAt(touch),
});

const parsePointerEvent = (event: PointerEvent): PointerRecord => ({
  id: event.pointerId,
  source: SOURCE_POINTER,
  ...pointAt(event),
});

/**
 * New minus old: from (100, 50) to (130, 40) is (30, -10), to the right and up.
 */
const difference = (a: Point, b: Point): Point => ({ x: a.x - b.x, y: a.y - b.y });

const distanceOf = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);
