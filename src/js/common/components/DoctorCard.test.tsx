/*
 * Drives two cards in a browser: DoctorCard, whose body opens a profile and whose address opens a
 * map, and the practice card, whose address is a button once a location is known. Dialogs are
 * mostly found by role and accessible name, so their titles are tested along with the clicks.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DoctorCard } from "./DoctorCard";
import { PatientRegisteredPracticeCard } from "./PatientRegisterdPracticeCard";

const SURGERY = { lat: 52, lng: 0, address: "2 Hill Road" };
/**
 * A locator looks the page up afresh at each use, so this one serves for the map first and the
 * profile later.
 */
const dialog = page.getByRole("dialog");

test("a card opens the profile, and its address only the map", async () => {
  // The markup in the name must be printed as text and not become elements. A cpdCount of 0 must
  // leave no figure in the card's text.
  const person = {
    name: "<i>Ann</i> Bell",
    introduction: "GP",
    company: "Hill Surgery",
    location: SURGERY,
    professionalId: "7654321",
    cpdCount: 0,
  };
  const { container } = await render(
    <DoctorCard person={person} myLocation={{ lat: 50, lng: 1, address: "Ward 3" }} />,
  );
  expect(container.textContent).toBe(
    "<i>Ann</i> BellGP at Hill Surgery2 Hill RoadThis is a bio for the clinician GMC: 7654321",
  );
  await userEvent.click(page.getByRole("button", { name: "2 Hill Road" }));
  const map = page.getByRole("dialog", { name: "Where to find <i>Ann</i> Bell" });
  await userEvent.click(map.getByRole("button", { name: "Hospital" }));
  await userEvent.click(map.getByRole("button", { name: "GP" }));
  await expect.element(map).toHaveTextContent(/Ward 3.*2 Hill Road.*miles/);
  // Escape takes away the shown address but leaves the dialog open, so it still has to be closed
  // by its button.
  await userEvent.keyboard("{Escape}");
  await expect.element(map).not.toHaveTextContent("2 Hill Road");
  await userEvent.click(map.getByRole("button", { name: "Close" }).last());
  // No dialog of any name is left, which also shows that the click on the address did not open the
  // profile.
  await expect.element(dialog).not.toBeInTheDocument();

  await userEvent.click(page.getByText("This is a bio"));
  await expect.element(dialog).toHaveAccessibleName("Profile of <i>Ann</i> Bell");
  await userEvent.click(dialog.getByRole("button", { name: "Close" }));
  await expect.element(dialog).not.toBeInTheDocument();
});

test("a practice is found on the map only when it is known where it lies", async () => {
  const patientRecord = {
    id: 1,
    patient: { id: 1 },
    fullName: "Ann Bell",
    registeredPractice: "Hill Surgery",
    registeredPracticeAddress: "2 Hill Road",
  };
  const call = { patient: { patientRecord } };
  const { rerender } = await render(<PatientRegisteredPracticeCard call={call} />);
  await expect.element(page.getByText("2 Hill Road")).toBeVisible();
  // An address without a location stays plain text, with nothing to press.
  expect(page.getByRole("button").elements()).toEqual([]);

  await rerender(<PatientRegisteredPracticeCard call={{ ...call, patientRegisteredPracticeLocation: SURGERY }} />);
  await userEvent.click(page.getByRole("button", { name: "2 Hill Road" }));
  await userEvent.click(page.getByRole("button", { name: "Patient's registered GP practice" }));
  await expect
    .element(page.getByRole("dialog", { name: "Patient's registered GP practice" }))
    .toHaveTextContent("2 Hill Road");

  // A sensitive record without a practice name gets a note in place of the practice.
  const restricted = { ...patientRecord, registeredPractice: undefined, sensitive: "R" };
  await rerender(<PatientRegisteredPracticeCard call={{ patient: { patientRecord: restricted } }} />);
  await expect.element(page.getByText("their registered practice is not shown")).toBeVisible();
});
