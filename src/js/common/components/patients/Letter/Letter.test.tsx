/*
 * Renders the letter in a browser and checks it as a reader would see it, line by line, then as a
 * field for writing. The first two tests compare linesOf for a full and a sparse letter; the third
 * passes onChange, works the text through a textbox and checks what is handed on.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Letter } from ".";

/**
 * Addresses at the head of the letter are split at the commas, with or without a space after them;
 * in the cc line the patient's address stays whole.
 */
const SENDER = {
  name: "Dr Helen Marsh",
  jobTitle: "GP",
  company: "Abbey Lane Surgery",
  address: "1 Abbey Lane,Northmoor",
  qualification: "MRCGP",
  logo: null,
};
const PATIENT = {
  fullName: "Ann Bell",
  birthday: "1985-03-07",
  address: "3 Hill Road, Northmoor",
  patient: { formattedNhsNumber: "943-476-5919" },
};
/**
 * The markup in the name has to come out as plain characters, not as bold text.
 */
const RECIPIENT = { name: "Dr <b>Cole</b>", department: "Skin", address: "City Hospital, 2 High Street, Northmoor" };

function linesOf(container: HTMLElement): string[] {
  // biome-ignore lint/performance/useDomNodeTextContent: it is the layout that makes the lines
  const lines = container.innerText.split("\n");
  return lines.map((line) => line.trim()).filter(Boolean);
}

test("a letter to be read, with all that it can say", async () => {
  const { container } = await render(
    <Letter
      sender={SENDER}
      recipient={RECIPIENT}
      patient={PATIENT}
      text={"First line\nsecond line"}
      ccPatient
      ccGP
      ccGPName="Mill Practice, 4 Mill Lane"
      additionalCC="School nurse"
    />,
  );
  expect(linesOf(container)).toEqual([
    "Dr Helen Marsh",
    "GP",
    "Abbey Lane Surgery",
    "1 Abbey Lane",
    "Northmoor",
    "Dr <b>Cole</b>",
    "Skin",
    "City Hospital",
    "2 High Street",
    "Northmoor",
    "Dear Dr <b>Cole</b>,",
    "RE: Ann Bell, 07 Mar 1985, NHS Number: 943-476-5919",
    "First line",
    "second line",
    "Best regards,",
    "Dr Helen Marsh MRCGP",
    "GP",
    "Abbey Lane Surgery",
    "cc: Ann Bell, 3 Hill Road, Northmoor",
    "cc: Mill Practice, 4 Mill Lane",
    "cc: School nurse",
  ]);
});

test("what is not known leaves nothing behind", async () => {
  const { container } = await render(
    <Letter
      sender={{ name: "Dr Marsh", logo: null }}
      recipient={{ name: "", address: " " }}
      patient={{ fullName: "Ann Bell" }}
      text="Hello"
      ccGP
      ccGPName=" "
      additionalCC=""
    />,
  );
  // There is no "Dear" line without a recipient's name, "-" stands for an unknown birthday, and a
  // blank ccGPName gives no cc line even though ccGP is set.
  expect(linesOf(container)).toEqual([
    "Dr Marsh",
    "RE: Ann Bell, -, NHS Number:",
    "Hello",
    "Best regards,",
    "Dr Marsh",
  ]);
});

test("a letter being written hands on what is typed and what is dictated", async () => {
  const onChange = vi.fn();
  const letter = (text: string) => (
    <Letter sender={SENDER} recipient={RECIPIENT} patient={PATIENT} text={text} onChange={onChange} />
  );
  const { rerender } = await render(letter("Dear"));
  const field = page.getByRole("textbox", { name: "Text of the letter" });
  await field.fill("Dear!");
  expect(onChange).toHaveBeenLastCalledWith("Dear!");
  // The text comes from the parent, so its answer to onChange is played here.
  await rerender(letter("Dear!"));

  const element = field.element() as HTMLTextAreaElement;
  // React takes a value set by script as already known and calls no onChange for it, so the letter
  // has to catch the DOM's own change event.
  element.value = "Dear! Spoken";
  element.dispatchEvent(new Event("change", { bubbles: true }));
  expect(onChange).toHaveBeenLastCalledWith("Dear! Spoken");
});
