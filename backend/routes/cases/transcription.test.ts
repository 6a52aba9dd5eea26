/*
 * Uploads the same bytes twice under different types, so that the declared type alone decides
 * between the sample text and status 400.
 */
import { expect, test } from "vitest";
import { startDemoAt } from "../../testing";

test("a picture is answered with a text that says what it is; anything else is refused", async () => {
  const { browser } = await startDemoAt("/doctor", "referrer");
  const read = (type: string) =>
    browser.upload("/transcription/transcribeImage", { file: new File(["bytes"], "note", { type }) });
  expect((await read("image/jpeg")).json.text).toContain("This is a sample text");
  expect((await read("text/html")).status).toBe(400);
});
