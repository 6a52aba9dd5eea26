/*
 * Mounts the dialogs for a further call and for a changed form, each by itself and without a
 * store. What the first one does is read from recorded actions, what the second one does from its
 * callbacks. The cases differ in the call's status and in what the former and the new form hold.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../../common/actions/fixture";
import type { FollowupCallStatus } from "../../../common/records/cases/CaseRecord";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

recordActions(LiveCallActions.Actions, "InitiateFollowupCall", "CancelFollowupCall");
/**
 * Both are loaded after the recording is set up, so that they find the recorded actions.
 */
const { FollowUpCallModal } = await import("./FollowUpCallModal");
const { FormChangedModal } = await import("./FormChangedModal");

const CASE: OpenCase = {
  id: 5,
  type: "CALL",
  status: "COMPLETED",
  doctor: { id: 2, name: "Dr Bell" },
  practice: "Hill Surgery",
};

const dialog = page.getByRole("dialog");
const button = (name: string) => page.getByRole("button", { name, exact: true });

// A null text means that no dialog is shown in that state; the last value tells whether the call
// failed and can be tried again. "toDr Bell" has no space because the text of neighbouring
// elements is joined as it is.
test.each<[FollowupCallStatus, string | null, boolean]>([
  ["DIALING", "Your phone should ring shortly", false],
  ["DIALING_CALLER", "while we connect you toDr Bell at Hill Surgery.", false],
  ["TERMINATED", "Dr Bell at Hill Surgery did not answer the call.", true],
  ["CANCELLED", "You did not answer the call.", true],
  ["CONNECTED", null, false],
  ["COMPLETED", null, false],
])("a further call to the referrer: %s", async (followupCallStatus, text, hasFailed) => {
  const call = { ...CASE, followupCallStatus };
  const sent: unknown[] = [];
  await render(<FollowUpCallModal call={call} dispatch={((action: unknown) => sent.push(action)) as Dispatch} />);
  if (!text) {
    expect(dialog.elements()).toEqual([]);
    return;
  }
  await expect.element(dialog).toHaveTextContent(text);
  // Escape must not close the dialog, whether the call is still being set up or has failed.
  await userEvent.keyboard("{Escape}");
  await expect.element(dialog).toBeVisible();
  expect(button("Call Again").elements()).toHaveLength(hasFailed ? 1 : 0);
  if (!hasFailed) return;
  await button("Call Again").click();
  await button("Cancel").click();
  // Both buttons hand on the whole case, in the order pressed.
  expect(sent).toEqual([
    ["InitiateFollowupCall", call],
    ["CancelFollowupCall", call],
  ]);
});

const form = (name: string): ReferralForm => ({ id: 1, name, fields: [{ id: 1, name, componentType: "Text" }] });

test("a changed form is shown beside the former one, and can't be filled in there", async () => {
  const heard: string[] = [];
  // A former form of null has to be shown as empty rather than break the comparison.
  const call = { ...CASE, outputFormTemplate: null, currentOutputForm: form("Advice") };
  await render(
    <FormChangedModal
      call={call}
      isNarrow={false}
      onConfirmChange={() => heard.push("confirmed")}
      onClose={() => heard.push("closed")}
    />,
  );
  await button("View changes").click();
  await expect.element(dialog).toHaveTextContent("The old form is empty.");
  const field = page.getByRole("textbox", { name: "Advice" });
  // Focused by script, as the previewed field has to refuse even that, not just a click.
  (field.element() as HTMLElement).focus();
  await expect.element(field).not.toHaveFocus();
  await button("Okay").click();
  await button("Close").click();
  expect(heard).toEqual(["confirmed", "closed"]);
});

test("answers that have no place on the changed form can be copied before they go", async () => {
  const [advice, followUp, box] = [
    { id: 1, name: "Advice", componentType: "Text" },
    { id: 2, name: "Follow-up", componentType: "Text" },
    { id: 3, name: "Urgent", componentType: "Checkbox" },
  ] as const;
  // Three answers, one to be shown. "Advice" has a place on the new form, the unticked box counts
  // as no answer, and "Follow-up" has a value, a condition that "Advice" meets, and no place.
  const fieldValues = [
    { field: advice, value: "Watch and wait." },
    { field: { ...followUp, dependentFieldId: 1, dependentValue: "Watch and wait." }, value: "Ferritin in May." },
    { field: box, value: "false" },
  ];
  // The new field has id 11 but names field 1 as its origin, which gives the advice its place.
  const currentOutputForm = { id: 2, name: "New", fields: [{ ...advice, id: 11, originalFieldId: 1 }] };
  const outputFormTemplate = { id: 1, name: "Old", fields: [advice, followUp, box] };
  const call = { ...CASE, outputFormTemplate, currentOutputForm, draftSummary: { fieldValues } };
  await render(<FormChangedModal call={call} isNarrow={false} onConfirmChange={() => {}} onClose={() => {}} />);
  await button("View changes").click();
  await expect.element(dialog).toHaveTextContent("The new form has no place for these answers");
  const cells = dialog.getByRole("cell").elements();
  // A single cell holds the field's name and its answer, joined without a space.
  expect(cells.map(({ textContent }) => textContent?.trim())).toEqual(["Follow-upFerritin in May."]);
});
