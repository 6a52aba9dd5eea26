/*
 * Renders the phone's home page for a user with two practices and with one, and checks that the
 * name of the practice appears with the first and not with the second.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { UserActions } from "../../../common/actions/UserActions";
import { storeAfter } from "../../reducers/fixture";
import { MobileHome } from "./MobileHome";

const PRACTICES = [
  { id: 1, name: "Elm" },
  { id: 2, name: "Oak" },
];

async function openHome(practices: typeof PRACTICES) {
  startWith({ "get /user/organisations": {} });
  const { dispatch, getState } = storeAfter();
  // Practice 1 is made the current one, so "Elm" is the name to expect and not "Oak".
  dispatch({ type: UserActions.Keys.UserFetched, args: { user: { id: 7, practices }, currentPracticeId: 1 } });
  await render(<MobileHome store={getState()} user={getState().get("user")} dispatch={dispatch} />);
  // The function and not the state: a state that was read now wouldn't show the later click.
  return getState;
}

test("whoever works at several practices reads which one a picture is taken for, and can switch", async () => {
  const getState = await openHome(PRACTICES);
  await expect.element(page.getByText("Elm")).toBeVisible();
  await page.getByRole("button", { name: "Switch role" }).click();
  // The page was rendered with the earlier state, so the effect of the click is looked up in the
  // store.
  await expect.poll(() => getState().get("user").get("promptForOrganisation")?.get("defaultType")).toBe("practice");
});

test("whoever works at one practice isn't told its name", async () => {
  await openHome(PRACTICES.slice(0, 1));
  // Waits for the page to be drawn; otherwise "Elm" could be absent merely because nothing is
  // there yet.
  await expect.element(page.getByRole("button", { name: "Start New Case" })).toBeVisible();
  expect(page.getByText("Elm").elements()).toEqual([]);
});
