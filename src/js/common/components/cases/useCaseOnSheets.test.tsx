/*
 * Checks the custom property `--case-on-sheets`, which names the printed case in the margin of a
 * sheet. Dialogs with a report and the page below both lay claim to it: the last of the dialogs
 * wins, then the page, and nobody is named once all are gone. The tests read the property in three
 * ways: through generated content, as the inline style of the root, and as its computed value
 * under print emulation.
 */
import type {} from "@vitest/browser-playwright";
import { expect, test } from "vitest";
import { cdp } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { Dialog } from "../dialogs/Dialog";
import { PlainModal } from "../PlainModal";
import { PatientInfoHeader } from "../patients/PatientInfoHeader";
import { useCaseOnSheets } from "./useCaseOnSheets";

const caseOf = (id: number, fullName: string): CaseRecord => ({
  id,
  type: "TEXT",
  status: "COMPLETED",
  patient: { type: "Verified", fullName, dateOfBirth: "12/04/1951", nhsNumber: "9434765919" },
});

/**
 * Puts the property into the content of a pseudo-element, so that the browser itself parses the
 * string; `none` stands in while the property is not set.
 */
const dialogs = (...cases: CaseRecord[]) => (
  <>
    <style>{"i::before { content: var(--case-on-sheets, none) }"}</style>
    <i />
    {cases.map((call) => (
      <PlainModal key={call.id} title="Report" report={call} onHide={() => {}}>
        Report
      </PlainModal>
    ))}
  </>
);

/**
 * The page's own claim, which must give way to a dialog; it draws nothing.
 */
function Page({ call }: { call: CaseRecord }) {
  useCaseOnSheets(call, true);
  return null;
}

test("the margin of a sheet names the case that is printed, however it is spelled, and nobody once it is closed", async () => {
  const { rerender, container } = await render(dialogs());
  const named = () => getComputedStyle(container.querySelector("i") as Element, "::before").content;
  expect(named()).toBe("none");

  const ann = caseOf(5, "Ann BELL");
  // Each odd character would spoil a CSS string if it were left as it is: the quote would end it,
  // the backslash would turn the digits after it into a character code, and a raw line break is
  // not allowed.
  const mary = caseOf(6, 'Mary "Mo"\\201\nO\'HARA');
  await rerender(dialogs(ann));
  expect(named()).toBe('"Ann BELL · Born 12 Apr 1951 · NHS 943-476-5919 · Case 5"');
  await rerender(dialogs(ann, mary));
  expect(named()).toBe(String.raw`"Mary \"Mo\"\\201\a O'HARA · Born 12 Apr 1951 · NHS 943-476-5919 · Case 6"`);
  await rerender(dialogs({ ...ann, patient: { ...ann.patient, type: "Uncoded" } }));
  expect(named(), "a number that nobody has verified may be another patient's").toBe(
    '"Ann BELL · Born 12 Apr 1951 · Case 5"',
  );
  await rerender(dialogs(ann, mary));
  // Both dialogs go in the same render, and neither may leave its name behind.
  await rerender(dialogs());
  expect(named()).toBe("none");
});

test("the case of the page itself is named when no dialog lies above it, whichever was opened first", async () => {
  // The inline value as it was set, escapes included: hence the backslash before the space in what
  // is expected below.
  const named = () => document.documentElement.style.getPropertyValue("--case-on-sheets");
  const mary = dialogs(caseOf(6, "Mary OHARA"));
  const { rerender, unmount } = await render(mary);
  // The page is mounted after the dialog, and the dialog's case must still be the one that is
  // named.
  await rerender([mary, <Page key="page" call={caseOf(5, "Ann BELL")} />]);
  expect(named()).toContain("Case\\ 6");
  await rerender([null, <Page key="page" call={caseOf(5, "Ann BELL")} />]);
  expect(named()).toContain("Case\\ 5");
  await unmount();
  expect(named()).toBe("");
});

test("the sheets of a letter don't name another patient, whose call has come to the page below", async () => {
  const letter = (
    <Dialog key="letter" title="Letter">
      <PatientInfoHeader>Mary OHARA</PatientInfoHeader>
    </Dialog>
  );
  const { rerender } = await render(letter);
  // The computed value, unlike the inline one, takes in the style sheets that apply to print.
  const named = () => getComputedStyle(document.documentElement).getPropertyValue("--case-on-sheets");
  await cdp().send("Emulation.setEmulatedMedia", { media: "print" });
  try {
    await rerender([letter, <Page key="page" call={caseOf(5, "Ann BELL")} />]);
    // The open letter has no `report` of its own, so no name at all is right here, though the page
    // below has a case.
    await expect.poll(named).toBe("none");
    await rerender([null, <Page key="page" call={caseOf(5, "Ann BELL")} />]);
    await expect.poll(named).toContain("Ann");
  } finally {
    // In `finally`, so that a failed expectation does not leave the browser in print for whatever
    // runs next.
    await cdp().send("Emulation.setEmulatedMedia", { media: "" });
  }
});
