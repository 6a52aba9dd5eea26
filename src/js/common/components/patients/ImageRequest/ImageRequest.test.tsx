/*
 * Works both invitation dialogs in a browser, from the arrival of a request in the store to the
 * body that is posted. Each test starts with openFor, which mounts one of the two dialogs on a
 * store with canned answers and dispatches the user and then the request. The test then acts
 * through locators that find fields by their accessible names, and sent gives the recorded posts
 * to compare. Where something was sent, the tests wait until the Invite button is gone before they
 * read sent.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../actions/fixture";
import { UserActions } from "../../../actions/UserActions";
import { connectStore } from "../../../immutable-store";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import type { OrganisationEntry } from "../../../records/people/UserRecord";
import type { CommonState } from "../../../reducers/CommonState";
import { persist } from "../../../utils/store/persistent";
import { Dialogs } from "../../dialogs/Dialogs";
import { Theme } from "../../frame/Theme";
import { ImageRequestModal } from "./ImageRequestModal";
import { DEFAULT_MESSAGE } from "./invitation";
import { NewImageRequestModal } from "./NewImageRequestModal";

const FORMS = [
  { id: 3, name: "Rash" },
  { id: 4, name: "Sleep" },
];
const MOBILE = "07700900123";
const CHECK = "Please check the mobile phone number";

/**
 * Names match by part and without regard to case unless exact is set; "Left knee" would otherwise
 * find its "Delete template: Left knee" button too.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * A locator looks its element up at each use, so it can be made before anything is rendered and
 * still finds Invite after the button has been replaced by another.
 */
const invite = button("Invite");
const number = page.getByRole("textbox", { name: "Mobile phone number", exact: true });
const confirmation = page.getByRole("textbox", { name: "Confirm mobile phone number" });
const message = page.getByRole("textbox", { name: "Instruction to patient" });
const select = (name: string) => page.getByRole("combobox", { name });

/** The dialog for a request to this patient, the newer one for a practice, and what it sends. */
async function openFor(patient: Partial<PdsPatient>, practice?: Partial<OrganisationEntry>) {
  const practices = [{ id: 1, name: "Elm", questionnaireForms: FORMS }];
  const user = { id: 7, username: "a@nhs.test", isDoctor: true, practices, inviteTemps: ["Left knee"] };
  // Plays the server's part: the new list goes into the same user object that "get /user/current"
  // answers with, so a later fetch gives the changed templates.
  const saveTemplates = ({ temps }: { temps: string }) => {
    user.inviteTemps = JSON.parse(temps);
    return { success: true };
  };
  // The path ends with the patient's id 9 and the request's id 8, both dispatched below; "invite"
  // is the newer dialog's path, the other three are the types of the older one.
  const invitations = ["photo", "video", "questionnaire", "invite"].map((type) => [
    `post /patients/interactions/${type}/9/8`,
    { success: true, caseId: 70, patientId: 9 },
  ]);
  const run = startWith({
    "post /user/7/updateUserInviteTemps": saveTemplates,
    "get /user/current": () => ({ user, currentPracticeId: 1 }),
    ...Object.fromEntries(invitations),
  });
  // An empty object is truthy, so openFor(patient, {}) mounts the newer dialog for a practice with
  // no SMS settings, while leaving the practice out mounts the older one.
  const Root = connectStore<CommonState>(
    (props) => (
      <Theme>
        {practice ? (
          <NewImageRequestModal {...props} practice={persist<OrganisationEntry>({ id: 1, name: "Elm", ...practice })} />
        ) : (
          <ImageRequestModal {...props} />
        )}
        <Dialogs {...props} />
      </Theme>
    ),
    run,
  );
  await render(<Root />);
  const { UserFetched, ArrangePatientImageRequest } = UserActions.Keys;
  run.dispatch({ type: UserFetched, args: { user, currentPracticeId: 1 } });
  run.dispatch({ type: ArrangePatientImageRequest, args: { id: 8, patient: { id: 9, ...patient } } });
  await expect.element(page.getByRole("dialog")).toBeVisible();
  const sent = (): unknown[] => run.requests.filter(([name]) => name.includes("/interactions/"));
  return { ...run, sent };
}

test("Enter on a new number sends nothing until it has been read", async () => {
  const { sent } = await openFor({ phoneNumber: MOBILE });
  await expect.element(invite).toBeEnabled();
  await number.fill("07700900456");
  // The typed number differs from the one taken over, so this Enter is kept from submitting the
  // form and only takes the number over. The next Enter finds both the same and submits.
  await userEvent.keyboard("{Enter}");
  await expect.element(number).toHaveValue("07 700 900 456");
  expect(sent()).toEqual([]);

  await userEvent.keyboard("{Enter}");
  await expect.element(invite).not.toBeInTheDocument();
  expect(sent()).toMatchObject([["post /patients/interactions/photo/9/8", { phoneNumber: "07700900456" }]]);
});

// None of the three passes as a mobile number, so phoneNumber is null and the valid e-mail address
// alone keeps Invite enabled.
test.each(["", "01632960111", "0770090"])(
  "with %j for a mobile number the invitation goes by e-mail",
  async (typed) => {
    const { sent } = await openFor({ phoneNumber: MOBILE, email: "pat@example.com" });
    await number.fill(typed);
    await invite.click();
    await expect.element(invite).not.toBeInTheDocument();
    expect(sent()).toMatchObject([[expect.anything(), { phoneNumber: null, emailAddress: "pat@example.com" }]]);
    await expect.element(page.getByText("Invitation sent by e-mail!").last()).toBeVisible();
  },
);

