/*
 * Drives the organisation switcher through a real store, with the HTTP calls replaced by mocks.
 * Each test opens the dialog by dispatching an action, then works it by mouse or keyboard and
 * checks both the entries shown and the fields sent with each search. Tests about the typing delay
 * switch to fake timers once the dialog is open. Answers that must come late are held back and
 * given by hand.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer } from "../../actions/fixture";
import { UserActions } from "../../actions/UserActions";
import { connectStore, createImmutableStore } from "../../immutable-store";
import type { OrganisationLists } from "../../records/people/OrganisationLists";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { http } from "../../utils/server/http";
import { holdWork } from "../../utils/typing/unsavedWork";
import { Dialogs } from "../dialogs/Dialogs";
import { LostAccess } from "../people/LostAccess";
import { OrganisationSwitcher } from ".";

const { PromptForOrganisation, UserFetched } = UserActions.Actions;

/**
 * The order here is deliberately not the one expected on screen, so that sorting shows. The
 * testing practice would come first by name, and the favourite stands last.
 */
const LISTS: OrganisationLists = {
  managingCcgs: [],
  managingServices: [
    { id: 1, name: "Urology", hospitalName: "Northmoor" },
    { id: 2, name: "Cardiology", hospitalName: "Northmoor" },
    { id: 3, name: "Paediatrics", hospitalName: "Eastvale", parentCcgDetails: "Eastvale ICB" },
  ],
  managingPractices: [
    { id: 4, name: "Abbey Lane", testing: true },
    { id: 5, name: "Castle Hill" },
    { id: 6, name: "Brook Street" },
    { id: 7, name: "Dale End", favourite: true },
  ],
};

let store = createImmutableStore<CommonState>(reducers);

const search = () => page.getByPlaceholder("Search by name of organisation");
const entries = () =>
  page
    .getByRole("listitem")
    .elements()
    .map((item) => item.textContent?.trim());
/**
 * The fields of each search since the mock was last cleared, oldest first.
 */
const searches = () =>
  vi
    .mocked(http.get)
    .mock.calls.filter(([address]) => address === "/user/organisations")
    .map(([, fields]) => fields);

async function open(defaultType: "practice" | "service"): Promise<void> {
  await store.dispatch(PromptForOrganisation({ defaultType, cancellable: true }));
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Drops the request made by opening, so that searches() counts only what a test causes. The
  // mocked answer stays in force.
  vi.mocked(http.get).mockClear();
}

beforeEach(async () => {
  vi.spyOn(http, "get").mockResolvedValue(LISTS);
  // A choice never gets its answer, so a test sees the request and nothing that would follow from
  // it.
  vi.spyOn(http, "post").mockReturnValue(new Promise(() => {}));
  store = createImmutableStore<CommonState>(reducers);
  store.dispatch(
    UserFetched({
      user: { id: 1, username: "joseph", phoneNumber: "1", managingPracticesCount: 25, managingServicesCount: 3 },
    }),
  );
  const Root = connectStore(OrganisationSwitcher, store);
  await render(<Root />);
});

// Done here rather than in the tests, so that a failing test can't leave fake timers to the next
// one.
afterEach(() => vi.useRealTimers());

test("lists favourites first and organisations for testing last, and says when there are more", async () => {
  await open("practice");
  // An entry's text is joined without spaces, hence "Abbey Lanetesting".
  expect(entries()).toEqual(["Dale End", "Brook Street", "Castle Hill", "Abbey Lanetesting"]);
  await expect.element(page.getByText("Please enter a keyword to search for more.")).toBeVisible();

  await userEvent.click(page.getByRole("tab", { name: "Providers" }));
  // Services are ordered by hospital and then by name, and the hospital stands before the name.
  await expect.poll(entries).toEqual(["EastvalePaediatrics", "NorthmoorCardiology", "NorthmoorUrology"]);
});

