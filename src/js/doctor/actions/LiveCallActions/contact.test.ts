/*
 * Runs the contact handlers in a referrer's store, with server answers prepared per test, and
 * reads the outcome from the state. The new case's step and preselected option tell how far the
 * referrer has been led, and the alert or prompt under "ui" tells what they were told or asked.
 * Most tests first set up the user, the specialities or the selected service, because the handlers
 * read these from the state and not from their arguments.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import type { ConsultationAvailability } from "../../../common/records/cases/ConsultationAvailability";
import type { PathwayOffer } from "../../../common/records/services/ServiceOffer";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { FetchedSpecialities, PreSelectBusyCall, PromptForConsultationOption, SelectConsultationOption } =
  LiveCallActions.Actions;

/**
 * Every way is closed here, so a row opens just what it names.
 */
const NOTHING: ConsultationAvailability = {
  callAvailable: false,
  videoAvailable: false,
  callbackAvailable: false,
  textAvailable: false,
  chatAvailable: false,
  bookingAvailable: false,
  videoBookingAvailable: false,
  enableSignposting: false,
};

// A step of 3 without an option means that the choice is left to the referrer. A step of 3 with an
// option means that the only way was taken for them. The last row stays at 2, because the handler
// shows an alert and stores nothing.
test.each<
  [when: string, options: Partial<ConsultationAvailability>, isAssistant: boolean, opens: [step: number, string?]]
>([
  ["several ways", { callAvailable: true, textAvailable: true }, false, [3]],
  ["one way", { textAvailable: true }, false, [3, "text"]],
  ["one way with everybody busy", { callAvailable: true, callCapacityReached: true }, false, [3]],
  [
    "a video call without a camera beside one way",
    { callbackAvailable: true, videoAvailable: true },
    false,
    [3, "callBack"],
  ],
  ["an assistant with several ways", { callAvailable: true, textAvailable: true }, true, [3, "text"]],
  ["an assistant with calls alone", { callAvailable: true }, true, [2]],
])("with %s", async (_when, options, isAssistant, [step, option]) => {
  const { dispatch, getState } = startReferrer({});
  // The handler asks about an assistant with the user's state alone, so the flag has to get there
  // through the practice that currentPracticeId names.
  const practices = [{ id: 3, name: "Elm Surgery", isDoctorAssistant: isAssistant }];
  dispatch({ type: "UserFetched", args: { user: { id: 7, practices }, currentPracticeId: 3 } });
  dispatch(FetchedSpecialities({ specialities: [] }));
  await dispatch(PromptForConsultationOption({ options: { ...NOTHING, ...options } }));
  const newCall = getState().getIn(["livecall", "newCall"]);
  expect([newCall.get("step"), newCall.get("preOption")]).toEqual([step, option]);
  // A preselected way waits for the referrer to say where the report goes; an open choice does not
  // ask for that yet.
  expect(Boolean(newCall.get("requiresSummaryMailbox"))).toBe(option !== undefined);
});

// The patterns mind upper and lower case. The text for busy specialists has "Please try again
// later" with a capital, so /please try again/ is met by the failure's message alone.
test.each<[now: string, offer: unknown, opens: string | undefined, alert: RegExp | undefined]>([
  ["somebody has hung up", { callAvailable: true, callCapacityReached: false }, "call", undefined],
  ["all are still talking", { callAvailable: true, callCapacityReached: true }, undefined, /no specialists available/],
  ["the last one has gone off duty", {}, undefined, /no specialists available/],
  ["nobody can say who is free", failure(500), undefined, /please try again/],
])("a call that all were too busy for, when %s", async (_now, offer, option, alert) => {
  const { dispatch, getState, tell } = startReferrer({ "post /consultation/availability": offer });
  tell({ type: "SelectedSpeciality", args: { specialityId: 1 } });
  // With the capacity reached, the single way is not taken at once. So a "call" found at the end
  // can only come from the press below.
  await dispatch(
    PromptForConsultationOption({ options: { ...NOTHING, callAvailable: true, callCapacityReached: true } }),
  );
  // Not awaited yet: the next line has to see the screen busy while the question is under way.
  const isPressed = dispatch(PreSelectBusyCall());
  expect(getState().getIn(["ui", "busy"])).toBeTruthy();
  await isPressed;
  expect(getState().getIn(["ui", "busy"])).toBeFalsy();
  expect(getState().getIn(["livecall", "newCall", "preOption"])).toBe(option);
  const told = getState().getIn(["ui", "showErrorMessage"]);
  if (alert) expect(told).toMatch(alert);
  else expect(told).toBeFalsy();
});

test("an assistant is not led from a closed service to its calls", async () => {
  const { dispatch, getState } = startReferrer({});
  const practices = [{ id: 3, name: "Elm Surgery", isDoctorAssistant: true }];
  dispatch({ type: "UserFetched", args: { user: { id: 7, practices }, currentPracticeId: 3 } });
  dispatch(FetchedSpecialities({ specialities: [] }));
  // Calls are open but writing is not. Others would get their options back at this point, while an
  // assistant gets the message and stays at step 2.
  await dispatch(LiveCallActions.Actions.OfferAgain({ ...NOTHING, callAvailable: true }));
  expect(getState().getIn(["livecall", "newCall", "step"])).toBe(2);
  expect(getState().getIn(["ui", "showErrorMessage"])).toMatch("no longer accepts dEvedude cases");
});

test.each<[pathway: boolean, triageHub: boolean | null | undefined, isAsked: boolean]>([
  [true, null, true],
  [true, undefined, false],
  [true, false, false],
  [false, true, true],
])("a pathway that says %s and its hub %s: asked for expectations %s", async (ofPathway, ofTriageHub, isAsked) => {
  // Nothing in this test releases the answer, so whatever asks for the folder is still pending
  // when the prompt is looked for.
  const { dispatch, getState, tell } = startReferrer({ "get /consultation/createPatientFolder": laterAnswer().answer });
  // For undefined the key is left out altogether, as a hub without the setting differs from one
  // that says null.
  const triageHub = {
    id: 111,
    name: "Adults",
    ...(ofTriageHub !== undefined && { promptForReasonOfCall: ofTriageHub }),
  };
  const pathway = { id: 11, name: "Rashes", promptForReasonOfCall: ofPathway, triageHubs: [triageHub] } as PathwayOffer;
  const service = { id: 1, name: "Dermatology", hospitalName: "General", pathways: [pathway] };
  dispatch(FetchedSpecialities({ specialities: [service] }));
  tell({ type: "SelectedSpeciality", args: { specialityId: 1, pathwayId: 11, triageHubId: 111 } });
  // Not awaited: where a prompt opens, nobody answers it here, and the test would hang.
  dispatch(SelectConsultationOption("callBooking"));
  await Promise.resolve();
  expect(Boolean(getState().getIn(["ui", "showPrompt"]))).toBe(isAsked);
});
