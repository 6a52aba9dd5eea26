/*
 * Runs the settings dialog in a browser and checks which rows a role gets, and when and with what
 * content changes are sent to the server. `openSettings` puts a user into the store, renders the
 * dialog and returns the run, whose `requests` the tests compare. The tests of the address field
 * call `holdPauses` after the dialog is open, and from then on move the time forward themselves.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import { connectStore } from "../../../immutable-store";
import type { User } from "../../../records/people/UserRecord";
import type { CommonState } from "../../../reducers/CommonState";
import { Dialogs } from "../../dialogs/Dialogs";
import { Theme } from "../../frame/Theme";
import { PersonalSettingsModal } from ".";

const SAVE = "upload /user/7/profile";
const GROUP_INBOX = "Send New Case Notifications To Group Inbox";

/**
 * A row is a fieldset, which has the role of a group and is named by its label.
 */
const row = (name: string) => page.getByRole("group", { name });
const box = (label: string, name: string) => row(label).getByRole("checkbox", { name });
/**
 * The checkbox and the text field of the group inbox share one label, so the role has to tell them
 * apart.
 */
const address = page.getByRole("textbox", { name: GROUP_INBOX });
const ownMail = box("New Secretarial Case Notifications", "E-mail");

/** The server keeps what is saved, unless another answer is given. */
async function openSettings(details: Partial<User>, answers = {}) {
  let user: User = { id: 7, username: "ann@nhs.test", ...details };
  // Merges each save into the user kept above and answers with the whole user, so that a second
  // save builds on the first.
  const save = (fields: Partial<User>) => {
    user = { ...user, ...fields };
    return { user };
  };
  // Spread last, so that an answer the test gives for SAVE takes the place of `save`.
  const run = startWith({ [SAVE]: save, ...answers });
  run.dispatch(UserActions.Actions.UserFetched({ user }));
  const Page = connectStore<CommonState>(
    (props) => (
      <Theme>
        <PersonalSettingsModal {...props} />
        <Dialogs {...props} />
      </Theme>
    ),
    run,
  );
  await render(<Page />);
  await expect.element(page.getByText("Account Settings")).toBeVisible();
  return run;
}

/** How long the typing pauses is up to the test, not to the machine. */
function holdPauses(): void {
  // Only these two functions are faked. The real ones come back when the test ends, whether it
  // passed or not, so that later tests are not left with a clock that stands still.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
}

const PRACTICE = { id: 1, name: "Abbey Lane" };
const ALWAYS = ["Username", "Email Address", "Primary Phone Number", "Password", "Trusted Devices"];
const REFERRERS = ["Report is completed by the specialist", "Patient returns questionnaire"];
const SPECIALISTS = [
  "New dEvedude Case Notifications",
  "New re-directed Case Notifications",
  "Enable Answer Machine Detection",
];

test.each<[string, Partial<User>, string[]]>([
  ["a manager", { isAdmin: true }, []],
  ["a referrer", { isDoctor: true, practices: [PRACTICE] }, REFERRERS],
  ["a referrer without practices", { isDoctor: true, practices: [] }, []],
  ["a specialist", { isSpecialist: true }, SPECIALISTS],
  ["a secretary", { isSecretary: true }, ["New Secretarial Case Notifications", GROUP_INBOX]],
])("%s sees the settings of the role", async (_who, details, special) => {
  await openSettings(details);
  // The labels are read through `aria-labelledby`, which also proves that each row points to its
  // label. They are sorted before they are compared, as the order of the rows is not the matter
  // here.
  const shown = page.getByRole("group").elements();
  const labels = shown.map((each) => document.getElementById(each.getAttribute("aria-labelledby") ?? "")?.textContent);
  expect(labels.toSorted()).toEqual([...ALWAYS, ...special].toSorted());
  // Doctors may add a number whether or not they have practices.
  expect(page.getByRole("button", { name: "Add", exact: true }).elements()).toHaveLength(details.isDoctor ? 1 : 0);
});

