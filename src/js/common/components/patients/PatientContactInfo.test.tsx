/*
 * Checks that a click on the practice's number starts a call in one of two ways. The stubbed token
 * answer decides which: with a token the voice device places the call, without one a `tel:`
 * address is opened.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../actions/fixture";
import { storeAfter } from "../../reducers/fixture";
import { PatientContactInfo } from "./PatientContactInfo";

test.each([
  ["the device dials", undefined],
  ["the browser calls as soon as it can", "token"],
])("the number of a patient's practice is called: %s", async (_, twilioToken) => {
  startWith({ "post /call/twilioToken": { twilioToken } });
  const placeCall = vi.fn(() => ({ sendDigit: vi.fn(), hangUp: vi.fn() }));
  globalThis.PLATFORM = { voiceDevice: { setUp: vi.fn(async () => {}), placeCall } };
  // The stub keeps the test from really opening a window.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
    open.mockRestore();
  });
  const practice = { name: "Elm Surgery", directDialNumber: "01632960511" };
  await render(<PatientContactInfo practice={practice} dispatch={storeAfter().dispatch} />);
  const call = twilioToken ? placeCall : open;
  // The click is part of what is retried, because the phone may not be ready at the first one.
  await vi.waitFor(async () => {
    await page.getByRole("link").click();
    expect(call).toHaveBeenCalled();
  });
  if (twilioToken) expect(placeCall).toHaveBeenCalledWith({ callPhoneNumber: "01632960511" }, expect.anything());
  else expect(open).toHaveBeenCalledWith("tel:01632960511", "_system");
});
