/*
 * Runs the store's dialogs together with the busy overlay and an ordinary dialog, as they meet on
 * a page. The tests dispatch an action, answer in the browser as a user would, and then look at
 * what the callback received, where the focus went or what the store holds. Each test begins with
 * a new store and a newly rendered `Frame`, so no question or wait is carried over from the one
 * before.
 */
import { useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UIActions } from "../../actions/UIActions";
import { connectStore, createImmutableStore, type StoreProps } from "../../immutable-store";
import type { ConfirmationOptions } from "../../records/dialogs";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { persist } from "../../utils/store/persistent";
import { html } from "../../utils/texts/markup";
import { BusyOverlay } from "../frame/BusyOverlay";
import { Dialog } from "./Dialog";
import { Dialogs } from "./Dialogs";

const { Busy, CancellableBusy, NotBusy, ShowAlert, ShowConfirmation, ShowPrompt } = UIActions.Actions;

/**
 * Replaced before each test. The tables of `test.each` are built earlier, so they reach the store
 * through functions that read this variable only when called.
 */
let store = createImmutableStore<CommonState>(reducers);

function Frame(props: StoreProps<CommonState>) {
  const [isEditing, setIsEditing] = useState(false);
  return (
    <>
      <button type="button">Under the dialogs</button>
      <button type="button" onClick={() => setIsEditing(true)}>
        Edit
      </button>
      {isEditing && <Dialog title="Editor" onDismiss={() => setIsEditing(false)} />}
      <BusyOverlay {...props} />
      <Dialogs {...props} />
    </>
  );
}

beforeEach(async () => {
  store = createImmutableStore<CommonState>(reducers);
  // The component is bound to one store, so a new store needs a new `Root`.
  const Root = connectStore(Frame, store);
  await render(<Root />);
});