test("a control follows what the server has stored, not the click", async () => {
  // The first save stays unanswered until the test gives the answer; the second one fails.
  const first = laterAnswer<unknown>();
  const answers = [first.answer, failure(500)];
  const { requests } = await openSettings({ isSpecialist: true }, { [SAVE]: () => answers.shift() });
  const sms = box("New re-directed Case Notifications", "SMS");
  const detection = page.getByRole("switch");

  await sms.click();
  // The save is still under way, so the box must show the stored value.
  await expect.element(sms).not.toBeChecked();
  first.give({ user: { id: 7, username: "ann", isSpecialist: true, receiveSmsNotificationOnRedirect: true } });
  await expect.element(sms).toBeChecked();

  // Switching off sends `disableAMD: true`, which the server refuses. After the error message is
  // confirmed the switch is still on, because the stored user has not changed.
  await detection.click();
  await userEvent.click(page.getByRole("button", { name: "OK" }));
  await expect.element(detection).toBeChecked();
  expect(requests).toEqual([
    [SAVE, { receiveSmsNotificationOnRedirect: true }],
    [SAVE, { disableAMD: true }],
  ]);
});

test("mail about secretarial cases goes to a group inbox or to the secretary", async () => {
  const { requests } = await openSettings({ isSecretary: true, receiveEmailSecretarialCaseNotifications: true });
  await expect.element(ownMail).toBeChecked();

  holdPauses();
  await address.click();
  await userEvent.keyboard("team@nhs.net");
  // The time stands still while the keys are pressed, so the whole address goes out in one request
  // and not in one for each key.
  await vi.advanceTimersByTimeAsync(1000);
  await expect.element(box(GROUP_INBOX, GROUP_INBOX)).toBeChecked();
  await expect.element(ownMail).not.toBeChecked();
  await expect.element(address).toHaveFocus();

  // Choosing one's own mail empties the address in the same request.
  await ownMail.click();
  await expect.element(ownMail).toBeChecked();
  await expect.element(address).toHaveValue("");
  expect(requests).toEqual([
    [SAVE, { receiveGroupInboxEmail: "team@nhs.net", receiveEmailSecretarialCaseNotifications: false }],
    [SAVE, { receiveGroupInboxEmail: "", receiveEmailSecretarialCaseNotifications: true }],
  ]);
});

test("an address that was just typed does not undo the choice that follows it", async () => {
  const { requests } = await openSettings({ isSecretary: true });
  holdPauses();
  // The address is still waiting for its pause when the box is clicked. The choice takes its
  // place, so a single request is sent, and none follows after 1200 ms.
  await address.fill("team@nhs.net");
  await ownMail.click();
  await vi.advanceTimersByTimeAsync(1200);
  expect(requests).toEqual([[SAVE, { receiveGroupInboxEmail: "", receiveEmailSecretarialCaseNotifications: true }]]);
});

// Each case names what happens while the first save is unanswered, how many requests are out right
// after it, and the address in the second request. An ordinary save waits for the first one, so
// the count stays at 1. A page that goes cannot wait, so it is 2 at once. A click on the box
// replaces the waiting address with an empty one.
test.each([
  ["follows that", () => {}, 1, "team@nhs.net"],
  ["doesn't wait once the page goes", () => void window.dispatchEvent(new Event("pagehide")), 2, "team@nhs.net"],
  ["gives way to a choice", () => ownMail.click(), 1, ""],
])("what is typed on during a slow save of the address %s", async (_what, act, sentAtOnce, receiveGroupInboxEmail) => {
  const slow = laterAnswer<unknown>();
  // The first request takes the slow answer out of the list; later ones find it empty and get the
  // plain user.
  const answers = [slow.answer];
  const user = { id: 7, username: "ann@nhs.test", isSecretary: true };
  const { requests } = await openSettings(user, { [SAVE]: () => answers.shift() ?? { user } });
  holdPauses();
  // Both addresses get their full pause: the first is sent, and the second falls due while that
  // save is still running.
  for (const typed of ["team@nhs.co", "team@nhs.net"]) {
    await address.fill(typed);
    await vi.advanceTimersByTimeAsync(1000);
  }
  await act();
  expect(requests).toHaveLength(sentAtOnce);
  slow.give({ user });
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  expect(requests[1]).toMatchObject([SAVE, { receiveGroupInboxEmail }]);
});

// Both ways of leaving come before the pause is over, so a plain timer would lose the address.
test.each([
  ["the page goes", () => window.dispatchEvent(new Event("pagehide"))],
  ["the settings are closed", cleanup],
])("an address that was just typed is saved at once when %s", async (_what, leave) => {
  const { requests } = await openSettings({ isSecretary: true });
  holdPauses();
  await address.fill("team@nhs.net");
  await leave();
  expect(requests).toMatchObject([[SAVE, { receiveGroupInboxEmail: "team@nhs.net" }]]);
  // The pause that was running must not send the same address again.
  await vi.advanceTimersByTimeAsync(1200);
  expect(requests).toHaveLength(1);
});
