/*
 * Checks in a real browser which organisation the picker reports when the choice is made by
 * keyboard. Every case runs twice on the same rendering, first with Enter and then with Tab, and
 * both must report the same key.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import { tabToNextField } from "../../../common/utils/screen/tabToNextField";
import { OrganisationPicker } from "./OrganisationPicker";

beforeAll(tabToNextField);

/**
 * The titles overlap on purpose: "gran" is found in a practice, a hospital and the group
 * "Grangemoor", which has no children.
 */
const CCGS: OrganisationTreeNode[] = [
  {
    key: "1",
    title: "Northmoor",
    children: [
      { key: "1/practices", title: "Practices", children: [{ key: "1/practices/6", title: "Granary Road" }] },
      { key: "1/hospitals", title: "Hospitals", children: [{ key: "1/hospitals/2", title: "Grange Hospital" }] },
    ],
  },
  { key: "2", title: "Grangemoor" },
];

test.each([
  { typed: "gran{Enter}", chosen: "2", found: "what the list marks" },
  { typed: "road granary{Enter}", chosen: "1/practices/6", found: "the first match below a group" },
  { typed: "granary{ArrowDown}{Enter}", chosen: "1", found: "what the arrows led to" },
])("Enter and Tab choose $found", async ({ typed, chosen }) => {
  // `value` stays undefined whatever is reported, so the second round starts without a selection,
  // like the first.
  const onChange = vi.fn();
  await render(
    <OrganisationPicker
      placeholder="Organisation"
      ccgs={CCGS}
      kind="organisations"
      value={undefined}
      onChange={onChange}
    />,
  );
  await userEvent.click(page.getByRole("combobox", { name: "Organisation" }));
  await userEvent.keyboard(typed);
  expect(onChange.mock.calls.map(([key]) => key)).toEqual([chosen]);
  await expect.element(page.getByRole("combobox", { name: "Organisation" })).toHaveAttribute("aria-expanded", "false");

  await userEvent.click(page.getByRole("combobox", { name: "Organisation" }));
  // Turns "gran{Enter}" into "gran{Tab}"; the mock is not reset, hence two calls below.
  await userEvent.keyboard(typed.replace("Enter", "Tab"));
  expect(onChange.mock.calls.map(([key]) => key)).toEqual([chosen, chosen]);
});
