/*
 * Renders the report filter in a browser and checks which actions its controls dispatch. Action
 * creators are replaced by recorders, and the dispatch given to the filter simply runs what they
 * return. The tests then compare the recorded names and arguments, in order, with what the presses
 * should have caused.
 */
import { Set as PersistentSet } from "immutable";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Theme } from "../../../common/components/frame/Theme";
import type { ReportedPerson } from "../../../common/records/figures/AnalyticsResult";
import type { Id } from "../../../common/records/people/UserRecord";
import { INITIAL_ANALYTICS_STATE } from "../../../common/reducers/analytics";
import { mapOf, persist } from "../../../common/utils/store/persistent";
import { auditPeriods, last30Days } from "../../../common/utils/times/periods";
import { ReportFilter } from ".";

const [CONSULTANT, REGISTRAR] = [1, 2];
/**
 * Samuel is entered twice, the second time without roles, to show that one row remains. Ann is
 * removed and Sarah archived: by surname they would be Bell, Dean, Osei, but a removed person goes
 * last, which gives Dean, Osei, Bell.
 */
const PEOPLE: ReportedPerson[] = [
  { id: 1, fullname: "Ann Bell", surname: "Bell", removed: true, roles: [{ id: CONSULTANT }] },
  { id: 2, fullname: "Samuel Osei", surname: "Osei", roles: [{ id: CONSULTANT }] },
  { id: 3, fullname: "Sarah Dean", surname: "Dean", archived: true, roles: [{ id: REGISTRAR }] },
  { id: 2, fullname: "Samuel Osei", surname: "Osei" },
];

async function show(chosenPeople: Id[], chosenRoles: Id[] = []) {
  const heard = vi.fn();
  // Mimics an action creator: the call with arguments returns a function, and the recorder hears
  // of it when dispatch runs that function. An action that is created but not dispatched would
  // leave no record.
  const hear = (name: string) => (args: unknown) => () => heard(name, args);
  // The state is built once and no recorder changes it, so every press in a test is judged against
  // what was chosen at the start.
  const state = mapOf(INITIAL_ANALYTICS_STATE);
  const params = state
    .get("analyticsParams")
    .set("selectedDoctors", PersistentSet(chosenPeople))
    .set("roles", PersistentSet(chosenRoles));
  await render(
    <Theme>
      <ReportFilter
        periods={auditPeriods}
        chosen={state.set("analyticsParams", params)}
        roles={persist([
          { id: CONSULTANT, name: "Consultant" },
          { id: REGISTRAR, name: "Registrar" },
        ])}
        people={persist(PEOPLE)}
        nobody="Nobody"
        actions={{
          UpdateAnalyticsPeriod: hear("period"),
          UpdateAnalyticsFilter: hear("filter"),
          SelectAnalyticsRole: hear("role"),
          DeselectAnalyticsRole: hear("no role"),
          SelectAnalyticsDoctor: hear("choose"),
          DeselectAnalyticsDoctor: hear("leave out"),
        }}
        dispatch={((action: () => unknown) => action()) as never}
      />
    </Theme>,
  );
  return heard;
}

/**
 * The exact name makes the number in brackets part of the check: "Consultant (2)" is not found if
 * the button counts differently.
 */
const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }));
const tick = (name: string | RegExp) => userEvent.click(page.getByRole("checkbox", { name }));

test("whoever types one day has not chosen the other; an offered period is both", async () => {
  const heard = await show([]);
  const { start, end } = last30Days;
  // Only the first day differs from what is shown, so the end is left out of the action.
  await page.getByLabelText("First day").fill("01/02/2026");
  await press("Last 30 days");
  // An offered period of a single day: both ends are sent, and both are the last day of the 30.
  await press("Today");
  expect(heard.mock.calls).toEqual([
    ["period", { start: "01/02/2026" }],
    ["period", { start, end }],
    ["period", { start: end, end }],
  ]);
});

test("people are listed once, those who have left last, and chosen one by one or together", async () => {
  const heard = await show([2, 3]);
  const names = [...document.querySelectorAll("li")].map((row) => row.textContent.trim());
  // Two spaces stand before "Removed": one follows the name, the other follows the icon. Samuel's
  // trailing space is trimmed.
  expect(names).toEqual(["Select All", "Sarah Dean Account archived", "Samuel Osei", "Ann Bell  Removed"]);
  await tick(/Samuel/);
  await tick(/Ann/);
  // Two of three are still chosen here, as the ticks above were only recorded, so this chooses all
  // three.
  await tick("Select All");
  expect(heard.mock.calls).toEqual([
    ["leave out", [2]],
    ["choose", [1]],
    ["choose", [3, 2, 1]],
  ]);
});

test("a role shows its own people, and how many of them are chosen", async () => {
  const heard = await show([1, 2], [CONSULTANT]);
  // Two consultants and the "Select All" row.
  expect(document.querySelectorAll("li")).toHaveLength(3);
  await expect.element(page.getByRole("checkbox", { name: "Select All" })).toBeChecked();
  // This role is already chosen, so the press dispatches nothing and is missing from the calls
  // below.
  await press("Consultant (2)");
  await press("Registrar");
  await press("All");
  // Both people listed are chosen, so the press leaves them out.
  await tick("Select All");
  expect(heard.mock.calls).toEqual([
    ["role", REGISTRAR],
    ["role", null],
    ["leave out", [1, 2]],
  ]);
});
