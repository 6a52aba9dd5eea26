/*
 * Walks through the application as its demonstration users and has axe examine the screens on the
 * way. A test signs in, opens a screen or dialog and hands a locator for it to `expectAccessible`,
 * which waits until it is visible and then checks the page at phone and desktop width. Faults
 * found there are soft: they fail the test, but the road goes on to the screens behind. The steps
 * of a road build on each other, so a dialog left open or a step left out can stop those that
 * follow.
 */
import AxeBuilder from "@axe-core/playwright";
import type { Locator, Page } from "@playwright/test";
import { newestCode, newestMessage } from "./outbox";
import { AccountSetUp } from "./pages/AccountSetUp";
import { FiguresPage } from "./pages/FiguresPage";
import { IdleLock } from "./pages/IdleLock";
import { OrganisationChooser } from "./pages/OrganisationChooser";
import { PatientPage } from "./pages/PatientPage";
import { PhoneNumberDialog } from "./pages/PhoneNumberDialog";
import { PracticePage } from "./pages/PracticePage";
import { ReferrerPage } from "./pages/ReferrerPage";
import { ServicePage } from "./pages/ServicePage";
import { addressOf, SignInPage } from "./pages/SignInPage";
import { SpecialistPage } from "./pages/SpecialistPage";
import { WizardPage } from "./pages/WizardPage";
import { expect, test } from "./road";
import { signIn, signInAndSettle } from "./signIn";

/**
 * Has to stay the last size that `expectAccessible` sets, because the tests also start with it:
 * the steps between two checks then meet the same layout as the first ones.
 */
const DESKTOP = { width: 1280, height: 800 };
const PHONE = { width: 390, height: 844 };

test.use({ viewport: DESKTOP });

/** An icon whose name the build did not find is not in its font: the name itself is shown. */
function iconsShownAsText(page: Page): Promise<string[]> {
  // Works by width: an icon drawn from the font is about as wide as its font size, a name spelled
  // out is wider. At 24 px the limit is 36 px, so a glyph of 24 px passes and a longer word is
  // returned by its text.
  return page.evaluate(async () => {
    // Before the font is there, names are laid out in another one, and icons that are fine would
    // be reported.
    await document.fonts.load('1em "Material Icons"');
    const text = document.createRange();
    return Array.from(document.querySelectorAll(".material-icons"))
      .filter((icon) => {
        // The range measures the text itself; the element's own box could have a fixed width and
        // hide that the text runs over. One range serves for all icons, since they are measured
        // one after the other.
        text.selectNodeContents(icon);
        return text.getBoundingClientRect().width > 1.5 * Number.parseFloat(getComputedStyle(icon).fontSize);
      })
      .map((icon) => icon.textContent);
  });
}

/** Of less weight than the others, but each of them is met at once by whoever listens to a page. */
const OF_HEADINGS = ["page-has-heading-one", "heading-order"];

/** An open case goes by the window's width only after a pause, and so might others. */
function newWidthTaken(page: Page): Promise<void> {
  // Waits for the next frame and 300 ms more. The timers are those of the page, so a test that
  // holds the page's clock still would never get past this.
  return page.evaluate(() => new Promise((taken) => requestAnimationFrame(() => setTimeout(taken, 300))));
}

/** Everybody can use what is on the screen: a new screen or dialog is one more line in the road that leads to it. */
async function expectAccessible(shown: Locator, { inEverything = false, coversOthers = false } = {}): Promise<void> {
  const page = shown.page();
  // The locator only tells when the screen is there. The analysis below is not limited to it:
  // faults elsewhere on the page count too.
  await expect(shown).toBeVisible();
  for (const size of [PHONE, DESKTOP]) {
    await page.setViewportSize(size);
    await newWidthTaken(page);
    // What is right would be described at length as well.
    const { violations } = await new AxeBuilder({ page })
      .options({ resultTypes: ["violations"], rules: { "target-size": { enabled: !coversOthers } } })
      .setLegacyMode()
      .analyze();
    // Keeps what is serious or critical and the two heading rules whatever their weight;
    // `inEverything` keeps the lighter faults as well. Each element at fault becomes a line of its
    // own, so one rule broken by three buttons gives three lines with their selectors.
    const faults = violations
      .filter(
        ({ id, impact }) => inEverything || impact === "serious" || impact === "critical" || OF_HEADINGS.includes(id),
      )
      .flatMap(({ help, nodes }) => nodes.map(({ target }) => `${help}: ${target.join(" ")}`));
    // Soft, so that a fault at phone width hides neither those at desktop width nor those of later
    // screens. Comparing with an empty list prints the faults themselves when it fails.
    expect.soft(faults, `${shown} at ${size.width} px`).toEqual([]);
    expect.soft(await iconsShownAsText(page), `Icons around ${shown}`).toEqual([]);
  }
}

