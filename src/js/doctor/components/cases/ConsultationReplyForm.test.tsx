/*
 * Tests the reply form in a real browser, inside a small owner that keeps the attached files in
 * React state instead of the store. The cases cover when the note about the patient appears, that
 * a double press removes one file only, and that sending waits for a question about dictated text.
 */
import { type ReactElement, useState } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { writeTranscript } from "../../../common/actions/UserActions/writeTranscript";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { RepliedCase } from "../../../common/reducers/messageList";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ConsultationReplyForm } from "./ConsultationReplyForm";

const FILES = ["a.png", "b.png", "c.png", "d.png"].map((name, id) => ({ id, name }) as PatientFileRecord);

/**
 * Shared by the tests of this file: the check that it has not been called holds only as long as no
 * earlier test sends a reply.
 */
const onSubmit = vi.fn();

function Reply(answered: Partial<RepliedCase>): ReactElement {
  const [attachFiles, setFiles] = useState(FILES);
  // Plays the reducer: it drops the file at the position given in `args`, and those behind it move
  // up by one.
  const remove = ({ args }: { args: number }) => setFiles((files) => files.filter((_, index) => index !== args));
  // The form's actions are functions that expect a dispatch. This one hands them `remove`, so what
  // they send ends up in the state above.
  const dispatch = ((action: (hear: typeof remove) => void) => action(remove)) as unknown as Dispatch;
  return (
    <ConsultationReplyForm
      call={{ id: 1, type: "CALL", status: "COMPLETED", attachFiles, ...answered }}
      dispatch={dispatch}
      onSubmit={onSubmit}
      onWritten={() => {}}
    />
  );
}

test("a reply says that its patient reads it only where they get a text message about the answer", async () => {
  const note = page.getByText("The patient can read this, too");
  const { rerender } = await render(<Reply sendReportToPatientViaSms />);
  await expect.element(note).toBeVisible();
  await rerender(<Reply />);
  await expect.element(note).not.toBeInTheDocument();
  // The text message is still switched on here, so it is the date of death alone that takes the
  // note away.
  const patientRecord = { dateOfDeath: "2026-12-01" } as PatientRecord;
  await rerender(<Reply sendReportToPatientViaSms patient={{ patientRecord }} />);
  await expect.element(note).not.toBeInTheDocument();
});

test("one file is taken from a reply, also when its button is pressed twice", async () => {
  await render(<Reply />);
  const names = () =>
    page
      .getByRole("button", { name: /^Remove/ })
      .elements()
      .map((button) => button.ariaLabel);
  // Once a.png has gone, b.png is at position 0: a second press that still counted would remove it
  // as well.
  await userEvent.dblClick(page.getByRole("button", { name: "Remove a.png" }));
  await expect.poll(names).toEqual(["Remove b.png", "Remove c.png", "Remove d.png"]);
  (page.getByRole("button", { name: "Remove b.png" }).element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}{Enter}");
  await expect.poll(names).toEqual(["Remove c.png", "Remove d.png"]);
});

test("a reply is sent once it is said whether what was dictated elsewhere belongs to it", async () => {
  await render(<Reply />);
  const text = page.getByRole("textbox");
  await text.fill("It has spread.");
  // Puts the clock 16 seconds past the typing and holds it there, so the transcript arrives as
  // something said well after the text. It is restored at the end, as later tests need the real
  // clock.
  const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 16_000);
  onTestFinished(() => void clock.mockRestore());
  writeTranscript({ transcript: "To both arms." });
  const question = page.getByText("Does it belong here?");
  const gap = question.element().getBoundingClientRect().top - text.element().getBoundingClientRect().bottom;
  expect(gap, "below the field").toBeLessThan(60);
  await page.getByRole("button", { name: "Send" }).click();
  // Send has been pressed, but the question is still open.
  expect(onSubmit).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "Insert" }).click();
  const questions = JSON.stringify(["It has spread. To both arms."]);
  // The whole list of calls is compared, so the reply must have gone out exactly once, with both
  // sentences joined. It is polled because the form goes on asynchronously after the answer.
  await expect.poll(() => onSubmit.mock.calls).toEqual([[expect.objectContaining({ questions })]]);
});
