import { expect, test, vi } from "vitest";
import { claimText, keepSending, saveTextsBeforeLeaving, sendOnce, type UnsavedText } from "./caseTexts";
import { failure, startWith } from "./fixture";

const SAVE = "post /consultation/draft";

/** Whether the browser asks before it closes the page. */
const isHeld = (): boolean => !window.dispatchEvent(new Event("beforeunload", { cancelable: true }));

test("the page is held only for what would be lost with it, and only until that is saved", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  let isDown = false;
  const { dispatch, requests } = startWith({ [SAVE]: () => (isDown ? failure() : { success: true }) });
  let open: UnsavedText | null = null;
  const write = (text: string): UnsavedText => {
    open = { address: "/consultation/draft", fields: { id: 5, text }, onSaved: () => (open = null) };
    return open;
  };
  saveTextsBeforeLeaving({ dispatch }, () => open);
  expect(isHeld(), "nothing is written").toBe(false);

  write("Itching");
  expect(isHeld(), "a last request can take it along").toBe(false);
  expect(requests).toEqual([]);

  write("ä".repeat(11_000));
  expect(isHeld(), "too long for a last request").toBe(true);
  await vi.waitFor(() => expect(open).toBeNull());
  expect(isHeld(), "saved meanwhile").toBe(false);

  isDown = true;
  await expect(sendOnce(write("Itching"))).rejects.toThrow();
  expect(isHeld(), "the server could not be reached").toBe(true);
  open = null;

  const behind = { address: "/consultation/draft", fields: { id: 6, text: "Itching" } };
  void keepSending({ dispatch }, behind);
  expect(isHeld(), "it has left the screen unsaved").toBe(true);
  claimText(6);
  expect(isHeld(), "it is given up").toBe(false);
});
