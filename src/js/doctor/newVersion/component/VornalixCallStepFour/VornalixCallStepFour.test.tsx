/*
 * Checks the wizard's call step through the open wizard in a real browser page, with the voice
 * device and window.open replaced so that no call leaves the test. Each case opens step 4 with a
 * pending call, may tell the store that the device is ready, and then presses a control or reads
 * the page. The result shows in three places: the placeCall mock, the recorded window.open calls
 * and the help dialog. The later tests cover what holds the number and PIN back, and the separate
 * notice for community services.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import type { VoiceDevice } from "../../../../platform/voiceDevice";
import { file, openWizard } from "../CreateCaseWizard/fixture";

const NUMBER = "01632 960 501";
const CALL: CaseRecord = { id: 70, type: "CALL", status: "CREATED", inboundPhoneNumber: NUMBER, pin: "123456" };
const WANTS_CLOSE_UP: Partial<ServiceOffer> = {
  minimumAttachments: 1,
  imageClassifications: [{ id: 5, name: "Close-up", minimumUploads: 1, requiresTagging: true }],
};

/**
 * One mock serves the whole file, so its recorded calls must be emptied after each test or the
 * counts below would add up from row to row.
 */
const placeCall = vi.fn<VoiceDevice["placeCall"]>(() => ({ sendDigit: vi.fn(), hangUp: vi.fn() }));

beforeEach(() => {
  vi.stubGlobal("PLATFORM", { voiceDevice: { setUp: vi.fn(), placeCall } });
  // Stops the browser from acting on a tel: address while the call is still recorded for the
  // assertions.
  vi.spyOn(window, "open").mockReturnValue(null);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  placeCall.mockClear();
});

type Given = {
  ready?: boolean;
  width?: number;
  service?: Partial<ServiceOffer>;
  files?: PatientFileRecord[];
  newCall?: Partial<NewCall>;
};

/**
 * newCall is spread last, so a test can override the step, the pending call or the folder. Without
 * ready, the store is never told that a device can be used.
 */
async function openStep({ ready, width, service, files = [], newCall }: Given) {
  const folder = { id: 30, files };
  const store = await openWizard({ width, service, newCall: { step: 4, pendingCall: CALL, folder, ...newCall } });
  if (ready) store.tell({ type: "Ready" });
  return store;
}

const callButton = () => page.getByRole("button", { name: "Call Direct" });
const numberLink = () => page.getByRole("link", { name: NUMBER });
const pin = () => page.getByText("123 456");

/**
 * The service wants one picture labelled with classification 5. The single file does not satisfy
 * it; the next test completes the set with file(2, "5").
 */
const MISSING = { service: WANTS_CLOSE_UP, files: [file(1)] };

// Widths 799 and 800 sit on either side of the limit: without a device the narrower screen dials
// and the wider one shows help. A missing picture leads to help in both cases, even with a device
// ready. The controls are functions, so each locator is made once the step is open.
test.each<[string, Given, control: typeof callButton, outcome: "call" | "dial" | "help"]>([
  ["with a voice device", { ready: true }, callButton, "call"],
  ["by the number's link, with a voice device", { ready: true, width: 390 }, numberLink, "call"],
  ["on a wide screen without one", { width: 800 }, callButton, "help"],
  ["by the number's link, on a wide screen", { width: 800 }, numberLink, "help"],
  ["on a narrow screen without one", { width: 799 }, callButton, "dial"],
  ["by the number's link, on a narrow screen", { width: 799 }, numberLink, "dial"],
  ["while a picture is missing", { ready: true, ...MISSING }, callButton, "help"],
  ["on a narrow screen while a picture is missing", { width: 390, ...MISSING }, callButton, "help"],
])("calling %s", async (_how, given, control, outcome) => {
  const { getState } = await openStep(given);
  // Waits until the readiness has reached the button, since an earlier click could take the path
  // without a device. Rows with a missing picture skip this, because the button does not show the
  // text then.
  if (given.ready && !given.service) await expect.element(callButton()).toHaveTextContent("VoIP ready");
  await control().click();

  if (outcome === "help") await expect.element(page.getByRole("dialog")).toHaveTextContent(`Make a call to ${NUMBER}`);
  if (outcome === "call") expect(getState().getIn(["voip", "prompt"])).toBe("Enter 123 456 when prompted");
  expect(placeCall).toHaveBeenCalledTimes(outcome === "call" ? 1 : 0);
  // The number loses its spaces and the PIN follows a comma, which dialers treat as a pause:
  // "01632 960 501" with "123456" gives "tel:01632960501,123456". For the other outcomes the empty
  // list proves that nothing was opened.
  expect(vi.mocked(window.open).mock.calls).toEqual(outcome === "dial" ? [["tel:01632960501,123456", "_blank"]] : []);
});

test("number and PIN come out once everything that the service asks for is there", async () => {
  const { tell } = await openStep({ ready: true, ...MISSING });
  await expect.element(page.getByText("Please upload at least 1 attachment (1 x Close-up)")).toBeVisible();
  await expect.element(numberLink()).not.toBeInTheDocument();
  await expect.element(pin()).not.toBeInTheDocument();
  await expect.element(callButton()).not.toHaveTextContent("VoIP ready");

  // Id 30 is the folder that openStep created. The new list replaces the old one, so file 1 is
  // passed again beside the labelled file 2.
  tell({ type: "SetUploadedFiles", args: { id: 30, files: [file(1), file(2, "5")] } });
  await expect.element(numberLink()).toBeVisible();
  await expect.element(pin()).toBeVisible();
  await expect.element(callButton()).toHaveTextContent("VoIP ready");
});

test("community services are called on their own line, without a PIN", async () => {
  // The mixed capitals show that the hub name is compared without regard to case.
  await openStep({ ready: true, newCall: { triageHubName: "COMMUNITY services" } });
  await expect.element(page.getByText("Please call the clinical access service on:")).toBeVisible();
  await expect.element(pin()).not.toBeInTheDocument();
  await expect.element(callButton()).not.toBeInTheDocument();
});
