/*
 * Checks in a real browser what the notice after a sent report says, what its undo button does and
 * where notices stand on the page. The server's answer is faked for each test, because `tellSent`
 * reads the case again and words the notice by what it finds. Notices stay on the page after a
 * test, so they are closed by key before the next one begins.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions, startWith } from "../../common/actions/fixture";
import { closeNotice } from "../../common/actions/notify";
import { tellMissed } from "../../common/actions/UserActions/missedWords";
import { DrawerButton } from "../../common/components/DrawerButton";
import { storeAfter } from "../../common/reducers/fixture";
import { LiveCallActions } from "./LiveCallActions";
import { tellSent } from "./undoNotice";

recordActions(LiveCallActions.Actions, "CancelSubmittedSummary");

const READ = "get /consultation/call";
const QUEUED = { call: { summaryQueued: true } };
/**
 * Both this and the next one are queued with an e-RS status; only "Queued" makes it a case for the
 * outbox.
 */
const FOR_RELEASE = { call: { summaryQueued: true, ersStatus: "Queued" } };
const ADDED = { call: { summaryQueued: true, ersStatus: "Submitted" } };

afterEach(async () => {
  // These are the ids that the tests use. The wait matters as well: a notice that is still fading
  // out would be counted by the next test.
  for (const id of [5, 6, 7]) await closeNotice(`undo${id}`);
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("a sent report is taken back by its notice, once; one for the e-RS outbox is not", async () => {
  const dispatch = vi.fn();
  // Handed out one per read: the first notice finds a plain report, the second one that waits for
  // release.
  const answers = [QUEUED, FOR_RELEASE];
  startWith({ [READ]: () => answers.shift() });
  await tellSent({ dispatch }, 5);
  await page.getByRole("button", { name: "Click here to undo." }).click();
  expect(dispatch.mock.calls).toEqual([[["CancelSubmittedSummary", { id: 5 }]]]);
  await tellSent({ dispatch }, 6, true);
  // A click on this notice must do nothing, so the count below stays at the one call from the
  // first notice.
  await page.getByText("Case sent to eRS outbox").click();
  expect(dispatch).toHaveBeenCalledTimes(1);
});

// In the first two rows the caller's flag contradicts the server, and the server's answer has to
// win.
test.each([
  ["waits for its release, against what the page knew", false, FOR_RELEASE, "Case sent to eRS outbox"],
  ["waits for no release any more", true, QUEUED, "Report sent!"],
  ["is added to a referred case", false, ADDED, "Report sent!"],
])("the notice of a report that %s says so", async (_, isErs, found, told) => {
  startWith({ [READ]: found });
  await tellSent({ dispatch: vi.fn() }, 7, isErs);
  await expect.element(page.getByRole("alert")).toHaveTextContent(told);
});

// Sizes in CSS pixels; `headerEnd` is the height above which no notice may reach.
test.each<[width: number, height: number, headerEnd: number]>([
  [390, 844, 185],
  [844, 390, 144],
  [1280, 720, 127],
])(
  "on %i x %i px two notices leave the header, the next patient's name, the round buttons and what lies between them free, also after a turn",
  async (width, height, headerEnd) => {
    // Width and height are swapped on purpose: the notices open on the turned screen, 844 x 390
    // for the first row, and have to find their place again after the turn below.
    await page.viewport(height, width);
    startWith({ [READ]: QUEUED });
    const { dispatch, getState } = storeAfter();
    dispatch({ type: "UserFetched", args: { user: { id: 9, username: "specialist@nhs.test", isSpecialist: true } } });
    await render(<DrawerButton store={getState()} dispatch={dispatch} autoShow />);
    await tellSent({ dispatch: vi.fn() }, 6);
    // The repeated sentence makes 480 characters, so the second notice is a tall one.
    tellMissed({ key: "undo7", words: "", patient: "Margaret ELLISON" }, "Pain since May. ".repeat(30));
    const notices = page.getByRole("alert");
    await expect.poll(() => notices.elements()).toHaveLength(2);
    await page.viewport(width, height);

    const buttons = page.getByRole("button", { name: "Contact a practice directly" }).element()
      .parentElement as Element;
    const row = buttons.getBoundingClientRect();
    // Below the header, within the screen, and either left of the round buttons or wholly above
    // them. Being clear in one direction is enough.
    const isFree = (notice: Element): boolean => {
      const { top, right, bottom } = notice.getBoundingClientRect();
      return top > headerEnd && bottom < height && (right < row.left || bottom < row.top);
    };
    await expect.poll(() => notices.elements().map(isFree)).toEqual([true, true]);
    const gap = (): number => {
      // The page order is taken as top to bottom. The defaults only satisfy the types, as two
      // notices were found above.
      const [upper = row, lower = row] = notices.elements().map((notice) => notice.getBoundingClientRect());
      return lower.top - upper.bottom;
    };
    await expect.poll(gap).toBeGreaterThan(0);
    // Looks at the point 8 px above a notice. If the notification container were found there, it
    // would cover the page beyond its notices and catch clicks meant for what lies beneath.
    const isPageAbove = (notice: Element): boolean =>
      !document.elementFromPoint(100, notice.getBoundingClientRect().top - 8)?.closest(".ant-notification");
    expect(notices.elements().map(isPageAbove)).toEqual([true, true]);
  },
);
