/*
 * Runs the user panel in a browser against a store and prepared server answers, and checks which
 * requests leave it and what stays on the screen. Each test opens the panel through open(), which
 * fills the store by the same actions that fetched data would use. Answers are keyed by method and
 * address, and requests are recorded as pairs of address and body. Some tests replace an answer
 * midway, so that a refused request succeeds when it is repeated.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { StoreProps } from "../../../common/immutable-store";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import type { OrganisationUserEntry } from "../../../common/records/administration/OrganisationUser";
import { openPart } from "../../../vornalixAdmin/containers/fixture";
import type { AdminPageState } from "../../../vornalixAdmin/store";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { UserPanel } from ".";

const { EditingUser, FetchedOrganisations, SelectedUser, SelectOrganisation } = UserManagementActions.Actions;

const practice = { id: 6, name: "Granary Road Surgery" };
/**
 * Holds two of the rights that a practice offers. canRead is none of those, so no expected list of
 * roles has it.
 */
const ANN: OrganisationUserEntry = {
  id: 12,
  fullname: "Ann Bell",
  firstName: "Ann",
  phoneNumber: "07700900123",
  permissions: [{ type: "practice", practice, canRead: true, canManageDraftCases: true, canCreateDoctorCase: true }],
};
const BEN: OrganisationUserEntry = { id: 13, fullname: "Ben Cole", permissions: [] };

/**
 * The keys are paths through the tree, so the practice picked here is "31/practices/6". The
 * hospital has no departments and so nothing to choose.
 */
const CCGS: OrganisationTreeNode[] = [
  {
    key: "31",
    title: "Moor",
    children: [
      { key: "31/practices", title: "Practices", children: [{ key: "31/practices/6", title: practice.name }] },
      { key: "31/hospitals", title: "Hospitals", children: [{ key: "31/hospitals/2", title: "Empty Hospital" }] },
    ],
  },
];

const button = (name: string) => page.getByRole("button", { name, exact: true });
const combobox = (name: string) => page.getByRole("combobox", { name });
const DETAILS = "post /api/admin/users/details";
/**
 * A key from the picker begins with its group, as in "31/practices/6"; a row for an organisation
 * already held has "0/practices/6", without a place in the tree. The 12 is Ann's id.
 */
const rightsAt = (key: string) => `post /api/admin/users/12/admin/${key}`;

/**
 * Takes its props from the store, as dispatched actions must reach the panel. Nothing is rendered
 * until a user is selected.
 */
function Editor({ store, dispatch }: StoreProps<AdminPageState>) {
  const state = store.get("userManagement");
  const user = state.get("selectedUser");
  return user && <UserPanel user={user} editing={state.get("editing")} ccgs={CCGS} dispatch={dispatch} />;
}

/**
 * The record is the default answer for the details; a test that has set its own, such as a
 * failure, keeps it. The object is changed in place, so a test can go on altering it after
 * opening.
 */
async function open(answers: Record<string, unknown>, user = ANN) {
  answers[DETAILS] ??= user;
  const editor = await openPart(Editor, answers);
  editor.dispatch(FetchedOrganisations({ ccgs: CCGS, isFetchedAll: true }));
  editor.dispatch(SelectedUser(user));
  return editor;
}

/**
 * The click puts the focus into the picker, and the typed name narrows its tree. Of several
 * elements with that title, the last is clicked.
 */
async function choose(name: string, organisation: string): Promise<void> {
  await userEvent.click(combobox(name));
  await userEvent.keyboard(organisation);
  await userEvent.click(page.getByTitle(organisation, { exact: true }).last());
}

/**
 * A multiple select stays open after a choice, so Escape closes it before the next step.
 */
async function chooseRight(name: string): Promise<void> {
  await userEvent.click(combobox("Roles: of the new organisation"));
  await userEvent.click(page.getByTitle(name, { exact: true }).last());
  await userEvent.keyboard("{Escape}");
}

test("a right that is added at an organisation joins those held there, and is granted to nobody else", async () => {
  const address = rightsAt("31/practices/6");
  const { dispatch, requests } = await open({ [address]: { user: ANN } });
  await choose("Select an organisation", practice.name);
  await chooseRight("Manage practice");
  // Ben's id gives the role tables another key, so they are mounted anew and Ann's choice is lost.
  dispatch(SelectedUser(BEN));
  await expect.element(button("Add the rights")).toHaveAttribute("aria-disabled", "true");
  dispatch(SelectedUser(ANN));

  // Coming back to Ann doesn't bring the choice back; it has to be made again.
  await choose("Select an organisation", practice.name);
  await chooseRight("Manage practice");
  await userEvent.click(button("Add the rights"));
  // The request carries the full list, not just the addition: the two rights Ann holds, then
  // canWrite, which is "Manage practice".
  const roles = ["canManageDraftCases", "canCreateDoctorCase", "canWrite"];
  await vi.waitFor(() => expect(requests).toContainEqual([address, { roles }]));
});

