/*
 * Drives the people page of a service in a browser, with the server replaced by a table of
 * answers, and checks what the manager sees and which requests go out. Each test calls open, which
 * fills a store, renders the page together with its dialogs and returns two functions. One lists
 * the requests so far other than reads; the other changes the record on the server's side and has
 * the page fetch it. Answers are keyed by method and address, and one given as a function can
 * differ from request to request.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../../common/actions/fixture";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { ServiceRecord, ServiceRole, ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY, MANAGER, noRoster } from "../../actions/fixture";
import { ServiceActions } from "../../actions/ServiceActions";
import * as reducers from "../../reducers/reducers";
import type { ServicePageState } from "../../store";
import { ServiceUsersManager } from ".";

const { FetchService } = ServiceActions.Actions;

/**
 * The fields passed in come last and win over the defaults. The surname is the last word, so "Ann
 * Bell" gives "Bell". Being on-boarded by default, nobody is offered an invitation unless a test
 * says otherwise.
 */
const person = (id: number, fullname: string, fields: Partial<ServiceUserEntry>): ServiceUserEntry => ({
  id,
  fullname,
  surname: fullname.split(" ").at(-1),
  username: `${id}@nhs.test`,
  onboarded: true,
  ...fields,
});
const CONSULTANT = { id: 51, name: "Consultant" };
const REGISTRAR = { id: 52, name: "Registrar" };
const ANN = person(1, "Ann Bell", { isSpecialist: true, canRead: true, canReport: true, roles: [CONSULTANT] });
const CARL = person(2, "Carl Dunn", { isSpecialist: true, locked: true });
/**
 * Reporting is the one right Eve has, so revoking it brings up the question about unlinking her.
 */
const EVE = person(3, "Eve Ford", { canReport: true });

/**
 * Ann is in both lists of the record, yet the test of the selection expects just one marked row
 * for her.
 */
const SERVICE: ServiceRecord = {
  ...CARDIOLOGY,
  canRead: true,
  canWrite: true,
  roles: [CONSULTANT, REGISTRAR],
  specialists: [ANN, CARL],
  admins: [EVE, ANN],
};

