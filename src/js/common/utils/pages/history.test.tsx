/*
 * Drives the browser's real session history and notes which routes run. The base rule is that
 * steps, links and changes of the hash are arrivals, while what `navigateTo` records is not; later
 * tests add the lock, closed addresses and dialogs. Browsers report a changed hash late, so a test
 * listens first, makes its step, then waits. The tests share one page: routers are never detached
 * and go on hearing of later addresses, which is why arrivals are noted in lists or mocks local to
 * a test.
 */
import { expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { createImmutableStore } from "../../immutable-store";
import { path } from "../server/path";
import { keepToOnePerson, noteSignIn } from "../session/sharedSession";
import { buildActions, type Dispatch, type HandlerContext } from "../store/buildActions";
import { mapOf } from "../store/persistent";
import { closeAddress, followLink, HistoryRouter, navigateTo } from "./history";
import { closeByStepBack } from "./historyEntries";

/**
 * Has to be called before the event can fire, and hears one change only. A router built earlier
 * has its listener registered first, so in the plain case the route has run when this resolves.
 */
const nextAddress = (): Promise<unknown> =>
  new Promise((resolve) => window.addEventListener("hashchange", resolve, { once: true }));

test("runs a route for each address that the user arrives at, and none for those that the page records", async () => {
  const arrivals = vi.fn();
  // The router below is built before the browser reports this change, so it reads the address
  // itself. The query is cut off before patterns are tried, hence "^/patients$" matches.
  window.location.hash = "#/patients?from=mail";

  const arrive =
    (route: string) =>
    (_dispatch: Dispatch, _state: unknown, match: string[]): void =>
      arrivals(route, ...match.slice(1));
  new HistoryRouter(
    { "^/patients$": arrive("patients"), "^/reports/(.*)$": arrive("report"), "^/(.*)$": arrive("other") },
    { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) },
  );
  expect(arrivals.mock.calls, "the address that the page was opened with").toEqual([["patients"]]);
  await nextAddress();
  expect(arrivals, "the browser tells of that address late").toHaveBeenCalledOnce();

  await navigateTo("/live");
  await navigateTo(path`/reports/${"a/b c"}`);
  expect(arrivals).toHaveBeenCalledTimes(1);

  const steps = [
    [() => window.history.back(), ["other", "live"]],
    [() => window.history.forward(), ["report", "a/b c"]],
    [() => window.location.assign("#/patients"), ["patients"]],
  ] as const;
  for (const [step, arrival] of steps) {
    const arrived = nextAddress();
    step();
    await arrived;
    expect(arrivals).toHaveBeenLastCalledWith(...arrival);
  }
  expect(arrivals).toHaveBeenCalledTimes(4);

  // The hash does not change here, so there is no event to await: the route runs before
  // `followLink` returns.
  followLink("/patients");
  expect(arrivals, "a link to where the address is already").toHaveBeenCalledTimes(5);
  const arrived = nextAddress();
  followLink("/live");
  await arrived;
  expect(arrivals).toHaveBeenLastCalledWith("other", "live");
  expect(arrivals).toHaveBeenCalledTimes(6);

  const link = document.createElement("a");
  link.href = "#/live";
  document.body.append(link);
  // Browsers fire no hashchange for such a click. The window's click listener reports it, and the
  // link must be in the document for the event to get there.
  link.click();
  expect(arrivals, "clicked where the address is already").toHaveBeenCalledTimes(7);
  link.remove();
});

test("a page that opens with an unknown address begins at home, where later ones change nothing", async () => {
  const go = async (address: string): Promise<void> => {
    const arrived = nextAddress();
    window.location.hash = address;
    await arrived;
  };
  const openHome = vi.fn();
  const store = { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) };
  await go("/unheard-of");
  // With `startsHere` false the opening address is passed over: no route runs, and home does not
  // replace it.
  new HistoryRouter({ "^/$": openHome }, store, false);
  expect(openHome, "the user has gone on already").not.toHaveBeenCalled();
  new HistoryRouter({ "^/$": openHome }, store);
  expect(openHome).toHaveBeenCalledOnce();
  expect(window.location.hash, "what it named is for no page of this role").toBe("#/");
  // Both routers hear this one with their opening behind them, so a missing route no longer leads
  // home. They share `openHome`, so its single call speaks for both.
  await go("/unknown-too");
  expect(openHome).toHaveBeenCalledOnce();
});