test("what was chosen for a user stays until the server has taken it, which says why it refuses", async () => {
  const address = rightsAt("31/practices/6");
  const answers: Record<string, unknown> = { [address]: failure(400, { message: "Please choose another one, too." }) };
  const { requests } = await open(answers);
  await choose("Select an organisation", practice.name);
  await chooseRight("Manage practice");
  await userEvent.click(button("Add the rights"));
  await expect.element(page.getByRole("dialog")).toHaveTextContent("Please choose another one, too.");
  await userEvent.click(button("OK"));
  // The same choice is sent again without being made again. Once it is taken, the button is
  // disabled, and two requests have gone to the address.
  answers[address] = { user: ANN };
  await userEvent.click(button("Add the rights"));
  await expect.element(button("Add the rights")).toHaveAttribute("aria-disabled", "true");
  expect(requests.filter(([name]) => name === address)).toHaveLength(2);
});

test("that somebody sends cases for clinicians can be chosen by itself: a secretary's level comes with it", async () => {
  const address = rightsAt("0/practices/6");
  const user: OrganisationUserEntry = { ...ANN, permissions: [{ type: "practice", practice, canReport: true }] };
  const { requests } = await open({ [address]: { user } }, user);
  await userEvent.click(combobox(`Roles: ${practice.name}`));
  await userEvent.click(page.getByTitle("Secretary Create Cases", { exact: true }).last());
  // canReport was held before, and canCreateDoctorCase is the right just chosen;
  // canManageDraftCases isn't added to them.
  await vi.waitFor(() => expect(requests).toContainEqual([address, { roles: ["canReport", "canCreateDoctorCase"] }]));
});

test("whoever is no secretary any more sends no cases as one; an empty hospital can't be chosen", async () => {
  const address = rightsAt("0/practices/6");
  const { requests } = await open({ [address]: { user: ANN } });
  await userEvent.click(combobox(`Roles: ${practice.name}`));
  await userEvent.click(page.getByTitle("Manage draft cases", { exact: true }).last());
  // Only "Manage draft cases" was taken away, yet canCreateDoctorCase goes with it, so nothing is
  // left of Ann's two rights.
  await vi.waitFor(() => expect(requests).toContainEqual([address, { roles: [] }]));
  await userEvent.keyboard("{Escape}");
  await choose("Select an organisation", "Empty Hospital");
  await expect.element(combobox("Roles: of the new organisation")).toBeDisabled();
});

test("what is chosen and typed for a user goes with another organisation only after a question", async () => {
  const { dispatch } = await open({ "post /api/admin/users/organisations/31": { users: [], count: 0 } });
  // An organisation without any rights chosen is enough for the question to mention new rights.
  await choose("Select an organisation", practice.name);
  dispatch(EditingUser());
  const name = page.getByRole("textbox", { name: "First Name" });
  await name.fill("Anna");
  dispatch(SelectOrganisation("31"));
  const question = page.getByRole("dialog");
  // One dialog names both losses: the rights from the picker and the details typed in the form.
  await expect.element(question).toHaveTextContent(/new rights have not been added.*details of Ann Bell/);
  await userEvent.click(button("Stay"));
  await expect.element(question).not.toBeInTheDocument();
  await expect.element(name).toHaveValue("Anna");

  // "Stay" dropped the first attempt, so the action is dispatched again.
  dispatch(SelectOrganisation("31"));
  await userEvent.click(button("Leave"));
  await expect.element(name).not.toBeInTheDocument();
});

test("the question before somebody is removed from a service names it, and its hospital", async () => {
  const departments = [{ id: 3, name: "Cardiology", hospitalName: "Northmoor General Hospital", roles: [] }];
  await open({}, { ...ANN, departments, specialistRoles: [] });
  await userEvent.click(button("Remove from Cardiology"));
  // The text of neighbouring elements is joined without a space, hence ")Their".
  const beginning = "Cardiology (Northmoor General Hospital)Their booked calls";
  await expect.element(page.getByRole("dialog")).toHaveTextContent(beginning);
});

test("what was typed and taken back never stands there as the stored number", async () => {
  // Cancelling fetches the record first. As that fails, the fields stay open, and only the second
  // attempt closes them, with the stored number back in place.
  const answers: Record<string, unknown> = { [DETAILS]: failure(500) };
  const { dispatch } = await open(answers);
  dispatch(EditingUser());
  await page.getByRole("textbox", { name: "Mobile number" }).fill("07700900999");
  await userEvent.click(button("Cancel"));
  await userEvent.click(button("OK"));
  await expect.element(button("Cancel")).toBeVisible();
  answers[DETAILS] = ANN;
  await userEvent.click(button("Cancel"));
  await expect.element(button("Edit")).toBeVisible();
  await expect.element(page.getByRole("textbox", { name: "Mobile number" })).toHaveValue(ANN.phoneNumber);
});

test("the focus goes from the button that opens the fields to the one that closes them, and back", async () => {
  await open({});
  // Enter on the focused button removes that very button. Save is disabled while nothing has been
  // typed, so Cancel is the one to get the focus.
  button("Edit").element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(button("Cancel")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await expect.element(button("Edit")).toHaveFocus();
});
