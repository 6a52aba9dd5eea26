/*
 * Checks in a real browser which keys and clicks a `Dialog` accepts, where it puts the focus and
 * what a screen reader gets to hear. Time is steered by mocking `performance.now` while a dialog
 * mounts, since it notes its opening time just once, whereas key events carry time stamps of their
 * own. The order of `noteAnswer` and real key presses decides whether a question counts as opened
 * by the server.
 */
import { type ReactElement, useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { noteAnswer } from "../../utils/server/lastAnswer";
import { Dialog, FOCUS_FIRST } from "./Dialog";

const button = () => page.getByRole("button", { name: "Confirm" });

/** However slow the machine is, the dialog has opened so many milliseconds before the next key. */
async function openQuestion(age: number) {
  const onDismiss = vi.fn();
  const onConfirm = vi.fn();
  // With age 0 the dialog believes that it opened 1e9 ms in the future, so the test's keys all
  // come too soon; with 1000 its first second is over before a key arrives.
  const opening = vi.spyOn(performance, "now").mockReturnValue(performance.now() + (age ? -age : 1e9));
  await render(
    <Dialog title="Is it Ann Bell?" onDismiss={onDismiss}>
      <input aria-label="Note" />
      <button type="button" {...FOCUS_FIRST} onClick={onConfirm}>
        Confirm
      </button>
    </Dialog>,
  );
  await expect.element(button()).toHaveFocus();
  // The mock has to last until the dialog has mounted, which is when it reads the clock.
  opening.mockRestore();
  return () => [onConfirm.mock.calls.length, onDismiss.mock.calls.length];
}

test("a question that an answer opens between two keys takes none for a second, and loses no text", async () => {
  // This key comes before the answer, which is what makes the question one that opened by itself.
  await userEvent.keyboard("9");
  noteAnswer();
  const answers = await openQuestion(0);
  await userEvent.keyboard("{Enter}{Escape}");
  // Enter and Escape are swallowed, yet single characters reach a text field even during the first
  // second.
  await userEvent.type(page.getByLabelText("Note"), "typed");
  await expect.element(page.getByLabelText("Note")).toHaveValue("typed");
  expect(answers()).toEqual([0, 0]);
});

test("after that it is answered by keys", async () => {
  noteAnswer();
  const answers = await openQuestion(1000);
  await userEvent.keyboard("{Enter}{Escape}");
  expect(answers()).toEqual([1, 1]);
});

test("a question that a key has opened takes the next one", async () => {
  noteAnswer();
  // Now the key is later than the answer, so Enter counts although the dialog's first second is
  // not over.
  await userEvent.keyboard("{Enter}");
  const answers = await openQuestion(0);
  await userEvent.keyboard("{Enter}");
  expect(answers()).toEqual([1, 0]);
});

test.each([
  ["in its midst", false],
  ["in place of its field", true],
])("the rest of a sentence does not close the notice that has come %s", async (_place, isFieldLeft) => {
  await render(<textarea aria-label="Advice" />);
  await userEvent.type(page.getByLabelText("Advice"), "Use");
  // A notice pays no heed to answers of the server, so only the writing before it can make it
  // refuse keys here.
  if (isFieldLeft) {
    (page.getByLabelText("Advice").element() as HTMLElement).blur();
    await userEvent.keyboard(" ");
  }
  const opening = vi.spyOn(performance, "now").mockReturnValue(5000);
  await render(
    <Dialog title="Nothing is saved any more" isNotice>
      <button type="button" {...FOCUS_FIRST}>
        OK
      </button>
    </Dialog>,
  );
  const ok = page.getByRole("button", { name: "OK" });
  await expect.element(ok).toHaveFocus();
  opening.mockRestore();

  function isRefused(key: string, timeStamp: number): boolean {
    const press = new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true });
    // An event's `timeStamp` can't be assigned, so a property of its own has to cover it.
    Object.defineProperty(press, "timeStamp", { value: timeStamp });
    return !ok.element().dispatchEvent(press);
  }
  // Keys are refused until 5000 + 1000 = 6000 at first. The blank at 5100 does not move that, but
  // the 5 at 5900 does, to 6900: the blank at 6500 is still too early, and Enter at 7000 passes.
  expect([isRefused(" ", 5100), isRefused("5", 5900), isRefused(" ", 6500)]).toEqual([true, true, true]);
  expect(isRefused("Enter", 7000)).toBe(false);
});

test.each([
  ["whoever is in a field before the dialog is ready stays there", "Surname", "Surname"],
  ["the toolkit's own choice gives way to the marked control", "Title", "NHS number"],
])("%s", async (_what, early, focused) => {
  const focusEarly = (): void => (page.getByLabelText(early).element() as HTMLElement).focus();
  // Just once, or each later move of the focus would be pulled back to this field.
  window.addEventListener("focusin", focusEarly, { once: true });
  await render(
    <Dialog title="Add a patient">
      <button type="button" disabled>
        Back
      </button>
      <input aria-label="Title" />
      <input aria-label="NHS number" {...FOCUS_FIRST} />
      <input aria-label="Surname" />
    </Dialog>,
  );
  await expect.element(page.getByLabelText(focused)).toHaveFocus();
});

test("a screen reader tells what a dialog's buttons answer, but reads out no form and no long text", async () => {
  const question = "Shall we call 020 7946 0958?";
  const yes = (
    <button type="button" {...FOCUS_FIRST}>
      Yes
    </button>
  );
  const answers = (
    <div {...FOCUS_FIRST}>
      <button type="button">Now</button>
      <button type="button">Later</button>
    </div>
  );
  const form = (
    <form {...FOCUS_FIRST}>
      <input aria-label="Number" />
    </form>
  );
  const choice = <select aria-label="Number" />;
  // The question has 28 characters, so fifty of them make 1400, more than the 1000 that are read
  // out.
  for (const [text, controls, described] of [
    [question, yes, question],
    [[question, choice], yes, ""],
    [question, answers, question],
    [question, form, ""],
    [question.repeat(50), yes, ""],
  ] as const) {
    const { unmount } = await render(
      <Dialog title="Vornalix" footer={controls}>
        {text}
      </Dialog>,
    );
    const dialog = page.getByRole("dialog");
    // The description is set while the focus moves into the dialog, so the focus is awaited first.
    await expect.element(dialog.getByRole("button").or(dialog.getByRole("textbox")).first()).toHaveFocus();
    await expect.element(dialog).toHaveAccessibleDescription(described);
    await unmount();
  }
});

/**
 * The button fills the whole window, so a click that outlives the dialog is bound to land on it.
 */
function OpenDialog({ onPress }: { onPress: () => void }): ReactElement {
  const [isOpen, setIsOpen] = useState(true);
  return (
    <>
      <button type="button" style={{ position: "fixed", inset: 0 }} onClick={onPress}>
        Grant
      </button>
      {isOpen && (
        <Dialog title="Is it Ann Bell?">
          <button type="button" onClick={() => setIsOpen(false)}>
            Confirm
          </button>
        </Dialog>
      )}
    </>
  );
}

test("a double click that closes a dialog presses nothing under it", async () => {
  const onPress = vi.fn();
  await render(<OpenDialog onPress={onPress} />);
  await button().dblClick();
  await expect.element(button()).not.toBeInTheDocument();
  expect(onPress).not.toHaveBeenCalled();
  // A separate click afterwards must get through: the refusal may not outlast the double click.
  await page.getByRole("button", { name: "Grant" }).click();
  expect(onPress).toHaveBeenCalledOnce();
});
