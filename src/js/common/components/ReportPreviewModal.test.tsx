/*
 * Drives the report dialog in a real browser, since focus, key presses, steps in the browser
 * history, text selection and layout are what is tested. The tests render the dialog around one
 * base case and often render it again with other props, to see what survives the change. They
 * share one mocked dispatch.
 */
import type { ComponentProps } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../records/cases/CaseRecord";
import type { ReferralFormField } from "../records/forms/ReferralForm";
import { ReportPreviewModal } from "./ReportPreviewModal";

/**
 * Its single report makes two pages, the report and the request; a visible file in the folder adds
 * a third. The patient's type "Invalidated" is what `useAnomaliesAlert` reacts to.
 */
const CASE: CaseRecord = {
  id: 12,
  type: "TEXT",
  status: "COMPLETED",
  patient: { type: "Invalidated", patientRecord: { id: 1, patient: { id: 1 }, fullName: "Ann Bell" } },
  summary: { responder: { id: 7, name: "Samuel Osei" }, outcome: { id: 1, name: "Advice given" } },
};

const dispatch = vi.fn();
// The mock is shared by all tests, so without this the count of calls would include those of
// earlier ones.
beforeEach(() => {
  dispatch.mockClear();
});

/**
 * Fields replace whole top-level entries of the case, so `summary: undefined` takes the report
 * away. The props come last and can override `dispatch` and `onHide`.
 */
const dialog = (fields: Partial<CaseRecord>, props: Partial<ComponentProps<typeof ReportPreviewModal>> = {}) => (
  <ReportPreviewModal call={{ ...CASE, ...fields }} dispatch={dispatch} onHide={() => {}} {...props} />
);

/**
 * Exact, because a name otherwise matches as part of a longer one.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const history = page.getByRole("heading", { name: "Conversation history" });

const nextStep = (): Promise<unknown> =>
  new Promise((resolve) => window.addEventListener("popstate", resolve, { once: true }));

/** The page returns to where it was. */
async function stepBack(): Promise<void> {
  // The listener has to stand before `back()` is called, or the event could be missed.
  const stepped = nextStep();
  window.history.back();
  await stepped;
  // Waits for a second popstate, that of the return. A test that went on earlier would act in the
  // middle of a navigation; if nothing returns, it waits here until it times out.
  await nextStep();
}

test("a reply outlives a look at the report, which opens at its first page, and stays with its case", async () => {
  const replying = { replyable: true, onReply: vi.fn() };
  const reply = page.getByRole("textbox");
  const toHistory = button("Add further clinical information or images in reply");
  const { rerender } = await render(dialog({}, replying));
  // Leaves the first page on purpose, so that the report's heading further down proves a fresh
  // start and not just an unchanged page.
  await button("Next page").click();
  await expect.element(page.getByRole("heading", { name: "Case request" })).toBeVisible();
  await toHistory.click();
  await expect.element(toHistory).toHaveFocus();
  await reply.fill("It bleeds now");
  await button("Show report").click();
  await expect.element(page.getByRole("heading", { name: "Final outcome report" })).toBeVisible();
  await expect.element(reply).not.toBeInTheDocument();
  await page.viewport(1280, 800);
  await toHistory.click();
  // Typed without a click into the field: in this wide window the caret has to be in the reply
  // already, behind the text kept from before.
  await userEvent.keyboard(" and itches");
  await expect.element(reply).toHaveValue("It bleeds now and itches");
  // Counted before the case changes, because the effect in `useAnomaliesAlert` runs again for
  // another id.
  expect(dispatch, "the anomalies of the record are told once").toHaveBeenCalledOnce();

  await rerender(dialog({ id: 13 }, replying));
  await toHistory.click();
  // The draft of case 12 must not turn up under case 13.
  await expect.element(reply).toHaveValue("");
});

test.each<[what: string, fields: Partial<CaseRecord>]>([
  ["was sent out of the system", { isExternalHospital: true }],
  ["has no report yet", { summary: undefined }],
])("a case that %s has only its history", async (_what, fields) => {
  await render(dialog(fields));
  await expect.element(history).toBeVisible();
  await button("See history").click();
  await expect.element(history).toBeVisible();
  // `elements()` reads the page at once and doesn't retry, so it comes after the awaited heading.
  expect(button("Show report").elements()).toHaveLength(0);
});

test.each<[when: string, fields: Partial<CaseRecord>]>([
  ["once its case was deleted", { archived: true }],
  ["while it stands below an answer that wasn't sent yet", { summaryQueued: true }],
])("a report can't be sent by e-mail %s", async (_when, fields) => {
  const mail = button("E-mail case report to a NHS mailbox.");
  // An open question that already has an answer. With these fields alone the mail button is there,
  // so its loss after the second render is due to the added field.
  const written = { clarified: true, request: { question: [{ answer: [{ user: { id: 7 } }] }] } };
  const { rerender } = await render(dialog(written));
  await expect.element(mail).toBeVisible();
  await rerender(dialog({ ...written, ...fields }));
  await expect.element(mail).not.toBeInTheDocument();
  // Shows that only sending is withdrawn while the rest of the bar stays.
  await expect.element(button("Download case report and attachments as a zip file")).toBeVisible();
});

