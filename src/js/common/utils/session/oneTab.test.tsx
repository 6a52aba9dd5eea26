import { expect, onTestFinished, test } from "vitest";
import { holdWork } from "../typing/unsavedWork";

/** Under another address the module has a state of its own, as in another tab. */
const openTab = (name: string): Promise<typeof import("./oneTab")> =>
  import(/* @vite-ignore */ `./oneTab.ts?tab=${name}`);

test.each([
  ["is saved goes on in the tab that wants it", () => Promise.resolve(true), true],
  ["can't be saved soon stays where it is", () => new Promise<boolean>(() => {}), false],
])("a text that %s", async (name, save, isGiven) => {
  const [former, next] = [await openTab(`former ${name}`), await openTab(`next ${name}`)];
  await former.takeToThisTab("case 1");
  onTestFinished(holdWork(() => [{ name: "case 1", save }]));
  expect(await next.takeToThisTab("case 1")).toBe(isGiven);
  expect(former.isInOtherTab("case 1")).toBe(isGiven);
});
