/*
 * Runs a prepared speech answer through the upload action and checks the text it resolves to, the
 * alert shown and that the page is no longer busy. The three rows are a recognised recording, an
 * answer without results and a failed request.
 */
import { expect, test, vi } from "vitest";
import { startWithCase } from "../fixture";
import { LiveCallActions } from ".";

test.each([
  [
    {
      results: [
        { alternatives: [{ transcript: "No" }, { transcript: "Know" }] },
        { alternatives: [{ transcript: "rash." }] },
      ],
    },
    "No rash.",
    "",
  ],
  [{}, "", "Sorry, we couldn't recognise your speech."],
  [undefined, "", "Sorry, there was an error processing your speech. Please try again later."],
])("a recording becomes text: %o", async (answer, transcript, text) => {
  const { dispatch, alert, getState } = startWithCase({ id: 40, type: "TEXT", status: "ASSIGNED" });
  const json = JSON.stringify(answer);
  // `JSON.stringify(undefined)` is undefined, so the third row gets an empty body with status 500;
  // the other two get 200.
  vi.stubGlobal("fetch", async () => new Response(json, { status: json ? 200 : 500 }));
  expect(await dispatch(LiveCallActions.Actions.UploadSpeechRecording("UklGRg=="))).toBe(transcript);
  expect(alert()).toBe(text);
  expect(getState().getIn(["ui", "busy"])).toBeFalsy();
});
