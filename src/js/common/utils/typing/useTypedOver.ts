import { useState } from "react";
import type { Id } from "../../records/people/UserRecord";

type Held<Fields> = {
  id: Id;
  typed: Partial<Fields>;
  /** What the record held under it when it was first touched. */
  before: Partial<Fields>;
  discards: number;
};

/**
 * A form over a record that others change, too: what nobody touched follows the record, and what was typed stays until
 * it is settled or taken back, or another record is shown.
 */
export function useTypedOver<Fields extends object>(id: Id, record: Fields) {
  const [held, setHeld] = useState<Held<Fields>>({ id, typed: {}, before: {}, discards: 0 });
  if (held.id !== id) setHeld({ id, typed: {}, before: {}, discards: 0 });

  /** An answer may come when another record is shown. */
  const change = (next: (now: Held<Fields>) => Partial<Held<Fields>>): void =>
    setHeld((now) => (now.id === id ? { ...now, ...next(now) } : now));

  const typed = only(held.typed, (name, value) => record[name] !== value);
  return {
    fields: { ...record, ...typed },
    /** All that a save may send: the rest can be out of date by now. */
    typed,
    /** The record that was typed over, whatever others have made of it since. */
    stored: { ...record, ...only(held.before, (name) => name in typed) },
    /** What was emptied and never held anything is no loss. */
    isTyped: Object.entries(typed).some(([name, value]) => (value ?? null) !== (record[name as keyof Fields] ?? null)),
    /** Another one for each new start: the key of fields that read their value only then. */
    start: [id, held.discards, ...Object.values(record)].join(),
    type: (fields: Partial<Fields>): void =>
      change(({ typed, before }) => ({
        typed: { ...typed, ...fields },
        before: { ...only(record, (name) => name in fields), ...before },
      })),
    /** The record has these now. What was typed anew meanwhile has still to be saved. */
    settle: (saved: Partial<Fields>): void =>
      change(({ typed }) => {
        const open = only(typed, (name, value) => saved[name] !== value);
        return { typed: open, before: only(saved, (name) => name in open) };
      }),
    discard: (): void => setHeld(({ discards }) => ({ id, typed: {}, before: {}, discards: discards + 1 })),
  };
}

function only<Fields extends object>(
  fields: Fields,
  isWanted: (name: keyof Fields, value: unknown) => boolean,
): Partial<Fields> {
  const entries = Object.entries(fields).filter(([name, value]) => isWanted(name as keyof Fields, value));
  return Object.fromEntries(entries) as Partial<Fields>;
}
