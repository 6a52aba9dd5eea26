/*
 * Checks the order of providers and services in the opened list by reading its headings from top
 * to bottom.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { persist } from "../../../common/utils/store/persistent";
import { OpenServiceDetails } from "./OpenServiceDetails";

/**
 * The name serves as the id too, so names within one list must differ.
 */
const offer = (
  name: string,
  hospitalName: string,
  ccgSort: number,
  more: Partial<ServiceOffer> = {},
): ServiceOffer => ({
  id: name,
  name,
  hospitalName,
  ccgSort,
  supportsMail: true,
  ...more,
});

test("the services stand by provider, those out of reach and external providers last", async () => {
  // Northmoor leads because Heart comes before Children, although Children has the lower
  // `ccgSort`. Lungs sorts first within Northmoor, yet moves to its end for being out of reach.
  const services = persist([
    offer("Eyes", "Harbour", 1, { isExternalHospital: true }),
    offer("Heart", "Northmoor", 3),
    offer("Children", "Eastvale", 1),
    offer("Lungs", "Northmoor", 1, { supportsMail: false }),
    offer("Skin", "Northmoor", 2),
  ]);
  await render(<OpenServiceDetails services={services} dispatch={vi.fn()} />);
  await page.getByRole("button", { name: "Show all available services." }).click();
  const headings = page.getByRole("heading").elements();
  // A provider's heading begins with an icon, so the name is its last child.
  expect(headings.map(({ lastChild }) => lastChild?.textContent)).toEqual([
    ...["Northmoor", "Skin", "Heart", "Lungs"],
    ...["Eastvale", "Children"],
    ...["Harbour", "Eyes"],
  ]);
});
