/*
 * Checks that pressing a trail's tab sends its request again, even when that tab is already open.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { ADDRESS } from "../../actions/fixture";
import { openPart } from "../fixture";
import { PracticeManager } from ".";

test("a trail is read anew whenever its tab is pressed, also the open one", async () => {
  const [actions, changes] = [`post ${ADDRESS}/manager/audits`, `postJson ${ADDRESS}/records`];
  const { sent } = await openPart(PracticeManager, {
    [actions]: { items: [], count: 0 },
    [changes]: { items: [], count: 0 },
  });
  const expected: string[] = [];
  for (const [tab, read] of [
    ["Audit trail", actions],
    ["Audit trail", actions],
    ["Analytics", actions],
    ["Configuration", changes],
    ["Configuration", changes],
  ] as const) {
    await userEvent.click(page.getByRole("tab", { name: tab }));
    expected.push(read);
    // The whole list of requests is compared after each click, so one request too many fails as
    // well as a missing one.
    await vi.waitFor(() => expect(sent().map(([name]) => name)).toEqual(expected));
  }
});