const dialog = () => page.getByRole("dialog");
/**
 * Without `exact` a name would also match as part of a longer one, such as "Cancel" in "Cancel
 * this operation".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("a plain alert opens the application's dialog, with the number to call as a link", async () => {
  window.alert("Call <b>020 7946 0958</b> now");
  // The tags of a plain string appear as text, after the title "Alert"; only markup made with
  // `html` is rendered as such.
  await expect.element(dialog()).toHaveTextContent("AlertCall <b>020 7946 0958</b> now");
  await expect.element(page.getByRole("link")).toHaveAttribute("href", "tel:02079460958");

  await expect.element(button("OK")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("an alert about a patient shows who it is in place of a title, also on a phone", async () => {
  await page.viewport(390, 800);
  const patient = persist<PdsPatient>({
    firstName: "ann",
    surname: "Bell",
    dateOfBirth: "1975-03-05",
    type: "Verified",
  });
  store.dispatch(ShowAlert({ message: "Not found", patient }));
  await expect.element(page.getByText("BELL, Ann")).toBeVisible();
  await expect.element(page.getByText("05 Mar 1975")).toBeVisible();
  // Though out of sight, the title must still name the dialog for a screen reader.
  await expect.element(page.getByRole("dialog", { name: "Alert" })).toBeVisible();
  // The hidden title stays in the document, shrunk to a single pixel, so its width is measured
  // instead of its absence.
  expect(page.getByText("Alert", { exact: true }).element().getBoundingClientRect().width, "room of the title").toBe(1);

  // A missing first name leaves the surname with its comma, and no "null" in the text.
  store.dispatch(ShowAlert({ message: "Not found", patient: patient.set("firstName", null) }));
  await expect.element(dialog()).toHaveTextContent("Name:BELL,Born:05 Mar 1975Not found");
});

test("an alert that takes the place of another one has the focus anew, and is read out", async () => {
  store.dispatch(ShowAlert("Not saved"));
  await expect.element(button("OK")).toHaveFocus();
  // Listening starts after the first alert has its focus, so "OK" gets in here only if the button
  // is focused once more.
  const told: (string | null)[] = [];
  const listen = ({ target }: FocusEvent): number => told.push((target as Element).textContent);
  document.addEventListener("focusin", listen);
  store.dispatch(ShowAlert("Not sent"));
  await expect.element(dialog()).toHaveAccessibleDescription("Not sent");
  await expect.poll(() => told).toContain("OK");
  document.removeEventListener("focusin", listen);
});

test("a question asked by another's callback stays open", async () => {
  const answer = vi.fn();
  // The second question is asked while the first is being answered, so closing the first must not
  // take the second with it.
  store.dispatch(
    ShowConfirmation({
      message: html`Send the case for <b>${"A & B"}</b>?`,
      callback: () => store.dispatch(ShowConfirmation({ boolean: "I agree", defaultChecked: true, callback: answer })),
    }),
  );
  await expect.element(dialog()).toHaveTextContent("Send the case for A & B?");
  await button("Yes").click();

  // The box starts ticked, so this click clears it, and Yes then answers `false`: the state of the
  // box, not the button.
  await page.getByRole("checkbox", { name: "I agree" }).click();
  await button("Yes").click();
  await expect.element(dialog()).not.toBeInTheDocument();
  await expect.poll(() => answer.mock.calls).toEqual([[false]]);
});

test("after the last of several questions the focus is back where it was before the first", async () => {
  await button("Under the dialogs").click();
  // Without a callback the second question is the last one, and nothing opens after it.
  const askAgain = () => store.dispatch(ShowConfirmation({ message: "Really?" }));
  store.dispatch(ShowConfirmation({ message: "Sure?", callback: askAgain }));
  // Waiting for the text as well as the focus makes sure that Enter answers the question meant,
  // since both have a Yes button.
  for (const question of ["Sure?", "Really?"]) {
    await expect.element(dialog()).toHaveTextContent(question);
    await expect.element(button("Yes")).toHaveFocus();
    await userEvent.keyboard("{Enter}");
  }
  await expect.element(button("Under the dialogs")).toHaveFocus();
});

// A question that is left answers `false`, but a statement answers `null`, as `false` would
// already mean that its box was not ticked. The last row starts with a ticked box, which must not
// count as consent.
test.each<[what: string, options: ConfirmationOptions, leave: () => Promise<void>, expected: boolean | null]>([
  ["a question with Escape", { hideCancel: true }, () => userEvent.keyboard("{Escape}"), false],
  ["a statement with Escape", { boolean: "I agree" }, () => userEvent.keyboard("{Escape}"), null],
  ["a statement with Cancel", { boolean: "I agree", defaultChecked: true }, () => button("No").click(), null],
])("leaving %s agrees to nothing", async (_what, options, leave, expected) => {
  const answer = vi.fn();
  store.dispatch(ShowConfirmation({ message: "Sure?", ...options, callback: answer }));
  await expect.element(dialog()).toBeVisible();
  await leave();
  await expect.poll(() => answer.mock.calls).toEqual([[expected]]);
});

test("while the page is busy, no key closes or presses what lies under the cover", async () => {
  await button("Edit").click();
  await expect.element(dialog()).toBeVisible();
  store.dispatch(Busy());
  await expect.element(page.getByRole("status")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  store.dispatch(NotBusy());
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
  // The overlay has to be gone before this check; the same key then closes the dialog, which shows
  // that only the cover had stopped it.
  await expect.element(dialog()).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(dialog()).not.toBeInTheDocument();

  // The focus is back on the button that opened the dialog, so an Enter that got through the cover
  // would open the editor again.
  await expect.element(button("Edit")).toHaveFocus();
  store.dispatch(Busy());
  await expect.element(page.getByRole("status")).toBeVisible();
  await userEvent.keyboard("{Enter}");
  store.dispatch(NotBusy());
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
  await expect.element(dialog()).not.toBeInTheDocument();
});

test.each([
  ["An alert", () => store.dispatch(ShowAlert("Not saved")), "OK"],
  ["A question", () => store.dispatch(ShowConfirmation({ message: "Sure?" })), "Yes"],
  ["A prompt", () => store.dispatch(ShowPrompt({ title: "Name", text: true })), "Done"],
])("%s that comes while something else still loads can be answered", async (_what, ask, answer) => {
  store.dispatch(Busy());
  await expect.element(page.getByRole("status")).toBeVisible();
  ask();
  await button(answer).click();
  await expect.element(dialog()).not.toBeInTheDocument();
  // The answer closes its own dialog only; the wait that began before it goes on.
  await expect.element(page.getByRole("status")).toBeVisible();
});

test("a question in place of another starts without its answer", async () => {
  store.dispatch(ShowConfirmation({ boolean: "Share the files", defaultChecked: false }));
  await page.getByRole("checkbox", { name: "Share the files" }).click();
  // Dispatched while the first question is still open, with its box ticked by hand; that tick must
  // not pass to the new one.
  store.dispatch(ShowConfirmation({ boolean: "Delete the files", defaultChecked: false }));
  await expect.element(page.getByRole("checkbox", { name: "Delete the files" })).not.toBeChecked();
  await button("No").click();

  store.dispatch(ShowPrompt({ title: "First name", text: true }));
  await page.getByRole("textbox", { name: "First name" }).fill("Ann");
  store.dispatch(ShowPrompt({ title: "Surname", text: true }));
  await expect.element(page.getByRole("textbox", { name: "Surname" })).toHaveValue("");
});

test.each([
  {
    what: "a PIN, complete or not at all",
    options: { pin: true },
    // Three digits leave the dialog open. Since the callback's calls are compared as a whole
    // below, the refused attempt must not have reached it either.
    answer: async () => {
      await page.getByRole("textbox").fill("123");
      await button("Done").click();
      await expect.element(dialog()).toBeVisible();
      await page.getByRole("textbox").fill("");
      await userEvent.type(page.getByRole("textbox"), "123456");
      await button("Done").click();
    },
    expected: "123 456",
  },
  {
    what: "the date it was opened with",
    options: { date: true, input: "01/02/2024" },
    // The input is read with the day first, so 01/02/2024 is the first of February, and it is
    // answered as an ISO date.
    answer: () => button("Done").click(),
    expected: "2024-02-01",
  },
  {
    what: "an empty text",
    options: {},
    // Done on an empty field answers an empty string, which keeps it apart from the `null` of
    // Cancel.
    answer: () => button("Done").click(),
    expected: "",
  },
  {
    what: "an option's own value",
    options: { required: true, options: [{ value: false, label: "Get advice only" }, "Make a referral"] },
    // A required prompt offers no Cancel. The option's `false` has to arrive as it is, not be
    // taken for a missing answer.
    answer: async () => {
      await expect.element(button("Cancel")).not.toBeInTheDocument();
      await button("Get advice only").click();
    },
    expected: false,
  },
  {
    what: "a listed option's value as text",
    options: { optionType: "select" as const, options: [{ value: 7, label: "Dr Bell" }] },
    // The list must have the focus before the keys are sent. The number 7 comes back as the string
    // "7", unlike the value of an option button.
    answer: async () => {
      await expect.element(page.getByRole("combobox")).toHaveFocus();
      await userEvent.keyboard("{ArrowDown}{ArrowDown}{Enter}");
    },
    expected: "7",
  },
  {
    what: "nothing when cancelled",
    options: { text: true, input: "typed" },
    answer: () => button("Cancel").click(),
    expected: null,
  },
])("a prompt answers $what", async ({ options, answer, expected }) => {
  const callback = vi.fn();
  store.dispatch(ShowPrompt({ title: "Question", ...options, callback }));
  await expect.element(dialog()).toBeVisible();
  await answer();
  expect(callback.mock.calls).toEqual([[expected]]);
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("the question whether to cancel can be answered above the busy overlay, for its own wait only", async () => {
  const [abortFirst, abortSecond] = [vi.fn(), vi.fn()];
  const ask = () => button("Cancel this operation").click();

  store.dispatch(CancellableBusy(abortFirst));
  await ask();
  // The first wait ends while its question is still open, and a second one begins under it. The
  // Yes that follows belongs to the finished wait, so it may abort neither, and the page stays
  // busy.
  store.dispatch(NotBusy());
  store.dispatch(CancellableBusy(abortSecond));
  await button("Yes").click();
  await expect.element(dialog()).not.toBeInTheDocument();
  expect(store.getState().getIn(["ui", "busy"])).toBe(true);

  await ask();
  await button("Yes").click();
  await expect.poll(() => store.getState().getIn(["ui", "cancelled"])).toBe(true);
  // Only the question asked during the second wait has aborted something, and just once.
  expect([abortFirst.mock.calls.length, abortSecond.mock.calls.length]).toEqual([0, 1]);
});

test("the second half of a double click does not close what the first half opened", async () => {
  // Clicks whatever lies at the window's corner, which is beside the centred dialog.
  const besideIt = () =>
    page.elementLocator(document.elementFromPoint(5, 5) as Element).click({ position: { x: 5, y: 5 } });
  /** However slow or quick the machine is. */
  async function openAt(time: number): Promise<void> {
    const clock = vi.spyOn(performance, "now").mockReturnValue(time);
    store.dispatch(ShowAlert("Saved"));
    await expect.element(dialog()).toBeVisible();
    clock.mockRestore();
  }
  // An opening time this far ahead makes the click's age negative, hence below the 500 ms in which
  // a click beside the dialog is ignored.
  await openAt(Number.MAX_VALUE);
  await besideIt();
  await expect.element(dialog()).toBeVisible();

  // Escape works even now, as the delay holds back clicks only.
  await userEvent.keyboard("{Escape}");
  await expect.element(dialog()).not.toBeInTheDocument();
  // Opened 500 ms ago, the dialog has reached the limit by the time of the click, which therefore
  // closes it.
  await openAt(performance.now() - 500);
  await besideIt();
  await expect.element(dialog()).not.toBeInTheDocument();
});