/** The people of a service, whose record the test can change behind the page. */
async function open(fields: Partial<ServiceRecord> = {}, answers: Record<string, unknown> = {}) {
  // Keeps the console quiet, also in the tests whose requests fail on purpose.
  vi.spyOn(console, "error").mockReturnValue();
  // The answer to the get request hands out this very object, so a department replaced later is
  // what the next fetch receives.
  const server = { department: { ...SERVICE, ...fields } };
  // Later entries win, so a test can override the answers of the roster and of the service itself.
  const { requests } = startWith({ ...noRoster(), [`get ${ADDRESS}`]: () => server, ...answers });
  const store = createImmutableStore<ServicePageState>(reducers);
  store.dispatch({ type: "UserFetched", args: { ...MANAGER, user: { ...MANAGER.user, fullname: " Nadia Rahman" } } });
  store.dispatch({ type: "SetCurrentView", args: "users" });
  const Page = connectStore<ServicePageState>(
    (props) => (
      <Theme>
        <ServiceUsersManager {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Page />);
  // Changes add up: each is merged into the record left by the one before. The fetch is awaited,
  // so a test can go on with the new record in the store.
  const tell = async (change: Partial<ServiceRecord>) => {
    server.department = { ...server.department, ...change };
    await store.dispatch(FetchService());
  };
  // The page renders nothing while the store has no selected service, so the record is fetched
  // once here without a change.
  await tell({});
  // Reads are left out so that the fetches made by tell don't count. The list is filtered anew at
  // each call, which lets a test poll it.
  const sent = () => requests.filter(([name]) => !name.startsWith("get "));
  return { sent, tell };
}

/**
 * Exact, because names overlap: "Remove" would otherwise also find "Remove role Registrar".
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const row = (name: string) => page.getByRole("row").filter({ hasText: name });
/**
 * A row without the attribute has null for ariaCurrent and is dropped. The document is read at
 * once, without waiting, so the page must have settled before the call.
 */
const names = () =>
  [...document.querySelectorAll("tr")].flatMap(({ ariaCurrent, textContent }) => (ariaCurrent ? [textContent] : []));
const REPORTS = "the use of the reporting dashboard";

/** By the keyboard alone. */
async function select(name: string) {
  // A row must be able to take the focus for this to work. Waiting for the mark afterwards makes
  // sure that the person is selected before a test looks for their buttons.
  (row(name).element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(row(name)).toHaveAttribute("aria-current");
}

test("a right that the server refuses stays as it was, and its giver hears so", async () => {
  // Carl starts without the reporting right, so the button offers to grant it. After the refusal
  // it must still offer the same and not be pressed.
  await open({}, { [`post ${ADDRESS}/users/2/reporting`]: failure(500) });
  await select("Carl Dunn");
  await button(`Click to grant ${REPORTS} to this user`).click();
  await expect.element(page.getByText("Unable to complete your request, please try again")).toBeVisible();
  await button("OK").click();
  await expect.element(button(`Click to grant ${REPORTS} to this user`)).toHaveAttribute("aria-pressed", "false");
});

test("whoever would leave the service with a right is asked about first, by the rights of now", async () => {
  const address = `post ${ADDRESS}/users/3/reporting`;
  // Eve is selected while she has a second right, which the server then takes from her. The newer
  // record, with reporting alone, has to decide whether the question comes.
  const { sent, tell } = await open({ admins: [{ ...EVE, canBookErs: true }] }, { [address]: { success: true } });
  await select("Eve Ford");
  await tell({ admins: [EVE] });

  const revoke = button(`Click to revoke ${REPORTS} from this user`);
  for (const answer of ["No", "Yes"]) {
    // Checked at the start of both rounds: nothing is sent before the first click, and nothing by
    // the answer "No".
    expect(sent()).toEqual([]);
    await revoke.click();
    await expect
      .element(page.getByRole("dialog"))
      .toHaveTextContent(
        "Eve FordThis user will be unlinked from the service after access to report is revoked. Are you sure?",
      );
    await button(answer).click();
  }
  await expect.poll(sent).toEqual([[address, { reporting: false }]]);
});

test("the right that no button takes goes just before the last one, or both stay", async () => {
  // An address here, which hides the helper of the same name within this test.
  const names = `post ${ADDRESS}/users/3/manageReportPid`;
  const reports = `post ${ADDRESS}/users/3/reporting`;
  // Taken from the front one by one: the first attempt fails and the second goes through.
  const answers: unknown[] = [failure(500), { success: true }];
  const { sent } = await open(
    { admins: [{ ...EVE, canGenerateReportWithPID: true }] },
    { [names]: () => answers.shift(), [reports]: { success: true } },
  );
  const revoke = async () => {
    await button(`Click to revoke ${REPORTS} from this user`).click();
    await button("Yes").click();
  };
  await select("Eve Ford");
  await revoke();
  await button("OK").click();
  const withoutNames = [names, { access: false }];
  // After the failure the reporting right must not have been touched. The second attempt starts
  // from the beginning, so the same request comes twice before the one for reporting.
  expect(sent()).toEqual([withoutNames]);
  await revoke();
  await expect.poll(sent).toEqual([withoutNames, withoutNames, [reports, { reporting: false }]]);
});

test("managers give up only after a question what they can't give back to themselves", async () => {
  const address = `post ${ADDRESS}/users/9/manageConfiguration`;
  // The id has to be the signed-in manager's, as that is how the page knows the right to be their
  // own. The right to read remains, so no question about unlinking comes first.
  const own = person(9, "Nadia Rahman", { canRead: true, canManageConfiguration: true });
  const answers = { [address]: { success: true }, "get /user/current": MANAGER };
  // The service needs the flag as well: without it the button for this right would be disabled.
  const { sent } = await open({ canManageConfiguration: true, admins: [own] }, answers);
  await select("Nadia Rahman");

  for (const answer of ["Cancel", "Give up access"]) {
    expect(sent()).toEqual([]);
    await button("Click to revoke the permission to manage service configuration.").click();
    await button(answer).click();
  }
  await expect.poll(sent).toEqual([[address, { access: false }]]);
});

test("the selection stays with its person, and ends when they leave", async () => {
  const { tell } = await open();
  await select("Ann Bell");
  await button("Name").first().click();
  // Element 0 is the heading row, so 1 is the first person. Carl ahead of Ann shows that the order
  // has turned.
  await expect.poll(() => page.getByRole("row").elements()[1]?.textContent).toContain("Carl Dunn");
  expect(names()).toEqual([expect.stringContaining("Ann Bell")]);

  await tell({ specialists: [CARL], admins: [] });
  expect(names()).toEqual([]);
  // Ann is back with the same id, but the selection ended when she left and must not return with
  // her.
  await tell({ specialists: [ANN, CARL] });
  expect(names()).toEqual([]);
});

test("somebody is removed by the manager's own name, also when the list changes meanwhile", async () => {
  const { sent, tell } = await open({}, { [`delete ${ADDRESS}/specialists/1`]: { success: true } });
  await select("Ann Bell");
  await button("Remove").click();
  // The name of the person to be removed is the wrong one: the question wants the manager's.
  await page.getByRole("textbox").fill("Ann Bell");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText(/did not match our record/)).toBeVisible();
  await button("OK").click();
  expect(sent()).toEqual([]);

  await button("Remove").click();
  // While the question is open, Abe comes in at the front and Ann moves to the end. The request
  // must still be for id 1, not for whoever now has her former row.
  await tell({ specialists: [person(4, "Abe Able", { isSpecialist: true }), CARL, ANN] });
  // The record has a space before the name. Other capitals and a space at the end must be accepted
  // too.
  await page.getByRole("textbox").fill("nadia RAHMAN ");
  await userEvent.keyboard("{Enter}");
  await expect.poll(sent).toEqual([[`delete ${ADDRESS}/specialists/1`, undefined]]);
});

test("a job title that was not saved comes back to be sent again", async () => {
  const answers: unknown[] = [failure(500), { success: true }];
  const address = `post ${ADDRESS}/specialists/2/title`;
  const { sent } = await open({}, { [address]: () => answers.shift() });
  await row("Carl Dunn").getByRole("button", { name: "Change job title" }).click();
  await page.getByRole("textbox").fill("Fellow");
  await userEvent.keyboard("{Enter}");
  await button("OK").click();
  await expect.element(page.getByRole("textbox")).toHaveValue("Fellow");
  // Nothing is typed again in between, so the second request shows that the field came back with
  // its text ready to send.
  await button("Done").click();
  await expect.poll(sent).toEqual([
    [address, { introduction: "Fellow" }],
    [address, { introduction: "Fellow" }],
  ]);
});

test("a specialist keeps a role", async () => {
  const address = `post ${ADDRESS}/specialists/1/roles`;
  const department = { ...SERVICE, specialists: [{ ...ANN, roles: [CONSULTANT, REGISTRAR] }] };
  const { sent } = await open({}, { [address]: { department } });
  await select("Ann Bell");
  await button("Change roles").click();
  // Consultant is Ann's sole role, so unticking it would leave none and nothing is sent. Her roles
  // stay at 51, and ticking Registrar then sends 51 and 52 in one request.
  await page.getByRole("checkbox", { name: "Consultant" }).click();
  await page.getByRole("checkbox", { name: "Registrar" }).click();
  await expect.element(page.getByRole("checkbox", { name: "Registrar" })).toBeChecked();
  expect(sent()).toEqual([[address, { roles: [51, 52] }]]);
});

test("a role that is refused stays typed, and one is taken from everybody only after a question", async () => {
  const answers = { [`post ${ADDRESS}/roles`]: failure(400), [`delete ${ADDRESS}/roles/52`]: { department: SERVICE } };
  const hub = (id: number, name: string, roles: ServiceRole[]) => ({ id, name, roles });
  // Only the first hub depends on Registrar alone. The text looked for below runs straight from
  // its name to "will then", so naming the clinic or the pathway itself as well would fail the
  // test.
  const triageHubs = [hub(3, "Registrar on call", [REGISTRAR]), hub(4, "Clinic", [CONSULTANT, REGISTRAR])];
  const { sent } = await open({ pathways: [{ id: 2, name: "Chest pain", triageHubs }] }, answers);
  await button("Configure user roles").click();
  const field = page.getByRole("textbox", { name: "Name of new role" });
  await field.fill("Registrar");
  // With a name typed but not added, Escape must bring up a question instead of closing the
  // dialog.
  await userEvent.keyboard("{Escape}");
  await button("Stay").click();
  await field.click();
  await userEvent.keyboard("{Enter}");
  await button("OK").click();
  await expect.element(field).toHaveValue("Registrar");

  await button("Remove role Registrar").click();
  await expect
    .element(page.getByText("Calls to Chest pain (Registrar on call) will then go to all other"))
    .toBeVisible();
  await button("No").click();
  // The one request is the refused addition; the answer "No" must not add another.
  expect(sent()).toHaveLength(1);
  await button("Remove role Registrar").click();
  await button("Yes").click();
  await expect.poll(() => sent().at(-1)).toEqual([`delete ${ADDRESS}/roles/52`, undefined]);
});

test("whoever may not change people only looks at them", async () => {
  await open({ canWrite: false, admins: [] });
  await row("Carl Dunn").click();
  await expect.element(page.getByText("account locked")).toBeVisible();
  await expect.element(page.getByText("No\u00a0administrator\u00a0in this service")).toBeVisible();
  const offered = page.getByRole("button").elements() as HTMLElement[];
  // Buttons go by their title, or by their text where they have none, and the set folds repeats
  // from several rows. As the whole set is compared, a button for changing people would fail the
  // test.
  expect(new Set(offered.map(({ title, textContent }) => title || textContent))).toEqual(
    new Set(["Specialists", "Administrators", "", "Name", "Job Title", "Copy e-mail address"]),
  );
});
