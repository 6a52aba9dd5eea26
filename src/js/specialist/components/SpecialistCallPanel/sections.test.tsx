/*
 * Renders three parts of the referral column on their own: the call recording, the shared files
 * and the lines about the referrer. Each row of a table lays some fields over CALL, a finished
 * call with Dr Bell, and names the text that has to appear. Nothing is clicked, so only what a
 * case looks like at first is checked.
 */
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { createImmutableStore } from "../../../common/immutable-store";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { CallRecordingPanel } from "./CallRecordingPanel";
import { LiveReferrerPanel } from "./LiveReferrerPanel";
import { ReferrerPanel } from "./ReferrerPanel";
import { SharedFilesPanel } from "./SharedFilesPanel";

const CALL: OpenCase = { id: 5, type: "CALL", status: "COMPLETED", doctor: { id: 2, name: "Dr Bell" } };
/**
 * The panels need a dispatch to render, but no row expects an action. The cast fits whatever type
 * the return value should have.
 */
const dispatch: Dispatch = () => undefined as never;

const NOT_ALLOWED = "You do not have permission to play the call recording";
const PREPARED = "The recording is being prepared. It will be available shortly.";

// The first row would be empty as a written case and has a recording as well, yet the refusal wins
// over both. A null stands for a panel that renders nothing at all, not even a frame.
test.each<[string, Partial<OpenCase>, string | null]>([
  ["withheld, whatever the case", { type: "TEXT", hasMaskedRecording: true, hasRecording: true }, NOT_ALLOWED],
  ["not there yet", { type: "VIDEO" }, PREPARED],
  ["in parts", { hasRecording: true, recordingFileNames: ["a", "b"], recordingFileTimes: ["9:00", "9:20"] }, "1 of 2"],
  ["of a call that goes on", { status: "ASSIGNED" }, null],
  ["of a written case", { type: "TEXT" }, null],
])("a recording %s", async (_, call, text) => {
  const { container } = await render(<CallRecordingPanel call={{ ...CALL, ...call }} />);
  if (text) expect(container).toHaveTextContent(text);
  else expect(container).toBeEmptyDOMElement();
});

/**
 * The real reducers are used only for the initial `ui` and `images` that the files panel reads. No
 * test changes this store, so the rows can share it.
 */
const { getState } = createImmutableStore<SpecialistState>(reducers);
const file = (id: number, name: string) => ({ id, name });
/**
 * The second file is hidden, so its name must not appear in any row.
 */
const FOLDER = { id: 1, files: [file(1, "Mole"), { ...file(2, "Deleted"), hidden: true }] };
const REPORTED = { responses: [{ responder: { id: 8, name: "Dr Osei" }, files: [file(3, "Scan")] }] };
const ASKED = { request: { question: [{ id: 1, files: [file(4, "Rash")] }] } };
/**
 * With a description in the case, the referrer's files are held back: "Mole" is missing from the
 * rows that use it.
 */
const UNSHARED = { description: "A mole" };

// The names are expected in the order of the page. Dr Bell is named only where files of others are
// listed too. If nobody has files to show the panel stays silent, but beside a report's files it
// says that there are none.
test.each<[string, Partial<OpenCase>, string[]]>([
  ["of the referrer", { folder: FOLDER }, ["Mole"]],
  ["of everybody", { folder: FOLDER, ...REPORTED, ...ASKED }, ["Dr Bell", "Mole", "Dr Osei", "Scan", "Reply", "Rash"]],
  ["that are not shared yet", { folder: FOLDER, ...UNSHARED }, []],
  ["of a report alone", { folder: FOLDER, ...UNSHARED, ...REPORTED }, ["Dr Osei", "Scan", "No files available"]],
  ["that were deleted", { folder: { ...FOLDER, files: FOLDER.files.slice(1) } }, []],
])("files %s", async (_, call, expected) => {
  const slices = { ui: getState().get("ui"), images: getState().get("images") };
  const { container } = await render(<SharedFilesPanel call={{ ...CALL, ...call }} {...slices} dispatch={dispatch} />);
  // "Deleted" is searched for although no row expects it: a hidden file that showed up would make
  // the lists differ.
  const known = /Dr Bell|Mole|Deleted|Dr Osei|Scan|Reply|Rash|No files available/g;
  // With the g flag, match gives every hit in order, but null for none, hence the empty list.
  expect(container.textContent?.match(known) ?? []).toEqual(expected);
});

const REFERRER = { showProfile: false, onShowProfile: () => {}, onHideProfile: () => {} };

// Both panels take the same props, so one table serves them. The same booking reads differently in
// each, and a call that has ended outweighs the type: the written case no longer speaks of an
// e-mail.
test.each<[string, typeof ReferrerPanel, Partial<OpenCase>, boolean, string]>([
  ["booked", LiveReferrerPanel, { booking: { id: 1 } }, false, "You have a booking"],
  ["booked, and not begun", ReferrerPanel, { booking: { id: 1 } }, false, "You are now in a live consultation"],
  ["written", ReferrerPanel, { type: "TEXT" }, false, "You are responding to an e-mail"],
  ["over", ReferrerPanel, { type: "TEXT" }, true, "Your call with the doctor below has ended"],
  ["answered", ReferrerPanel, { responding: true, practice: "Hill Surgery" }, false, "at Hill Surgery"],
])("the referrer of a case that is %s", async (_, Panel, call, hasEnded, text) => {
  const { container } = await render(<Panel {...REFERRER} call={{ ...CALL, ...call }} hasEnded={hasEnded} />);
  expect(container).toHaveTextContent(text);
});