test("an emptied field stays empty, and nothing goes to the number on record", async () => {
  const { sent } = await openFor({ phoneNumber: MOBILE });
  await number.fill("01632960111");
  // An error needs both the typed and the taken number to be wrong; until Tab leaves the field the
  // taken one is still MOBILE.
  await expect.element(page.getByText(CHECK)).not.toBeInTheDocument();
  await userEvent.tab();
  await expect.element(page.getByText(CHECK)).toBeVisible();
  await expect.element(invite).toBeDisabled();

  await number.fill("");
  await invite.click({ force: true });
  await expect.element(number).toHaveValue("");
  await expect.element(invite).toBeDisabled();
  expect(sent()).toEqual([]);
});

test("what the invitation needs depends on what is asked for", async () => {
  const { sent } = await openFor({ phoneNumber: MOBILE });
  await select("Primary questionnaire for first photo").selectOptions("Rash");
  await select("Secondary questionnaire for additional photo").selectOptions("Sleep");
  await expect.element(invite).toBeDisabled();
  await select("Prompt for secondary questionnaire").selectOptions("once for all additional photos");
  await expect.element(invite).toBeEnabled();

  await page.getByRole("radio", { name: "Questionnaire" }).click();
  await expect.element(message).not.toBeInTheDocument();
  // The form chosen for photos is still chosen here, so it has to be cleared to show that this
  // type cannot do without one.
  await select("Questionnaire").selectOptions("- Select a questionnaire -");
  await expect.element(invite).toBeDisabled();
  await page.getByRole("radio", { name: "Video" }).click();
  await expect.element(invite).toBeEnabled();
  // Hidden choices are kept: with a primary form chosen again, Sleep and "Once" from the photo
  // step return, which is why they are in the body below.
  await select("Primary questionnaire for first video").selectOptions("Rash");
  await invite.click();

  await expect.element(invite).not.toBeInTheDocument();
  expect(sent()).toEqual([
    [
      "post /patients/interactions/video/9/8",
      {
        phoneNumber: MOBILE,
        emailAddress: null,
        message: DEFAULT_MESSAGE,
        questionnaire: "3",
        secondaryQuestionnaire: "4",
        secondaryQuestionnaireMode: "Once",
      },
    ],
  ]);
});

test("an instruction begins with a template of one's own, and holds no web link", async () => {
  const { sent } = await openFor({ phoneNumber: MOBILE });
  const chooser = button("Select template instruction");
  await chooser.click();
  await button("Add new").click();
  // Typing needs no click first, as the new template's field takes the focus when it appears.
  await userEvent.keyboard("See www.nhs.uk");
  await button("Save").click();
  await button("Delete template: Left knee").click();
  await expect.element(button("Left knee")).not.toBeInTheDocument();
  await button("See www.nhs.uk").click();
  await expect.element(chooser).toHaveFocus();
  await expect.element(message).toHaveValue("See www.nhs.uk");

  await invite.click();
  await expect.element(page.getByText(/not allowed to send web links/)).toBeVisible();
  await button("OK").click();
  expect(sent()).toEqual([]);
  await message.fill("See nhs.uk");
  await invite.click();
  await expect.element(invite).not.toBeInTheDocument();
  expect(sent()).toMatchObject([[expect.anything(), { message: "See nhs.uk" }]]);
});

test("a questionnaire practice types a number twice", async () => {
  const practice = { patientSmsFeatureConfig: { canInputPhoneNumber: true } };
  const { sent } = await openFor({ pdsPhone: MOBILE }, practice);
  await expect.element(number).toHaveFocus();
  await expect.element(number).toHaveValue("07 700 900 123");
  await number.fill("");
  await expect.element(number).toHaveValue("");
  await number.fill(MOBILE);
  await expect.element(invite).toBeDisabled();
  // Both numbers are valid mobiles that differ in the last digit, the one case in which the
  // mismatch is put into words.
  await confirmation.fill("07700900124");
  await expect.element(page.getByText("The mobile phone number does not match")).toBeVisible();
  await confirmation.fill(MOBILE);
  await select("Select Questionnaire").selectOptions("Sleep");
  await invite.click();

  await expect.element(invite).not.toBeInTheDocument();
  expect(sent()).toEqual([
    [
      "post /patients/interactions/invite/9/8",
      { phoneNumber: MOBILE, questionnaire: "4", ifManualPatientPhoneNumber: true },
    ],
  ]);
});

// The last column counts the error texts: both locked fields show the number on record, so a
// landline is called wrong twice.
test.each([
  ["a mobile", MOBILE, true, 0],
  ["a mobile with the country's code", "+44 7700 900123", true, 0],
  ["a landline", "01632960111", false, 2],
])("a practice that may not type a number has %s on record", async (_what, phoneNumber, canInvite, errors) => {
  await openFor({ phoneNumber }, {});
  await expect.element(number).toBeDisabled();
  await expect.element(confirmation).toHaveValue(canInvite ? "07 700 900 123" : "01 632 960 111");
  expect(invite.element().matches(":enabled")).toBe(canInvite);
  expect(page.getByText(CHECK).elements()).toHaveLength(errors);
});

test("without any number on record such a practice can only close the request", async () => {
  const { getState } = await openFor({}, {});
  await expect.element(page.getByText("Patient's phone number is empty.")).toBeVisible();
  await button("OK").click();
  expect(getState().get("user").get("imageRequest")).toBeNull();
});
