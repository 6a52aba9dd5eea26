/*
 * Checks that opening any view closes the one before it, by trying every view after every other
 * and after itself. Views are opened through actions on a real store, and the place marked as
 * current on the page tells which are showing. The dispatch given to the panels is a mock, so
 * nothing they send while drawn can change the store.
 */
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import type { PatientRecord } from "../../common/records/patients/PatientRecord";
import type { PlainAction } from "../../common/utils/store/buildActions";
import { storeAfter } from "../reducers/fixture";
import { MainPanels } from "./MainPanels";

const PAGE = { offset: 0, count: 0 };
/**
 * The record's id and the patient's id differ on purpose of the data's shape: one belongs to the
 * record, the other to the patient within it.
 */
const PATIENT: PatientRecord = { id: 1, fullName: "Anne Example", patient: { id: 2 } };

/** How each view comes to be open, and the place that it then names. */
const VIEWS: [place: string | null, ...opening: PlainAction[]][] = [
  ["Drafts", { type: "FetchedMessages", args: { ...PAGE, messages: [], period: "drafts" } }],
  ["Patients", { type: "FetchedPatients", args: { ...PAGE, patients: [], order: true, sort: "fullName" } }],
  [
    "Anne Example",
    { type: "FetchedPatientConsultations", args: { ...PAGE, patient: PATIENT, patientConsultations: [] } },
  ],
  [
    "My Specialists",
    { type: "FetchSpecialists", args: { mode: 1 } },
    { type: "FetchedSpecialists", args: { specialists: [], mode: 1 } },
  ],
  ["My Files", { type: "ShowImages" }],
  ["Correspondence", { type: "ShowCorrespondence" }],
  ["Virtual Consultations", { type: "ShowVirtualConsultations" }],
  ["Tutorials", { type: "ShowLearningZone", args: "tutorial" }],
  // The new-case view is a place of its own.
  [null, { type: "Opened", set: "ReferrerLiveCall" }],
];

test.each(VIEWS)("%s stands alone, whatever was open before", async (place, ...opening) => {
  for (const [before, ...former] of VIEWS) {
    // A fresh store for each pair, so nothing carries over from the round before.
    const store = storeAfter();
    for (const action of [...former, ...opening]) store.dispatch(action);
    const { container, unmount } = await render(
      <MainPanels store={store.getState()} dispatch={vi.fn()} searchBox={null} />,
    );
    // Collects every mark, so two views open at once would give two names and fail. Polling allows
    // for panels that appear late.
    const places = () => Array.from(container.querySelectorAll("[aria-current=page]"), (each) => each.textContent);
    await expect.poll(places, { message: `after ${before}` }).toEqual(place === null ? [] : [place]);
    await unmount();
  }
});

// No action has been sent here, so no list has arrived.
test("the place is not blank while the first list is held up", async () => {
  const { container } = await render(
    <MainPanels store={storeAfter().getState()} dispatch={vi.fn()} searchBox={null} />,
  );
  expect(container.firstElementChild?.getBoundingClientRect().height).toBeGreaterThan(0);
});
