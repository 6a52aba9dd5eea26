import { type RefObject, useEffect, useEffectEvent, useRef, useState } from "react";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { Entry } from "../entries";

type SteadyRows = { list: RefObject<HTMLUListElement | null>; rows: Entry[] };

const idOf = (entry: Entry): Id => entry.get("specialist").get("id");

/**
 * Whoever gets a duty moves up. The next double click on the same spot would put somebody else on duty, so everybody
 * keeps their place until the pointer is elsewhere; a finger is, when it touches something else.
 */
export function useSteadyRows(shown: Entry[], day: string): SteadyRows {
  const list = useRef<HTMLUListElement>(null);
  const [held, setHeld] = useState<{ day: string; order: Id[] } | null>(null);

  const follow = useEffectEvent(({ clientX: x, clientY: y }: PointerEvent): void => {
    // What covers the page while it saves lies over the rows, and the pointer is still there.
    const { left, right, top, bottom } = list.current?.getBoundingClientRect() ?? new DOMRect();
    if (x < left || x >= right || y < top || y >= bottom) setHeld(null);
    else if (held?.day !== day) setHeld({ day, order: shown.map(idOf) });
  });
  useEffect(() => {
    const hear = (event: PointerEvent): void => follow(event);
    window.addEventListener("pointerover", hear);
    return () => window.removeEventListener("pointerover", hear);
  }, []);

  return { list, rows: held?.day === day ? inOrder(shown, held.order) : shown };
}

/** Who has come since stands below. */
function inOrder(entries: Entry[], order: Id[]): Entry[] {
  const places = new Map(order.map((id, place) => [id, place]));
  const placeOf = (entry: Entry): number => places.get(idOf(entry)) ?? order.length;
  return [...entries].sort((one, other) => placeOf(one) - placeOf(other));
}
