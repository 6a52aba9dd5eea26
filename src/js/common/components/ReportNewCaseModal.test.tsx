/*
 * Renders the dialog in a browser on a real store, with spies for its callbacks. The tests check
 * who is offered the retraction, how the patient's name confirms it, and which parts and page
 * buttons a case gets. All of them go through open, which lays the given fields over one plain
 * case.
 */
import type { ComponentProps } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { connectStore, createImmutableStore, type StoreProps } from "../immutable-store";
import type { CaseRecord, PatientQuestionnaire } from "../records/cases/CaseRecord";
import type { ReferralForm } from "../records/forms/ReferralForm";
import type { CommonState } from "../reducers/CommonState";
import * as reducers from "../reducers/reducers";
import { mapOf } from "../utils/store/persistent";
import { Dialogs } from "./dialogs/Dialogs";
import { ReportNewCaseModal } from "./ReportNewCaseModal";

type Props = ComponentProps<typeof ReportNewCaseModal>;

const REQUESTER = 3;
/**
 * No specialist has this case, so it can be taken back unless a test changes that. The space
 * before the name matters to the test that types it.
 */
const CASE: CaseRecord = {
  id: 12,
  type: "TEXT",
  status: "CREATED",
  doctor: { id: REQUESTER },
  // As older systems have left it.
  patient: { patientRecord: { id: 1, patient: { id: 1 }, fullName: " Ann Bell" } },
};

/**
 * Only the id is filled in, as the rule for taking a case back compares nothing else of the
 * viewer.
 */
const viewer = (id: number) => mapOf({ id }) as unknown as Props["me"];

/**
 * The dialogs share the modal's store, so the question that the modal dispatches shows up on the
 * page. The props come after the spies, so an explicit undefined takes a callback away.
 */
async function open(fields: Partial<CaseRecord>, props: Partial<Props> = {}) {
  const log = { onHide: vi.fn(), onRetractConsultation: vi.fn(), onPrintClick: vi.fn() };
  const Root = connectStore(
    (store: StoreProps<CommonState>) => (
      <>
        <ReportNewCaseModal call={{ ...CASE, ...fields }} dispatch={store.dispatch} {...log} {...props} />
        <Dialogs {...store} />
      </>
    ),
    createImmutableStore<CommonState>(reducers),
  );
  await render(<Root />);
  return log;
}

const button = (name: string) => page.getByRole("button", { name, exact: true });

// Specialist 7 and viewer 3, who is also the requester, hide the button; with viewer 4 it stays.
test.each<[who: string, fields: Partial<CaseRecord>, props: Partial<Props>, offered: boolean]>([
  ["the requester, while nobody has the case", {}, { me: viewer(REQUESTER) }, true],
  ["the requester, once a specialist has it", { specialistId: 7 }, { me: viewer(REQUESTER) }, false],
  ["a colleague, once a specialist has it", { specialistId: 7 }, { me: viewer(4) }, true],
  ["a reader of a case from an older system", { type: "HISTORICAL" }, {}, false],
  ["an administrator who may delete it", {}, { fromDelete: true }, false],
  ["a reader whose page takes nothing back", {}, { onRetractConsultation: undefined }, false],
])("taking a case back is offered as it should be to %s", async (_who, fields, props, offered) => {
  await open(fields, props);
  // The close button is there in each of these cases. Waiting for it matters because the count
  // below looks only once, and would also find no button on a page that is not drawn yet.
  await expect.element(button("Close report dialog")).toBeVisible();
  expect(button("Retract case").elements()).toHaveLength(offered ? 1 : 0);
});

test("a case is taken back once the patient's name is typed", async () => {
  const { onHide, onRetractConsultation } = await open({});
  const name = page.getByRole("textbox", { name: "Confirmation" });
  await button("Retract case").click();
  await name.fill("Ann Ball");
  await button("Done").click();
  await expect.element(page.getByText("Your input does not match the name of the patient.")).toBeVisible();
  // Answering the complaint leads back to an emptied text box, with the case still open.
  await button("Yes").click();
  await expect.element(name).toHaveValue("");
  expect(onHide).not.toHaveBeenCalled();

  // Capitals and surplus spaces do not count: this matches " Ann Bell".
  await name.fill("ann  BELL ");
  await button("Done").click();
  // The callback runs only after the awaited confirmation, hence the polling. The dialog is closed
  // just before it, so onHide can be checked at once afterwards.
  await expect.poll(() => onRetractConsultation.mock.calls).toEqual([[12]]);
  expect(onHide).toHaveBeenCalledOnce();
});

test("an urgent case says so on its request", async () => {
  await open({ pathwayUrgent: true });
  await expect.element(page.getByRole("article")).toHaveTextContent("urgent");
});

const FORM: ReferralForm = { id: 1, name: "Symptoms", fields: [{ id: 5, name: "Since when?", componentType: "Text" }] };
/**
 * Its field, 6, is not one of the form's, which has only field 5, so the expected texts tell the
 * two apart.
 */
const ANSWER = { field: { id: 6, name: "Question: ", componentType: "Text" }, value: "Is it eczema?" } as const;
const sent = (status: PatientQuestionnaire["status"]): Partial<CaseRecord> => ({
  subType: "PatientQuestionnaire",
  questionnaire: { id: 71, status, formTemplate: FORM },
});
const folder = (hidden: boolean) => ({ id: 1, files: [{ id: 1, name: "Rash.jpg", hidden }] });

// The dots are the page buttons: a request with attachments makes two pages and two buttons, a
// single page makes none.
test.each<[what: string, fields: Partial<CaseRecord>, parts: string, dots: number]>([
  ["a request", { request: { fieldValues: [ANSWER] } }, "Request, Question: Is it eczema?", 0],
  ["no form", { type: "CALL" }, "", 0],
  ["attachments", { folder: folder(false) }, "Attachments", 2],
  ["deleted attachments", { folder: folder(true) }, "", 0],
  ["a form that the patient has", sent("Interacted"), "Questionnaire details, Request, Since when?", 0],
  ["a form that has come back", sent("Completed"), "", 0],
  [
    "a form and the referrer's own answers",
    { ...sent("Invited"), request: { fieldValues: [ANSWER] } },
    "Questionnaire details, Request, Question: Is it eczema?",
    0,
  ],
])("a case with %s has its pages", async (_what, fields, parts, dots) => {
  await open(fields);
  await expect.element(page.getByRole("heading", { name: "Requester details" })).toBeVisible();
  // Skips the first two headings or cells, which leaves nothing for a case without form, answers
  // or files.
  const [, , ...shown] = document.querySelectorAll("article h3, article td");
  expect(shown.map(({ textContent }) => textContent.trim()).join(", ")).toBe(parts);
  expect(page.getByRole("button", { name: /^Page \d/ }).elements()).toHaveLength(dots);
});
