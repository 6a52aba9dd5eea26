/*
 * Runs the inbox filters in a real browser page and checks what they report as a user clicks and
 * types. The filters hold no selection of their own here: a small owner component keeps the value,
 * records each report and passes it back down. The assertions therefore cover both directions, the
 * reported value and how the filter looks once it gets that value back.
 */
import { List } from "immutable";
import { type ReactNode, useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Id } from "../../../common/records/people/UserRecord";
import { persist } from "../../../common/utils/store/persistent";
import { anyTime, type ChosenDays, last30Days } from "../../../common/utils/times/periods";
import { periods } from "../PracticeAnalytics";
import { CheckboxUserList, DateFilter, RecentDaysFilter } from ".";

type OwnerProps<Value> = {
  initially: Value;
  onReport: (value: Value) => void;
  children: (value: Value, update: (value: Value) => void) => ReactNode;
};

/** Hands every report back to the filter, as a list does. */
function Owner<Value>({ initially, onReport, children }: OwnerProps<Value>) {
  // The state makes each step of a test start from the result of the one before. With a fixed
  // value the filter would be drawn from the initial one again after each report.
  const [current, setCurrent] = useState(initially);
  return children(current, (value) => {
    onReport(value);
    setCurrent(value);
  });
}

test("a period is chosen by a click or typed, and every keystroke is reported", async () => {
  const onReport = vi.fn();
  await render(
    <Owner initially={{ from: "", to: "" }} onReport={onReport}>
      {({ from, to }, update) => <DateFilter start={from} end={to} onUpdateDateFilter={update} />}
    </Owner>,
  );
  const last30Days = page.getByRole("button", { name: "Last 30 days" });
  const firstDay = page.getByRole("textbox", { name: "First day" });
  // The test relies on the fourth usual period being the one behind the "Last 30 days" button; if
  // the order of periods changes, this index must follow.
  const [start, end] = [periods[3]?.start, periods[3]?.end];

  await last30Days.click();
  expect(onReport).toHaveBeenLastCalledWith({ from: start, to: end });
  await expect.element(last30Days).toHaveAttribute("aria-pressed", "true");
  await expect.element(firstDay).toHaveAttribute("aria-invalid", "false");

  await firstDay.click();
  // Selecting everything first makes the typed digits replace the old date. Four digits fill day
  // and month, and the unfinished year is reported with its placeholders, so an owner must expect
  // incomplete dates.
  await userEvent.keyboard("{Control>}a{/Control}2902");
  expect(onReport).toHaveBeenLastCalledWith({ from: "29/02/____", to: end });
  await expect.element(firstDay).toHaveAttribute("aria-invalid", "true");
  await expect.element(last30Days).toHaveAttribute("aria-pressed", "false");

  // 2023 has no 29 February, so a fully typed date can still be invalid. Replacing the last digit
  // gives 2024, a leap year, and the field becomes valid.
  await userEvent.keyboard("2023");
  await expect.element(firstDay).toHaveAttribute("aria-invalid", "true");
  await userEvent.keyboard("{Backspace}4");
  expect(onReport).toHaveBeenLastCalledWith({ from: "29/02/2024", to: end });
  await expect.element(firstDay).toHaveAttribute("aria-invalid", "false");
});

test("whoever goes back to the days that a list begins with lets them follow the calendar again", async () => {
  const onReport = vi.fn();
  await render(
    <Owner<ChosenDays> initially={{ from: null, to: null }} onReport={onReport}>
      {(days, update) => (
        <RecentDaysFilter {...days} unchosen={anyTime} onChoose={(changes) => update({ ...days, ...changes })} />
      )}
    </Owner>,
  );
  const begin = page.getByRole("button", { name: "Any time" });
  await expect.element(begin).toHaveAttribute("aria-pressed", "true");
  await page.getByRole("button", { name: "Last 30 days" }).click();
  await expect.element(begin).toHaveAttribute("aria-pressed", "false");
  await begin.click();
  await expect.element(page.getByRole("textbox", { name: "First day" })).toHaveValue("01/01/2000");
  // The first report names just a first day and leaves the last one null. Going back to "Any time"
  // matches both days of the unchosen period, so null is reported for both, although the field
  // still shows 01/01/2000.
  expect(onReport.mock.calls).toEqual([[{ from: last30Days.start, to: null }], [{ from: null, to: null }]]);
});

test("all clinicians are chosen at once, one by one, or none", async () => {
  const onReport = vi.fn();
  const users = List([
    persist({ id: 1, firstName: "Ann", surname: "Bell" }),
    persist({ id: 2, firstName: "Carol", surname: "Young" }),
  ]);
  await render(
    <Owner<Id[]> initially={[2]} onReport={onReport}>
      {(selected, update) => <CheckboxUserList items={users} selectItems={selected} onUpdateTypeFilter={update} />}
    </Owner>,
  );
  const all = page.getByRole("checkbox", { name: "All active clinicians in Vornalix Practice(2)" });

  // The selection starts as [2]; ticking Ann appends her id, giving [2, 1], which is everybody, so
  // the box for all becomes ticked too.
  await page.getByRole("checkbox", { name: "Ann Bell" }).click();
  await expect.element(all).toBeChecked();
  // The first click clears the full selection, and the second selects everybody in the order of
  // the list, hence [1, 2] and not [2, 1].
  await all.click();
  await all.click();
  expect(onReport.mock.calls).toEqual([[[2, 1]], [[]], [[1, 2]]]);
});
