/*
 * Drives a call through stubbed globals: a bare EventTarget serves as the event stream, and fetch
 * records each digit after a delay of its own.
 */
import { afterEach, expect, test, vi } from "vitest";
import { localVoiceDevice } from "./localVoiceDevice";

afterEach(() => {
  vi.unstubAllGlobals();
});

test("the digits of a code arrive in their order, also past one that is lost", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.stubGlobal("EventSource", EventTarget);
  vi.stubGlobal("addEventListener", vi.fn());
  const arrived: (string | null)[] = [];
  // Sent at once, these would arrive as 3, 2, 1; queued, 3 waits until 1 and 2 are settled.
  const delays: Record<string, number> = { 1: 20, 2: 10, 3: 0 };
  vi.stubGlobal("fetch", async (_address: string, { body }: { body: URLSearchParams }) => {
    const digit = body.get("digit") ?? "";
    await new Promise((resolve) => setTimeout(resolve, delays[digit]));
    // The queue catches this rejection, so 3 is still sent.
    if (digit === "2") throw new Error("lost");
    arrived.push(digit);
  });
  const call = localVoiceDevice("local:1", "")({}, { onConnected: vi.fn(), onEnded: vi.fn() });
  for (const digit of "123") call.sendDigit(digit);
  await vi.waitFor(() => expect(arrived).toEqual(["1", "3"]));
});
