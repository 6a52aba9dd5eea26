/*
 * Runs the settings slice inside a store and checks the sentence it prepares for a save, then what
 * a fetch leaves in it. Every case opens its own store, so no state passes from one to the next.
 * Settings have to be fetched before a change can count, because the sentence compares the current
 * settings with the fetched ones.
 */
import type { MapOf } from "immutable";
import { expect, test } from "vitest";
import { TiEIntegrationActions } from "../actions/TiEIntegrationActions";
import { ToCIntegrationActions } from "../actions/ToCIntegrationActions";
import { createImmutableStore } from "../immutable-store";
import type { TieSettings } from "../records/administration/HospitalTieMessageConfig";
import { TiEIntegrationConfig, type TiEIntegrationState } from "./TiEIntegrationConfig";

const { Fetched, Update } = TiEIntegrationActions.Actions;

type State = { TiEIntegrationConfig: MapOf<TiEIntegrationState> };
type Change = [key: keyof TieSettings, value: string | boolean];

/**
 * There is no requireLoginToSeeAttachment here, so setting it to false goes from undefined to
 * false and counts as a change, just as paused does from null to false.
 */
const STORED: TieSettings = {
  available: false,
  paused: null,
  ip: "10.0.0.1",
  port: "2575",
  attachmentType: "THUMBNAIL",
  notifyEmail: "",
  confirmEmail: "",
};

function openSlice() {
  const { dispatch, getState } = createImmutableStore<State>({ TiEIntegrationConfig });
  // A function, since the state is immutable: a slice taken before a dispatch would go on showing
  // the old values.
  return { dispatch, slice: () => getState().get("TiEIntegrationConfig") };
}

// Labels come in the reducer's order, not in that of the changes: port before ip still names the
// IP address first. Port 2576 and then 2575 again equals the fetched value, so nothing is left to
// tell.
test.each<[changes: Change[], sentence: string]>([
  [[["available", true]], "TiE Integration Status has been updated."],
  [
    [["requireLoginToSeeAttachment", false]],
    "User must be logged in to see attachments in full screen has been updated.",
  ],
  [[["notifyEmail", "it@nhs.net"]], "Email address(es) have been updated."],
  [
    [
      ["port", "2576"],
      ["ip", "10.0.0.2"],
    ],
    "IP address and Port number have been updated.",
  ],
  [
    [
      ["notifyEmail", "it@nhs.net"],
      ["attachmentType", "HYPERLINK"],
      ["paused", false],
    ],
    "TiE Paused Status and Pdf report data config and Email address(es) have been updated.",
  ],
  [
    [
      ["port", "2576"],
      ["port", "2575"],
    ],
    "",
  ],
  [[["confirmEmail", "it@nhs.net"]], ""],
])("a save that changes %j says so", (changes, sentence) => {
  const { dispatch, slice } = openSlice();
  dispatch(Fetched({ hospitalId: 4, config: STORED }));
  for (const [key, value] of changes) dispatch(Update({ key, value }));
  expect(slice().get("saveSuccessInfo")).toBe(sentence);
});

test("a hospital without settings gets those of a new one; those of practices are another matter", () => {
  const { dispatch, slice } = openSlice();
  dispatch(Update({ key: "available", value: true }));
  expect(slice().get("config"), "nothing to change yet").toBeNull();
  dispatch(Fetched({ hospitalId: 4, hospitalName: "Infirmary" }));
  // This action is called Fetched too, but belongs to another set; hospital 4 must still be
  // selected after it.
  dispatch(ToCIntegrationActions.Actions.Fetched({ ccgId: 1, practiceId: 2 }));
  expect(slice().toJS()).toMatchObject({ selectedHospitalId: 4, selectedHospitalName: "Infirmary" });
  expect(slice().get("config")?.toJS()).toMatchObject({ available: false, paused: null, ip: "" });
  expect(slice().get("originalConfig")).toBe(slice().get("config"));
});
