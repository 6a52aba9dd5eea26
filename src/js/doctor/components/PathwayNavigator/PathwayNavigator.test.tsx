/*
 * Runs the navigator in a browser against a real store, from the first question to a referral or a
 * piece of advice. `openNavigator` puts the pathway into the store and renders it, `answer` clicks
 * through the questions, and the tests then read what the dialog shows. A last test checks which
 * pathways are offered the navigator at all.
 */
import { type ReactElement, useSyncExternalStore } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { PathwayOffer, TriageHubOffer } from "../../../common/records/services/ServiceOffer";
import { persist } from "../../../common/utils/store/persistent";
import { storeAfter } from "../../reducers/fixture";
import { PathwayNavigator } from ".";
import { hasNavigator } from "./hasNavigator";

/**
 * The navigator matches hubs by name, so this has to be spelled exactly as the decision tree
 * spells its referral.
 */
const MSK = { id: 31, name: "Refer to MSK Triage" };
const PATHWAY: PathwayOffer = { id: 3, name: "Knee pain", triageHubs: [MSK] };

/**
 * Exact, because a name would otherwise also match as part of a longer one.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * Reads the page at once without retrying, so call it after a step that has been awaited.
 */
const questions = (): (string | null)[] => [...document.querySelectorAll("legend")].map((legend) => legend.textContent);

type NavigatorProps = { store: ReturnType<typeof storeAfter>; onSelect: (triageHub: TriageHubOffer) => void };

/**
 * Plays the part of the page around the navigator: it draws from the store and renders nothing
 * once `showNavigator` is off, which is how the tests see the dialog close.
 */
function Navigator({ store: { subscribe, getState, dispatch }, onSelect }: NavigatorProps): ReactElement | null {
  const navigator = useSyncExternalStore(subscribe, getState).get("navigator");
  if (!navigator.get("showNavigator")) return null;
  const callbacks = { onSelect, onShowTriagehubMap: vi.fn() };
  return <PathwayNavigator dispatch={dispatch} navigator={navigator} pathway={PATHWAY} {...callbacks} />;
}

async function openNavigator() {
  const onSelect = vi.fn();
  await render(<Navigator store={storeAfter({ type: "ShowNavigator", args: persist(PATHWAY) })} onSelect={onSelect} />);
  return { onSelect };
}

/** One answer to each question from the given one on. */
async function answer(...answers: ("Yes" | "No")[]): Promise<void> {
  // The position of an answer is the position of its question on the page, so each call begins
  // again at the first question.
  for (const [index, label] of answers.entries()) {
    await page.getByRole("group").nth(index).getByRole("radio", { name: label }).click();
  }
}

test("the answers lead to a triage hub of the pathway, which can be chosen", async () => {
  const { onSelect } = await openNavigator();
  expect(questions()).toEqual(["Has the patient has pain for more than 6 weeks"]);
  // The fourth answer reaches a referral, and the result takes the place of all the questions.
  await answer("No", "No", "No", "Yes");
  await expect.element(page.getByText("You are advised to select Refer to MSK Triage as the triage hub")).toBeVisible();
  expect(questions()).toEqual([]);
  await button("Go").click();
  expect(onSelect.mock.calls).toEqual([[MSK]]);
});

test("another answer to an earlier question drops those after it", async () => {
  await openNavigator();
  await answer("Yes", "Yes", "Yes");
  // Three answered questions and the open one that follows them.
  expect(questions()).toHaveLength(4);
  // Changes the first answer from Yes to No. The two later answers go, which leaves the first
  // question and the one that No leads to.
  await answer("No");
  expect(questions()).toEqual([
    "Has the patient has pain for more than 6 weeks",
    "Do you suspect a fracture or a septic joint? ",
  ]);
});

test("an advised hub that the pathway doesn't have can't be chosen", async () => {
  await openNavigator();
  // These answers advise a hub that `PATHWAY` lacks: the advice still appears, but no hub is found
  // to choose.
  await answer("No", "Yes");
  await expect.element(page.getByText("You are advised to select A&E Referral as the triage hub")).toBeVisible();
  await expect.element(button("Go")).not.toBeInTheDocument();
  await button("Cancel").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a patient who needs no referral ends in advice", async () => {
  await openNavigator();
  await answer("Yes", "No");
  await expect.element(page.getByText("Please seek advise from the Hip Pain Pathway")).toBeVisible();
  await button("OK").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("only pathways that the questions can lead to have the navigator", () => {
  expect(hasNavigator(PATHWAY)).toBe(true);
  // No outcome in the tree refers to a hub of this name.
  expect(hasNavigator({ ...PATHWAY, triageHubs: [{ id: 32, name: "Rapid access clinic" }] })).toBe(false);
});
