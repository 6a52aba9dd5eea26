/*
 * Checks that a value put into `path` cannot leave its own segment.
 */
import { expect, test } from "vitest";
import { path } from "./path";

test.each([
  ["42", "/consultation/case/42"],
  ["../../logout", "/consultation/case/..%2F..%2Flogout"],
  ["1?manual=true#x", "/consultation/case/1%3Fmanual%3Dtrue%23x"],
])("%s stays one segment", (id, address) => {
  expect(path`/consultation/case/${id}`).toBe(address);
});

test("a value made of dots is no step up", () => {
  // The value becomes "..%2F..", which `URL` leaves alone; a real step up would shorten the
  // pathname.
  const address = path`/patients/consultations/${"../.."}`;
  expect(new URL(address, "https://server.test").pathname).toBe(address);
});
