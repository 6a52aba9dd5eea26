/*
 * Runs the user administration in a browser against a mocked http object, and checks which
 * requests its forms send and what they show afterwards. The open helper fills a real store,
 * renders the screen connected to it and hands the store back, so that a test can dispatch changes
 * while something is typed. Reads are answered from the shared record variable, which a test
 * reassigns to play another manager's change; writes are mocked in each test that sends one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { Theme } from "../../../common/components/frame/Theme";
import { connectStore, createImmutableStore } from "../../../common/immutable-store";
import type { PracticeRecord, PracticeUserEntry } from "../../../common/records/practices/PracticeRecord";
import { http } from "../../../common/utils/server/http";
import { PracticeActions } from "../../actions/PracticeActions";
import * as reducers from "../../reducers/reducers";
import type { PracticePageState } from "../../store";
import { peopleOf } from "../../utils/peopleOf";
import { UserManagement } from "../PracticeManager/UserManagement";

const { FetchedPractice, SelectUser } = PracticeActions.Actions;

const ANN: PracticeUserEntry = {
  id: 12,
  fullname: "Ann Bell",
  firstName: "Ann",
  surname: "Bell",
  email: "ann@nhs.net",
  introduction: "Receptionist",
  isManager: true,
  onboarded: true,
};
const BEN: PracticeUserEntry = { ...ANN, id: 13, fullname: "Ben Cole", firstName: "Ben", surname: "Cole" };
const PRACTICE: PracticeRecord = { id: 6, name: "Granary Road", canRead: true, canWrite: true, admins: [ANN, BEN] };

/**
 * The mocked read answers with this, so it plays the server's state: assigning it leaves the store
 * as it was until the code reads again.
 */
let record: PracticeRecord;
const field = (name: string) => page.getByRole("textbox", { name });
const save = () => userEvent.click(page.getByRole("button", { name: "Save changes" }));

/**
 * Leaves Ann's details on screen without any selecting: the tests type into her form straight
 * after this.
 */
async function open(practice = PRACTICE) {
  record = practice;
  const store = createImmutableStore<PracticePageState>(reducers);
  // The signed-in user, 9, is neither Ann (12) nor Ben (13), so the tests edit other people's
  // accounts; the managed practice, 6, is the id of PRACTICE.
  store.dispatch({ type: "UserFetched", args: { user: { id: 9 }, currentManagingPracticeId: 6 } });
  store.dispatch({ type: "SetCurrentView", args: "admin" });
  store.dispatch(FetchedPractice(practice));
  const Page = connectStore<PracticePageState>((props) => {
    const shown = props.store.get("practice").get("selected");
    return <Theme>{shown && <UserManagement {...props} practice={shown} people={peopleOf(shown)} />}</Theme>;
  }, store);
  await render(<Page />);
  return store;
}

beforeEach(() => {
  // Restoring comes first, since it would also take away the two spies that are set below.
  vi.restoreAllMocks();
  vi.spyOn(console, "error").mockReturnValue();
  // Looks at record when it is called and not here, so a value assigned in the middle of a test is
  // what the next read gets.
  vi.spyOn(http, "get").mockImplementation(async () => record);
});

test("what was typed stays while the record changes, and goes out alone: the rest may have changed again", async () => {
  const upload = vi.spyOn(http, "upload").mockRejectedValue(failure(400, "email is not unique"));
  const { dispatch } = await open();
  await field("First name").fill("Anna");
  dispatch(
    FetchedPractice({ ...PRACTICE, admins: [{ ...ANN, email: "bell@nhs.net", introduction: "Secretary" }, BEN] }),
  );
  await expect.element(field("Email address")).toHaveValue("bell@nhs.net");
  await save();
  await vi.waitFor(() => expect(upload).toHaveBeenCalledOnce());
  // The email and introduction that came in between are not in the request: sending the whole form
  // could undo somebody's later change.
  expect(upload.mock.calls[0]?.[1]).toEqual({ id: ANN.id, firstName: "Anna" });
  await expect.element(field("First name")).toHaveValue("Anna");
});

