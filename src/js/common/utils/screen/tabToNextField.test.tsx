/*
 * Presses keys in a form of toolkit and browser fields, and checks where the focus lands and which
 * controls are pressed. The listeners are added to the window once, and each test then starts with
 * a new form whose microphone button is already visible. Some tests draw further controls, which
 * record their presses in an array. The keys go through userEvent, since those that a script
 * dispatches are not trusted and would be ignored.
 */
import { type ReactElement, useState } from "react";
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { FormField } from "../../components/controls/FormField";
import { SelectField } from "../../components/controls/SelectField";
import { PersonSelect } from "../../components/people/PersonSelect";
import type { UserEntry } from "../../records/people/UserEntry";
import { tabToNextField } from "./tabToNextField";

const ANN = { id: 1, fullname: "Ann Bell" } as UserEntry;
const OPTIONS = ["Arm", "Leg"].map((name) => ({ value: name, label: name }));

const field = (name: string) => page.getByLabelText(name, { exact: true });
const focus = (name: string): void => (field(name).element() as HTMLElement).focus();
const microphone = page.getByRole("button", { name: "Transcribe text from speech" });

beforeAll(tabToNextField);
beforeEach(async () => {
  const open = async () => ({ start() {}, stop() {}, close() {} });
  // The stub claims a microphone, so that History has its button and dictation can begin without a
  // real device.
  globalThis.PLATFORM = { microphone: { isSupported: () => true, open } };
  await render(<Form />);
  await expect.element(microphone).toBeVisible();
});
afterEach(() => {
  globalThis.PLATFORM = undefined;
});

function Form(): ReactElement {
  const [site, setSite] = useState("");
  const [nurse, setNurse] = useState<UserEntry | null>(null);
  return (
    <>
      <FormField.LongText name="History" componentType="LongText" dispatch={vi.fn()} />
      <FormField.Select name="Side" description={"Left\nRight"} value="Left" />
      <SelectField label="Site" options={OPTIONS} value={site} onChange={setSite} />
      <output aria-label="Chosen site">{site}</output>
      <SelectField label="Go to" options={OPTIONS} value="" onChange={() => focus("History")} />
      <PersonSelect aria-label="Nurse" people={[ANN]} selected={nurse} search={{}} onSelect={setNurse} />
      <FormField.Text name="Allergies" />
    </>
  );
}

// Tab skips the button in between by giving it a tabindex of -1. The next Tab key first takes that
// away, so Shift+Tab can stop there. In Site two arrows without Enter suffice: Tab takes the
// marked entry, and the field then has its Clear.
test.each([
  { from: "History", typed: "Itches", to: "Side", between: "Extract text from image" },
  { from: "Side", typed: "right{Enter}", to: "Site", between: "Clear" },
  { from: "Site", typed: "leg", to: "Go to", between: "Clear" },
  { from: "Site", typed: "{ArrowDown}{ArrowDown}", to: "Go to", between: "Clear" },
  { from: "Side", typed: "up", to: "Site", between: "Clear" },
  { from: "Nurse", typed: "{ArrowDown}{Enter}", to: "Allergies", between: "Clear" },
])("Tab leads from $from to $to, and Shift+Tab back to the button in between", async ({ from, typed, to, between }) => {
  focus(from);
  await userEvent.keyboard(`${typed}{Tab}`);
  await expect.element(field(to)).toHaveFocus();
  await userEvent.keyboard("{Shift>}{Tab}{/Shift}");
  expect(document.activeElement).toHaveAccessibleName(between);
});

// Escape resets hasMarked, and a blank is trimmed to no search at all, so Tab sends the list no
// copy of the key.
test("a list that was only looked at is left as it was", async () => {
  focus("Site");
  await userEvent.keyboard("{ArrowDown}{ArrowDown}{Escape} {Tab}");
  await expect.element(field("Go to")).toHaveFocus();
  await expect.element(page.getByRole("status", { name: "Chosen site" })).toBeEmptyDOMElement();
});

// Choosing Leg moves the focus to History while Tab is still being handled. Without preventDefault
// the browser would go on from there to the next control.
test("where a choice has led elsewhere, Tab goes no further", async () => {
  focus("Go to");
  await userEvent.keyboard("leg{Tab}");
  await expect.element(field("History")).toHaveFocus();
});

test("from a text that is being dictated Tab leads to the microphone", async () => {
  await microphone.click();
  // Dictation begins asynchronously. Only once the text is read-only does it no longer match
  // TYPED, so that its buttons keep their place in the tab order.
  await expect.element(field("History")).toHaveAttribute("readonly");
  focus("History");
  await userEvent.keyboard("{Tab}");
  await expect.element(microphone).toHaveFocus();
});

// In "no more tests" each blank comes less than 1000 ms after a letter and is refused. Tab forgets
// the letters, so the blank after it presses Urgent. Neither a blank nor a key with Control counts
// as a letter.
test.each([
  {
    what: "a text that goes on behind its field",
    from: "Advice",
    keys: "Stop it{Tab}no more tests{Enter}",
    pressed: [],
  },
  { what: "a text on a box", from: "Urgent", keys: "it is  so{Enter}", pressed: [] },
  { what: "a text on a choice", from: "Letter", keys: "to them", pressed: [] },
  { what: "a text on the button for a file", from: "Photo", keys: "of the arm", pressed: [] },
  { what: "a blank right after Tab", from: "Advice", keys: "Stop it{Tab} ", pressed: ["Give back"] },
  { what: "Enter after a shortcut", from: "Give back", keys: "{Control>}c{/Control}{Enter}", pressed: ["Give back"] },
  { what: "a box that was gone on to", from: "Give back", keys: "no{Tab} ", pressed: ["Urgent"] },
  { what: "one box after the other", from: "Urgent", keys: " {Tab} ", pressed: ["Urgent", "Letter"] },
])("$what presses $pressed", async ({ from, keys, pressed }) => {
  const presses = await renderLastField();
  focus(from);
  await userEvent.keyboard(keys);
  expect(presses).toEqual(pressed);
});

test("a second after a text has gone astray its writer can press the button", async () => {
  const presses = await renderLastField();
  focus("Give back");
  await userEvent.keyboard("no ");
  // The refused blank doesn't prolong the pause, which runs from the "o": by now the difference is
  // no longer below PAUSE.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  await userEvent.keyboard(" ");
  expect(presses).toEqual(["Give back"]);
});

test("a field that the browser fills in reports a press without a key, which breaks nothing", () => {
  // An error in a listener doesn't come out of dispatchEvent but reaches the window as an event of
  // its own.
  const onError = vi.fn((event: Event) => event.preventDefault());
  window.addEventListener("error", onError);
  window.dispatchEvent(new Event("keydown"));
  window.removeEventListener("error", onError);
  expect(onError).not.toHaveBeenCalled();
});

/** Collects what is pressed behind it. */
async function renderLastField(): Promise<string[]> {
  // Handed back while still empty; later clicks fill the same array.
  const presses: string[] = [];
  await render(
    <>
      <textarea aria-label="Advice" />
      <button type="button" aria-label="Give back" onClick={() => presses.push("Give back")} />
      <input type="checkbox" aria-label="Urgent" onClick={() => presses.push("Urgent")} />
      <input type="radio" aria-label="Letter" onClick={() => presses.push("Letter")} />
      <input type="file" aria-label="Photo" onClick={() => presses.push("Photo")} />
    </>,
  );
  return presses;
}