/**
 * The text may stand anywhere in the dialog and in any case. It has to tell the expected dialog
 * from one that was open before, or the check may look at the wrong one.
 */
const dialog = (page: Page, text: string): Locator => page.getByRole("dialog").filter({ hasText: text });
/**
 * The whole name has to match, capitals included: "Trust" does not find a button called "Trust
 * this device".
 */
const button = (page: Page, name: string): Locator => page.getByRole("button", { name, exact: true });

test("signing in", async ({ page }) => {
  const signInPage = new SignInPage(page);
  await signInPage.open();
  await expectAccessible(signInPage.emailAddress);
  // A wrong password on purpose: the notice appears only after a failed attempt.
  await signInPage.enter("twostep", "a guess");
  await expectAccessible(signInPage.notice);
  await signInPage.press("Forgotten your password?");
  await expectAccessible(dialog(page, "reset your password"));
  await dialog(page, "reset your password").getByRole("button", { name: "OK" }).click();
  await expectAccessible(dialog(page, "check your spam folder"));
  // Enter goes to whatever has the focus, so this is made sure of before the key closes the
  // dialog.
  await expect(button(page, "OK")).toBeFocused();
  await page.keyboard.press("Enter");
  await signInPage.enter("twostep");
  await signInPage.press("Get the Access Code another way");
  await expectAccessible(button(page, "Send another code to my mailbox"));
  // Typed key by key, and no button is pressed afterwards: the code alone has to lead on to the
  // question of trust.
  await signInPage.accessCode.pressSequentially(await newestCode(page, "07700900200"));
  await expectAccessible(button(page, "Trust"));
});

test("choosing an organisation", async ({ page }) => {
  const signInPage = new SignInPage(page);
  const chooser = new OrganisationChooser(page);
  await signInPage.open();
  await signInPage.enter("partner");
  await expectAccessible(chooser.tile("Castle Hill Medical Centre"));
  // Signs the first user out by forgetting the session, so that the form can be opened for the
  // second. One chooses among tiles, the other has to search.
  await page.context().clearCookies();
  await signInPage.open();
  await signInPage.enter("admin");
  await chooser.search.fill("north");
  await expectAccessible(chooser.found.first());
});

test("setting up an account", async ({ page }) => {
  const setUp = new AccountSetUp(page);
  // The road begins in the mailbox: the link that was mailed to the newcomer is the way into the
  // set-up.
  const { link = "" } = await newestMessage(page, addressOf("newcomer"));
  await page.goto(link);
  await expectAccessible(setUp.step("Your mobile phone"));
  await setUp.press("Send PIN");
  await expectAccessible(setUp.step("Your PIN"));
  // Read only now, because the PIN is sent by the button pressed above.
  await setUp.enter("PIN", await newestCode(page, "07700900100"));
  await setUp.press("Next");
  await expectAccessible(setUp.step("Your password"));
  await setUp.enter("New password", "Quiet rivers 27");
  await setUp.enter("Repeat the password", "Quiet rivers 27");
  await setUp.press("Next");
  await expectAccessible(setUp.step("Your security questions"));
  await setUp.enter("First answer", "1999");
  await setUp.enter("Second answer", "Rex");
  await setUp.press("Next");
  await expectAccessible(setUp.step("Terms and conditions"));
});

test("the referrer's lists", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  const heading = (name: string): Locator => page.getByRole("heading", { name, exact: true });
  await signIn(page, "referrer");
  // The greeting lies over the page, so it is checked first and then closed; the lists behind it
  // come after.
  await expectAccessible(dialog(page, "Welcome back to Vornalix"));
  await referrerPage.closeGreeting();
  await expectAccessible(heading("New case"));
  // Each area has a heading of the same name. "My Bookings" has to stay last, because the step
  // after the loop cancels a booking from the page it leaves open.
  for (const area of ["Inbox", "Awaiting response", "Drafts", "My Files", "Patients", "My Bookings"]) {
    await referrerPage.area(area).click();
    await expectAccessible(heading(area));
  }
  await button(page, "Cancel").first().click();
  await expectAccessible(dialog(page, "confirm you wish to cancel the booking"));
  // Leaves the question without confirming it; the dialog has to be gone before the menu can be
  // used again.
  await page.keyboard.press("Escape");
  await referrerPage.area("Patients").click();
  // The list writes the surname in capitals, the heading of the opened patient does not.
  await referrerPage.rows("Ivy THORNE").click();
  await expectAccessible(heading("Ivy Thorne: 900-000-0122"));
});

