/*
 * Drives the administration of a service through its tabs, with prepared answers in place of the
 * server, and checks the requests sent as much as what is on screen. Each test opens the screen
 * with its own answers, walks to a tab by name and then reads the sent requests in order. Most of
 * the rules tested concern what a trail keeps, and what it forgets, when tabs, pathways or users
 * change.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { StoreProps } from "../../common/immutable-store";
import { thisWeek } from "../../common/utils/times/periods";
import { ADDRESS, CARDIOLOGY } from "../actions/fixture";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { openPart } from "./fixture";
import { Overlays } from "./Overlays";
import { ServiceManager } from "./ServiceManager";

/**
 * Both parts get the same store and dispatch, so a dialog opened by an action of the manager can
 * appear in the overlays.
 */
const Screen = (props: StoreProps<ServicePageState>) => (
  <>
    <ServiceManager {...props} />
    <Overlays {...props} />
  </>
);

const [CHEST_PAIN, PALPITATIONS] = [
  { id: 61, name: "Chest pain" },
  { id: 62, name: "Palpitations" },
];
const SERVICE = { ...CARDIOLOGY, canManageConfiguration: true, pathways: [CHEST_PAIN, PALPITATIONS] };
const PEOPLE = [
  { id: 7, firstName: "Ann", surname: "Bell" },
  { id: 8, firstName: "Ben", surname: "Cole" },
];
const WEEK = { startDate: thisWeek.start, endDate: thisWeek.end };

/**
 * The service itself is answered for every test, since the manager renders nothing without a
 * selected one. The test's own answers are spread last and may replace it.
 */
const open = (answers: Record<string, unknown>) =>
  openPart(Screen, { [`get ${ADDRESS}`]: { department: SERVICE }, ...answers });
/**
 * The tabs are pressed in the order given, so an inner tab is reached by naming the outer one
 * first.
 */
const show = async (...tabs: string[]): Promise<void> => {
  for (const name of tabs) await userEvent.click(page.getByRole("tab", { name, exact: true }));
};
/**
 * Where several buttons bear the same name, the last one in the document is pressed.
 */
const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }).last());
const tick = (name: string) => userEvent.click(page.getByRole("checkbox", { name }));

async function search(text: string): Promise<void> {
  await page.getByRole("searchbox").fill(text);
  await userEvent.keyboard("{Enter}");
}

test("a service asks for a case to be deleted", async () => {
  // Shared by both answers below: the request adds a row, and the list, whose answer is computed
  // when asked, contains it from then on.
  const items: unknown[] = [];
  await open({
    [`post ${ADDRESS}/delete/request`]: () => ({ items, count: items.length }),
    [`post ${ADDRESS}/serviceDeleteRequest`]: ({ caseId, reasonForDeletion: reason }: Record<string, string>) => {
      items.push({ id: 5, user: { fullname: "Nadia Rahman" }, dateCreated: 0, caseId, reason, status: "Requesting" });
      return { success: true };
    },
  });
  await show("Delete request");
  await press("Request delete case");
  for (const [name, text] of [
    ["Case ID", "12"],
    ["Patient name", "Ann Bell"],
    ["Reason for deletion", "Sent twice"],
  ] as const)
    await page.getByRole("textbox", { name }).fill(text);
  await press("Submit");
  await expect.element(page.getByRole("cell", { name: "Sent twice" })).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("the trail of some of the service's people is searched by the same words; without any of them it is everybody's", async () => {
  const trail = `post ${ADDRESS}/adminAudits`;
  const { sent } = await open({ [trail]: { items: [], count: 0, users: PEOPLE } });
  await show("Audit trail");
  await search("email");
  await press("Filter By users");
  await tick("Ann Bell");
  // Awaited before the next tick, because that one has to start from the changed choice.
  await expect.element(page.getByRole("checkbox", { name: "Ann Bell" })).not.toBeChecked();
  await tick("Ben Cole");
  await expect.element(page.getByRole("checkbox", { name: "Ann Bell" })).toBeChecked();
  const asked = sent().map(([, fields]) => fields as { searchKey: string; doctorIds: number[] });
  // While nobody is chosen, all boxes are ticked. Unticking Ann (7) therefore leaves [8], and
  // unticking Ben as well leaves nobody, which is sent as an empty list and ticks everybody again.
  expect(asked.map(({ searchKey, doctorIds }) => [searchKey, doctorIds])).toEqual([
    ["", []],
    ["email", []],
    ["email", [8]],
    ["email", []],
  ]);
});

test("a trail stays as it was left when another tab is opened, and is read anew by a press on its own", async () => {
  const { sent } = await open({ [`post ${ADDRESS}/adminAudits`]: { items: [], count: 0 } });
  await show("Audit trail");
  await search("email");
  // One request comes from opening the trail, the other from the search.
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  await show("User management", "Audit trail");
  await expect.element(page.getByRole("searchbox")).toHaveValue("email");
  // Coming back to the outer tab has sent nothing, so the count is still 2.
  expect(sent()).toHaveLength(2);
  // This tab is already open; pressing it again starts the trail afresh, with a third request and
  // an empty search box.
  await show("Analytics");
  await vi.waitFor(() => expect(sent()).toHaveLength(3));
  await expect.element(page.getByRole("searchbox")).toHaveValue("");
});

test("each pathway has a change log of its own, also after another one was removed", async () => {
  // Before a pathway is picked, the log is asked for with 0 in the place of the id.
  const logOf = (pathwayId: number) => `postJson ${ADDRESS}/pathways/${pathwayId}/triagehubs/0/records`;
  const answer = { items: [], count: 0, users: PEOPLE };
  const { sent, dispatch } = await open({
    [`post ${ADDRESS}/adminAudits`]: { items: [], count: 0 },
    [logOf(0)]: answer,
    [logOf(PALPITATIONS.id)]: answer,
  });
  const latest = () => sent().at(-1);
  await show("Audit trail", "Configuration");
  await search("email");
  await vi.waitFor(() => expect(latest()).toMatchObject([logOf(0), { searchKey: "email" }]));

  await userEvent.click(page.getByText(PALPITATIONS.name));
  // Another pathway begins with this week and without the earlier search for "email", and asks for
  // its users along with the records.
  const whole = { ...WEEK, offset: 0, searchKey: "", userIds: [], isFetchUsers: true };
  await vi.waitFor(() => expect(latest()).toMatchObject([logOf(PALPITATIONS.id), whole]));

  // Removing Chest pain moves Palpitations from second place to first. The requests below must
  // still carry id 62, which fails if the choice is remembered by position.
  await dispatch(ServiceActions.Actions.FetchedService({ department: { ...SERVICE, pathways: [PALPITATIONS] } }));
  await press("Filter By users");
  await tick("Ann Bell");
  await vi.waitFor(() => expect(latest()).toMatchObject([logOf(PALPITATIONS.id), { userIds: [8] }]));
  await tick("Ben Cole");
  // With nobody left ticked this log sends [-1], unlike the other trail, which sends an empty
  // list.
  await vi.waitFor(() => expect(latest()).toMatchObject([logOf(PALPITATIONS.id), { userIds: [-1] }]));
});
