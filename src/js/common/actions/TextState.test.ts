import { expect, onTestFinished, test, vi } from "vitest";
import { failure, startWith, stubPage } from "./fixture";
import { TextState } from "./TextState";
import { caseText, keepSending, textArrived, type WrittenText } from "./unsavedTexts";

type Draft = { id: number; text: string };

/**
 * Must not start at 0, as every following number would then be 0 too.
 */
let last = 1;

/** Between 0 and 1, and the same ones in each run. */
function chance(): number {
  // From 1 this gives 48271, then 182605794, so the first two chances are about 0.00002 and 0.085.
  // The product stays far below 2^53, so it is exact.
  last = (last * 48271) % 2147483647;
  return last / 2147483647;
}

test("whatever fails or takes its time, the latest text lands, and no case is read before", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  stubPage("/");
  let isDisturbed = true;
  const saved: string[] = [];
  const save = async ({ id, text }: Draft): Promise<void> => {
    await new Promise((resolve) => setTimeout(resolve, 800 * chance()));
    if (isDisturbed && chance() < 0.5) throw failure(500);
    saved[id] = text;
  };
  const { dispatch } = startWith({ "post /consultation/draft": save });
  const written: string[] = [];
  const readTooEarly: string[] = [];

  function write(id: number, text: string): void {
    written[id] = text;
    void keepSending({ dispatch }, caseText("/consultation/draft", { id, text }));
  }
  async function read(id: number): Promise<void> {
    await textArrived(`case ${id}`);
    // Reached once `textArrived` lets the reader through; a rejected wait adds nothing to the
    // list.
    if (saved[id] !== written[id]) readTooEarly.push(`${saved[id]} of ${written[id]}`);
  }

  for (let id = 0; id < 300; id++) {
    for (let step = 0; step < 8; step++) {
      if (chance() < 0.3) write(id, `case ${id}, text ${step}`);
      // Whoever reads is told when that fails.
      else read(id).catch(() => {});
      await vi.advanceTimersByTimeAsync(600 * chance());
    }
  }
  // From here on requests succeed, and ten seconds are left for the texts still being sent.
  isDisturbed = false;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(readTooEarly).toEqual([]);
  expect(saved).toEqual(written);
});

test("a case is read again after the last of its saves, also if that waits for another one", async () => {
  const state = new TextState("case 1");
  const saved: unknown[] = [];
  const send = async ({ fields }: WrittenText): Promise<void> => {
    await new Promise((resolve) => setTimeout(resolve));
    saved.push(fields.text);
  };
  for (const text of ["Twice", "Twice a day"]) {
    void state.save(caseText("/consultation/draft", { id: 1, text }), send, () => true);
  }
  // The second save starts when the first ends, so `reopen` has to look again after its first
  // wait. Waiting once would leave only "Twice" in `saved`.
  await state.reopen();
  expect(saved).toEqual(["Twice", "Twice a day"]);
});