test("neither a key nor a step back closes the dialog while its reply is being sent, whatever else the page waits for", async () => {
  const onHide = vi.fn();
  const replying = { onHide, replyable: true, onReply: vi.fn() };
  const { rerender } = await render(dialog({}, replying));
  await button("Add further clinical information or images in reply").click();
  await page.getByRole("textbox").fill("It bleeds now");
  // Busy while a reply can be written: this stands for the reply being sent, and neither Escape
  // nor a step back may call `onHide`.
  await rerender(dialog({}, { ...replying, busy: true }));
  await userEvent.keyboard("{ArrowDown}{Escape}");
  await stepBack();
  expect(onHide).not.toHaveBeenCalled();
  // Still busy, but another case and no reply, so the wait is for something else and closing must
  // work again.
  await rerender(dialog({ id: 2 }, { onHide, busy: true }));
  await userEvent.keyboard("{Escape}");
  expect(onHide).toHaveBeenCalledOnce();
  await stepBack();
  // `onHide` is a mock that doesn't remove the dialog, so it is still there for the step back and
  // the count goes from one to two.
  expect(onHide).toHaveBeenCalledTimes(2);
});

test("a step back closes a picture before the report that it belongs to", async () => {
  const onHide = vi.fn();
  await render(
    dialog({ folder: { id: 30, files: [{ id: 1, name: "rash.jpg", contentType: "image/jpeg" }] } }, { onHide }),
  );
  // The attachments come last, after the report and the request.
  await button("Page 3").click();
  await page.getByRole("button", { name: /rash/ }).click();
  const viewer = page.getByText("rash.jpg - ID: 1");
  await expect.element(viewer).toBeVisible();
  await stepBack();
  await expect.element(viewer).not.toBeInTheDocument();
  // The first step back is used up by the picture; only the second may reach the dialog.
  expect(onHide).not.toHaveBeenCalled();
  await stepBack();
  expect(onHide).toHaveBeenCalledOnce();
});

test("one more press of the key that led to a case does not go on to its deletion", async () => {
  await render(dialog({}, { fromDelete: true }));
  await expect.element(button("Delete case")).toBeVisible();
  // The focus belongs on the case's title and not on the delete button, which a repeated Enter
  // would press. Polled, as the focus may move only after rendering.
  await vi.waitFor(() => expect(document.activeElement?.textContent).toBe("Case 12"));
});

test("what a report says can be selected, and copied without the names of its icons", async () => {
  await render(dialog({}));
  await page.getByText("Advice given").tripleClick();
  const selection = getSelection();
  expect(selection?.toString()).toContain("Advice given");
  // The selection object is live, so the same variable now holds the text of the whole article.
  selection?.selectAllChildren(page.getByRole("article").element());
  expect(selection?.toString()).toContain("Ann Bell");
  // Icons drawn from a font are words in the markup, and "chevron" would be copied along if they
  // could be selected.
  expect(selection?.toString()).not.toContain("chevron");
});

test("beside a recording a phone has no room for all buttons, which stay together", async () => {
  await page.viewport(390, 800);
  const recording: Partial<CaseRecord> = { type: "CALL", hasRecording: true, recordingFileNames: ["one", "two"] };
  await render(dialog({ ...recording, id: 10160 }, { replyable: true, onReply: vi.fn() }));
  // Equal top edges mean that two buttons are in the same row.
  const topOf = (name: string) => button(name).element().getBoundingClientRect().top;
  // The recording's controls must be there first, as they are what makes the room scarce.
  await expect.element(button("Next recording")).toBeVisible();
  expect(topOf("Close report dialog")).toBe(topOf("E-mail case report to a NHS mailbox."));
});

test("a patient's answers have a part for files only where there are some", async () => {
  const answers: Partial<CaseRecord> = {
    subType: "PatientQuestionnaire",
    questionnaire: { id: 3, status: "Completed" },
    folder: { id: 30, files: [{ id: 1, name: "rash.jpg", hidden: true }] },
  };
  const files = page.getByRole("heading", { name: "Attached files" });
  const { rerender } = await render(dialog(answers));
  await expect.element(page.getByRole("heading", { name: "Patient responses" })).toBeVisible();
  await expect.element(files).not.toBeInTheDocument();
  await rerender(dialog({ ...answers, folder: { id: 30, files: [{ id: 1, name: "rash.jpg" }] } }));
  await expect.element(files).toBeVisible();
});

test("of the request's own files alone report and history tell which the specialists don't see", async () => {
  // Every source of files gets one that isn't shared, with its own id, so that the titles found
  // tell which sources are marked.
  const withheld = (id: number, name: string) => ({ files: [{ id, name, shared: false }] });
  const advice: ReferralFormField = { id: 1, name: "Advice", componentType: "LongText", row: 1, col: 1 };
  const said = { fieldValues: [{ field: advice, value: "Use the cream." }] };
  const answer = [{ ...said, user: { id: 7 } }];
  await render(
    dialog({
      subType: "PatientQuestionnaire",
      departmentId: 1,
      questionnaire: {
        id: 5,
        status: "Completed",
        questionnaireResponses: [{ fieldValues: [], ...withheld(1, "Patient's") }],
      },
      folder: { id: 30, ...withheld(2, "Asked") },
      summary: { ...CASE.summary, ...said },
      request: { question: [{ question: "And the left one?", answer, ...withheld(3, "Asked later") }] },
      responses: [withheld(4, "Answered"), withheld(5, "Answered later")],
    }),
  );
  const marked = () => {
    const files = page.getByRole("button", { name: "Not shared" }).elements();
    return files.map((file) => file.getAttribute("title"));
  };
  await page
    .getByRole("button", { name: /^Page / })
    .last()
    .click();
  await expect.element(page.getByText("Answered later")).toBeVisible();
  expect(marked()).toEqual(["Asked - ID: 2"]);

  await button("See history").click();
  await expect.element(history).toBeVisible();
  while (button("Open").elements().length > 0) await button("Open").first().click();
  await expect.element(page.getByText("Answered later")).toBeInTheDocument();
  expect(marked()).toEqual(["Patient's - ID: 1", "Asked - ID: 2"]);
});
