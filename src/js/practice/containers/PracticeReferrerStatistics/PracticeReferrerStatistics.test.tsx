/*
 * Renders the statistics of one practice in a browser and checks that the service map and the bar
 * charts treat a service without a latitude differently. The data is persisted first, because the
 * component reads it with `get`.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ServiceCount } from "../../../common/records/figures/ReferrerStatistics";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { persist } from "../../../common/utils/store/persistent";
import { PracticeReferrerStatistics } from ".";

/**
 * Only the name, latitude and count vary; a null latitude makes a service that cannot be placed,
 * although its longitude is set.
 */
const service = (name: string, lat: number | null, count: number): ServiceCount => ({
  service: { name, hospital: "Northmoor General", address: "1 Hospital Road", lat, lng: -2.1 },
  count,
});

test("services are marked around their practice; one without a place keeps its bar", async () => {
  const casesByServices = [service("Dermatology", 54.9, 7), service("Cardiology", 54.8, 1), service("Renal", null, 3)];
  // With no patient positions, the map panel depends on the two placed services alone.
  const data = { casesByServices, casesBySpecialists: [], casesByLatLngs: [] };
  const practice = { id: 1, name: "Abbey Surgery", address: "2 Abbey Lane", lat: 54.85, lng: -2 } as PracticeRecord;
  await render(<PracticeReferrerStatistics data={persist(data)} practice={persist(practice)} />);

  const map = page.getByRole("region", { name: "Map of services" });
  // Marker names carry the count: 7 gives "7 cases" here, while 1 gives "1 case" below.
  await expect.element(map.getByRole("button", { name: "Northmoor General - Dermatology: 7 cases" })).toBeVisible();
  await map.getByRole("button", { name: "Northmoor General - Cardiology: 1 case" }).click();
  await expect
    .element(map.getByRole("dialog", { name: "Northmoor General - Cardiology" }))
    .toHaveTextContent("1 Hospital Road");
  await map.getByRole("button", { name: "Abbey Surgery" }).click();
  await expect.element(map.getByRole("dialog")).toHaveTextContent("2 Abbey Lane");

  // Renal is absent from the map but present on the page, so its text must come from the bar
  // chart. The empty-list message comes from the specialists, of whom there are none.
  await expect.element(map.getByText("Renal")).not.toBeInTheDocument();
  await expect.element(page.getByText("Renal")).toBeVisible();
  await expect.element(page.getByText("No cases are found with the current filter.")).toBeVisible();
});
