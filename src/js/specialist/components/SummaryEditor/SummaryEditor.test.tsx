/*
 * Runs the report editor in a real browser page, on a real store whose posts are answered by a
 * spy. Each test opens a case through store actions, works the page by role and label as a user
 * would, and then looks at the screen or at what was posted. The page draws the case that is in
 * the store, so a test changes it by dispatching another one; a new case id mounts a new editor,
 * the same id only gives it new props. The spy is reset before each test, localStorage is not.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { connectStore, createImmutableStore, type StoreProps } from "../../../common/immutable-store";
import type { DraftSummary } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import { http } from "../../../common/utils/server/http";
import { plain } from "../../../common/utils/store/persistent";
import { TargetPickers } from "../../containers/TargetPickers";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { REDIRECT_CASE } from "../ReportEditor/outcomes";
import { SummaryEditor } from ".";

/**
 * The template and the saved answers share this field, so an answer finds its place in the form by
 * id 1. The const assertion keeps the component type a literal instead of any string.
 */
const ADVICE = { id: 1, name: "Advice", componentType: "Text", valueField: "textValue" } as const;
/**
 * No outcome here has a form of its own, so the template is shown even before one is chosen. As a
 * text case it doesn't count as a running conversation either, which would disable the send
 * button. Tests spread it and override what they need.
 */
const CASE: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  canReassign: true,
  specialistOutcomes: [{ id: 3, name: "Discharge" }],
  outputFormTemplate: { id: 1, name: "Report", fields: [ADVICE] },
};

/**
 * The editor dispatches its alerts and questions, so the dialogs and pickers must stand beside it
 * on the same store for them to appear.
 */
function Screen({ store, dispatch }: StoreProps<SpecialistState>) {
  const call = plain<OpenCase>(store.get("livecall").get("call"));
  return (
    <>
      {call && <SummaryEditor key={call.id} call={call} store={store} dispatch={dispatch} />}
      <TargetPickers store={store} dispatch={dispatch} />
      <Dialogs store={store} dispatch={dispatch} />
    </>
  );
}

const post = vi.spyOn(http, "post");

beforeEach(() => {
  // Without the reset, a test that expects no post would see those of the test before. Each post
  // then succeeds unless the test gives another answer.
  post.mockReset().mockResolvedValue({ success: true });
  vi.spyOn(console, "error").mockReturnValue();
});

/**
 * Puts case 5 into a new store before the first render, with the advice already written. The draft
 * is spread last, so answers of its own would replace that one. The store is given back because
 * its dispatch is how tests change the case later.
 */
async function open(draft: DraftSummary, folder?: PatientFolderRecord) {
  const store = createImmutableStore<SpecialistState>(reducers);
  const fieldValues = [{ field: ADVICE, value: "See them soon", textValue: "See them soon" }];
  const call = { ...CASE, folder, draftSummary: { fieldValues, ...draft } };
  store.dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  const Root = connectStore(Screen, store);
  await render(<Root />);
  return store;
}

/**
 * Locators look for their element at each use, so they can be made before anything is rendered.
 */
const advice = page.getByRole("textbox", { name: "Advice" });
const alert = page.getByRole("dialog");

test("a redirection is read again with its text, and is not sent before its destination is chosen again", async () => {
  await open({ outcome: REDIRECT_CASE });
  await expect.element(page.getByRole("combobox", { name: "Outcome" })).toHaveValue("reassign");
  await expect.element(advice).toHaveValue("See them soon");
  await page.getByRole("button", { name: "Send response" }).click();
  await expect.element(alert).toHaveTextContent("requires a redirection destination");
  // The alert was awaited first, so the submit handler has already decided by now; checked
  // straight after the click, this could pass too early.
  expect(post).not.toHaveBeenCalled();
});

