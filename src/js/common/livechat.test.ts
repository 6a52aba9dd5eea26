/*
 * Runs the live chat's setup on pages with different hashes and counts the loader's calls. A
 * patient link holds the chat back until the hash changes; other pages get it at once.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { stubPage } from "./actions/fixture";
import { setupLivechat } from "./livechat";

// The other settings stay real; with no loader address, setup would return before it looks at the
// hash.
vi.mock("./utils/server/settings", async (original) => ({
  ...(await original<object>()),
  LIVE_CHAT: { loaderAddress: "https://chat.test/loader.js", licence: "77" },
}));

test.each([
  ["#/app/newcase/9434765919", false],
  ["#/emis/newphoto/9434765919/77", false],
  ["#/systemone/assistantCase/9434765919", false],
  ["#/documents/9434765919/EMIS/8", false],
  ["#App%2Fnewcase%2F9434765919", false],
  ["#/documents", true],
  ["", true],
])("at %s the live chat is fetched at once: %s", (hash, isFetched) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { location } = stubPage("/doctor", hash);
  const load = vi.fn();
  vi.stubGlobal("PLATFORM", { liveChat: { load } });

  setupLivechat();
  vi.advanceTimersByTime(60_000);
  expect(load).toHaveBeenCalledTimes(isFetched ? 1 : 0);

  // Pages that loaded at once have no timer left, so their count stays at one.
  location.hash = "#/live";
  vi.advanceTimersByTime(60_000);
  expect(load).toHaveBeenCalledOnce();
});
