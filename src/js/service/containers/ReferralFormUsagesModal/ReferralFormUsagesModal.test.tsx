/*
 * Runs the usages dialog in a browser against prepared server answers, keyed by method and
 * address. The first two tests reach it through the forms page and its menu, the last one renders
 * it alone for a practice. They check what the boxes show before and after an answer, which
 * notices appear, and how many requests were really sent.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer, startWith, stopClock } from "../../../common/actions/fixture";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import type { PathwayRecord } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { ADDRESS } from "../../actions/fixture";
import { getUsagesAs } from "../../utils/formUsages";
import { LESION, openForms } from "../ReferralFormsManager/fixture";
import { ReferralFormUsagesModal } from ".";

/**
 * Moles does not use the form itself, but its hub North does. Ticking Moles is therefore a post,
 * while clicking North takes it out of use and is a delete.
 */
const MOLES: PathwayRecord = { id: 1, name: "Moles", triageHubs: [{ id: 2, name: "North", inputForm: LESION }] };

/**
 * The address of one usage: `usage("/pathways/1")` ends in `/pathways/1/inputForm/7/usage`, and
 * without a place it is the service's own. The 7 is the id of the form.
 */
const usage = (place = "", formType = "inputForm") => `${ADDRESS}${place}/${formType}/7/usage`;

/**
 * Rashes has no hubs, so both ways of drawing a pathway occur in the dialog.
 */
async function openUses(purpose: string, answers: Record<string, unknown>) {
  const fields = { inputForm: LESION, pathways: [MOLES, { id: 3, name: "Rashes" }] };
  const designer = await openForms(fields, answers);
  await page.getByRole("button", { name: "Use this form as" }).click();
  await page.getByRole("menuitem", { name: purpose }).click();
  return designer;
}

/**
 * Returns a locator and not an element, so each use looks the box up again after a render.
 */
const box = (name: string) => page.getByRole("checkbox", { name });

beforeEach(stopClock);

test("a box says what the server has: a refused change goes back, and only a done one is called done", async () => {
  // Held back until `give` is called, so that the test can look at the dialog while the first
  // change is still unanswered.
  const moles = laterAnswer<unknown>();
  const { requests } = await openUses("Referral form", {
    [`postJson ${usage("/pathways/1")}`]: () => moles.answer,
    [`postJson ${usage("/pathways/3")}`]: failure(500),
    [`delete ${usage("/pathways/1/triagehubs/2")}`]: { success: true },
  });
  await expect.element(page.getByText("Moles / North").last()).toBeVisible();
  // The order matters: ticking Moles also opens its hubs, which brings the North box in, and
  // ticking Rashes takes that box away again.
  await box("Moles").click();
  await box("North").click();
  await box("Rashes").click();
  // Ticked before any answer has come, and although the server is going to refuse it.
  await expect.element(box("Rashes")).toBeChecked();
  expect(page.getByText("Pathway updated").query()).toBeNull();
  // Three boxes were clicked but one request has gone out: the others wait for the answer to the
  // first.
  expect(requests.filter(([name]) => name.endsWith("usage"))).toHaveLength(1);

  moles.give({ success: true });
  await expect.element(page.getByText("TriageHub updated")).toBeVisible();
  await expect.element(page.getByText("Unable to complete your request, please try again")).toBeVisible();
  await page.getByRole("button", { name: "OK" }).click();
  // Once the last answer is in, the refused tick is gone and the accepted one for Moles stays.
  await expect.element(box("Rashes")).not.toBeChecked();
  await expect.element(box("Moles")).toBeChecked();
});

test("a service keeps a referral form, but not every form", async () => {
  // Only the questionnaire address has an answer prepared, since unticking the referral form must
  // not reach the server.
  const { requests } = await openUses("Referral form", { [`postJson ${usage("", "questionnaireForm")}`]: {} });
  await box("Cardiology").click();
  await expect.element(page.getByText(/^In order to disassociate this form/)).toBeVisible();
  await page.getByRole("button", { name: "OK" }).click();
  await expect.element(box("Cardiology")).toBeChecked();
  await page.getByRole("button", { name: "Close" }).last().click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  await page.getByRole("button", { name: "Use this form as" }).click();
  await page.getByRole("menuitem", { name: "Questionnaire form" }).click();
  // For a questionnaire the pathways and hubs are left out, so the service's own box is the only
  // one.
  expect(page.getByRole("dialog").getByRole("checkbox").elements()).toHaveLength(1);
  await box("Cardiology").click();
  await expect.element(page.getByText("Service updated")).toBeVisible();
  // The one request is that for the questionnaire; the refused untick sent none.
  expect(requests.filter(([name]) => name.endsWith("usage"))).toHaveLength(1);
});

test("a practice takes a questionnaire out of use", async () => {
  const practice: PracticeRecord = { id: 5, name: "Abbey Lane", questionnaireForms: [LESION] };
  // `as const` keeps `entityType` a literal, which the union of owners needs to tell a practice
  // from a service.
  const owner = { entityType: "practice", entity: persist(practice) } as const;
  const form = persist(LESION);
  const address = "/api/admin/practices/5/questionnaireForm/7/usage";
  const { requests, dispatch } = startWith({ [`delete ${address}`]: { success: true } });
  await render(
    <ReferralFormUsagesModal
      {...owner}
      usages={getUsagesAs("questionnaireForm", owner, form)}
      form={form}
      busy={false}
      dispatch={dispatch}
    />,
  );
  await box("Abbey Lane").click();
  await expect.element(page.getByText("Practice updated")).toBeVisible();
  await expect.element(box("Abbey Lane")).not.toBeChecked();
  // A single click leads to a single delete, and the box stays unticked after the answer.
  expect(requests).toHaveLength(1);
});