// A plain redirection has no name of its own in the text, while a named outcome stands in front of
// its destination.
test.each([
  ["a redirection", REDIRECT_CASE, "Outcome: Case redirected to Amina Khan in Cardiology - Palpitations (Adults)"],
  [
    "an outcome that passes the case on",
    { id: 4, name: "Heart first", redirectService: { department: { id: 2, name: "Cardiology" } } },
    "Outcome: Heart first. Case redirected to Amina Khan in Cardiology - Palpitations (Adults)",
  ],
])("the preview of %s says where to, and who has written it", async (_what, outcome, text) => {
  const pathways = [{ id: 21, name: "Palpitations", triageHubs: [{ id: 211, name: "Adults" }] }];
  // The ids 2, 21 and 211 point into the nested lists of the department, from which the preview
  // gets the names of the pathway and the hub.
  const reassignment: Reassignment = {
    departmentId: 2,
    pathwayId: 21,
    triageHubId: 211,
    department: { id: 2, name: "Cardiology", pathways },
    specialist: { id: 9, name: "Amina Khan" },
  };
  const { dispatch } = await open({ outcome });
  // The user arrives after the case is open. The writer is worked out at each render, so the
  // preview names them all the same.
  dispatch({
    type: "UserFetched",
    args: { user: { id: 7, username: "samuel@nhs.test", fullname: "Samuel Osei" } },
    set: "User",
  });
  dispatch({ type: "ReassignmentChanged", args: reassignment, set: "SpecialistLiveCall" });
  // Goes straight to the preview, without the long press on the send button and the checks that
  // come with submitting.
  dispatch({ type: "PreviewDraft", set: "SpecialistLiveCall" });
  await expect.element(page.getByText(text)).toBeVisible();
  await expect.element(page.getByText("Name: Samuel Osei")).toBeVisible();
});

test("the preview tells of a doubtful patient record", async () => {
  const { dispatch } = await open({});
  // It has the id 5 of the case already open, so the mounted editor stays and only its case
  // changes.
  const call: OpenCase = { ...CASE, patient: { type: "Invalidated" } };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  dispatch({ type: "PreviewDraft", set: "SpecialistLiveCall" });
  await expect.element(alert).toHaveTextContent("There are data anomalies on the record");
});

test.each([true, false])("a report says that its patient gets a text message about it: %s", async (isTexted) => {
  const { dispatch } = await open({});
  const call: OpenCase = { ...CASE, sendReportToPatientViaSms: isTexted };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  // This note is there in both rows. Waiting for it makes sure that the report is drawn, since the
  // count below doesn't wait and would find 0 on an empty page.
  await expect.element(page.getByText("may be visible to patients")).toBeVisible();
  expect(page.getByText("The patient can read this report, too").elements()).toHaveLength(isTexted ? 1 : 0);
});

test.each([true, false])("the preview shows a date only if its outcome asks for one: %s", async (promptForDate) => {
  const outcome = { id: 3, name: "Discharge", promptForDate };
  // The draft holds a date in both rows. Where the outcome doesn't ask for one, the editor leaves
  // it out of the previewed report, so the text is found once or not at all.
  const { dispatch } = await open({ outcome, outcomeDate: "03/04/2030 10:00 am" });
  dispatch({ type: "PreviewDraft", set: "SpecialistLiveCall" });
  await expect.element(page.getByText("Outcome: Discharge")).toBeVisible();
  expect(page.getByText("Date: 03/04/2030 10:00 am").elements()).toHaveLength(promptForDate ? 1 : 0);
});

test("an outcome that leads to another service by now asks for the place there, and takes no text away", async () => {
  const department = { id: 2, name: "Cardiology", pathways: [{ id: 21, name: "Palpitations" }] };
  // The outcome brings its department but the draft has no reassignment, so the pathway is still
  // open. Taking the same outcome again changes neither its id nor the form, which is why the
  // advice survives.
  await open({ outcome: { id: 4, name: "Heart first", redirectService: { department } } });
  await page.getByRole("button", { name: "(select a destination)" }).click();
  await page.getByRole("combobox", { name: /^Please select a pathway/ }).selectOptions("Palpitations");
  await page.getByRole("button", { name: "Confirm" }).click();
  await expect.element(page.getByText("Redirect this case to Cardiology - Palpitations.")).toBeVisible();
  await expect.element(advice).toHaveValue("See them soon");
});

