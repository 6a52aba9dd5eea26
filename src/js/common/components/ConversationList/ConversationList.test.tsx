/*
 * Exercises the conversation list in a browser, against a store whose requests are answered from a
 * table. The tests share one completed case with four answered questions and a summary, and vary
 * it by spreading over it. Most go through `show`, which mounts the lists in a modal next to the
 * dialogs, so that a dialog opened by an action really appears. One renders the list directly, to
 * take over the opening of reports through `onSelect`.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../actions/fixture";
import { connectStore, type StoreProps } from "../../immutable-store";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import type { CommonState } from "../../reducers/CommonState";
import { Dialogs } from "../dialogs/Dialogs";
import { PlainModal } from "../PlainModal";
import { ConversationList } from ".";

const ADVICE: ReferralFormField = { id: 1, name: "Advice", componentType: "LongText", row: 1, col: 1 };
const URGENT: ReferralFormField = {
  id: 2,
  name: "Next step",
  componentType: "Checkbox",
  type: "checkbox",
  description: "See urgently",
  row: 2,
  col: 1,
};
const template: ReferralForm = { id: 1, name: "Report", fields: [ADVICE, URGENT] };
/**
 * The checkbox value is the string "false", not a boolean; the copying test expects it to come out
 * as "[ ] See urgently".
 */
const reportOf = (advice: string) => ({
  template,
  fieldValues: [
    { field: ADVICE, value: advice },
    { field: URGENT, value: "false" },
  ],
});

const SPECIALIST = { id: 7, name: "Samuel Osei" };
/**
 * The four answered questions make the history long enough for its first entry to be out of view
 * when the last is shown, which the scrolling test relies on.
 */
const CASE: CaseRecord = {
  id: 12,
  type: "TEXT",
  status: "COMPLETED",
  practiceId: 3,
  patient: { fullName: "Ann BELL", nhsNumber: "943-476-5919" },
  doctor: { id: 3, name: "Amelia Hart" },
  summary: { ...reportOf("Use the cream."), responder: SPECIALIST, outcome: { name: "Advice given" } },
  request: {
    question: [1, 2, 3, 4].map((number) => ({
      question: `Question ${number}`,
      answer: [{ ...reportOf(`Answer ${number}`), user: SPECIALIST }],
    })),
  },
};

/** The history of each case, each in a list of its own. */
async function show(calls: CaseRecord[], answers: Record<string, unknown> = {}) {
  // `answers` maps a method and path, such as "post /consultation/emailReport", to the response.
  // The returned store also gives access to the `requests` that were made.
  const store = startWith(answers);
  // The list gets only its case and `dispatch`. Dialogs receives the remaining store props, so it
  // is the part that reacts to what the list dispatches.
  const Root = connectStore(
    ({ dispatch, ...props }: StoreProps<CommonState>) => (
      <>
        <PlainModal title="Cases" onHide={() => {}}>
          {calls.map((call) => (
            <section key={call.id} aria-label={`Case ${call.id}`}>
              <ConversationList call={call} dispatch={dispatch} canCopy />
            </section>
          ))}
        </PlainModal>
        <Dialogs dispatch={dispatch} {...props} />
      </>
    ),
    store,
  );
  await render(<Root />);
  return store;
}

