/*
 * Drives the form designer in a real browser, with the real reducers behind it and prepared
 * answers in place of the server. Most tests open it through `openForms`, act by role or label as
 * a user would, and then check the page, the form held in the store or the list of requests. The
 * practice test builds its own store and page instead, since `openForms` only knows services.
 * Checks on what arrives after an answer are awaited or polled, while those on local edits read
 * the store directly.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { ADDRESS } from "../../actions/fixture";
import * as reducers from "../../reducers/reducers";
import type { ServicePageState } from "../../store";
import { ReferralFormsManager } from ".";
import { LESION, openForms, RASH } from "./fixture";

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

test("the tracks of a layout are edited by keyboard, and fields follow their rows", async () => {
  const { form } = await openForms();
  const size = page.getByRole("spinbutton", { name: "Size of row 1" });
  await size.click();
  // End puts the caret behind the number, Backspace removes the 1 and 3 takes its place. Only the
  // first track changes, from "1fr 2fr 3fr" to "3fr 2fr 3fr".
  await userEvent.keyboard("{End}{Backspace}3");
  expect(form()?.gridTemplateRows).toBe("3fr 2fr 3fr");

  page.getByRole("button", { name: "Delete row 2" }).element().focus();
  await userEvent.keyboard("{Enter}");
  // The field of the deleted row stays in the list with its row set to null, and the one below
  // moves up from row 3 to row 2. Deleting a track must therefore not delete questions.
  expect(form()).toMatchObject({ gridTemplateRows: "3fr 3fr", fields: [{ row: 1 }, { row: null }, { row: 2 }] });
  await press("Insert a row after row 1");
  // A new track starts as 0fr. The field in row 2 moves on to row 3, while the one without a row
  // keeps its null.
  expect(form()).toMatchObject({ gridTemplateRows: "3fr 0fr 3fr", fields: [{ row: 1 }, { row: null }, { row: 3 }] });

  // Deleting from the end keeps the number of the other row valid. The form is then down to one
  // row, which can't be deleted.
  await press("Delete row 3");
  await press("Delete row 2");
  await expect.element(page.getByRole("button", { name: "Delete row 1" })).toBeDisabled();
  // Whoever pressed it goes on from here.
  await expect.element(page.getByRole("button", { name: "Add More" }).last()).toHaveFocus();
});

test("unsaved edits give way to another form only when their writer agrees", async () => {
  const { form } = await openForms({ inputForm: RASH });
  await page.getByLabelText("Name", { exact: true }).fill("Lesion of the skin");

  await page.getByLabelText("Selected Form").selectOptions("Rash");
  // Each way to another form asks in its own words: the selector with "No", the link in the list
  // of forms in use with "Stay" or "Leave". A refusal must keep the edited name and also put the
  // selector back on form 7.
  await press("No");
  expect(form()?.name).toBe("Lesion of the skin");
  await expect.element(page.getByLabelText("Selected Form")).toHaveValue("7");

  await press("Rash");
  await press("Stay");
  expect(form()?.name).toBe("Lesion of the skin");
  await press("Rash");
  await press("Leave");
  // The other form takes its place only some time after the answer, hence the poll. Equality with
  // the whole of `RASH` also shows that no edit was carried over to it.
  await expect.poll(form).toEqual(RASH);
});

test("after a save there is nothing more to save, and the keyboard goes on from the last field", async () => {
  await openForms({}, { [`postJson ${ADDRESS}/forms/7`]: { success: true } });
  const name = page.getByLabelText("Name", { exact: true });
  await name.fill("Lesion of the skin");
  await press("Save");
  await page.getByRole("dialog").getByRole("button", { name: "Save" }).click();
  // The save is answered with success alone, and the department still holds the form as "Lesion".
  // The return of that name shows that the server's record has replaced what was typed.
  await expect.element(name).toHaveValue("Lesion");
  await expect.element(name).toHaveFocus();
});

test("the last search's services are offered to copy to, and one that was refused can be tried again", async () => {
  // Holds back the answer to the search for "u" until the one for "ur" is on the page, so that the
  // two arrive in the wrong order.
  const first = laterAnswer<unknown>();
  // The first copy is refused with a 500 and later ones succeed, which lets the same service be
  // chosen twice with different results.
  const copied = vi.fn((): unknown => ({ success: true })).mockReturnValueOnce(failure(500));
  const service = (name: string) => ({ id: name, name, hospitalName: "Northmoor", canConfigureReferralForms: true });
  const { requests } = await openForms(
    {},
    {
      "get /user/organisations": ({ keywords }: { keywords: string }) =>
        keywords === "u" ? first.answer : { managingServices: [service("Urology"), { id: 3, name: "Unlicensed" }] },
      [`postJson ${ADDRESS}/forms/7/copy`]: copied,
    },
  );
  await page.getByLabelText("Make a copy of this form in").click();
  await userEvent.keyboard("ur");
  await expect.element(page.getByTitle("Urology Northmoor")).toBeVisible();
  // The late answer to "u" offers Uganda. If it replaced the newer results, Urology could not be
  // clicked in the next step.
  first.give({ managingServices: [service("Uganda")] });
  await page.getByTitle("Urology Northmoor").click();
  await press("OK");
  await page.getByLabelText("Make a copy of this form in").click();
  await page.getByTitle("Urology Northmoor").last().click();
  await expect.element(page.getByText("Form copied!")).toBeVisible();
  // `service` uses the name as the id too, so the id sent here reads "Urology".
  expect(requests).toContainEqual([`postJson ${ADDRESS}/forms/7/copy`, { toDepartmentId: "Urology" }]);
  // This entry came in the same answer as Urology but lacks `canConfigureReferralForms`. Its
  // absence is thus due to that flag and not to an answer still on its way.
  expect(page.getByText("Unlicensed").query()).toBeNull();
});

test("on a phone a field that is selected brings its settings into sight", async () => {
  // `selectField` scrolls only if the settings begin below the window's lower edge, so the window
  // has to be narrow and short for this test to mean anything.
  await page.viewport(390, 600);
  await openForms();
  await press("Select the field Question 1");
  await expect.element(page.getByLabelText("Type", { exact: true })).toBeInViewport();
});

// Both rows point at form 7, the one that `openForms` opens, from a place nested in the record: a
// hub inside a pathway, and an outcome. The outcome holds only the id and name of the form, so the
// use has to be recognised without the rest of it.
test.each<[user: string, fields: Partial<ServiceRecord>]>([
  ["a triage hub", { pathways: [{ id: 1, name: "Moles", triageHubs: [{ id: 2, name: "North", chatForm: LESION }] }] }],
  ["an outcome", { specialistOutcomes: [{ id: 5, name: "Discharge", form: { id: 7, name: "Lesion" } }] }],
])("a form that only %s uses can't be deleted", async (_user, fields) => {
  await openForms(fields);
  await expect.element(page.getByRole("button", { name: "Delete", exact: true })).toBeDisabled();
});

test("a practice designs the questionnaires for its patients", async () => {
  const { requests } = startWith({ "postJson /api/admin/practices/5/forms": { id: 9, name: "Asthma" } });
  const practice: PracticeRecord = {
    id: 5,
    name: "Abbey Lane",
    canConfigureReferralForms: true,
    forms: [RASH],
    questionnaireForms: [RASH],
  };
  const { PracticeActions } = await import("../../../practice/actions/PracticeActions");
  // A spy calls the real action by default, so the practice is still fetched while the calls are
  // counted. The actions object is shared, which is why the spy is taken off once the test ends.
  const fetchPractice = vi.spyOn(PracticeActions.Actions, "FetchPractice");
  onTestFinished(() => fetchPractice.mockRestore());
  const store = createImmutableStore<ServicePageState>(reducers);
  store.dispatch({ type: "FetchedPractice", args: practice });
  const Page = connectStore<ServicePageState>(({ store: state, dispatch }) => {
    // Only the forms, the open form and the user follow the store. The practice is the constant
    // above, so fetching it again changes nothing in what is passed as `entity`.
    const designer = state.get("referralForms");
    return (
      <Theme>
        <ReferralFormsManager
          entityType="practice"
          entity={persist<PracticeRecord>(practice)}
          forms={designer.get("forms")}
          form={designer.get("form")}
          formLayout="mobile"
          selectedFormFieldIndex={null}
          user={state.get("user")}
          busy={false}
          dispatch={dispatch}
        />
        <Dialogs store={state} dispatch={dispatch} />
      </Theme>
    );
  }, store);
  await render(<Page />);
  await expect.element(page.getByRole("heading", { name: "Practice forms" })).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "Form Layout (Mobile)" })).toBeVisible();
  await press("New form");
  await page.getByRole("dialog").getByRole("textbox").fill("Asthma");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByLabelText("Name", { exact: true })).toHaveValue("Asthma");
  // The request must name the kind of owner besides the form's name.
  expect(requests.at(-1)?.[1]).toEqual({ name: "Asthma", entityType: "practice" });
  await expect.poll(() => fetchPractice.mock.calls.length).toBe(1);
});