test("of the links that come while the page is locked the last one is followed, once its own person is back", async () => {
  const arrivals: string[] = [];
  const note = (_dispatch: Dispatch, _state: unknown, [address = ""]: string[]): void => void arrivals.push(address);
  await navigateTo("/list");
  new HistoryRouter({ "^.*$": note }, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  keepToOnePerson(() => 1);
  noteSignIn({ id: 2 });
  for (const address of ["/patients/1", "/patients/2"]) {
    const arrived = nextAddress();
    window.location.hash = address;
    await arrived;
    // The address is set aside and its entry rewritten to home at once; "/patients/2" then takes
    // the place of "/patients/1" as the one that waits.
    expect(window.location.hash, "for whoever sits there meanwhile").toBe("#/");
  }
  noteSignIn({ id: 3 });
  expect(arrivals).toEqual(["/list"]);
  // The first return uses up the waiting address, so the second must not follow it again.
  for (const _ of ["back", "back in another tab, too"]) noteSignIn({ id: 1 });
  expect(arrivals).toEqual(["/list", "/patients/2"]);
});

test("what a route's own actions record takes the place of its entry, a click meanwhile makes a new one", async () => {
  let answer = (): void => {};
  const { Leave, Look, Open } = buildActions({
    Open: ({ updateHistory }: HandlerContext) => updateHistory("/home"),
    async Look({ dispatch }: HandlerContext): Promise<void> {
      await new Promise<void>((resolve) => {
        // Each run of the route puts its own resolver here, so `answer` always releases the latest
        // `Look`.
        answer = resolve;
      });
      await dispatch(Leave("/list"));
    },
    Leave: ({ updateHistory }: HandlerContext, to: string) => updateHistory(to),
  }).Actions;
  const store = createImmutableStore({});
  const passed: string[] = [];
  const step = async (go: () => void): Promise<void> => {
    const arrived = nextAddress();
    go();
    await arrived;
    passed.push(window.location.hash);
  };
  await step(() => followLink("/start"));
  new HistoryRouter(
    {
      "^/start$": () => {},
      "^/logo$": (dispatch) => void dispatch(Open()),
      "^/unknown$": (dispatch) => void dispatch(Look()),
    },
    store,
  );

  // `Open` finds "/logo" still standing and puts "/home" in its place, so one step back reaches
  // "/start" without running the logo route again.
  await step(() => followLink("/logo"));
  await step(() => window.history.back());
  expect(passed).toEqual(["#/start", "#/home", "#/start"]);

  await step(() => followLink("/unknown"));
  // Dispatched on the store itself, not through the route, so it adds an entry. `Look` then finds
  // "/clicked" instead of "/unknown" and adds "/list" behind it: start, unknown, clicked, list.
  store.dispatch(Leave("/clicked"));
  answer();
  await vi.waitFor(() => expect(window.location.hash).toBe("#/list"));
  await step(() => window.history.back());
  await step(() => window.history.back());
  expect(passed.slice(3)).toEqual(["#/unknown", "#/clicked", "#/unknown"]);
  // The second step back ran the route anew. Nothing was clicked this time, so "/list" replaces
  // "/unknown" and the next step back lands on "/start".
  answer();
  await vi.waitFor(() => expect(window.location.hash).toBe("#/list"));
  await step(() => window.history.back());
  expect(passed.at(-1)).toBe("#/start");
});

test("whoever steps back to what is done with comes home; a link opens it anew", async () => {
  const arrivals: string[] = [];
  const step = async (go: () => void): Promise<void> => {
    const arrived = nextAddress();
    go();
    await arrived;
  };
  const note = (_dispatch: Dispatch, _state: unknown, [address = ""]: string[]): void => void arrivals.push(address);
  await step(() => followLink("/cases/1"));
  new HistoryRouter({ "^.*$": note }, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  for (const link of ["/rota", "/cases/1"]) await step(() => followLink(link));
  // The current entry has this address, so it becomes home at once, without an arrival; the "/"
  // that is noted comes from the link after it.
  closeAddress("/cases/1");
  followLink("/");
  // The second step reaches the oldest entry, still "/cases/1": being closed, it turns into home.
  for (const _ of ["the rota", "the case before"]) await step(() => window.history.back());
  await step(() => followLink("/cases/1"));
  expect(arrivals).toEqual(["/cases/1", "/rota", "/cases/1", "/", "/rota", "/", "/cases/1"]);
});

test("a step back closes the dialog that lies over a page, and the next one leaves the page", async () => {
  const arrivals: string[] = [];
  const note = (_dispatch: Dispatch, _state: unknown, [address = ""]: string[]): void => void arrivals.push(address);
  const started = nextAddress();
  followLink("/start");
  await started;
  new HistoryRouter({ "^.*$": note }, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  await userEvent.keyboard("{ArrowDown}");
  const listed = nextAddress();
  followLink("/list");
  await listed;
  arrivals.length = 0;

  // As a menu is closed: by its button.
  const close = vi.fn(() => document.body.click());
  const closeByKey = closeByStepBack(vi.fn());
  closeByKey();
  const closed = closeByStepBack(close);
  const addition = vi.spyOn(window.history, "pushState");
  // `close` only clicks the page, and `closed` has not been called yet, so the dialog counts as
  // open and its entry must stand again after each step.
  for (const times of [1, 2]) {
    window.history.back();
    await vi.waitFor(() => expect(close, "it may have asked, and stayed").toHaveBeenCalledTimes(times));
    await vi.waitFor(() => expect(window.history.state).toHaveProperty("isDialogs", true));
  }
  closed();
  expect(addition, "the next step back would leave the application").not.toHaveBeenCalled();
  expect(arrivals).toEqual([]);
  expect(window.location.hash).toBe("#/list");

  for (const [step, address] of [
    ["back", "/start"],
    ["forward", "/list"],
    ["forward", "/list"],
    ["back", "/start"],
  ] as const) {
    // The second forward step leaves the last arrival at "/list", so waiting for the arrival alone
    // would pass before the step is made. Four steps thus make three arrivals.
    const stepped = new Promise((resolve) => window.addEventListener("popstate", resolve, { once: true }));
    window.history[step]();
    await stepped;
    await vi.waitFor(() => expect(arrivals.at(-1)).toBe(address));
  }
  expect(arrivals).toEqual(["/start", "/list", "/start"]);
});

test("a dialog that nobody has touched adds no entry, and closes with the page that a step back or a link leaves", async () => {
  new HistoryRouter({}, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  for (const address of ["/first", "/second", "/third"]) await navigateTo(address);
  const close = vi.fn();
  let closed = (): void => {};
  for (const address of ["#/second", "#/first"]) {
    const arrived = nextAddress();
    window.history.back();
    await arrived;
    expect(window.location.hash).toBe(address);
    if (address === "#/second") closed = closeByStepBack(close);
    // Browsers do not take Escape for user activation, unlike the arrow key in other tests, so the
    // dialog still counts as untouched.
    await userEvent.keyboard("{Escape}");
  }
  // The dialog was opened on "/second"; the step to "/first" closed it on the way, with no step
  // spent on the dialog alone.
  expect(close).toHaveBeenCalledOnce();
  const arrived = nextAddress();
  followLink("/next-patient");
  await arrived;
  expect(close).toHaveBeenCalledTimes(2);
  closed();
});

test("whoever goes on while a dialog closes by a step back closes the next one in the same way", async () => {
  new HistoryRouter({}, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  await navigateTo("/list");
  await userEvent.keyboard("{ArrowDown}");
  // Ends the dialog and moves on from inside its own callback, while the step back is still being
  // dealt with.
  const closed = closeByStepBack(() => {
    closed();
    void navigateTo("/elsewhere");
  });
  window.history.back();
  await vi.waitFor(() => expect(window.location.hash).toBe("#/elsewhere"));

  await userEvent.keyboard("{ArrowDown}");
  const close = vi.fn();
  const closedNext = closeByStepBack(close);
  window.history.back();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  expect(window.location.hash).toBe("#/elsewhere");
  closedNext();
});

test("a step back takes the page to its screen before; whoever goes further takes none of its steps", async () => {
  const arrivals: string[] = [];
  const note = (_dispatch: Dispatch, _state: unknown, [address = ""]: string[]): void => void arrivals.push(address);
  new HistoryRouter({ "^.*$": note }, { dispatch: vi.fn() as unknown as Dispatch, getState: () => mapOf({}) });
  for (const address of ["/wizard", "/list", "/wizard"]) await navigateTo(address);
  arrivals.length = 0;

  // Counted from the dialog's entry, which lies on top of wizard, list, wizard: two steps back is
  // "/list", three is the first "/wizard". That one has the address which stands already, so no
  // hashchange tells of it.
  for (const [steps, address] of [
    [-2, "/list"],
    [-3, "/wizard"],
  ] as const) {
    const stepBack = vi.fn();
    const left = closeByStepBack(stepBack, true);
    await userEvent.keyboard("{ArrowDown}");
    window.history.back();
    await vi.waitFor(() => expect(stepBack).toHaveBeenCalledOnce());
    await vi.waitFor(() => expect(window.history.state).toHaveProperty("isDialogs", true));
    expect(arrivals).toEqual([]);

    window.history.go(steps);
    await vi.waitFor(() => expect(arrivals).toEqual([address]));
    expect(stepBack).toHaveBeenCalledOnce();
    left();
    // After the first round this builds wizard, list, wizard again, which the three steps of the
    // second round count on.
    await navigateTo("/wizard");
    arrivals.length = 0;
  }
});
