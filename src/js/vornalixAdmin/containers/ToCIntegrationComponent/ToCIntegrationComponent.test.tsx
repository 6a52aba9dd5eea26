/*
 * Drives the settings of practices and groups in a browser against prepared answers. Before each
 * test the part is opened and the tree is walked down to Granary Road Surgery, whose settings are
 * enabled and therefore locked at first. `answers` maps a method and address to what the server
 * replies, and tests replace entries midway to steer the next request. `requests` records what was
 * sent, so its last entries show which calls were made and in which order.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { PracticeToCIntegrationConfig } from "../../../common/records/practices/PracticeToCIntegrationConfig";
import { notification } from "../../../common/toasts";
import { hasUnsavedWork } from "../../../common/utils/typing/unsavedWork";
import { openPart } from "../fixture";
import { ToCIntegrationComponent } from ".";

/**
 * The keys spell the way through the tree: group 2, its practices, practice 6. The same ids appear
 * in the answers and addresses below.
 */
const PRACTICES = [
  { key: "2/practices/6", title: "Granary Road Surgery" },
  { key: "2/practices/7", title: "Abbey Lane Surgery" },
];
const STRUCTURE = {
  isFetchedAll: true,
  ccgs: [
    { key: "2", title: "Eastvale ICB", children: [{ key: "2/practices", title: "Practices", children: PRACTICES }] },
    { key: "3", title: "Saltmarsh ICB", children: [] },
  ],
};
/**
 * Available and confirmed, so the switch is on and the fields have to be opened with "Edit" before
 * they take any typing.
 */
const GRANARY: PracticeToCIntegrationConfig = {
  ccgId: 2,
  practiceId: 6,
  config: {
    id: 6,
    available: true,
    mailboxConfirm: true,
    pause: false,
    meshMailboxId: "N81906HC001",
    workflowId: "TOC",
    attachmentType: "",
    notifyEmail: "granary@nhs.net",
  },
};

const ADMIN = "/api/admin";
/**
 * The same text is the key of an answer and the first element of a recorded request.
 */
const SAVE = `post ${ADMIN}/savePracticeToCIntegrationConfig/2/6`;
const VERIFY = `post ${ADMIN}/sendVerifyEmailToMESHMailbox/2`;

/**
 * The name has to match as a whole, not as part of a longer one.
 */
const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }));
/**
 * Clicks the title itself, not the middle of the tree item around it.
 */
const select = (name: string) => userEvent.click(page.getByRole("treeitem", { name }).getByText(name));
/**
 * A locator looks its element up at each use, so it can be shared by the tests and outlives a new
 * rendering.
 */
const mailbox = page.getByRole("textbox", { name: "MESH mailbox ID" });
const state = page.getByRole("switch");

let answers: Record<string, unknown>;
let requests: [name: string, fields: unknown][];

beforeEach(async () => {
  // Practice 7 and group 3 fail unless a test replaces their answers.
  answers = {
    [`get ${ADMIN}/users/structure`]: STRUCTURE,
    [`post ${ADMIN}/users/organisations/`]: { users: [], count: 0 },
    [`get ${ADMIN}/getPracticeToCIntegrationConfig/6`]: GRANARY,
    [`get ${ADMIN}/getPracticeToCIntegrationConfig/7`]: failure(500),
    [`get ${ADMIN}/getCcgToCIntegrationConfig/2`]: { ccgId: 2, config: { available: false } },
    [`get ${ADMIN}/getCcgToCIntegrationConfig/3`]: failure(500),
    [VERIFY]: { success: true },
  };
  // The object itself is handed over, so what a test assigns to `answers` later still counts.
  ({ requests } = await openPart(ToCIntegrationComponent, answers));
  // Each level has to be opened before the next one can be pressed.
  await select("Eastvale ICB");
  await select("Practices");
  await select("Granary Road Surgery");
});

// They would lie over what the next test presses.
afterEach(() => notification.destroy());

// Were the former practice's fields still there after the failure, they would stand under the name
// of another practice.
test("when the next practice's settings do not load, nothing can be saved for either", async () => {
  await press("Edit");
  await expect.element(mailbox).toHaveValue("N81906HC001");
  await select("Abbey Lane Surgery");
  await press("OK");
  await expect.element(page.getByText("The settings could not be loaded.")).toBeVisible();
  for (const control of [mailbox, state, page.getByRole("button", { name: "Save" })]) {
    await expect.element(control).not.toBeInTheDocument();
  }

  // An answer without a config, as opposed to a failure: the fields appear, and are empty.
  answers[`get ${ADMIN}/getPracticeToCIntegrationConfig/7`] = { ccgId: 2, practiceId: 7 };
  await press("Try again");
  await expect.element(mailbox).toHaveValue("");
});

// The other answers have numbers as ids. Here "2" and "7" have to be taken for the same group and
// practice.
test("a practice's settings show also where the server writes ids as texts", async () => {
  const config = { ...GRANARY.config, meshMailboxId: "N81907HC001" };
  answers[`get ${ADMIN}/getPracticeToCIntegrationConfig/7`] = { ccgId: "2", practiceId: "7", config };
  await select("Abbey Lane Surgery");
  await expect.element(mailbox).toHaveValue("N81907HC001");
});