test("a name that another manager has changed, too, is chosen before it is saved", async () => {
  const upload = vi.spyOn(http, "upload").mockResolvedValue({ success: true });
  const { dispatch, getState } = await open();
  await field("First name").fill("Anna");
  await field("Last name").fill("Bell-Hart");
  // Only the server's answer changes, not the store: Ann's form still starts from "Ann", and the
  // clash with "Annie" can be found only by reading again before the upload.
  record = { ...PRACTICE, admins: [{ ...ANN, firstName: "Annie" }, BEN] };
  await save();
  const question = () => String(getState().get("ui").get("showPrompt")?.get("message"));
  await vi.waitFor(() => expect(question()).toMatch(/Theirs.*Annie/));
  expect(upload).not.toHaveBeenCalled();
  // Answering false takes the other manager's first name, while the surname, which nobody else
  // touched, goes out as typed.
  dispatch(UIActions.Actions.HidePrompt(false));
  await vi.waitFor(() => expect(upload).toHaveBeenCalledOnce());
  expect(upload.mock.calls[0]?.[1]).toEqual({ id: ANN.id, firstName: "Annie", surname: "Bell-Hart" });
});

test.each([
  {
    chosen: "A new user is added to this practice",
    sent: [["reminder", { newUserAddedReminder: true, userLockedAddedReminder: false }]],
  },
  {
    // Of another manager she may have become a secretary.
    chosen: "Clinician",
    sent: [
      ["associate", expect.objectContaining({ selected: ANN.id, doctorRole: true })],
      ["manageDraftCases", { manageDraftCases: false }],
    ],
  },
])("of somebody's permissions only what was chosen is changed: $chosen", async ({ chosen, sent }) => {
  const requests: unknown[] = [];
  const answer = async (address: string, fields?: unknown) => {
    // Keeps the last part of the address and the fields, in the order of the calls, so the
    // comparison at the end also fails on a request too many.
    requests.push([address.split("/").at(-1), fields]);
    return { success: true } as never;
  };
  vi.spyOn(http, "post").mockImplementation(answer);
  vi.spyOn(http, "postJson").mockImplementation(answer);
  await open();
  await userEvent.click(page.getByRole("tab", { name: "Permissions" }));
  if (chosen === "Clinician") {
    await userEvent.click(page.getByRole("combobox", { name: "Permission Level" }));
    await userEvent.keyboard("{Enter}{Tab}");
  } else await userEvent.click(page.getByText(chosen, { exact: true }).last());
  await userEvent.click(page.getByRole("button", { name: "Save changes" }).last());
  await vi.waitFor(() => expect(requests).toEqual(sent));
});

test("a save that ends when somebody else is shown changes nothing of theirs", async () => {
  const { answer, give } = laterAnswer();
  vi.spyOn(http, "upload").mockImplementation(() => answer as Promise<never>);
  const { dispatch } = await open();
  await field("First name").fill("Anna");
  await save();
  dispatch(SelectUser(BEN));
  await field("Last name").fill("Coleman");
  record = { ...PRACTICE, admins: [{ ...ANN, firstName: "Anna", fullname: "Anna Bell" }, BEN] };
  give({ success: true });
  // Waiting for the new name first proves that the answer was dealt with; without it the checks of
  // Ben's fields could pass before anything had happened.
  await expect.element(page.getByText("Anna Bell")).toBeVisible();
  await expect.element(field("First name")).toHaveValue("Ben");
  await expect.element(field("Last name")).toHaveValue("Coleman");
});

test("whoever may only look changes nobody", async () => {
  await open({ ...PRACTICE, canWrite: false });
  for (const name of ["Remove user", "Discard changes", "Save changes"]) {
    await expect.element(page.getByRole("button", { name })).toBeDisabled();
  }
  await expect.element(field("First name")).toBeDisabled();
  await expect.element(page.getByRole("combobox", { name: "Regulator" })).toBeDisabled();
  await expect.element(page.getByRole("button", { name: "Add a user to this group" })).not.toBeInTheDocument();
});