test("is searched and chosen from by keyboard alone", async () => {
  await open("practice");
  // Only these two are faked, so whatever else the browser and the test tools wait for goes on as
  // usual.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  await expect.element(search()).toHaveFocus();
  await userEvent.keyboard("cas");
  // Three letters are too few: even five seconds later there is no search.
  await vi.advanceTimersByTimeAsync(5000);
  expect(searches()).toEqual([]);

  await userEvent.keyboard("t");
  // The fourth letter starts a wait of 1000 ms. Nothing may be sent at 999, and the search goes
  // out with the next millisecond.
  await vi.advanceTimersByTimeAsync(999);
  expect(searches()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(searches()).toMatchObject([{ keywords: "cast", type: "practice" }]);

  // The number of Tabs depends on what can be focused between the search field and Castle Hill,
  // whose id is 5.
  await userEvent.keyboard("{Tab}{Tab}{Tab}{Tab}{Enter}");
  expect(http.post).toHaveBeenCalledExactlyOnceWith(
    "/user/organisationDetails",
    { type: "practice", id: 5 },
    expect.anything(),
  );
});

test("a commissioning body narrows the lists at once, and Show All lifts everything", async () => {
  await open("service");
  await userEvent.click(page.getByRole("combobox", { name: "CCGs" }));
  await userEvent.click(page.getByTitle("Eastvale ICB"));
  // Checked without any wait for the typing delay. An array has to match in length too, so this
  // also proves that there was just one search.
  expect(searches()).toMatchObject([{ ccgs: "Eastvale ICB", type: "service" }]);
  await userEvent.keyboard("{Escape}");
  await userEvent.click(page.getByRole("tab", { name: "Requesters" }));
  // The chosen body stays in force when the tab changes.
  expect(searches().at(-1)).toMatchObject({ ccgs: "Eastvale ICB", type: "practice" });

  await userEvent.fill(search(), "paed");
  await userEvent.click(page.getByRole("button", { name: "Show All" }));
  await expect.element(search()).toHaveValue("");
  expect(searches().at(-1)).toMatchObject({ ccgs: "", showAll: true });
});

test("under new words there is nothing of a former search, and a search that fails can be repeated", async () => {
  await open("practice");
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const type = async (words: string): Promise<void> => {
    await userEvent.fill(search(), words);
    // Lets the whole typing delay pass, so that each call leads to a search.
    await vi.advanceTimersByTimeAsync(1000);
  };
  const late = laterAnswer<OrganisationLists>();
  vi.mocked(http.get).mockReturnValueOnce(late.answer);
  await type("castle");
  // The second search fails while the first is still unanswered. The answer to "castle" then
  // arrives last and must not appear under "brook".
  vi.mocked(http.get).mockRejectedValueOnce(failure(503));
  await type("brook");
  late.give(LISTS);
  await expect.element(page.getByRole("alert")).toHaveTextContent("The organisations could not be loaded. Try again");
  expect(entries()).toEqual([]);
  // A failure is not an empty result, so it must not be described as one.
  expect(page.getByText("No organisation matching your search criteria.").elements()).toEqual([]);

  await userEvent.click(page.getByText("Try again"));
  // The one-time answers are used up, so the repeated search gets LISTS with its four practices.
  await expect.poll(entries).toHaveLength(4);
  expect(searches().map((fields) => (fields as { keywords: string }).keywords)).toEqual(["castle", "brook", "brook"]);
});

test("a search that was left for another tab, or for all, is not made any more", async () => {
  await open("practice");
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const shown = laterAnswer<OrganisationLists>();
  const all = laterAnswer<OrganisationLists>();
  // The first held answer is for the change of tab, the second for Show All.
  vi.mocked(http.get).mockReturnValueOnce(shown.answer).mockReturnValueOnce(all.answer);
  await userEvent.fill(search(), "castle");
  await userEvent.click(page.getByRole("tab", { name: "Providers" }));
  // Enough time for the search for "castle" to go out, had the change of tab not cancelled it.
  await vi.advanceTimersByTimeAsync(1000);
  shown.give(LISTS);
  await expect.poll(entries).toHaveLength(3);

  await userEvent.fill(search(), "urology");
  await userEvent.click(page.getByRole("button", { name: "Show All" }));
  await vi.advanceTimersByTimeAsync(1000);
  all.give(LISTS);
  await expect.element(search()).toHaveValue("");
  // Two searches, neither with keywords: a typed search that went out after all would add a third
  // entry.
  expect(searches().map((fields) => (fields as { keywords?: string }).keywords ?? null)).toEqual([null, null]);
});

test("whoever has to choose can sign out instead, after a question about unsaved work", async () => {
  // The questions are drawn by a component of their own, connected to the same store.
  const Questions = connectStore(Dialogs, store);
  await render(<Questions />);
  // holdWork returns the function that releases the work; running it at the end keeps later tests
  // free of this letter.
  onTestFinished(holdWork(() => [{ name: "letter 12", loss: "Your letter has not been sent." }]));
  vi.mocked(http.get).mockClear();
  // Not cancellable this time, so signing out is the way to leave without choosing.
  await store.dispatch(PromptForOrganisation({ defaultType: "service" }));
  const press = (name: string) => userEvent.click(page.getByRole("button", { name, exact: true }));
  await press("Sign out");
  await press("Yes");
  await expect.element(page.getByText("Your letter has not been sent.")).toBeVisible();
  await press("Stay");
  await expect.element(page.getByRole("tab", { name: "Providers" })).toBeVisible();
  // After "Stay" the list of organisations is still the only thing that was fetched.
  expect(vi.mocked(http.get).mock.calls.map(([address]) => address)).toEqual(["/user/organisations"]);
});

test("is there when a page closes on which it stood open already", async () => {
  await open("service");
  const loss = { place: "practice", reason: "You no longer work for Abbey Lane.", texts: "" } as const;
  await render(<LostAccess loss={loss} isWithdrawn dispatch={store.dispatch} />);
  // Castle Hill is a practice, so its button shows that the dialog, opened for services, now lists
  // practices.
  await expect.element(page.getByRole("button", { name: "Castle Hill" })).toBeVisible();
});