test("another outcome asks before it clears what was chosen, not for an option that stood there or a tick taken back", async () => {
  // The options are the lines of the description, and the first of them is checked from the start.
  const urgency = { id: 2, name: "Urgency", componentType: "Radios", description: "Routine\nUrgent" } as const;
  const leaflet = { id: 3, name: "Leaflet", componentType: "Checkbox", description: "Given" } as const;
  // Each outcome has a form with its own id, so going from 3 to 4 is a change of form and would
  // clear answers.
  const specialistOutcomes = [3, 4, 5].map((id) => ({
    id,
    name: `Outcome ${id}`,
    form: { id, name: "Form", fields: [urgency, leaflet] },
  }));
  const { dispatch } = await open({});
  const draftSummary = { outcome: specialistOutcomes[0] };
  const call: OpenCase = { ...CASE, id: 6, type: "CALL", status: "COMPLETED", specialistOutcomes, draftSummary };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  const outcome = page.getByRole("combobox", { name: "Outcome" });
  // Nobody clicked this option. It must not count as an answer when the outcome changes.
  await expect.element(page.getByRole("radio", { name: "Routine" })).toBeChecked();
  const given = page.getByRole("checkbox", { name: "Given" });
  // Ticked and taken back, the box is as good as untouched, so the next choice must go through
  // without a question.
  await given.click();
  await given.click();
  await outcome.selectOptions("Outcome 4");
  await expect.element(outcome).toHaveValue("4");

  // Now there is an answer that somebody gave. The choice of outcome 5 waits for the question, and
  // as the store hasn't heard of it, the list still shows 4.
  await page.getByRole("radio", { name: "Urgent" }).click();
  await outcome.selectOptions("Outcome 5");
  await expect.element(alert).toHaveTextContent("All fields will be cleared");
  await expect.element(outcome).toHaveValue("4");
  // The draft is saved behind it, and must not come in between the next one's requests.
  await expect.poll(() => JSON.stringify(post.mock.calls)).toContain("Urgent");
});

test("text that is hidden while no outcome is chosen is not cleared by the next one without a question", async () => {
  const { dispatch } = await open({});
  // This outcome has a form of its own, so without a chosen outcome no form is shown at all,
  // although the draft below keeps its text.
  const treatment = { id: 4, name: "Treatment", form: { id: 2, name: "Form", fields: [] } };
  const draftSummary = { fieldValues: [{ field: ADVICE, value: "See them soon" }] };
  const call: OpenCase = { ...CASE, id: 6, specialistOutcomes: [treatment], draftSummary };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  await expect.element(advice).not.toBeInTheDocument();
  // The question rests on the answers in the draft and not on the fields on the screen, so the
  // hidden text counts.
  await page.getByRole("combobox", { name: "Outcome" }).selectOptions("Treatment");
  await expect.element(alert).toHaveTextContent("All fields will be cleared");
});

test("a redirection on the same form keeps what was written, and doesn't ask", async () => {
  const rules = [{ target: "Inbox", targetDepartment: { id: 32, name: "Podiatry" } }];
  // Answers one request for the rules, from which the dialog offers Podiatry as a destination.
  vi.spyOn(http, "get").mockResolvedValueOnce({ rules });
  await open({ outcome: { id: 3, name: "Discharge" } });
  await page.getByRole("combobox", { name: "Outcome" }).selectOptions("Redirect case");
  // Looked for inside the dialog, because the outcome behind it is a combobox too.
  await alert.getByRole("combobox").selectOptions("Podiatry");
  await alert.getByRole("button", { name: "Redirect" }).click();
  await expect.element(page.getByText("Redirect this case to Podiatry.")).toBeVisible();
  await expect.element(advice).toHaveValue("See them soon");
});

