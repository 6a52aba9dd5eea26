/*
 * Runs the dialogs that stand between a selection of files and the action on it, against a store
 * made by `startReferrer`, and reads the alert and the question from the `ui` state without
 * rendering them. The first two tables check which sizes and addresses are refused and how the
 * question names the patients. The last one shows another patient while the question is open,
 * answers yes and looks at the request that goes out.
 */
import type { List } from "immutable";
import { expect, test, vi } from "vitest";
import { ImageActions } from "../../../../common/actions/ImageActions";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { persist } from "../../../../common/utils/store/persistent";
import { answerConfirmation, startReferrer } from "../../../actions/fixture";
import type { LibraryFile } from "./groupFiles";
import { downloadSelection, emailFiles, flagSelection, uploadSelection } from "./selectionDialogs";

// Vitest lifts this mock above the imports, so the actions that the store loads get these empty
// functions as well.
vi.mock("../../../../common/actions/notify", () => ({ closeNotice() {}, notify() {} }));

/** What the user reads in the alert and in the question that follow. */
function start() {
  const { dispatch, getState } = startReferrer({});
  // Read afresh at each call: the state is immutable, so a `ui` that was taken once would stay as
  // it was before the dialog.
  const ui = () => getState().get("ui");
  return {
    dispatch,
    ui,
    // Without an alert or a question these give "", which the tests compare with to show that
    // nothing appeared.
    told: () => String(ui().get("showErrorMessage") ?? ""),
    asked: () => String(ui().getIn(["showConfirmation", "message"]) ?? ""),
  };
}

// The limit itself still passes: 5,000,000 bytes go to EMIS, 5,000,001 don't. Files are measured
// one by one: two of 1,500,000 make 3,000,000 together, above the 2,000,000 of SystmOne, and are
// still accepted.
test.each<[connection: string, sizes: number[], refused: string]>([
  ["EMIS", [1000, 5_000_001], "in EMIS (5Mb)"],
  ["EMIS", [5_000_000], ""],
  ["SystmOne", [1_500_000, 1_500_000], ""],
  ["SystmOne", [2_000_001], "in SystmOne (2Mb)"],
])("%s is offered files of %j bytes", async (connection, sizes, refused) => {
  const { dispatch, told, asked } = start();
  const patientRecord = { id: 7, fullName: "Sam ROWNTREE" };
  const files = persist<PatientFileRecord[]>(sizes.map((size, id) => ({ id, name: "a.jpg", size, patientRecord })));
  // Not awaited, as the promise stays open until the question is answered, which doesn't happen
  // here.
  uploadSelection(dispatch, connection, files, null);
  expect(told()).toContain(refused);
  const question = `Are you sure you want to upload the selected file(s) to ${connection}? They are about:`;
  expect(asked()).toBe(refused ? "" : `${question}<br/><br/>Sam ROWNTREE · -`);
});

test.each([
  ["somebody@example.com", "not a valid NHS e-mail address", ""],
  ["somebody@nhs.net", "", "send the documents to somebody@nhs.net?"],
  ["", "", ""],
  [null, "", ""],
])("files sent to %j", async (address, refusal, question) => {
  const { dispatch, ui, told, asked } = start();
  const margaret = { fullName: "Margaret ELLISON", nhsNumber: "9434765919", dateOfBirth: "1951-04-12" };
  // Files 1 and 3 belong to the same patient, so the question must name two people for three
  // files.
  const files = [
    { id: 1, name: "a.jpg", patientRecord: { ...margaret, type: "Verified" } },
    { id: 2, name: "b.jpg", patientRecord: { id: 7, fullName: "Sam ROWNTREE" } },
    { id: 3, name: "c.jpg", patientRecord: { ...margaret, type: "Verified" } },
  ];
  const sending = emailFiles(dispatch, "own@nhs.net", persist<PatientFileRecord[]>(files));
  expect(ui().getIn(["showPrompt", "input"])).toBe("own@nhs.net");
  // Answers the prompt in the user's place; null has to end as quietly as an empty text.
  ui().getIn(["showPrompt", "callback"])?.(address);
  if (question) {
    // A valid address leaves `emailFiles` waiting for its second answer, so the question is polled
    // for. In the other rows the function ends by itself and can be awaited.
    await expect.poll(asked).toContain(question);
    // Matches a capitalised word before one in capitals, up to the next tag: one match for each
    // patient's line.
    expect(asked().match(/[A-Z]\w+ [A-Z]{2,}[^<]*/g)).toEqual([
      "Margaret ELLISON · 943-476-5919 · 12 Apr 1951",
      "Sam ROWNTREE · -",
    ]);
    expect(told()).toBe("");
  } else {
    await sending;
    expect(told()).toContain(refusal);
    expect(asked()).toBe("");
  }
});

type Ask = (dispatch: Dispatch, files: List<LibraryFile>) => Promise<void>;

const upload: Ask = (dispatch, files) => uploadSelection(dispatch, "EMIS", files, "123");

test.each<[what: string, Ask, address: string, sent: string]>([
  [
    "uploaded",
    upload,
    "post /api/images/uploadToConnection",
    '"ids":[1],"connection":"EMIS","emisPatientNumber":"123"',
  ],
  ["flagged", flagSelection, "post /api/images/makeImagesSensitive?ids=1", "?ids=1"],
  ["downloaded", downloadSelection, "get /api/images/zipLink?ids=1", "?ids=1"],
])("files that were asked about are %s, whoever the GP system has opened meanwhile", async (_, ask, address, sent) => {
  const { requests, ...store } = startReferrer({
    "get /api/images": { count: 0, items: [] },
    [address]: { virusCheckStatus: "VirusFound" },
  });
  const asking = ask(store.dispatch, persist<PatientFileRecord[]>([{ id: 1, name: "a.jpg" }]));
  // Replaces what the library shows while the question is still open. The request must keep file 1
  // and patient number "123", which were handed over before, and not take up "777".
  await store.dispatch(ImageActions.Actions.ShowImages({ emisPatientNumber: "777", embeddedConnection: "EMIS" }));
  await answerConfirmation(store, true);
  await asking;
  // Polled, because the dialogs don't wait for the action that they dispatch.
  await expect.poll(() => JSON.stringify(requests)).toContain(sent);
});
