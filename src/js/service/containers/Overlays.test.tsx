/*
 * Runs the overlays in a browser with the real store and reducers; only the two HTTP methods are
 * replaced. A test opens one dialog through an action, works it with clicks and keys as a user
 * would, and then looks at the screen and at the requests that were sent. The spies are shared by
 * all tests, so they are reset before each one, and answers that a test needs must be queued
 * before the step that asks for them.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { Theme } from "../../common/components/frame/Theme";
import { connectStore, createImmutableStore } from "../../common/immutable-store";
import type { UserEntry } from "../../common/records/people/UserEntry";
import type { ServiceRole, ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import { http } from "../../common/utils/server/http";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { ADDRESS, CARDIOLOGY } from "../actions/fixture";
import { ServiceActions } from "../actions/ServiceActions";
import * as reducers from "../reducers/reducers";
import type { ServicePageState } from "../store";
import { Overlays } from "./Overlays";

const { ConfigureSpecialistOrdering, CreatingServiceUser, FetchedService, InvitingAdmin, InvitingSpecialist } =
  ServiceActions.Actions;

const ROLES: ServiceRole[] = [
  { id: 1, name: "Consultant" },
  { id: 2, name: "Registrar" },
];
/**
 * Both names begin with "Sa", so either could answer the first search. The accent shows what
 * becomes of it in the keyword.
 */
const SAM: UserEntry = { id: 4, fullname: "Samuel Ósei", email: "sam@nhs.net" };
const SARAH: UserEntry = { id: 5, fullname: "Sarah Dean", email: "sarah@nhs.net" };

const get = vi.spyOn(http, "get");
const post = vi.spyOn(http, "post");
/**
 * Without exact, a name would also match as a part of a longer one, in any case of letters.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const press = (name: string) => userEvent.click(button(name));
const choose = (label: string, answer: string) => userEvent.selectOptions(page.getByLabelText(label), answer);

/**
 * Dialogs stands beside the overlays because alerts and questions appear there; without it the
 * tests would find no "OK", "Stay" or "Leave" to press.
 */