test("a referrer's letters, learning and settings", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "referrer");
  await referrerPage.closeGreeting();
  await button(page, "Arrange transport").click();
  // The number keeps the NHS rule for its check digit: the first nine digits times 10 down to 2
  // add up to 299, which leaves 2 when divided by 11, and 11 − 2 is the last digit, 9. Another
  // number put here should keep it too.
  await page
    .getByRole("dialog")
    .getByRole("textbox", { name: /NHS number/i })
    .fill("9434765919");
  await button(page, "Confirm").click();
  await page.getByRole("button", { name: "Urgent ambulance" }).click();
  await expectAccessible(page.getByRole("link", { name: "Please dial" }));
  await page.keyboard.press("Escape");

  await referrerPage.area("Correspondence").click();
  await expectAccessible(page.getByRole("heading", { name: "Correspondence", exact: true }));
  await referrerPage.rows("Aisha KARIM").first().click();
  await expectAccessible(dialog(page, "Dear Ms J. Carver"));
  await page.keyboard.press("Escape");
  await referrerPage.area("Patients").click();
  await referrerPage.rows("George WHITLOCK").getByRole("button", { name: "Letter" }).click();
  await button(page, "Confirm").click();
  // The choice of recipient brings up the field for the trust, which is what the next line waits
  // for.
  await dialog(page, "Create and send a letter").getByRole("radio", { name: "NHS Trust" }).click();
  await expectAccessible(page.getByRole("combobox", { name: "NHS Trust:" }));
  await button(page, "Back").click();

  await page.goto("/doctor#/learningzone/tutorial");
  await expectAccessible(button(page, "User Guides"));
  await referrerPage.userMenu.click();
  await page.getByRole("menuitem", { name: "Account Settings" }).click();
  await expectAccessible(dialog(page, "Trusted Devices"));
});

test("the specialist's page", async ({ page }) => {
  const link = (name: string): Locator => page.getByRole("link", { name, exact: true });
  await signIn(page, "specialist");
  await expectAccessible(page.getByText("My worklist"));
  await link("My Files").click();
  // The message for an empty list, so this relies on the specialist having no images among the
  // demonstration's data.
  await expectAccessible(page.getByText("No images matching the search criteria."));
  await button(page, "Contact a practice directly").click();
  await button(page, "search by practice name").click();
  await expectAccessible(dialog(page, "Abbey Lane Surgery"));
  // The list and the details are both dialogs; the text looked for next stands in the details and
  // so tells that they have opened.
  await button(page, "Abbey Lane Surgery").click();
  await expectAccessible(dialog(page, "3 Abbey Lane"));
});

test("booking a call", async ({ page }) => {
  await signIn(page, "registrar");
  await new WizardPage(page).choose("Rashes and eczema", "Book a specialist to call");
  const days = page.getByRole("group", { name: "Days of Samuel Osei" });
  await expectAccessible(days);
  // `nth` counts from zero, so this is the second day that can be chosen. Days that cannot are
  // marked by `aria-disabled` and have to be left out by the selector. The day taken must have
  // 09:15 free, or the next step finds no button.
  await days.locator("button:not([aria-disabled=true])").nth(1).click();
  await page.getByRole("button", { name: "09:15 Available" }).click();
  await expectAccessible(dialog(page, "Choose Duration"));
  // The duration is left as the dialog offers it, and the confirmation below expects 15 minutes.
  // Another default would fail there, not here.
  await button(page, "Book").click();
  await button(page, "Yes").click();
  await expectAccessible(page.getByText("You have now booked a call for 15 minutes"));
});

test("the specialist's bookings", async ({ page }) => {
  await signIn(page, "specialist");
  await page.goto("/specialist#/consultations/bookings");
  await expectAccessible(page.getByRole("article").first());
  for (const view of ["Day", "Month"]) {
    await page.getByText(view, { exact: true }).click();
    // The label is visible in either view and serves only as a sign that the page stands; the
    // analysis then takes in the calendar that the click has brought up.
    await expectAccessible(page.getByText(view, { exact: true }));
  }
});

