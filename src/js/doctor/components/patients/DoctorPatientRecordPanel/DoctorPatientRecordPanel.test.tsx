/*
 * Draws the panel for one verified patient, with parts of the record or the paging replaced where
 * a test needs it, and checks the details shown and the arguments that reach the handlers. The
 * mocks are shared by the whole file and cleared before each test, which the checks for exactly
 * one call depend on.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { PatientRecord } from "../../../../common/records/patients/PatientRecord";
import type { OpenPatient, PatientCaseFilter } from "../../../../common/reducers/patientList";
import { mapOf, persist } from "../../../../common/utils/store/persistent";
import { DoctorPatientRecordPanel } from ".";

/**
 * The record's id, 101, differs from the patient's, 5001; requests for cases must carry the
 * latter.
 */
const RECORD: PatientRecord = {
  id: 101,
  patient: { id: 5001, type: "Verified", nhsNumber: "9434765919" },
  fullName: "Margaret Ellison",
  firstName: "Margaret",
  surname: "Ellison",
  nhsNumber: "943-476-5919",
};

const dispatch = vi.fn();
const onCreateCase = vi.fn();
const onChangeType = vi.fn();
const onFetchAtOffset = vi.fn();

beforeEach(() => vi.clearAllMocks());

/**
 * Inside this function page means the paging fields of the open patient and hides the browser page
 * imported above.
 */
async function open(record: Partial<PatientRecord>, page: Partial<OpenPatient> = {}): Promise<void> {
  // The filter starts on a later page, with a history address that names another patient id, so
  // that a change of type can be seen to reset both.
  await render(
    <DoctorPatientRecordPanel
      patient={persist<OpenPatient>({ record: { ...RECORD, ...record }, consultations: [], ...page })}
      patientCaseFilter={mapOf<PatientCaseFilter>({ id: 5001, offset: 20, history: "/patientsReport/4999/12" })}
      {...{ dispatch, onCreateCase, onChangeType, onFetchAtOffset }}
    />,
  );
}

// The gender can be the text "null", which has to read the same as no value.
test.each<[field: string, record: Partial<PatientRecord>, shown: string]>([
  ["a gender", { gender: "notstated" }, "Gender : Not Stated"],
  ["no gender", { gender: "null" }, "Gender : <N/A>"],
  ["a date of birth", { dateOfBirth: "1951-04-12" }, "Date Of Birth : 12 Apr 1951"],
  ["no date of birth", {}, "Date Of Birth : <N/A>"],
  ["an unverified number", { patient: { id: 5001, type: "Uncoded" } }, "NHS Number : -"],
])("%s is shown", async (_field, record, shown) => {
  await open(record);
  await expect.element(page.getByText(shown)).toBeVisible();
  await expect.element(page.getByText("No consultations were found for this patient")).toBeVisible();
});

test("the number starts a case", async () => {
  await open({});
  await page.getByRole("button", { name: "943-476-5919" }).click();
  // The number is shown with dashes but handed over in digits alone.
  expect(onCreateCase).toHaveBeenCalledExactlyOnceWith("9434765919");
});

test("another type of case is listed from its first page, under the address of this patient", async () => {
  await open({});
  await page.getByRole("combobox", { name: "Case type" }).selectOptions("Video");
  expect(onChangeType).toHaveBeenCalledExactlyOnceWith({ id: 5001, offset: 0, caseType: "VIDEO", history: undefined });
});

test("a further page is this patient's", async () => {
  const consultations: OpenPatient["consultations"] = [{ id: 1, type: "TEXT", status: "COMPLETED" }];
  // Eleven cases at ten to a page leave one for a second page, which starts at offset 10.
  await open({}, { consultations, offset: 0, max: 10, count: 11, type: "TEXT" });
  await page.getByRole("button", { name: "Next" }).click();
  expect(onFetchAtOffset).toHaveBeenCalledExactlyOnceWith(5001, 10, "TEXT");
});