test("a report whose outcome the service has deleted keeps its text, and is not sent without another one", async () => {
  await open({ outcome: { id: 4, name: "Deleted" } });
  const outcome = page.getByRole("combobox", { name: "Outcome" });
  await expect.element(advice).toHaveValue("See them soon");
  // Outcome 4 is not among those of the case, so no option matches and the list falls back to its
  // empty entry.
  await expect.element(outcome).toHaveValue("");
  await page.getByRole("button", { name: "Send response" }).click();
  // The draft still names an outcome, so the editor's own refusal wouldn't ask for a valid one. It
  // is the validation of the empty list that stops the report and moves the focus there.
  await expect.element(outcome).toHaveFocus();
  expect(post).not.toHaveBeenCalled();
});

test("a report is not sent before all of the patient's files were opened", async () => {
  const folder = { id: 20, files: [{ id: 1, name: "rash.jpg" }], unreadFileIds: [1] };
  const { dispatch } = await open({ outcome: { id: 3, name: "Discharge" } }, folder);
  await page.getByRole("button", { name: "Send response" }).click();
  await expect.element(alert).toHaveTextContent("you must first open all the files");
  expect(post).not.toHaveBeenCalled();

  await alert.getByRole("button", { name: "OK" }).click();
  // Stands for opening the file: the same folder comes back with nothing unread.
  dispatch({ type: "SelectedFile", args: { ...folder, unreadFileIds: [] }, set: "SpecialistLiveCall" });
  await page.getByRole("button", { name: "Send response" }).click();
  // Looks for the address among all posts, so that others, such as a saved draft, make no
  // difference.
  await expect.poll(() => post.mock.calls.map(([address]) => address)).toContain("/consultation/summary");
});

test("nothing can be typed into a report on its way; refused, it has the focus again", async () => {
  // Holds the answer to the post open, so that the test can act while the report is on its way.
  const { answer, give } = laterAnswer<Promise<never>>();
  post.mockReturnValue(answer);
  await open({ outcome: { id: 3, name: "Discharge" } });
  await advice.click();
  const field = advice.element() as HTMLInputElement;
  // Submits without a click on the button, which would take the focus out of the field.
  field.form?.requestSubmit();
  await expect.poll(() => post.mock.calls.length).toBe(1);
  // Goes to whatever has the focus. The fields are inert once the request runs, so the text must
  // stay as it was.
  await userEvent.keyboard("!");
  expect(field.value).toBe("See them soon");

  give(Promise.reject(failure(400)));
  await alert.getByRole("button", { name: "OK" }).click();
  await expect.element(advice).toHaveFocus();
});

test("Enter in an answer, a number or a box leaves a report unsent", async () => {
  const { dispatch } = await open({ outcome: { id: 3, name: "Discharge" } });
  const weeks = { id: 2, name: "Weeks", componentType: "Number" } as const;
  const leaflet = { id: 3, name: "Leaflet", componentType: "Checkbox", description: "Given" } as const;
  const call = { ...CASE, id: 6, outputFormTemplate: { id: 2, name: "Report", fields: [ADVICE, weeks, leaflet] } };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  const onSubmit = vi.fn((event: Event) => event.preventDefault());
  // Listening on the window in the capture phase notices a submit before any handler further down
  // could stop it.
  window.addEventListener("submit", onSubmit, true);
  for (const field of [advice, page.getByLabelText("Weeks"), page.getByRole("checkbox", { name: "Given" })]) {
    await field.click();
    await userEvent.keyboard("{Enter}");
  }
  // The window outlives the test, so the listener would otherwise stay for the next ones.
  window.removeEventListener("submit", onSubmit, true);
  expect(onSubmit).not.toHaveBeenCalled();
});

