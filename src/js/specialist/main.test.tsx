/*
 * Starts the whole application on a page opened at a case's address and checks that the case is
 * opened after the start-up requests.
 */
import { expect, test, vi } from "vitest";
import { startWith } from "../common/actions/fixture";
import { LiveCallActions } from "./actions/LiveCallActions";

test("the page's address is heeded last, and a server without a live channel holds nothing up", async () => {
  document.body.innerHTML = '<div id="root"></div>';
  // Set before the start, since the address is what the application is to act on.
  window.location.hash = "#/cases/12";
  const { requests } = startWith({
    "get /user/current": { user: { id: 9, username: "specialist@nhs.test", phoneNumber: "07700900123" } },
    "get /consultation/currentBooking": {},
  });
  // Replaced by an action that does nothing, so that opening the case adds no requests to the list
  // compared at the end.
  const openCase = vi.spyOn(LiveCallActions.Actions, "StartCompleteReport").mockReturnValue(async () => {});

  await import("./main");
  window.SpecialistApplication?.();
  // The id is the text "12" taken from the address; without a code there, the code is an empty
  // string.
  await expect.poll(() => openCase.mock.calls).toEqual([[{ id: "12", code: "" }]]);
  expect(requests.map(([name]) => name)).toEqual(["get /user/current", "get /consultation/currentBooking"]);
});