test("answering a case", async ({ page }) => {
  const samuel = new SpecialistPage(page);
  await signIn(page, "specialist");
  await page.goto("/specialist#/cases/1067");
  await samuel.chooseOutcome("Treatment in the practice");
  await button(page, "Copy report to these e-mail accounts:").click();
  await expectAccessible(samuel.openCase);
  // This outcome and the redirection each ask a question in a dialog. It is cancelled after the
  // check, so that the next outcome can be chosen on the same case.
  await samuel.chooseOutcome("To be seen by cardiology first");
  await expectAccessible(dialog(page, "Please select a pathway"));
  await button(page, "Cancel").click();
  await samuel.chooseOutcome("Redirect case");
  await expectAccessible(dialog(page, "Select a service"));
  await button(page, "Cancel").click();
  // A second case, because the button to preview and send is looked for on one that needs no
  // outcome chosen first.
  await page.goto("/specialist#/cases/1090");
  await expectAccessible(button(page, "Preview & Send"));
});

test("the frame of a role", async ({ page }) => {
  const referrerPage = new ReferrerPage(page);
  await signIn(page, "locum");
  await referrerPage.userMenu.click();
  await expectAccessible(page.getByRole("menuitem", { name: "Training mode" }));
  await page.getByRole("menuitem", { name: "Training mode" }).click();
  await expectAccessible(page.getByText("Leave training mode"));
  await referrerPage.askToSignOut();
  await expectAccessible(referrerPage.signOutQuestion);
  await page.keyboard.press("Escape");
  // The checks above have set the window back to desktop width, so it has to be narrowed again
  // before the menu is opened.
  await page.setViewportSize(PHONE);
  await referrerPage.menu.click();
  await expectAccessible(referrerPage.area("Inbox"));
  await page.goto("/doctor#/reports/0");
  // An address that differs only after the # does not load the page anew. The reload makes it
  // start at the case that does not exist.
  await page.reload();
  await expectAccessible(dialog(page, "Unable to find case"));
  // Has to be the last step: without a connection no further page could be loaded.
  await page.context().setOffline(true);
  await expectAccessible(dialog(page, "Your session is disconnected."));
});

test("the lock", async ({ page }) => {
  // Installed before the page is opened, so that the page's own timers run on this clock. Time
  // still flows on it, which the pause in `expectAccessible` needs.
  await page.clock.install();
  await signInAndSettle(page, "assistant");
  // Minutes and seconds: sixteen minutes pass at once, and the timers due in them fire, the one
  // for idleness among them.
  await page.clock.runFor("16:00");
  await expectAccessible(new IdleLock(page).password);
});

test.describe("what stands before the work", () => {
  // The locators are made by functions, because a page exists only once its test runs.
  const SCREENS: [who: string, shown: (page: Page) => Locator][] = [
    ["newterms", (page) => button(page, "I accept the terms and conditions")],
    ["newphone", (page) => new PhoneNumberDialog(page).number],
    ["partner", (page) => dialog(page, "Select role and organisation")],
    ["practice", (page) => page.getByRole("heading", { name: "Abbey Lane Surgery" })],
    ["unassigned", (page) => page.getByRole("heading", { name: "do not belong to any organisation" })],
  ];
  for (const [who, shown] of SCREENS) {
    // A test for each account, named after it: they start without a session, and a failure tells
    // at once which screen it was.
    test(who, async ({ page }) => {
      await signIn(page, who);
      await expectAccessible(shown(page));
    });
  }
});

test("the people of a service", async ({ page }) => {
  const servicePage = new ServicePage(page);
  await signIn(page, "manager");
  await servicePage.section("Service Administration").click();
  await servicePage.choose("Clara Jensen");
  // Either button will do, as it depends on the person's account which is offered. `first()` is
  // needed in case both are there, since a locator that finds two elements fails.
  await expectAccessible(button(page, "Change roles").or(button(page, "Invite")).first());
  await button(page, "Add a new user").click();
  await expectAccessible(dialog(page, "Create a new user account"));
  await page.keyboard.press("Escape");
  await servicePage.section("Service Roster").click();
  await button(page, "Show month view").click();
  // While its duties are awaited, a month is pale.
  await expect(page.locator("[aria-busy=true]")).toHaveCount(0);
  await expectAccessible(page.getByRole("button", { name: /on duty/ }).first());
  await servicePage.section("Service Configuration").click();
  await expectAccessible(page.getByRole("tree"));
  await servicePage.section("Referral Form Configuration").click();
  await expectAccessible(page.getByRole("heading", { name: "Form Layout" }));
  // The prompt can be edited only after a field of the form has been selected; which field does
  // not matter.
  await page
    .getByRole("button", { name: /^Select the field/ })
    .first()
    .click();
  await expectAccessible(page.getByRole("textbox", { name: "Prompt" }));
  await page.getByRole("button", { name: "Use this form as" }).click();
  await page.getByRole("menuitem", { name: "Referral form" }).click();
  await expectAccessible(page.getByRole("group", { name: "Pathways" }));
});

