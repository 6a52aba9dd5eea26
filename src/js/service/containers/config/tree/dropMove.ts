import type { NodePath } from "../../../utils/configurationNode";

/** On which edge of the target something was dropped, or on the target itself. */
export type DropSide = -1 | 0 | 1;

/** From which position a node moves to which; nothing where it can't go, or stands already. */
export function dropMove(dragged: NodePath, target: NodePath, side: DropSide): { from: number; to: number } | null {
  const [from, at] = [Number(dragged.at(-1)), Number(target.at(-1))];
  const isAmongSiblings = dragged.length > 1 && dragged.slice(0, -1).join("/") === target.slice(0, -1).join("/");
  if (!isAmongSiblings || from === at) return null;
  if (from < at) {
    const to = side === -1 ? at - 1 : at;
    return from < to ? { from, to } : null;
  }
  const to = side === 1 ? at + 1 : at;
  return from > to ? { from, to } : null;
}
