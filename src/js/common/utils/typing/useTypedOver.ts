import { useState } from "react";
import type { Id } from "../../records/people/UserRecord";

/**
 * A form over a record that others change, too: what nobody touched follows the record, and what was typed stays until
 * it is settled or taken back, or another record is shown.
 */
export function useTypedOver<Fields extends object>(id: Id, record: Fields) {
  const [held, setHeld] = useState<{ id: Id; typed: Partial<Fields>; discards: number }>({
    id,
    typed: {},
    discards: 0,
  });
  if (held.id !== id) setHeld({ id, typed: {}, discards: 0 });

  /** An answer may come when another record is shown. */
  const change = (next: (typed: Partial<Fields>) => Partial<Fields>): void =>
    setHeld((now) => (now.id === id ? { ...now, typed: next(now.typed) } : now));

  const isChange = ([name, value]: [string, unknown]): boolean => record[name as keyof Fields] !== value;
  const typed = Object.fromEntries(Object.entries(held.typed).filter(isChange)) as Partial<Fields>;
  return {
    fields: { ...record, ...typed },
    /** All that a save may send: the rest can be out of date by now. */
    typed,
    /** What was emptied and never held anything is no loss. */
    isTyped: Object.entries(typed).some(([name, value]) => (value ?? null) !== (record[name as keyof Fields] ?? null)),
    /** Another one for each new start: the key of fields that read their value only then. */
    start: [id, held.discards, ...Object.values(record)].join(),
    type: (fields: Partial<Fields>): void => change((before) => ({ ...before, ...fields })),
    /** The record has these now. What was typed anew meanwhile has still to be saved. */
    settle(saved: Partial<Fields>): void {
      const isOpen = ([name, value]: [string, unknown]): boolean => saved[name as keyof Fields] !== value;
      change((now) => Object.fromEntries(Object.entries(now).filter(isOpen)) as Partial<Fields>);
    },
    discard: (): void => setHeld(({ discards }) => ({ id, typed: {}, discards: discards + 1 })),
  };
}
