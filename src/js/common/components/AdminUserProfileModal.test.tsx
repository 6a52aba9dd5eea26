/*
 * Drives the profile dialog in a browser over a store made of the real reducers, with just the
 * HTTP calls replaced. A test opens the page, dispatches the edit action through the store, and
 * then works on the fields and buttons as a user would. The queued upload answers decide how each
 * save ends. The spies are shared by all tests, so they are reset before each one.
 */
import type { MapOf } from "immutable";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../actions/fixture";
import { UserAdminActions } from "../actions/UserAdminActions";
import { connectStore, createImmutableStore } from "../immutable-store";
import type { Id, User } from "../records/people/UserRecord";
import type { CommonState } from "../reducers/CommonState";
import * as reducers from "../reducers/reducers";
import { type UsersState, users } from "../reducers/users";
import { http } from "../utils/server/http";
import { mapOf } from "../utils/store/persistent";
import { askBy } from "../utils/typing/unsavedWork";
import { AdminUserProfileModal } from "./AdminUserProfileModal";
import { Dialogs } from "./dialogs/Dialogs";
import { Theme } from "./frame/Theme";

const { CancelEditUserProfile, EditUserProfile, SaveUserProfile } = UserAdminActions.Actions;

const ANN: User = { id: 7, username: "ann", firstName: "Ann", surname: "Bell", hasAvatar: true };
const BEN: User = { id: 8, username: "ben", firstName: "Ben", surname: "Cole" };

const get = vi.spyOn(http, "get");
const upload = vi.spyOn(http, "upload");
const onSaved = vi.fn();
const surname = page.getByRole("textbox", { name: "Surname" });
const press = (name: string) => userEvent.click(page.getByRole("button", { name }));

/**
 * The message dialogs are drawn beside the profile, so that a failed save has an "OK" to press.
 * The returned `edit` gives back what dispatch returns, so a test can await the profile or leave
 * it on its way.
 */
async function open() {
  const store = createImmutableStore<CommonState & { users: MapOf<UsersState> }>({ ...reducers, users });
  const Page = connectStore<CommonState & { users: MapOf<UsersState> }>(
    (props) => (
      <Theme>
        <AdminUserProfileModal {...props} onSaved={onSaved} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Page />);
  return { ...store, edit: (id: Id) => store.dispatch(EditUserProfile(mapOf({ id }))) };
}

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  onSaved.mockReset();
  // User 7 gets Ann; any other address gets Ben.
  get.mockReset().mockImplementation(async (address) => (address.includes("/7/") ? ANN : BEN));
  upload.mockReset();
});

test("a photo is saved at once and by itself: typed text stays, and is all that is saved afterwards", async () => {
  const { edit } = await open();
  await edit(7);
  await surname.fill("Dean");
  await expect.element(page.getByTitle("Turn photo")).not.toBeInTheDocument();
  upload.mockResolvedValueOnce({ ...ANN, hasAvatar: false });
  await userEvent.click(page.getByTitle("Remove photo"));
  await expect.element(page.getByText("Upload an image")).toBeVisible();
  await expect.element(surname).toHaveValue("Dean");
  // The photo goes out through `update` with `saveNow`, which passes no callback, so `onSaved`
  // stays silent.
  expect(onSaved).not.toHaveBeenCalled();

  // The first save fails and its message is dismissed. The typed surname must survive that, as the
  // second press sends the same change set again.
  upload.mockRejectedValueOnce(new Error("lost"));
  await press("Save");
  await press("OK");
  upload.mockResolvedValueOnce({ ...ANN, surname: "Dean" });
  await press("Save");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(upload.mock.calls.map(([, fields]) => fields)).toEqual([
    { avatar: "", originalAvatar: "" },
    { surname: "Dean" },
    { surname: "Dean" },
  ]);
  expect(onSaved).toHaveBeenCalledOnce();
});

test("text that nobody has saved is not closed without a question", async () => {
  const { edit } = await open();
  await edit(7);
  await surname.fill("Dean");
  // The question is answered with no at first and with yes the second time. What `askBy` returns
  // runs when the test ends, so the answers do not reach other tests.
  onTestFinished(askBy(vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(true)));
  await press("Close");
  await expect.element(surname).toHaveValue("Dean");
  await press("Close");
  await expect.element(surname).not.toBeInTheDocument();
  // Opened again, the profile shows the stored surname: the discarded text is gone from the change
  // set too.
  await edit(7);
  await expect.element(surname).toHaveValue("Bell");
});

test("late answers neither open a profile that was closed nor replace the one that is open", async () => {
  const { dispatch, edit } = await open();
  const late = laterAnswer<User>();
  // Ann's answer is held back until Ben is open, and must then be dropped.
  get.mockReturnValueOnce(late.answer);
  const first = edit(7);
  await edit(8);
  late.give(ANN);
  await first;
  await expect.element(surname).toHaveValue("Cole");

  const saved = laterAnswer<User>();
  upload.mockReturnValueOnce(saved.answer);
  // Dispatched straight to the store, so that the dialog can be closed between the request and its
  // answer.
  const save = dispatch(SaveUserProfile({ id: 8, changeSet: { surname: "Dean" } }));
  dispatch(CancelEditUserProfile());
  saved.give({ ...BEN, surname: "Dean" });
  await save;
  await expect.element(surname).not.toBeInTheDocument();
});