test.each([true, false])("an empty required field keeps back a report unless its outcome lets it: %s", async (lets) => {
  const outcome = { id: 3, name: "Discharge", fieldOptional: lets };
  const { dispatch } = await open({ outcome });
  // The new template id changes the key of the form from "1 0" to "2 0", so the fields are mounted
  // afresh and the text of the first draft is gone.
  const outputFormTemplate = { id: 2, name: "Report", fields: [{ ...ADVICE, required: true }] };
  const call = { ...CASE, outputFormTemplate, draftSummary: { outcome, fieldValues: [] } };
  dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  await expect.element(advice).toHaveValue("");
  await page.getByRole("button", { name: "Send response" }).click();
  if (lets) await expect.poll(() => post.mock.calls.map(([address]) => address)).toContain("/consultation/summary");
  else await expect.element(advice).toHaveFocus();
  // Either wait above has settled what happens to the report, so this holds for both rows. Only
  // the address of the report counts, not that of other posts.
  expect(post.mock.calls.some(([address]) => address === "/consultation/summary")).toBe(lets);
});

test("copies of a report go to those who were chosen for this patient, and to an address that was only typed", async () => {
  // True in this list is not a tick for the next case: only the own address is taken over in that
  // way.
  localStorage.setItem("samuel.frequentlyUsedEmails", JSON.stringify({ "lab@nhs.net": true }));
  const { dispatch } = await open({});
  const user = { id: 7, username: "samuel", email: "samuel@nhs.net" };
  // The case was there before the page knew whose it is.
  dispatch({ type: "UserFetched", args: { user }, set: "User" });
  // Another id mounts another editor with its panel closed, so the ticks seen there come from
  // localStorage and not from the state of the last one.
  const turnTo = (id: number) => {
    const call = { ...CASE, id, draftSummary: { outcome: { id: 3, name: "Discharge" }, fieldValues: [] } };
    dispatch({ type: "OpenedCompletedCall", args: { call }, set: "SpecialistLiveCall" });
  };
  const panel = page.getByRole("button", { name: /^Copy report to/ });
  const address = page.getByRole("textbox", { name: "E-mail address" });
  // Matches a ticked box only, so finding it visible proves the tick.
  const ticked = (name: string) => page.getByRole("checkbox", { name, checked: true });

  await panel.click();
  await expect.element(page.getByRole("checkbox", { name: "lab@nhs.net" })).not.toBeChecked();

  turnTo(6);
  await panel.click();
  await page.getByRole("checkbox", { name: "samuel@nhs.net" }).click();
  await address.fill("ward@nhs.net");
  // Adding an address ticks it as well. Case 6 now has two copies on record, the own address and
  // the ward.
  await page.getByRole("button", { name: "Add e-mail address" }).click();
  await expect.element(ticked("ward@nhs.net")).toBeVisible();

  turnTo(7);
  // Nothing is on record for case 7. The own address was left ticked and comes along, the ward is
  // listed without a tick.
  await expect.element(panel).toHaveTextContent("(1)");
  await panel.click();
  await expect.element(ticked("samuel@nhs.net")).toBeVisible();
  await expect.element(page.getByRole("checkbox", { name: "ward@nhs.net" })).not.toBeChecked();

  turnTo(6);
  // Back on case 6, its own record of two counts again.
  await expect.element(panel).toHaveTextContent("(2)");
  await panel.click();
  await address.fill("clinic@nhs");
  // Folds the panel over the unfinished address, which must still hold the report back and be
  // shown with the focus.
  await panel.click();
  await page.getByRole("button", { name: "Send response" }).click();
  await expect.element(address).toHaveFocus();
  expect((address.element() as HTMLInputElement).validationMessage).toBe("Please enter a valid e-mail address.");
  expect(post).not.toHaveBeenCalled();

  await address.fill("clinic@nhs.net");
  await page.getByRole("button", { name: "Send response" }).click();
  // The last address was typed but never added; submitting takes it in. The order is that of the
  // list, in which the lab stands first but has no tick.
  const sent = { id: 6, emailAddresses: ["samuel@nhs.net", "ward@nhs.net", "clinic@nhs.net"] };
  await expect.poll(() => post.mock.calls.map(([, fields]) => fields)).toContainEqual(expect.objectContaining(sent));
});
