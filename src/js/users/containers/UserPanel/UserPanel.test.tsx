import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure } from "../../../common/actions/fixture";
import { Theme } from "../../../common/components/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { OrganisationTreeNode } from "../../../common/records/OrganisationTree";
import type { OrganisationUserEntry } from "../../../common/records/OrganisationUser";
import { http } from "../../../common/utils/http";
import * as reducers from "../../../vornalixAdmin/reducers/reducers";
import type { AdminPageState } from "../../../vornalixAdmin/store";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { UserPanel } from ".";

const { EditingUser, FetchedOrganisations, SelectedUser } = UserManagementActions.Actions;

const practice = { id: 6, name: "Granary Road Surgery" };
const ANN: OrganisationUserEntry = {
  id: 12,
  fullname: "Ann Bell",
  firstName: "Ann",
  phoneNumber: "07700900123",
  permissions: [{ type: "practice", practice, canRead: true, canManageDraftCases: true, canCreateDoctorCase: true }],
};
const BEN: OrganisationUserEntry = { id: 13, fullname: "Ben Cole", permissions: [] };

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
const granted = (key: string, roles: string[]) => [`/api/admin/users/12/admin/${key}`, { roles }];

async function open() {
  const post = vi.spyOn(http, "post").mockResolvedValue({ user: ANN });
  const store = createImmutableStore<AdminPageState>(reducers);
  store.dispatch(FetchedOrganisations({ ccgs: CCGS, isFetchedAll: true }));
  store.dispatch(SelectedUser(ANN));
  const Page = connectStore<AdminPageState>(({ store: state, dispatch }) => {
    const management = state.get("userManagement");
    const user = management.get("selectedUser");
    const editor = user && (
      <UserPanel user={user} editing={management.get("editing")} ccgs={CCGS} dispatch={dispatch} />
    );
    return <Theme>{editor}</Theme>;
  }, store);
  await render(<Page />);
  return { ...store, post };
}

async function choose(name: string, organisation: string): Promise<void> {
  await userEvent.click(combobox(name));
  await userEvent.keyboard(organisation);
  await userEvent.click(page.getByTitle(organisation, { exact: true }).last());
}

async function chooseRight(name: string): Promise<void> {
  await userEvent.click(combobox("Roles: of the new organisation"));
  await userEvent.click(page.getByTitle(name, { exact: true }).last());
  await userEvent.keyboard("{Escape}");
}

beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(console, "error").mockReturnValue();
});

test("a right that is added at an organisation joins those held there, and is granted to nobody else", async () => {
  const { dispatch, post } = await open();
  await choose("Select an organisation", practice.name);
  await chooseRight("Manage practice");
  dispatch(SelectedUser(BEN));
  await expect.element(button("Add the rights")).toHaveAttribute("aria-disabled", "true");
  dispatch(SelectedUser(ANN));

  await choose("Select an organisation", practice.name);
  await chooseRight("Manage practice");
  await userEvent.click(button("Add the rights"));
  const roles = ["canManageDraftCases", "canCreateDoctorCase", "canWrite"];
  await vi.waitFor(() => expect(post.mock.calls[0]).toEqual(granted("31/practices/6", roles)));
});

test("whoever is no secretary any more sends no cases as one; an empty hospital can't be chosen", async () => {
  const { post } = await open();
  await userEvent.click(combobox(`Roles: ${practice.name}`));
  await userEvent.click(page.getByTitle("Manage draft cases", { exact: true }).last());
  await vi.waitFor(() => expect(post.mock.calls[0]).toEqual(granted("0/practices/6", [])));
  await userEvent.keyboard("{Escape}");
  await choose("Select an organisation", "Empty Hospital");
  await expect.element(combobox("Roles: of the new organisation")).toBeDisabled();
});

test("what was typed and taken back never stands there as the stored number", async () => {
  const { dispatch, post } = await open();
  dispatch(EditingUser());
  await page.getByRole("textbox", { name: "Mobile number" }).fill("07700900999");
  post.mockRejectedValueOnce(failure(500));
  await userEvent.click(button("Cancel"));
  await expect.element(button("Cancel")).toBeVisible();
  post.mockResolvedValueOnce(ANN);
  await userEvent.click(button("Cancel"));
  await expect.element(button("Edit")).toBeVisible();
  await expect.element(page.getByRole("textbox", { name: "Mobile number" })).toHaveValue(ANN.phoneNumber);
});
