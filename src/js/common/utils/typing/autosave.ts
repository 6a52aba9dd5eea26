/** What waits for its time. */
const waiting = new Set<() => void>();

export type Autosave = {
  /** Some time after the last of several edits. */
  saveSoon(save: () => unknown): void;
  /** It is saved now, or not at all. */
  drop(): void;
};

/** One for each kind of text that is saved while it is written: `const autosave = autosaveAfter(2000)`. */
export function autosaveAfter(delay: number): Autosave {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let save = (): unknown => undefined;

  function drop(): void {
    clearTimeout(timer);
    waiting.delete(run);
  }
  function run(): void {
    drop();
    save();
  }
  function saveSoon(latest: () => unknown): void {
    drop();
    save = latest;
    timer = setTimeout(run, delay);
    waiting.add(run);
  }
  return { saveSoon, drop };
}

/** A view is left: nobody is to wait there for what was typed last. */
export function saveAtOnce(): void {
  for (const run of [...waiting]) run();
}
