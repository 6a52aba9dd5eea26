/*
 * Asks the geocoding route for a full address, a beginning shared by two streets, an unknown
 * street and nothing at all. The cases only read, so they share one demo.
 */
import { expect, test } from "vitest";
import { startDemo } from "../testing";

const { openBrowser } = await startDemo();

test.each([
  ["14 Orchard Road Northmoor NM4 2PQ England,United Kingdom", ["14 Orchard Road, Northmoor NM4 2PQ, UK"]],
  ["stat", ["Station Road, Northmoor NM1 5TT, UK", "Station Approach, Eastvale EV3 1HD, UK"]],
  ["1 Nowhere Street", []],
  ["", []],
])("the address %j is found as %j", async (address, expected) => {
  const query = new URLSearchParams({ address, key: "", components: "country:UK", language: "en" });
  const { status, results } = (await openBrowser().get(`/maps/api/geocode/json?${query}`)).json as {
    status: string;
    results: { formatted_address: string }[];
  };
  // The status must agree with the list: an empty result has a status of its own, not an error.
  expect(status).toBe(expected.length > 0 ? "OK" : "ZERO_RESULTS");
  expect(results.map((match) => match.formatted_address)).toEqual(expected);
});
