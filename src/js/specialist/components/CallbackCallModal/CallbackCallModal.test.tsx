/*
 * Drives the call-back dialog in a real browser against a fresh store for each test. The setup
 * claims a case through the same action that the application uses, so the modal appears by way of
 * the store and not by being rendered directly. Server answers are set up per test with startWith,
 * and actions that would place a call or reload the case are replaced by spies.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { Dialogs } from "../../../common/components/dialogs/Dialogs";
import { connectStore, createImmutableStore, type StoreProps } from "../../../common/immutable-store";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import { LiveCallActions } from "../../actions/LiveCallActions";
import * as reducers from "../../reducers/reducers";
import type { SpecialistState } from "../../store";
import { ClaimedCallbackModal } from "../ClaimedCallbackModal";

/**
 * The number has spaces and the PIN has none, so that the tests can tell the displayed form from
 * the dialled one.
 */
const CALLBACK: CaseRecord = {
  id: 5,
  type: "CALL",
  status: "CALLED",
  callback: true,
  inboundPhoneNumber: "0300 123 4567",
  pin: "123456",
  department: "Cardiology",
  folder: { id: 20, files: [{ id: 1, name: "Trace.pdf", shared: true }] },
};

const RELEASE = "post /consultation/release";

/**
 * Replaced before each test, so test bodies must read this variable and not keep an earlier store.
 */
let store = createImmutableStore<SpecialistState>(reducers);

/**
 * Dialogs is mounted beside the modal because the modal asks its confirmation through dispatch and
 * does not render the question itself.
 */
function Screen(props: StoreProps<SpecialistState>) {
  return (
    <>
      <ClaimedCallbackModal {...props} />
      <Dialogs {...props} />
    </>
  );
}

beforeEach(async () => {
  store = createImmutableStore<SpecialistState>(reducers);
  const Root = connectStore(Screen, store);
  await render(<Root />);
  store.dispatch(LiveCallActions.Actions.ClaimedCallback(CALLBACK));
  // The modal's code is imported on demand, so the setup waits for its title before a test starts
  // to click.
  await expect.element(page.getByText("Responding to a Call Back request")).toBeVisible();
});

/**
 * Exact matching keeps short names such as "No" from finding buttons that merely contain them.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("the number is dialled with the PIN after a pause, from this computer once that is ready", async () => {
  // Returning null keeps the browser from really opening the tel: address.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  await expect.element(page.getByText("123 456", { exact: true })).toBeVisible();
  await expect.element(page.getByText("Trace.pdf")).toBeVisible();
  await expect.element(button("call with your computer")).not.toBeInTheDocument();
  await button("0300 123 4567").click();
  expect(open).toHaveBeenCalledWith("tel:03001234567,123456", "_blank");

  // Only now does the store report the computer line as ready, which brings the second link into
  // the dialog.
  store.dispatch(VoIPActions.Actions.Ready());
  const call = vi.spyOn(VoIPActions.Actions, "MakeVoIPCall").mockReturnValue(async () => {});
  await button("call with your computer").click();
  expect(call).toHaveBeenCalledWith({ prompt: "Enter 123 456 when prompted" });
  call.mockRestore();
  open.mockRestore();
});

test("closed, it asks before it gives the case back", async () => {
  // The recorded requests show that "No" sends nothing and that "Yes" sends exactly one release.
  const { requests } = startWith({ [RELEASE]: { success: true } });
  await button("Close").click();
  await button("No").click();
  await expect.element(page.getByText("Release Call Back")).not.toBeInTheDocument();
  expect(requests).toEqual([]);

  await button("Close").click();
  await button("Yes").click();
  await expect.element(page.getByText("Responding to a Call Back request")).not.toBeInTheDocument();
  expect(requests).toEqual([[RELEASE, { id: 5, shouldNotifyResponse: true }]]);
});

test("a picture that is flagged as sensitive is covered at once", async () => {
  const { ClaimedCallback, RefreshedCallback } = LiveCallActions.Actions;
  const picture = { id: 2, name: "Arm.png", contentType: "image/png", shared: true };
  const holding = (file: PatientFileRecord): CaseRecord => ({ ...CALLBACK, folder: { id: 20, files: [file] } });
  // Claims the same case id again, now with a picture, so the open modal is updated and not
  // mounted anew.
  store.dispatch(ClaimedCallback(holding(picture)));
  startWith({ "post /api/images/2/makeImageSensitive": { success: true } });
  const refresh = vi.spyOn(LiveCallActions.Actions, "RefreshLiveCall");
  // Stands in for the reload: the store receives the same picture, now with its sensitive flag
  // set.
  refresh.mockReturnValue(RefreshedCallback(holding({ ...picture, sensitiveFlag: true })) as never);

  await page.getByRole("button", { name: "Arm.png" }).click();
  // The first selection merely opens the picture; a refresh is due only when the same file is
  // selected again.
  expect(refresh).not.toHaveBeenCalled();
  await button("Flag as sensitive").click();
  await button("Confirm").click();
  await expect.element(page.getByText("has been flagged as containing sensitive content")).toBeVisible();
  refresh.mockRestore();
});
