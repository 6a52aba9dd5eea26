/*
 * Checks which title and footer buttons the dialog shows for cases in different states, and that a
 * reminder can be sent once. A base case is overlaid with fields for its state, and the props are
 * put together from what a requester and a manager are given. Each case is made persistent before
 * rendering, as the component expects.
 */
import type { ComponentProps } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { mapOf, persist } from "../../../common/utils/store/persistent";
import { ReviewQuestionsModal } from ".";

type Props = ComponentProps<typeof ReviewQuestionsModal>;

const CASE: CaseListEntry = {
  id: 12,
  type: "TEXT",
  status: "CREATED",
  department: "Cardiology",
  dateCreated: "01/03/2024",
  doctor: { id: 3 },
};
/**
 * Both fields are needed: the reminder button looks at specialistId, the release button at
 * specialist.id.
 */
const HELD = { specialistId: 7, specialist: { id: 7 } };
/**
 * The summary is empty but still truthy, which is enough for the case to count as answered.
 */
const REPORTED = { ...HELD, status: "COMPLETED", summary: {} } as const;
/**
 * The id 3 equals the doctor's id in CASE, which makes this user the requester. The mock is shared
 * by the tests, but the table below never clicks the reminder, so the count of one in the last
 * test holds.
 */
const REQUESTER = { me: mapOf({ id: 3 }) as unknown as Props["me"], onSendReminder: vi.fn() };
const MANAGER = { onRelease: vi.fn(), compeletedShowReport: true };

// The reported booking has a summary but lacks compeletedShowReport, so it stays in the ordinary
// dialog under its own title.
test.each<[what: string, Partial<CaseListEntry>, Partial<Props>, dialog: string, buttons: string[]]>([
  ["nobody's case", {}, { ...MANAGER, ...REQUESTER }, "Outstanding Case #12", ["Close"]],
  [
    "a held case",
    HELD,
    { ...MANAGER, ...REQUESTER },
    "Outstanding Case #12",
    ["Send Reminder", "Release Case", "Close"],
  ],
  ["a held case, to others", HELD, { title: "Booking" }, "Booking", ["Close"]],
  ["a report", REPORTED, MANAGER, "Report of case 12", ["Close"]],
  [
    "a report that was asked about",
    { ...REPORTED, clarified: true },
    MANAGER,
    "Report of case 12",
    ["Release Case", "Close"],
  ],
  ["a reported booking", REPORTED, { title: "Booking" }, "Booking", ["Close"]],
  ["a case from an older system", { type: "HISTORICAL" }, {}, "Historical Case", ["Close"]],
])("%s is shown with what can be done about it", async (_what, fields, props, name, buttons) => {
  const call = persist<CaseListEntry>({ ...CASE, ...fields });
  await render(<ReviewQuestionsModal consultation={call} dispatch={vi.fn()} onHide={vi.fn()} {...props} />);
  const dialog = page.getByRole("dialog", { name });
  await expect.element(dialog).toBeVisible();
  // Looking in the footer alone keeps buttons elsewhere in the dialog out of the list. A missing
  // footer gives an empty list, which fails in every row because each expects at least Close.
  const footer = dialog.element().querySelector(".ant-modal-footer");
  expect([...(footer?.querySelectorAll("button") ?? [])].map((button) => button.textContent)).toEqual(buttons);
});

test("a reminder is sent once", async () => {
  const consultation = persist<CaseListEntry>({ ...CASE, ...HELD });
  await render(<ReviewQuestionsModal consultation={consultation} dispatch={vi.fn()} onHide={vi.fn()} {...REQUESTER} />);
  const button = page.getByRole("button", { name: "Send Reminder" });
  await button.click();
  await expect.element(button).toBeDisabled();
  expect(REQUESTER.onSendReminder).toHaveBeenCalledExactlyOnceWith(12);
});
