/*
 * Blanks the files of one demonstration and looks for blank ones in two others, built before and
 * after that: a byte array shared between them would carry the change over.
 */
import { expect, test } from "vitest";
import { demoState } from "./demo";
import type { State } from "./state/State";

const bytesIn = ({ folders }: State) => folders.list().flatMap(({ files }) => files.map(({ upload }) => upload.bytes));

test("whatever happens to the files of one demonstration, others keep theirs", () => {
  const [changed, open] = [demoState(), demoState()];
  for (const bytes of bytesIn(changed)) bytes.fill(0);
  for (const other of [open, demoState()]) {
    expect(bytesIn(other).filter((bytes) => bytes.every((byte) => byte === 0))).toEqual([]);
  }
});
