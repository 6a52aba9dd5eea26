/*
 * Renders the dialer in each state of a call and checks its texts, its keypad and what reaches the
 * handlers. Both tests also look at the keyboard, since the focus decides whether a key press
 * types a character or ends the call.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { INITIAL_VOIP_STATE, type VoIPState } from "../../../reducers/voip";
import { patch } from "../../../utils/store/persistent";
import { VoIPCallModal } from ".";

const button = (name: string) => page.getByRole("button", { name, exact: true });

/**
 * Without opened the component renders nothing, so it is set for every call.
 */
async function openDialer(call: Partial<VoIPState>) {
  const handlers = { onKeypadPressed: vi.fn(), onHangUp: vi.fn() };
  const voip = patch(INITIAL_VOIP_STATE, { opened: true, ...call });
  return { ...handlers, ...(await render(<VoIPCallModal voip={voip} {...handlers} />)) };
}

// A prompt takes the place of "Connected", and an empty call counts as disconnected.
test.each([
  { call: { calling: true }, says: "Dialing...", hangUp: "Hang Up", keypad: false },
  { call: { calling: true, connected: true }, says: "Connected", hangUp: "Hang Up", keypad: true },
  {
    call: { calling: true, connected: true, prompt: "Calling 0161 496 0000" },
    says: "Calling 0161 496 0000",
    hangUp: "Hang Up",
    keypad: true,
  },
  { call: {}, says: "Disconnected!", hangUp: "Close", keypad: false },
])("the dialer says $says", async ({ call, says, hangUp, keypad }) => {
  const { onHangUp } = await openDialer(call);
  await expect.element(page.getByRole("status")).toHaveTextContent(says);
  expect(button("5").element()).toHaveProperty("disabled", !keypad);
  // Pressed right after opening, Enter must not hit the button that hangs up.
  await userEvent.keyboard("{Enter}");
  expect(onHangUp).not.toHaveBeenCalled();
  await button(hangUp).click();
  expect(onHangUp).toHaveBeenCalledOnce();
});

test("the typed characters are sent, not the keys that they are on", async () => {
  const { onKeypadPressed } = await openDialer({ calling: true, connected: true });
  await expect.element(page.getByRole("group", { name: "Keypad" })).toHaveFocus();
  // End and ArrowRight are no characters and must not be sent; the last one typed leaves the focus
  // on its button.
  await userEvent.keyboard("5*{End}{ArrowRight}#");
  expect(onKeypadPressed.mock.calls).toEqual([["5"], ["*"], ["#"]]);
  await expect.element(button("#")).toHaveFocus();
});
