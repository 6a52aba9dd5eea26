/*
 * Runs the letter dialog in a real browser against a real store, with server answers given by the
 * test. Opening goes the way of the program: an action puts a letter into the store, and the
 * dialog stands as long as the letter does. The confirmation is rendered beside it, since sending
 * asks first. The tests then type, paste and click, and judge by what is shown and by the requests
 * that were recorded.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer, startWith } from "../../../actions/fixture";
import { writeTranscript } from "../../../actions/UserActions/writeTranscript";
import { connectStore } from "../../../immutable-store";
import type { CorrespondenceType } from "../../../records/patients/CorrespondenceRecord";
import type { PatientRecord } from "../../../records/patients/PatientRecord";
import type { CommonState } from "../../../reducers/CommonState";
import { Confirmation } from "../../Confirmation";
import { Theme } from "../../frame/Theme";
import { SendLetterModal } from ".";

/**
 * The tags in the name must come out as plain text. The two ids differ so that a mix-up would
 * show: a letter is sent with patientId 5.
 */
const PATIENT: PatientRecord = {
  id: 5,
  patient: { id: 5001, formattedNhsNumber: "943-476-5919" },
  fullName: "Ann <b>Bell</b>",
  nhsNumber: "943-476-5919",
  dateOfBirth: "1951-04-12",
  address: "12 High Street",
  registeredPracticeOdsCode: "A81001",
};
const SENDER = { name: "Amelia Hart", company: "Abbey Lane Surgery", logo: null };

/**
 * The line break is shown as a blank in a field of one line but has to survive in what is sent.
 */
const PRACTICE = { id: 3, name: "Abbey Lane Surgery", address: "3 Abbey Lane\nNorthmoor" };
const TRUST = { id: 1, name: "Northmoor Hospitals", address: "Northmoor Hospitals, 1 Moor Road" };

const PRACTICES = "get /api/reference/organisation/GPPractice";
const TRUSTS = "get /api/reference/organisation/Trust";
const SEND = "post /consultation/sendLetter";

const button = (name: string) => page.getByRole("button", { name });
const field = (name: string) => page.getByRole("textbox", { name });
const to = page.getByRole("combobox", { name: "To:" });
const addressTo = (name: string) => page.getByRole("radio", { name }).click();

beforeEach(() => page.viewport(1280, 900));

const onHide = vi.fn();

/**
 * Resolves once the recipients field has the focus, so a test can type at once. Answers given by
 * the test come after the default for sending and can replace it.
 */
async function open(correspondenceType: CorrespondenceType, answers = {}, patient = PATIENT) {
  const run = startWith({ [SEND]: { success: true }, ...answers });
  run.dispatch({ type: "ComposeLetter", args: { correspondenceType, text: "", patient } });
  // Reads the letter from the store at each render, so the dialog goes away when the letter does.
  const Page = connectStore<CommonState>((props) => {
    const letter = props.store.get("user").get("letter");
    return (
      <Theme>
        {letter && <SendLetterModal letter={letter} sender={SENDER} dispatch={props.dispatch} onHide={onHide} />}
        <Confirmation {...props} />
      </Theme>
    );
  }, run);
  await render(<Page />);
  await expect.element(to).toHaveFocus();
  return run;
}

test("a letter to a hospital, sent once", async () => {
  const { requests } = await open("EMAIL", { [TRUSTS]: [TRUST], [PRACTICES]: [PRACTICE] });
  await addressTo("NHS Trust");
  await page.getByRole("combobox", { name: "NHS Trust:" }).fill("moor");
  await page.getByText(TRUST.name, { exact: true }).click();
  await expect.element(field("Address:")).toHaveValue(TRUST.address);
  await field("Department:").fill("Eyes");
  await field("Name:").fill("Dr Lennox");
  await page.getByRole("checkbox", { name: "cc. patient's registered GP" }).click();
  await expect.element(field("Name and address of GP:")).toHaveValue("Abbey Lane Surgery, 3 Abbey Lane Northmoor");
  // A download needs a text but no recipient; sending needs both, which is why Send is still
  // disabled after the text is written.
  await expect.element(button("Download")).toBeDisabled();
  await field("Text of the letter").fill("She may drive again.");
  await expect.element(button("Download")).toBeEnabled();
  await expect.element(button("Send")).toBeDisabled();

  // Entered twice, the address stays once; Escape drops nothing of what was written.
  await userEvent.type(to, "eyes@nhs.test{Enter}eyes@nhs.test{Enter}{Escape}{Escape}");
  // Both buttons are clicked twice in a row, and still just one request may leave.
  await button("Send").dblClick();
  await expect.element(page.getByText(/recipient e-mail address is correct/)).toBeVisible();
  await button("Yes").dblClick();
  await expect.element(to).not.toBeInTheDocument();
  // The dialog closed because the letter left the store; onHide is left for somebody who dismisses
  // it.
  expect(onHide).not.toHaveBeenCalled();
  // The trust's address is sent as it is, while the GP's copy is made of the practice's name and
  // address, with its line break kept.
  expect(requests.filter(([name]) => name === SEND)).toEqual([
    [
      SEND,
      {
        correspondenceType: "EMAIL",
        recipients: ["eyes@nhs.test"],
        patientId: 5,
        text: "She may drive again.",
        recipientName: "Dr Lennox",
        recipientAddress: TRUST.address,
        recipientDepartment: "Eyes",
        ccPatient: false,
        additionalCc: "Abbey Lane Surgery, 3 Abbey Lane\nNorthmoor",
      },
    ],
  ]);
});

