/*
 * Draws the panel in a browser with three patients and mocked handlers, then checks which handler
 * a click or key press reaches and with what. The panel is drawn anew before each test, on the
 * second page of 23 patients. Since the handlers are mocks, no choice comes back as a changed
 * prop, so the expected requests differ from the starting props by one choice at a time.
 */
import { createRef } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { PatientRecord } from "../../../../common/records/patients/PatientRecord";
import { INITIAL_USER_STATE } from "../../../../common/reducers/user";
import { persist } from "../../../../common/utils/store/persistent";
import { DoctorPatientPanel } from ".";

/**
 * The record's id is kept 100 above the patient's, so that a mix-up of the two would show. Id 5919
 * gives the number 943-476-5919, and what is in more replaces the defaults.
 */
const patientOf = (id: number, fullName: string, more: Partial<PatientRecord> = {}): PatientRecord => ({
  id: id + 100,
  fullName,
  firstName: fullName,
  nhsNumber: `943-476-${id}`,
  patient: { id, type: "Verified" },
  ...more,
});

const PATIENTS = persist([
  patientOf(5919, "Margaret"),
  patientOf(5870, "Henry", { dateOfDeath: "2024-02-01" }),
  patientOf(1, "Stranger", { patient: { id: 1, type: "Unverified" } }),
]);

/**
 * Serves both as props and as the base of the expected requests.
 */
const shown = { keyword: "mar", training: false, sort: "fullName", order: true };
const box = createRef<{ _clearSearchBox: () => void }>();
const calls = {
  dispatch: vi.fn(),
  onFetch: vi.fn(),
  onRefresh: vi.fn(),
  onToggledRow: vi.fn(),
  onCreateCase: vi.fn(),
};

beforeEach(async () => {
  vi.clearAllMocks();
  await render(
    <DoctorPatientPanel
      ref={box}
      patients={PATIENTS}
      load="loaded"
      offset={10}
      max={10}
      count={23}
      user={INITIAL_USER_STATE}
      {...shown}
      {...calls}
    />,
  );
});

const search = () => page.getByRole("searchbox", { name: "Search patients" });

test("searching, sorting and filtering begin at the first page and keep what else is chosen", async () => {
  await search().fill(" Osei ");
  expect(calls.onFetch).not.toHaveBeenCalled();
  await userEvent.keyboard("{Enter}");
  expect(calls.onFetch).toHaveBeenLastCalledWith({ ...shown, offset: 0, keyword: "Osei" });

  await page.getByRole("combobox", { name: "Sort by" }).selectOptions("Youngest first");
  expect(calls.onFetch).toHaveBeenLastCalledWith({ ...shown, offset: 0, sort: "dateOfBirth", order: false });

  await page.getByRole("button", { name: "All patients" }).click();
  await page.getByText("Include training patients").click();
  expect(calls.onFetch).toHaveBeenLastCalledWith({ ...shown, offset: 0, training: true });

  await page.getByRole("button", { name: "Next" }).click();
  // From offset 10 with 10 to a page, the next page begins at 20.
  expect(calls.onFetch).toHaveBeenLastCalledWith({ ...shown, offset: 20 });
});

test("the search box can be emptied from outside, without a search", async () => {
  await expect.element(search()).toHaveValue("mar");
  box.current?._clearSearchBox();
  await expect.element(search()).toHaveValue("");
  expect(calls.onFetch).not.toHaveBeenCalled();
});

test("a row opens the patient, its button starts a case for a living one with a verified number", async () => {
  await page.getByText("Henry").click();
  expect(calls.onToggledRow).toHaveBeenCalledExactlyOnceWith(PATIENTS.get(1));

  const newCase = page.getByRole("button", { name: "New case" });
  // Three rows give two buttons, because the unverified patient has none.
  expect(newCase.elements()).toHaveLength(2);
  await newCase.nth(1).click();
  expect(calls.dispatch).toHaveBeenCalledOnce();
  // Henry has a date of death, so his button leads to a dispatch in place of a new case.
  expect(calls.onCreateCase).not.toHaveBeenCalled();
  await newCase.nth(0).click();
  expect(calls.onCreateCase).toHaveBeenCalledExactlyOnceWith("9434765919");
  // Still the one call from the click on the name: the button clicks did not count as clicks on
  // their rows.
  expect(calls.onToggledRow).toHaveBeenCalledOnce();
});