// Practice 6 is on and group 2 is off, so a value carried over from the practice would show.
test("a group's switch stands over its own value alone", async () => {
  await expect.element(state).toBeChecked();
  await select("Vornalix");
  await expect.element(state).not.toBeInTheDocument();

  // Pressed again, the folder opens again.
  await select("Vornalix");
  await select("Eastvale ICB");
  await expect.element(state).not.toBeChecked();
  // The switch follows this answer and not the click, so the answer has to bring the new value.
  answers[`post ${ADMIN}/saveCcgToCIntegrationConfig/2`] = { success: true, ccgId: 2, config: { available: true } };
  await userEvent.click(state);
  await press("Switch On");
  await expect.element(state).toBeChecked();
  expect(requests.at(-1)).toEqual([`post ${ADMIN}/saveCcgToCIntegrationConfig/2`, { available: true }]);

  // Nor over that of another group.
  await select("Saltmarsh ICB");
  // The failed request leaves a message that has to be dismissed first.
  await press("OK");
  await expect.element(page.getByText("The settings could not be loaded.")).toBeVisible();
  await expect.element(state).not.toBeInTheDocument();
});

test("what is verified is saved; a refusal keeps what was typed, and cancelling brings back what is stored", async () => {
  await press("Edit");
  // The spaces around the ID are there to be dropped: the requests below carry it without them.
  await mailbox.fill(" N81906HC002 ");
  answers[SAVE] = { success: false };
  await press("Save");
  await press("Switch On");
  // Dismisses the message about the refused save.
  await press("OK");
  const stored = { workflowId: "TOC", notifyEmail: "granary@nhs.net" };
  // Verification goes first, and both requests name the same mailbox.
  expect(requests.slice(-2)).toEqual([
    [VERIFY, { meshMailboxId: "N81906HC002", workflowId: "TOC" }],
    [SAVE, { meshMailboxId: "N81906HC002", ...stored, available: true }],
  ]);
  await expect.element(mailbox).toHaveValue("N81906HC002");
  await expect.element(page.getByRole("button", { name: "Save" })).toBeEnabled();

  // Cancelling fetches the practice again, and its answer still has the former mailbox; the fields
  // are locked once more.
  await press("Cancel");
  await expect.element(mailbox).toHaveValue("N81906HC001");
  await expect.element(mailbox).toBeDisabled();
  // The guard would otherwise go on asking about changes that are gone.
  expect(hasUnsavedWork()).toBe(false);
});

test("what is typed while the settings are saved stays in its field, and is typed on", async () => {
  const saved = laterAnswer();
  // Holds the answer back until `give` is called, which leaves time to type while the save is
  // under way.
  answers[SAVE] = () => saved.answer;
  const email = page.getByRole("textbox", { name: "Email Address" });
  await press("Edit");
  await email.fill("first@nhs.net");
  await press("Save");
  await press("Switch On");
  // Waits until the save has really been sent, or the second address might be typed before it and
  // be what is saved.
  await expect.poll(() => requests.at(-1)?.[0]).toBe(SAVE);
  await email.fill("second@nhs");
  // The answer brings the first address while the field already holds the second, unfinished one.
  saved.give({ success: true, ...GRANARY, config: { ...GRANARY.config, notifyEmail: "first@nhs.net" } });
  await expect.element(page.getByText("Config has been saved")).toBeVisible();
  // Goes to whatever has the focus, without clicking the field again. Had the field been locked or
  // replaced by the answer, these letters would be lost.
  await userEvent.keyboard(".net");
  await expect.element(email).toHaveValue("second@nhs.net");
  await expect.element(page.getByRole("button", { name: "Save" })).toBeEnabled();
});

test("an unknown mailbox is not saved", async () => {
  answers[VERIFY] = { success: false, error: "Mailbox error" };
  await press("Edit");
  await mailbox.fill("NOBODY");
  await press("Save");
  await press("Switch On");
  await expect.element(page.getByText("Mailbox not found.")).toBeVisible();
  // The verification is still the last request, so no save followed it.
  expect(requests.at(-1)?.[0]).toBe(VERIFY);
});

test("a patient who is entered by hand is complete, and the limitations are accepted", async () => {
  answers[`post ${ADMIN}/sendToCMessage`] = { success: true };
  await press("Test connection");
  await userEvent.click(page.getByRole("tab", { name: "New Patient" }));
  const firstName = page.getByRole("textbox", { name: "First Name" });
  // The tab opens with an invented patient filled in, so clearing one field is enough to make it
  // incomplete.
  await firstName.clear();
  await press("Next");
  await expect.element(page.getByText("Please ensure all input fields are completed.")).toBeVisible();
  await press("OK");
  await firstName.fill("Mary Ann");
  await press("Next");
  await expect.element(page.getByText("Please accept the limitations.")).toBeVisible();
  await press("OK");
  await userEvent.click(page.getByRole("checkbox"));
  await press("Next");
  await expect.element(firstName).not.toBeInTheDocument();
  // Compares only the fields that are named here. The number is empty, as nobody types one, and
  // the date comes from the invented patient.
  expect(requests.at(-1)).toMatchObject([
    `post ${ADMIN}/sendToCMessage`,
    {
      practiceId: 6,
      nhsNumber: "",
      firstName: "Mary Ann",
      dob: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
      confirmed: true,
    },
  ]);
});