test("the administration of a practice", async ({ page }) => {
  const practicePage = new PracticePage(page);
  await signIn(page, "granary");
  await expectAccessible(page.getByRole("textbox", { name: "First name" }));
  await button(page, "Add a user to this group").click();
  await page.getByRole("menuitem", { name: "Invite a new user to Vornalix" }).click();
  await expectAccessible(practicePage.dialog);
  await page.keyboard.press("Escape");
  // A locator looks for its element when it is used, so those of all tabs can be listed before any
  // is open. `as const` keeps the pairs apart as name and locator; without it either could be
  // either.
  const TABS = [
    ["Permissions", page.getByRole("columnheader", { name: "Can create cases" })],
    ["Practice details", page.getByRole("link", { name: "API key" })],
    ["Available services", page.getByRole("tree")],
    ["Audit trail", page.getByText(/^Found \d+ items/)],
    ["Configuration", page.getByText(/^Found \d+ items/)],
    ["Delete request", page.getByRole("columnheader", { name: "Requester" })],
  ] as const;
  // The loop ends on "Delete request", and the step after it goes on from there.
  for (const [name, shown] of TABS) {
    await practicePage.tab(name).click();
    await expectAccessible(shown);
  }
  await button(page, "Request delete case").click();
  await expectAccessible(practicePage.dialog);
});

test("the cases of a practice", async ({ page }) => {
  const practicePage = new PracticePage(page);
  // Looked up anew at each use: it names whichever unread case comes first at that moment.
  const unread = page.getByRole("button", { name: /^Unread/ }).first();
  await signIn(page, "granary");
  await practicePage.section("Practice Inbox").click();
  await expectAccessible(unread);
  await button(page, "Filter By clinician").click();
  await expectAccessible(page.getByRole("tooltip"));
  // Closes the filter, so that it does not cover the case that is clicked next.
  await page.keyboard.press("Escape");
  await unread.click();
  await expectAccessible(practicePage.dialog);
  await page.keyboard.press("Escape");
  await practicePage.section("Historical cases").click();
  await expectAccessible(page.getByRole("columnheader", { name: "Last updated" }));
  await practicePage.section("Practice files").click();
  await expectAccessible(page.getByRole("group", { name: "Group by" }));
  await page.goto("/practices?id=6#/apiKey");
  await expectAccessible(button(page, "Show key"));
});

test("the figures of a service, and the cases behind them", async ({ page }) => {
  const figures = new FiguresPage(page);
  await signIn(page, "performance");
  await expectAccessible(page.getByRole("heading", { name: "Cases summary" }));
  await figures.openTab("Case status");
  await figures.count("Completed, Helena Voss").click();
  await expectAccessible(page.getByRole("columnheader", { name: "Pathway" }));
  await figures.openTab("Data");
  await button(page, "Download full dataset to Excel").click();
  await expectAccessible(figures.dialog);
  // Both dialogs are found by `figures.dialog`. Were the first still open, the next check could
  // pass without the second.
  await page.keyboard.press("Escape");
  // The case is read from the table, not written down here, so the order of the data may change.
  await figures.row(await figures.firstCase()).click();
  await expectAccessible(figures.dialog);
  await page.keyboard.press("Escape");
  await figures.openTab("Flow");
  await expectAccessible(page.getByRole("combobox", { name: "Compare" }));
  await figures.openTab("Referrals");
  await expectAccessible(page.getByRole("heading", { name: "GP Practices" }));
});

test("the figures of a practice, and the cases behind them", async ({ page }) => {
  const figures = new FiguresPage(page);
  await signIn(page, "quayside");
  // The figures are a section to be opened here, whereas the performance user of the test above
  // meets them on signing in.
  await figures.section("Analytics").click();
  await expectAccessible(page.getByRole("heading", { name: "Created cases" }));
  await figures.openTab("Case status");
  await figures.count("EMIS, Niall Corrigan").click();
  await expectAccessible(page.getByRole("button", { name: "Release to EMIS" }).first());
  await figures.openTab("Data");
  await expectAccessible(page.getByRole("radio", { name: /^Calls connected/ }));
  await figures.openTab("Referrals");
  await expectAccessible(page.getByRole("heading", { name: "Referrals" }));
});

