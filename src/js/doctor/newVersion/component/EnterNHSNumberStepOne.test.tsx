/*
 * Checks that a patient reported by the drawer reaches the transport dialog, and that the live
 * chat hides while that dialog is open and is minimised once it closes. The test calls the props
 * that the spied components were last given, so it need not click its way through the drawer.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import { TransportOptionsTab } from "../../components/TransportOptionsTab";
import { storeAfter } from "../../reducers/fixture";
import { EnterNHSNumberStepOne } from "./EnterNHSNumberStepOne";

// With `spy` the real component still renders, and its calls are recorded.
vi.mock("../../../common/components/DrawerButton", { spy: true });
vi.mock("../../components/TransportOptionsTab", { spy: true });

test("a patient who needs transport is handed to its dialog, and the chat makes room", async () => {
  // The step leaves out its drawer on a phone, so the page is made wide. Size and global are put
  // back when the test ends.
  await page.viewport(1280, 800);
  const liveChat = { load: vi.fn(), hide: vi.fn(), minimise: vi.fn() };
  globalThis.PLATFORM = { liveChat };
  onTestFinished(async () => {
    globalThis.PLATFORM = undefined;
    await page.viewport(414, 896);
  });

  const { getState, dispatch } = storeAfter();
  const user = { id: 7, username: "amelia", transportOptions: [{ ccgName: "Northmoor ICB", options: [] }] };
  dispatch({ type: "UserFetched", args: { user } });
  const store = getState();
  const callbacks = {
    getNHSNumberDetail: vi.fn(),
    onSelectingPatient: vi.fn(),
    onNHSNumberEntered: vi.fn(),
    onCancel: vi.fn(),
    onCreatePatientRecord: vi.fn(),
    getPatientDetailsByNHSNumber: vi.fn(),
  };
  await render(
    <EnterNHSNumberStepOne
      newCall={store.get("livecall").get("newCall")}
      user={store.get("user")}
      busy={false}
      store={store}
      dispatch={dispatch}
      {...callbacks}
    />,
  );

  const patient = { nhsNumber: "9434765919" };
  vi.mocked(DrawerButton).mock.lastCall?.[0].onTransportTabChanged?.(patient);
  const transport = () => vi.mocked(TransportOptionsTab).mock.lastCall?.[0];
  // `toBe` asks for the very same object, not for an equal one.
  await expect.poll(() => transport()?.patient).toBe(patient);
  expect(liveChat.hide).toHaveBeenCalledOnce();
  expect(liveChat.minimise).not.toHaveBeenCalled();
  // Null stands for no patient, which closes the dialog.
  transport()?.onChange(null);
  await expect.poll(() => liveChat.minimise.mock.calls).toHaveLength(1);
});