// The practice is looked up as soon as "GP Practice" is chosen. Here the answer comes after the
// user has moved on to "Custom" and typed an address, which it must not overwrite.
test("a practice that is found too late takes nobody's place", async () => {
  const slow = laterAnswer<unknown>();
  // Taken from the front: the first request gets the answer that is held back, the second is
  // answered at once.
  const answers = [slow.answer, [PRACTICE]];
  const { requests } = await open("EMAIL", { [PRACTICES]: () => answers.shift() });
  await addressTo("GP Practice");
  await addressTo("Custom");
  await field("Address:").fill("1 Moor Road");
  // Given only now, with "Custom" chosen. Filling in the name afterwards lets a wrong overwrite
  // happen before the address is checked.
  slow.give([PRACTICE]);
  await field("Name:").fill("Dr Lennox");
  await expect.element(field("Address:")).toHaveValue("1 Moor Road");

  for (const other of ["Custom", "Patient"]) {
    await addressTo(other);
    await addressTo("GP Practice");
    await expect.element(field("Address:")).toHaveValue("Abbey Lane Surgery, 3 Abbey Lane Northmoor");
  }
  // "GP Practice" was chosen three times, but a practice once found is kept and not asked for
  // again.
  expect(requests).toHaveLength(2);
});

test("the browser remembers nobody for the next patient's letter", async () => {
  await open("EMAIL");
  await addressTo("Custom");
  // Browsers offer earlier entries by a field's name attribute, so both fields bear one that says
  // nothing of their content.
  for (const name of ["Name:", "Address:"]) await expect.element(field(name)).toHaveAttribute("name", "input1");
});

// For this patient even the choice of "GP Practice" sends no request, and neither the address
// field nor the page shows the street.
test("nothing tells where a restricted patient lives", async () => {
  const { requests } = await open("EMAIL", {}, { ...PATIENT, sensitive: "R" });
  await addressTo("GP Practice");
  await addressTo("Custom");
  await expect.element(field("Address:")).toHaveValue("");
  expect(page.getByText(/High Street/).elements()).toEqual([]);
  expect(requests).toEqual([]);
});

// A blank divides two addresses but not a name from the address in angle brackets after it, as the
// second row shows. What is refused stays in the field to be put right, while the valid entries
// are taken. Phone numbers are brought to one form: "+44 7700 900557" becomes "07700900557".
test.each<[CorrespondenceType, copied: string, recipients: string[], refused: string]>([
  ["EMAIL", "ann@nhs.test\r\nBell <b.bell@nhs.test>\r\n", ["ann@nhs.test", "Bell <b.bell@nhs.test>"], ""],
  ["EMAIL", "'ann@nhs.test' <ann@nhs.test> bell@nhs.test;", ["'ann@nhs.test' <ann@nhs.test>", "bell@nhs.test"], ""],
  ["EMAIL", "ann@nhs.test bell@nhs.test, nobody@nhs", ["ann@nhs.test", "bell@nhs.test"], "nobody@nhs"],
  ["SMS", "07700 900 556\n+44 7700 900557\n07700 90055", ["07700900556", "07700900557"], "07700 90055"],
])("each of several recipients that are pasted is one: %s to %j", async (type, copied, recipients, refused) => {
  await open(type);
  // Pasting takes what is on the clipboard, so the text is first copied from a passing textarea,
  // which keeps the line breaks that an input would drop.
  const list = document.createElement("textarea");
  document.body.append(list);
  list.value = copied;
  list.select();
  await userEvent.copy();
  list.remove();

  await to.click();
  await userEvent.paste();
  const entries = () => [...document.querySelectorAll(".ant-select-selection-item")].map((entry) => entry.textContent);
  // Polled, because the entries are divided and taken only after the paste.
  await expect.poll(entries).toEqual(recipients);
  await expect.element(to).toHaveValue(refused);
});

test("a text message goes to mobile numbers alone, and is shown as it will arrive", async () => {
  await open("SMS");
  // The semicolon finishes the entry, which has a digit too few. It is refused but stays in the
  // field, even when the focus moves on.
  await userEvent.keyboard("07700 90055;");
  await expect.element(page.getByText("The mobile phone number is invalid.")).toBeVisible();
  await userEvent.tab();
  await expect.element(field("Text message")).toHaveFocus();
  await expect.element(to).toHaveValue("07700 90055");
  // Leaving the field finishes the entry as well, so no separator is needed here.
  await to.fill("07700 900 556");
  await userEvent.tab();
  await userEvent.keyboard("Please ring us.");
  await button("Send").click();
  // The confirmation opens over the letter, so it is the last dialog. It has to show the number
  // with its blanks, the date of birth with the day first, and the tags in the name as text.
  const question = page.getByRole("dialog").last();
  await expect.element(question).toHaveTextContent("07700 900 556");
  await expect
    .element(question)
    .toHaveTextContent(
      "FROM: DR Amelia Hart, Abbey Lane Surgery SUBJECT: Ann <b>Bell</b>, 12/04/1951, 943-476-5919 Please ring us.",
    );
});

test("a message waits for an answer about what was dictated elsewhere, and goes with it", async () => {
  await open("SMS");
  await to.fill("07700 900 556");
  await userEvent.tab();
  await userEvent.keyboard("Please ring us.");
  // From here on the clock stands still, 16 seconds ahead. The present time is read before the
  // mock answers, and the clock is put right even if the test fails.
  const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 16_000);
  onTestFinished(() => void clock.mockRestore());
  writeTranscript({ transcript: "Before noon." });
  // This click leads first to the question about the dictated text. Once that is inserted, the
  // confirmation follows without another click on Send and shows both texts, the dictated one
  // last.
  await button("Send").click();
  await button("Insert").click();
  await expect.element(page.getByRole("dialog").last()).toHaveTextContent("Please ring us. Before noon.");
});
