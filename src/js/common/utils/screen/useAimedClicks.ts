import {
  type HTMLAttributes,
  type MouseEvent,
  type PointerEvent as ReactPointerEvent,
  type RefCallback,
  useCallback,
  useRef,
} from "react";

/** Nobody has seen by then that the rows have moved. */
const REACTION_TIME = 500;

const NEVER = Number.NEGATIVE_INFINITY;

const ROW = "article, tr";

type Place = { x: number; y: number };

/** Where the browser rounds a place in its events, and not when it is asked about it. */
const ROUNDING = 1 / 32;

/** The border between two rows belongs to neither: whoever comes from there, up or down, has aimed. */
const lies = ({ x, y }: Place, row: Element): boolean =>
  [y, y + ROUNDING].every((edge) => row.contains(document.elementFromPoint(x, edge)));

const rowOf = (target: EventTarget): Element | null => (target as Element).closest(ROW);

const holdsRow = (node: Node): boolean =>
  node instanceof Element && (node.matches(ROW) || node.querySelector(ROW) !== null);

type AimedClicks = Pick<HTMLAttributes<HTMLElement>, "onPointerOver" | "onWheel" | "onClickCapture"> & {
  ref: RefCallback<HTMLElement>;
};

/**
 * For a list that others change, too: when a row leaves it, the next one slips under a resting mouse or an aiming
 * finger, and the click that was meant for one patient would choose another. Each row is an `article` or a table's.
 */
export function useAimedClicks(): AimedClicks {
  const rows = useRef(new WeakMap<Element, { place: string; movedAt: number }>());
  const isFinger = useRef(false);
  const mouse = useRef({
    place: null as Place | null,
    row: null as Element | null,
    slippedAt: NEVER,
    /** Else a dialog may have closed over a row that lay there all the time: the next move tells. */
    isSlipCertain: false,
    scrolledAt: NEVER,
  });

  const watchList = useCallback((list: HTMLElement | null) => {
    if (!list) return;
    /** A finger is nowhere before it touches, and no event tells what moves under it. */
    const notePlaces = (movedAt: number): void => {
      const start = list.getBoundingClientRect();
      for (const row of list.querySelectorAll(ROW)) {
        const { left, top } = row.getBoundingClientRect();
        const place = [left - start.left, top - start.top].map(Math.round).join();
        if (rows.current.get(row)?.place !== place) rows.current.set(row, { place, movedAt });
      }
    };
    notePlaces(NEVER);
    const watcher = new MutationObserver((changes) => {
      const nodes = changes.flatMap(({ addedNodes, removedNodes }) => [...addedNodes, ...removedNodes]);
      if (nodes.some(holdsRow)) notePlaces(performance.now());
    });
    watcher.observe(list, { childList: true, subtree: true });
    /** Comes after `noteSlip`, which still finds the former place. */
    const follow = ({ clientX: x, clientY: y, pointerType }: PointerEvent): void => {
      if (pointerType !== "mouse") return;
      mouse.current.place = { x, y };
      if (!mouse.current.isSlipCertain) mouse.current.slippedAt = NEVER;
    };
    window.addEventListener("pointermove", follow);
    return () => {
      watcher.disconnect();
      window.removeEventListener("pointermove", follow);
    };
  }, []);

  const movedAt = (row: Element): number => rows.current.get(row)?.movedAt ?? NEVER;

  /** A row that lies where the mouse was already has come to it, however the hand trembles. */
  function noteSlip(event: ReactPointerEvent): void {
    const { target, currentTarget: list, relatedTarget: former, pointerType, timeStamp } = event;
    isFinger.current = pointerType === "touch";
    const row = rowOf(target);
    if (pointerType !== "mouse" || !row || row === mouse.current.row) return;
    const { place, scrolledAt } = mouse.current;
    const isScrolled = timeStamp - scrolledAt < REACTION_TIME;
    const isAimedAt = place !== null && !lies(place, row);
    const hasMoved = timeStamp - movedAt(row) < REACTION_TIME;
    Object.assign(mouse.current, {
      row,
      slippedAt: isScrolled || isAimedAt ? NEVER : timeStamp,
      isSlipCertain: place !== null && (hasMoved || list.contains(former as Node | null)),
    });
  }
  function refuseSlippedClick(event: MouseEvent): void {
    const isByKey = event.detail === 0;
    const row = rowOf(event.target);
    if (isByKey || !row) return;
    const slippedAt = isFinger.current ? movedAt(row) : mouse.current.slippedAt;
    if (event.timeStamp - slippedAt > REACTION_TIME) return;
    event.preventDefault();
    event.stopPropagation();
  }
  return {
    ref: watchList,
    onPointerOver: noteSlip,
    onWheel: ({ timeStamp }) => {
      mouse.current.scrolledAt = timeStamp;
    },
    onClickCapture: refuseSlippedClick,
  };
}