/**
 * Exact matching keeps short names such as "Yes" or "Done" from also finding buttons whose longer
 * names contain them.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("the newest reply is in view, and an older one opens its own report", async () => {
  await show([CASE]);
  const items = page.getByRole("region").getByRole("listitem");
  // A ratio of 1 asks for the whole entry to be visible; one that is cut off at the edge fails.
  await expect.element(items.last()).toBeInViewport({ ratio: 1 });
  await expect.element(items.first()).not.toBeInViewport();

  // `nth` counts from zero, so this is the sixth entry. It holds the second answer, and its report
  // must show "Answer 2" instead of the summary.
  await userEvent.click(items.nth(5).getByRole("button", { name: "Open" }));
  await userEvent.click(button("Open report"));
  // The lists are themselves shown in a modal, so the report is looked for in the last dialog.
  const report = page.getByRole("dialog").last();
  await expect.element(report).toHaveTextContent("Answer 2");
  await userEvent.click(button("Close report dialog"));
  await expect.element(button("Close report dialog")).not.toBeInTheDocument();
});

test("whoever shows the report itself is told its page, and the part it was made of is brought into view", async () => {
  // Nothing is connected to this store; the list only needs its `dispatch`. With `onSelect` given,
  // opening a report must call that function and bring up no dialog.
  const { dispatch } = startWith({});
  const onSelect = vi.fn();
  const list = (selectedPage?: number) => (
    <ConversationList call={CASE} dispatch={dispatch} onSelect={onSelect} selectedPage={selectedPage} />
  );
  const { rerender } = await render(list());
  const items = page.getByRole("listitem");
  await userEvent.click(items.last().getByRole("button", { name: "Open" }));
  await userEvent.click(button("Open report"));
  // Comparing all calls proves that there was exactly one, with a single argument: page 0 for the
  // newest entry.
  expect(onSelect.mock.calls).toEqual([[0]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  // Selecting page 8 must bring the second entry fully into view and mark it, while the last entry
  // carries no mark.
  await rerender(list(8));
  await expect.element(items.nth(1)).toBeInViewport({ ratio: 1 });
  await expect.element(items.nth(1)).toHaveAttribute("aria-current");
  await expect.element(items.last()).not.toHaveAttribute("aria-current");
});

test("what is copied is the text of that very reply, with what was not ticked", async () => {
  const writeText = vi.fn(async () => {});
  globalThis.PLATFORM = { clipboard: { writeText } };
  // Runs when the test fails too, so the fake clipboard does not leak into the tests after it.
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
  });
  // Case 13 has no questions and a summary text of its own. With case 12 beside it, a copy taken
  // from the wrong list would show up as "Use the cream."
  await show([CASE, { ...CASE, id: 13, request: {}, summary: { ...CASE.summary, ...reportOf("Stop the cream.") } }]);
  const other = page.getByRole("region", { name: "Case 13" });
  await userEvent.click(other.getByRole("listitem").last().getByRole("button", { name: "Open" }));
  await userEvent.click(button("Copy to clipboard").last());
  // Splitting at line breaks together with the whitespace round them makes blank lines and
  // indentation irrelevant. The single inner array also proves that the clipboard was written
  // once.
  expect(writeText.mock.calls.flat().map((text: string) => text.split(/\s*\n\s*/))).toEqual([
    ["Outcome: Advice given", "Advice", "Stop the cream.", "Next step", "[ ] See urgently"],
  ]);

  await userEvent.tripleClick(other.getByText("Stop the cream."));
  expect(String(getSelection()), "a part of it can be marked").toContain("Stop the cream.");
});

test("only a report that did not arrive can be sent again, to a secure address", async () => {
  const { requests } = await show(
    [
      {
        ...CASE,
        isExternalHospital: true,
        externalHospitalEmails: [
          { email: "clinic@nhs.net", type: "TO", status: "Undelivered" },
          { email: "ward@nhs.net", type: "ADDITIONAL", status: "Pending" },
          { email: "copy@nhs.net", type: "CC" },
          { email: "team@nhs.net", type: "ADDITIONAL", success: true },
        ],
      },
    ],
    {
      "post /consultation/verifySecureEmails": { success: true },
      "post /user/isOrganisationEmail": "",
      "post /consultation/emailReport": "",
    },
  );
  // Of the four addresses the CC one gets no entry, so the last three list items belong to the
  // other three, in the order given.
  const deliveries = page.getByRole("listitem").elements().slice(-3);
  // The text of the main entry also contains its toggle's label and the name of the arrow icon;
  // both are removed before comparing.
  expect(
    deliveries.map(({ textContent }) => textContent?.replace("Open", "").replace("keyboard_arrow_down", "")),
  ).toEqual([
    "Failed to deliver email to clinic@nhs.net. To send this report to another email, click here.",
    "Sending by secure email to ward@nhs.net.",
    "Email delivered to team@nhs.net (Status: Delivered).",
  ]);
  await userEvent.click(button("click here."));
  await userEvent.fill(page.getByRole("textbox"), "desk@nhs.net");
  await userEvent.click(button("Done"));
  await userEvent.click(button("Yes"));
  // The requests follow the clicks asynchronously, hence the waiting. `toMatchObject` lets a
  // request body have further fields but fixes the number and order of the requests: verify the
  // address, look up whether it belongs to an organisation, then send the report.
  await vi.waitFor(() =>
    expect(requests).toMatchObject([
      ["post /consultation/verifySecureEmails", { practiceId: 3, emails: ["desk@nhs.net"] }],
      ["post /user/isOrganisationEmail", { email: "desk@nhs.net" }],
      ["post /consultation/emailReport", { id: 12, emailAddress: "desk@nhs.net" }],
    ]),
  );
});

test("the report of a deleted case is not offered again", async () => {
  // The same failed delivery as above, but on an archived case: the failure is still told, without
  // the link. `as const` keeps the literal types that the record asks for.
  const externalHospitalEmails = [{ email: "clinic@nhs.net", type: "TO" as const, status: "Undelivered" as const }];
  await show([{ ...CASE, isExternalHospital: true, archived: true, externalHospitalEmails }]);
  await expect.element(page.getByText("Failed to deliver email to clinic@nhs.net.")).toBeVisible();
  await expect.element(button("click here.")).not.toBeInTheDocument();
});
