/*
 * Tests the profile dialog with a real store and real reducers, while the server is replaced by
 * spies on http. Each test puts a user into the store, opens the dialog, edits some fields and
 * then looks at what was handed to upload. The point throughout is that a save sends just the
 * edited fields, and that an answer from the server doesn't wipe out what has been typed.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../../actions/fixture";
import { UserActions } from "../../actions/UserActions";
import { connectStore, createImmutableStore } from "../../immutable-store";
import type { User } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { http } from "../../utils/server/http";
import { Dialogs } from "../dialogs/Dialogs";
import { Theme } from "../frame/Theme";
import { CurrentUserProfileModal } from "./CurrentUserProfileModal";

const { ShowProfile, UserFetched } = UserActions.Actions;

/**
 * The user as the server knows it; fields that still equal these values are not expected in an
 * upload.
 */
const ANN: User = {
  id: 7,
  username: "ann",
  firstName: "Ann",
  surname: "Bell",
  introduction: "Surgeon",
  hasAvatar: true,
};

const upload = vi.spyOn(http, "upload");
const field = (name: string) => page.getByRole("textbox", { name });
const save = () => userEvent.click(page.getByRole("button", { name: "Save" }));

/**
 * The roles are laid over ANN and decide which fields the dialog offers. Dialogs is mounted as
 * well, as the message about a refused save has to be dismissed there.
 */
async function open(roles: Partial<User>) {
  const store = createImmutableStore<CommonState>(reducers);
  const Page = connectStore<CommonState>(
    (props) => (
      <Theme>
        <CurrentUserProfileModal {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  // The user must be in the store before the profile is shown, as the dialog is filled from it.
  store.dispatch(UserFetched({ user: { ...ANN, ...roles } }));
  store.dispatch(ShowProfile());
  await render(<Page />);
  await expect.element(field("Surname")).toBeVisible();
  return store;
}

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(http, "get").mockResolvedValue({ user: ANN });
  // The reset drops the counted calls and any single answers left over from the test before. The
  // usual answer has hasAvatar false, as after removing the photo.
  upload.mockReset().mockImplementation(async () => ({ user: { ...ANN, hasAvatar: false } }));
});

test("only what was edited is saved, and a photo by itself", async () => {
  await open({ isSpecialist: true });
  await userEvent.click(page.getByRole("combobox", { name: "Job title" }));
  // Part of the title is enough to find Nurse Consultant, and Enter takes it.
  await userEvent.keyboard("nurse cons{Enter}");
  await userEvent.click(page.getByTitle("Regulator"));
  await userEvent.click(page.getByRole("menuitem", { name: "HCPC" }));
  await userEvent.click(page.getByTitle("Remove photo"));
  // Removing the photo uploads at once, without Save.
  await expect.poll(() => upload.mock.calls.length).toBe(1);
  await expect.element(page.getByText("Upload an image")).toBeVisible();
  // The answer to that upload brought a new user into the store, yet the regulator chosen before
  // it is still there.
  await expect.element(page.getByTitle("Regulator")).toHaveTextContent("HCPC");
  await field("Personal profile").fill("Hands");
  await save();

  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The first upload holds the photo fields alone, the second the three edits. The names were not
  // touched and are missing, and the typed profile is sent as an HTML paragraph.
  expect(upload.mock.calls.map(([, fields]) => fields)).toEqual([
    { avatar: "", originalAvatar: "" },
    { introduction: "Nurse Consultant", professionalIdType: "HCPC", profile: "<p>Hands</p>" },
  ]);
});

test("a refused save leaves the dialog and what was typed", async () => {
  // Refuses the first save only, so the second gets the usual answer and closes the dialog.
  upload.mockRejectedValueOnce(new Error("lost"));
  await open({});
  await field("Registration Number").fill("123");
  await save();
  await userEvent.click(page.getByRole("button", { name: "OK" }));
  await expect.element(field("Registration Number")).toHaveValue("123");
  await save();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(upload.mock.lastCall?.[1]).toEqual({ professionalId: "123" });
});

test("what is typed during a save is still there to be saved", async () => {
  const answer = laterAnswer<{ user: User }>();
  // Holds the first save open, so that the field can be edited between the request and its answer.
  upload.mockReturnValueOnce(answer.answer);
  await open({});
  await field("Registration Number").fill("123");
  await save();
  await field("Registration Number").fill("1234");
  // The answer carries the 123 that was sent, while the field says 1234 by now. The dialog must
  // stay open with this edit, and the next save must send it.
  answer.give({ user: { ...ANN, professionalId: "123" } });
  await save();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(upload.mock.lastCall?.[1]).toEqual({ professionalId: "1234" });
});

test("nobody is saved without a surname", async () => {
  // This role also shows the opposite of the specialist's case: it is offered no personal profile.
  await open({ isDoctorAssistant: true });
  await field("Surname").fill("");
  await save();
  // The focus leads to the field that is missing, and nothing is uploaded.
  await expect.element(field("Surname")).toHaveFocus();
  expect(upload).not.toHaveBeenCalled();
  await expect.element(page.getByText("Personal profile")).not.toBeInTheDocument();
});
