/*
 * Exercises opening, stepping back in and leaving the new-case view on a referrer's store with
 * canned server answers. Much of it concerns order: answers are held back with laterAnswer so that
 * something else can happen on the screen first, and the late answer must then change nothing
 * there. The rest follows the sidebar through the steps of a case and the question that guards a
 * written case.
 */
import { expect, test } from "vitest";
import { ImageActions } from "../../../common/actions/ImageActions";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import { answerConfirmation, laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

const { Cancel, ConsultingByMail, GoBack, Open, PreSelectConsultationOption } = LiveCallActions.Actions;

const ANSWERS = {
  "post /consultation/current": { call: null },
  "get /consultation/recentlyPatients": { patients: [{ fullName: "Ann" }], count: 1 },
  "get /user/stats": {},
  "get /api/images": { items: [], count: 0 },
  "post /consultation/correspondence": { items: [], count: 0 },
  "post /patients/virtualConsultations": { items: [], count: 0 },
};

test("opening the new-case view shows the sidebar, every time", async () => {
  const { dispatch, getState, location } = startReferrer(ANSWERS);
  // The second round shows that Open brings the sidebar up from a view that is open already, too.
  for (const time of ["first", "second"]) {
    await dispatch(Open());
    expect(getState().getIn(["ui", "showSidebar"]), time).toBe(true);
    expect(getState().getIn(["ui", "hideAssistantSideBar"]), time).toBe(false);
  }
  expect(location.hash).toBe("#/live");
  expect(getState().getIn(["livecall", "recentlyPatients", "patients", 0, "fullName"])).toBe("Ann");
});

// HideSidebar makes the sidebar give way for a while, so a later list brings it back.
// ToggleSidebar is the referrer's own choice, which the list respects.
test.each([
  ["comes back with the list that follows a case", UIActions.Actions.HideSidebar(), true],
  ["stays hidden where the referrer has hidden it", UIActions.Actions.ToggleSidebar(), false],
])("the sidebar %s", async (_what, hide, isShown) => {
  const { dispatch, getState } = startReferrer({ ...ANSWERS, "get /consultation": { cases: [], count: 0 } });
  await dispatch(Open());
  dispatch(hide);
  expect(getState().getIn(["ui", "showSidebar"])).toBe(false);
  await dispatch(MessageListActions.Actions.FetchMessages({ period: "drafts" }));
  expect(getState().getIn(["ui", "showSidebar"])).toBe(isShown);
});

test("the sidebar comes back when a case is left, and not between its steps", async () => {
  const { dispatch, getState } = startReferrer(ANSWERS);
  const isShown = () => getState().getIn(["ui", "showSidebar"]);
  await dispatch(Open());
  // Choosing a service moves the wizard on, so that two steps back are needed to reach step 1.
  dispatch(PreSelectConsultationOption("call"));
  dispatch(UIActions.Actions.HideSidebar());
  dispatch(GoBack());
  // GoBack gives the sidebar back only if the step it arrives at is 1, and this one is not.
  expect(isShown(), "at the services").toBe(false);
  dispatch(GoBack());
  expect(isShown(), "at the search for a patient").toBe(true);
  dispatch(UIActions.Actions.HideSidebar());
  // Passing true skips the question; Cancel then starts anew through Opened.
  await dispatch(Cancel(true));
  expect(isShown(), "after the case was closed").toBe(true);
});

test("the sidebar that has given way to a patient doesn't come back with a late answer", async () => {
  const current = laterAnswer();
  const { dispatch, getState } = startReferrer({ ...ANSWERS, "post /consultation/current": current.answer });
  dispatch(UIActions.Actions.ToggleSidebar());
  const opening = dispatch(Open());
  // Open is still waiting for RefreshLiveCall here. It reads sidebarGaveWay only after that
  // answer, so a sidebar hidden in the meantime is left alone.
  dispatch(UIActions.Actions.HideSidebar());
  current.give({ call: null });
  await opening;
  expect(getState().getIn(["ui", "showSidebar"])).toBe(false);
});

// Whichever view opens last owns the main part of the screen. For the new-case view, Opened claims
// it through claimMainView.
test.each([
  ["the new-case view", Open()],
  ["the files", ImageActions.Actions.ShowImages()],
  ["the letters", UserActions.Actions.ShowCorrespondence()],
  ["the video consultations", UserActions.Actions.ShowVirtualConsultations()],
  ["the learning zone", UserActions.Actions.ShowLearningZone("tutorial")],
])("a case list that comes after %s opened stays away", async (_view, open) => {
  const list = laterAnswer();
  const { dispatch, getState } = startReferrer({ ...ANSWERS, "get /consultation": list.answer });
  const fetching = dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));
  await dispatch(open);
  // The list was asked for before the view opened and is answered only now, when its place has
  // been taken.
  list.give({ cases: [], count: 0 });
  await fetching;
  // A list that had been let in would have left "completed" here.
  expect(getState().getIn(["messageList", "period"])).toBeNull();
});

// Step 1 means that the case was given up, step 5 that it is still being written. In the last row
// `wasAsked` is true, so no question comes and there is nothing to answer.
test.each([
  ["the referrer agrees", undefined, true, 1],
  ["the referrer thinks again", undefined, false, 5],
  ["the question was asked before", true, undefined, 1],
])("a written case is given up when %s", async (_when, wasAsked, answer, step) => {
  const { dispatch, getState } = startReferrer({});
  dispatch(ConsultingByMail("text"));
  const cancelling = dispatch(Cancel(wasAsked));
  // Cancel puts its question before it waits for anything, so the callback can be read straight
  // after the dispatch.
  if (answer !== undefined) getState().getIn(["ui", "showConfirmation", "callback"])?.(answer);
  // Callers rely on this result to learn whether they may go on.
  expect(await cancelling).toBe(step === 1);
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(step);
});

test("who keeps the written case keeps the mode, too, and nothing covers the question", async () => {
  const { dispatch, getState, requests } = startReferrer({});
  dispatch(ConsultingByMail("text"));
  const toggling = dispatch(UserActions.Actions.ToggleTrainingMode());
  await expect.poll(() => getState().getIn(["ui", "showConfirmation"])).toBeTruthy();
  // A busy screen would lie over the question, and nobody could answer it.
  expect(getState().getIn(["ui", "busy"])).toBe(false);
  await answerConfirmation({ dispatch, getState }, false);
  await toggling;
  // The mode is not switched on the server before the referrer has agreed.
  expect(requests).toEqual([]);
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(5);
});