async function open(action: DeferredAction<unknown>, roles = ROLES, specialists: ServiceUserEntry[] = []) {
  const store = createImmutableStore<ServicePageState>(reducers);
  const Page = connectStore<ServicePageState>(
    (props) => (
      <Theme>
        <Overlays {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  // The service has to be in the store before the action, since the form for a new user shows
  // nothing without a selected one.
  await store.dispatch(FetchedService({ department: { ...CARDIOLOGY, roles, specialists } }));
  await store.dispatch(action);
  await render(<Page />);
  // Makes sure that the dialog was there, so that its absence later on means it was closed.
  await expect.element(page.getByRole("dialog")).toBeVisible();
}

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  get.mockReset();
  // Posts succeed unless a test queues a refusal, and the reset also drops calls and queued
  // answers left by the test before.
  post.mockReset().mockResolvedValue({ success: true });
});

/**
 * Filling replaces the old text, so this may be called again with another address, as one of the
 * cases below does.
 */
async function introduce(email = "ann.bell@nhs.net"): Promise<void> {
  const texts = { "First Name": "Ann", Surname: "Bell", "Job Title": "Registrar", "E-mail Address": email };
  for (const [name, text] of Object.entries(texts)) await page.getByRole("textbox", { name }).fill(text);
}

test("a refused account leaves its form, and reports that name patients bring the reports", async () => {
  await open(CreatingServiceUser());
  await introduce();
  await choose("Patient Identifiable Information (PID) Access", "Yes");
  // Refuses one request only; the second "Create" meets the default success.
  post.mockRejectedValueOnce(failure(409));
  await press("Create");
  await expect.element(page.getByText("There is already a user registered")).toBeVisible();
  await press("OK");
  // Nothing but the address is entered again. That "Ann" is in the second request shows that the
  // form kept the rest.
  await page.getByRole("textbox", { name: "E-mail Address" }).fill("ann.bell2@nhs.net");
  await press("Create");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(post).toHaveBeenCalledTimes(2);
  // The answer from the list is the text "true", while the report access that came with it is a
  // boolean set by the form. Role 1 was not picked in this test: the draft starts with it.
  expect(post).toHaveBeenLastCalledWith(
    `${ADDRESS}/users`,
    expect.objectContaining({ firstName: "Ann", email: "ann.bell2@nhs.net", pid: "true", reporting: true, roles: [1] }),
  );
});

test.each([
  {
    fault: "a specialist without a role",
    roles: ROLES,
    // Consultant is already chosen when the form opens, so this press takes it away and leaves no
    // role.
    change: () => press("Consultant"),
    told: "Please select a role.",
  },
  {
    fault: "somebody who could do nothing there",
    roles: [],
    // The service has no roles to pick, so being a specialist would have been enough; with "No"
    // here nothing is left that ties the account to the service.
    change: () => choose("Specialist Role", "No"),
    told: "Please select a role.",
  },
  {
    fault: "an address outside the NHS",
    roles: ROLES,
    change: () => introduce("ann@mail.test"),
    told: "The e-mail address you have entered is not a valid NHS mailbox.",
  },
])("no account is made for $fault", async ({ roles, change, told }) => {
  await open(CreatingServiceUser(), roles);
  await introduce();
  await change();
  await press("Create");
  // Waiting for the message comes first: by then the press has been handled, and the absence of a
  // request means something.
  await expect.element(page.getByText(told)).toBeVisible();
  expect(post).not.toHaveBeenCalled();
});

test("whoever is found last is added, in the role that is chosen", async () => {
  await open(InvitingSpecialist());
  const field = page.getByRole("combobox");
  // Two answers held back by hand, so that the later search can be answered before the earlier
  // one.
  const [older, latest] = [laterAnswer(), laterAnswer()];
  get.mockReturnValueOnce(older.answer).mockReturnValueOnce(latest.answer);
  await userEvent.type(field, "Sa");
  // The first search must be under way before more is typed, or there would be no older answer to
  // come late.
  await expect.poll(() => get.mock.calls.length).toBe(1);
  await userEvent.type(field, "m Ós{Enter}");
  await expect.poll(() => get.mock.calls.length).toBe(2);
  // The field holds "Sam Ós" by now; the keyword is in small letters and has lost its accent.
  expect(get.mock.calls.map(([, fields]) => fields)).toEqual([{ keyword: "sa" }, { keyword: "sam os" }]);
  latest.give({ items: [SAM] });
  await expect.element(page.getByText("sam@nhs.net")).toBeVisible();
  older.give({ items: [SARAH] });
  // The Enter typed along with the search came before any result, so nobody has been chosen yet.
  await expect.element(button("Add")).toBeDisabled();
  await userEvent.keyboard("{Enter}");

  await press("Add");
  // The question about the role has a "Cancel" of its own, the last one on the page. Taking it
  // sends nothing, and "Add" can be pressed again.
  await userEvent.click(button("Cancel").last());
  expect(post).not.toHaveBeenCalled();
  await press("Add");
  await press("Registrar");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The 4 is Samuel's id. A 5 would mean that Sarah's late answer had replaced the newer list.
  expect(post.mock.calls).toEqual([[`${ADDRESS}/specialists/4`, { roles: [2] }]]);
});

test("a refused administrator stays chosen, until the choice is taken back", async () => {
  await open(InvitingAdmin());
  get.mockResolvedValueOnce({ items: [SAM] });
  await userEvent.type(page.getByRole("combobox"), "sam");
  await userEvent.click(page.getByText("sam@nhs.net"));
  post.mockRejectedValueOnce(failure(500));
  await press("Add");
  await press("OK");
  // Looked for inside the dialog after the alert is gone: the refusal must not undo the choice.
  await expect.element(page.getByRole("dialog").getByText("sam@nhs.net")).toBeVisible();
  await press("Clear");
  await expect.element(button("Add")).toBeDisabled();
  // Going back into the emptied field must not bring up the results of the old search.
  await userEvent.click(page.getByRole("combobox"));
  await expect.element(page.getByText("sam@nhs.net")).not.toBeInTheDocument();
});

test("a call order that was changed is dropped only after a question", async () => {
  const people = ["Ann Bell", "Ben Cole"].map((name, id) => ({ id, name, fullname: name, username: `${id}@nhs.test` }));
  await open(ConfigureSpecialistOrdering(), [], people);
  // A locator is looked up anew at every use, so this is whoever stands first at that moment, not
  // Ann's entry.
  const first = page.getByRole("listitem").first();
  await button("Move down").first().click();
  await expect.element(first).toHaveTextContent("Ben Cole");
  // Escape and "Cancel" must both ask first. "Stay" keeps the changed order, with Ben still on
  // top, and "Leave" closes the dialog.
  await userEvent.keyboard("{Escape}");
  await press("Stay");
  await expect.element(first).toHaveTextContent("Ben Cole");
  await press("Cancel");
  await press("Leave");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
