/*
 * Drives the report screen through several returns to the page, against an endpoint whose answer
 * the test swaps in between. Each return is a visibilitychange event, which makes the screen fetch
 * again. The steps build on one another: first a report, then the same one, a corrected one, a
 * lost connection and at last a refusal.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../common/actions/fixture";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import { PatientActions } from "../actions/PatientActions";
import * as reducers from "../reducers/PatientReducers";
import type { PatientPageState } from "../reducers/PatientState";
import { Report } from "./Report";

const LINK = { id: 1, code: "x", type: "download_report", status: "Completed" } as PatientInteraction;

test("whoever comes back to the page opens the report as it is then, and never one that was taken away", async () => {
  // The type is deliberately not that of a PDF: further down the opened address must still answer
  // with application/pdf.
  let answer: unknown = new Blob(["Use it twice a day."], { type: "application/octet-stream" });
  const addresses = vi.spyOn(URL, "createObjectURL");
  // The handler reads the variable at each request, so assigning a new answer is enough to change
  // the next reply.
  const { requests } = startWith({ "get /consultation/downloadReportPdf": () => answer });
  const store = createImmutableStore<PatientPageState>(reducers);
  store.dispatch(PatientActions.Actions.VerifiedInteraction(LINK));
  const Root = connectStore(Report, store);
  await render(<Root />);
  const link = page.getByRole("link", { name: "Open the report" });
  const open = () => fetch(link.element().getAttribute("href") ?? "");
  const text = async () => (await open()).text();
  // Tests of other screens may lie over this page.
  vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  const comeBack = () => document.dispatchEvent(new Event("visibilitychange"));
  await expect.poll(text).toBe("Use it twice a day.");
  expect((await open()).headers.get("content-type"), "it is shown, though it comes to be saved").toBe(
    "application/pdf",
  );

  // The same bytes in a new Blob: the screen has to compare the content, as the objects differ.
  answer = new Blob(["Use it twice a day."]);
  comeBack();
  await expect.poll(() => requests.length).toBeGreaterThan(1);
  // This text has 19 characters, just like the former one, so a comparison of sizes alone would
  // miss the correction.
  answer = new Blob(["Stop using it today"]);
  comeBack();
  await expect.poll(text).toBe("Stop using it today");
  // Three reports have come by now, but only the first and the corrected one got an address.
  expect(addresses, "the same one can still be saved where it is open").toHaveBeenCalledTimes(2);

  // A promise that stays open holds the fetch in its loading state until the test rejects it.
  let loseReception = (_: Error): void => {};
  answer = new Promise((_, reject) => {
    loseReception = reject;
  });
  comeBack();
  await expect.element(link).toHaveClass("ant-btn-loading");
  loseReception(failure());
  await expect.element(link).not.toHaveClass("ant-btn-loading");
  expect(await text()).toBe("Stop using it today");

  // Unlike the lost connection before, which left the report in place, a 404 takes the link away.
  answer = failure(404);
  comeBack();
  await expect.element(page.getByRole("heading", { name: "This link does not work any more" })).toBeVisible();
  await expect.element(link).not.toBeInTheDocument();
});
