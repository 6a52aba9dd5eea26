/*
 * Opens the wizard on its video step with one file where the service wants two, and checks that
 * the call can't be started until the second arrives. Requests are recorded by the fixture, so the
 * test reads what would have been sent.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { file, openWizard } from "../newVersion/component/CreateCaseWizard/fixture";

test("a video call can be started once everything that the service asks for is there", async () => {
  const { requests, tell } = await openWizard({
    newCall: {
      step: 10,
      folder: { id: 30, files: [file(1)] },
      pendingCall: { id: 70, type: "VIDEO", status: "CREATED" },
    },
    service: { minimumAttachments: 2 },
    answers: { "post /consultation/startVideocall": {}, "post /consultation/current": {}, "get /user/stats": {} },
  });
  // Picks the fields of the start requests alone, since other requests may be recorded too.
  const started = () => requests.filter(([name]) => name.endsWith("startVideocall")).map(([, fields]) => fields);
  const start = page.getByRole("button", { name: "Video Call", exact: true });
  await expect.element(page.getByText("Please upload at least 2 attachments")).toBeVisible();
  await start.click();
  expect(started()).toEqual([]);

  // The id matches the folder's 30.
  tell({ type: "SetUploadedFiles", args: { id: 30, files: [file(1), file(2)] } });
  await expect.element(page.getByText("Click here to start video call with a specialist")).toBeVisible();
  await start.click();
  expect(started()).toEqual([{ id: 70 }]);
});