test("a secretary's drafts", async ({ page }) => {
  const claim = page.getByRole("button", { name: /^Claim case/ }).first();
  await signIn(page, "typist");
  await expectAccessible(claim);
  // Claiming replaces the list by the draft, so the list has to be checked before.
  await claim.click();
  await expectAccessible(button(page, "Return to draft cases"));
});

test("the smart card's roles", async ({ page }) => {
  await signIn(page, "smartcard");
  await button(page, "e-RS session").click();
  await expectAccessible(dialog(page, "Welcome Ines Moreau"));
});

test("referrals on their way to e-RS", async ({ page }) => {
  await signIn(page, "releases");
  // The number is part of the name and follows from the demonstration's data: a case more or less
  // waiting for release has to be counted here. It is checked before anything is retried.
  await expectAccessible(button(page, "Release all 12 cases to eRs"));
  await page.getByRole("tab", { name: /^Failed to send/ }).click();
  await button(page, "Submission Errors").first().click();
  await expectAccessible(dialog(page, "Retryable?"));
  await page.keyboard.press("Escape");
  await button(page, "Manually resolve a case").first().click();
  await expectAccessible(dialog(page, "Action taken"));
  await button(page, "Cancel").click();
  // Retries a single case, the first one, which is why the dialog speaks of one processed.
  await button(page, "Retry release to eRS").first().click();
  await expectAccessible(dialog(page, "Processed 1 cases."));
});

test("a commissioning group's transport", async ({ page }) => {
  await signIn(page, "commissioner");
  await expectAccessible(button(page, "Configure"));
  await button(page, "Configure").click();
  await expectAccessible(page.getByRole("combobox", { name: "Select other NHS provider" }));
  await button(page, "Add a transport option").click();
  await expectAccessible(dialog(page, "Edit transport option"));
});

test("sharing out cases", async ({ page }) => {
  await signIn(page, "triage");
  await expectAccessible(page.getByRole("tabpanel", { name: "Shared inbox" }));
  await button(page, "Filter by referrer send date").first().click();
  // What is left to see of a button beneath it would count as too small.
  await expectAccessible(page.getByRole("tooltip"), { coversOthers: true });
  await page.keyboard.press("Escape");
  await page.getByRole("tab", { name: "Completed cases" }).click();
  // `last()` takes the final match in the document, for the button as for the tooltip, so that
  // neither fails where the page holds more than one.
  await button(page, "Filter by assignee").last().click();
  await expectAccessible(page.getByRole("tooltip").last());
});

test("what a patient's link asks for", async ({ browser, page }) => {
  const patient = await PatientPage.open(browser, page, "07700000203");
  // Each step has the same heading locator, so the text is awaited first; otherwise the analysis
  // could still meet the step before. Faults of every weight count on these pages.
  const expectHeading = async (title: string | RegExp): Promise<void> => {
    await expect(patient.heading).toHaveText(title);
    await expectAccessible(patient.heading, { inEverything: true });
  };
  await expectHeading("What is your date of birth?");
  await patient.enterDateOfBirth("06/06/1974");
  await expectHeading(/^Question 1/);
  await patient.page.getByRole("textbox", { name: /What has changed/ }).fill("A red patch.");
  await patient.press("Continue");
  await patient.page.getByRole("radio", { name: "No" }).check();
  await expectHeading(/^Question 2/);
  await patient.press("Continue");
  // The wait begins before the press, because the event could otherwise be missed. It is awaited
  // only further down, once the picture is ready.
  const chooser = patient.page.waitForEvent("filechooser");
  await patient.press("Take or choose pictures");
  // A screenshot serves as the picture: it is a real PNG, and no file has to be kept for it.
  const buffer = await patient.page.screenshot();
  await (await chooser).setFiles({ name: "arm.png", mimeType: "image/png", buffer });
  // The name appears once the picture has been taken in; only then is the step checked with it and
  // left.
  await expect(patient.page.getByText("arm.png")).toBeVisible();
  await expectHeading(/^Question/);
  await patient.press("Continue");
  await expectHeading("Check before you send");
  await patient.press("Send");
  await expectHeading("Thank you, it is sent");
});
