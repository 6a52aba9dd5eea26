/*
 * Drives the configuration dialog in a real browser, from the loaded group to the body that is
 * saved. The first test writes a new transport option as a group's manager; the second chooses
 * other providers as an administrator of the system and tries to leave with unsaved changes. Both
 * go through configure, which prepares server, store and screen, and read the saved bodies back
 * from the recorded requests.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { startWith } from "../../../common/actions/fixture";
import { renderPart } from "../../../common/components/frame/fixture";
import { createImmutableStore, type StoreProps } from "../../../common/immutable-store";
import type { CcgConfiguration, CcgRecord } from "../../../common/records/administration/CcgRecord";
import { chooseFiles } from "../../../common/utils/files/chooseFiles";
import { CcgActions } from "../../actions/CcgActions";
import { NORTHMOOR } from "../../actions/fixture";
import * as reducers from "../../reducers/reducers";
import type { CcgPageState } from "../../store";
import { CcgConfigurationModal } from ".";

// With spy the real module stays in place, but a test can set what chooseFiles returns, since the
// browser's own file dialog cannot be operated from the page.
vi.mock("../../../common/utils/files/chooseFiles", { spy: true });

const { ConfigureCcg, FetchedCcg } = CcgActions.Actions;

const SAVE = "postJson /api/admin/ccgs/1/config";

function Screen(props: StoreProps<CcgPageState>) {
  const ccg = props.store.get("ccg").get("selected");
  // The dialog is there just while the store holds both a group and its config, so it disappears
  // once the config is gone.
  return ccg && props.store.get("ccg").get("config") && <CcgConfigurationModal {...props} ccg={ccg} />;
}

async function configure(ccg: CcgRecord, canAdministerSystem = false) {
  vi.spyOn(console, "error").mockReturnValue();
  const { requests } = startWith({
    "get /api/admin/getAllExternalHospitals": [
      { id: 7, name: "Hill Clinic" },
      { id: 8, name: "Lake Hospital" },
    ],
    "get /api/admin/ccgs/1": ccg,
    // Answers with the group as changed by the config that was sent, as if it had been saved.
    [SAVE]: (config: CcgConfiguration) => ({ ...ccg, ...config }),
  });
  const store = createImmutableStore<CcgPageState>(reducers);
  const user = { id: 9, username: "ccg@nhs.test" };
  store.dispatch({ type: "UserFetched", args: { user, currentManagingCcgId: 1, canAdministerSystem } });
  // The group has to be in the store before ConfigureCcg, as Screen shows nothing without a
  // selected one.
  await store.dispatch(FetchedCcg(ccg));
  await renderPart(Screen, store);
  await store.dispatch(ConfigureCcg());
  // A function, so that expect.poll reads the requests anew at each try.
  const saved = () => requests.filter(([name]) => name === SAVE).map(([, config]) => config as CcgConfiguration);
  return { saved };
}

/**
 * Exact, because a name would otherwise also match as part of a longer one.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name });

async function picture(): Promise<File> {
  // Far larger than the thumbnail's limit of 300, so the picture really has to be scaled down.
  const canvas = Object.assign(document.createElement("canvas"), { width: 1200, height: 560 });
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done));
  return new File([blob as Blob], "taxi.png", { type: "image/png" });
}

test("an option is written with its picture, put first, and saved with what the group's manager may not see", async () => {
  vi.mocked(chooseFiles).mockResolvedValue([await picture()]);
  const { saved } = await configure(NORTHMOOR);
  await expect.element(page.getByText("Configuring Northmoor ICB")).toBeVisible();
  // The manager does not see this section, yet its two values must still be in the saved config,
  // which is checked below.
  expect(page.getByText("Enable other NHS provider").elements()).toEqual([]);
  // A single option is first and last at once, so it can move neither way.
  await expect.element(button("Move up")).toBeDisabled();
  await expect.element(button("Move down")).toBeDisabled();

  await button("Add a transport option").click();
  await field("Title").fill("Ambulance");
  await field("Description").fill("For those who lie");
  await field("Background colour").fill("#1d5570");
  // Fifteen characters with blanks and country code, which must come out as the eleven digits
  // expected below.
  await field("Phone number").fill("+44 1632 960577");
  // The thumbnail is still lacking, and the option is not valid without it.
  await expect.element(button("OK")).toBeDisabled();
  await button("Upload thumbnail").click();
  await expect.element(button("OK")).toBeEnabled();
  await button("OK").click();

  // The new option was added at the end, so the last of these buttons is its own.
  await button("Move up").last().click();
  await button("Save").click();
  await expect.poll(saved).toHaveLength(1);
  const [config] = saved();
  expect(config).toMatchObject({ enableOtherNhsProvider: true, selectedExternalHospitalIds: [7] });
  // The new option has no id before the server gives it one, and Taxi, which came without enabled,
  // is not given a value on the way.
  expect(config?.transportOptions.map(({ id, name, enabled }) => [id, name, enabled])).toEqual([
    ["", "Ambulance", true],
    [4, "Taxi", undefined],
  ]);
  expect(config?.transportOptions[0]).toMatchObject({ color: "1d5570", phoneNumber: "01632960577" });
  // The upper bound on the length shows that the picture was made small, and the type that it was
  // turned from PNG into JPEG.
  expect(config?.transportOptions[0]?.thumbnail).toMatch(/^data:image\/jpeg;base64,.{100,9000}$/);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("an administrator of the system chooses the other providers, and changes are not lost without a question", async () => {
  // This id is not in the server's list of external hospitals, so it stands for one chosen earlier
  // that is no longer outside.
  const joinedSince = 9;
  const ccg = { ...NORTHMOOR, transportOptions: [], selectedExternalHospitalIds: [7, joinedSince] };
  const { saved } = await configure(ccg, true);
  await expect.element(page.getByText("There are no transport options.")).toBeVisible();
  await page.getByRole("combobox", { name: "Select other NHS provider" }).click();
  await page.getByTitle("Lake Hospital").click();
  await page.getByRole("radio", { name: "No" }).click();
  expect(page.getByText("Select other NHS provider").elements()).toEqual([]);

  await button("Cancel").click();
  await expect.element(page.getByText("Your changes have not been saved.")).toBeVisible();
  await button("Stay").click();
  await button("Save").click();
  // Choosing 8 wrote the list anew from the ids on show, so 9 is gone. Switching to No hides the
  // choice but keeps 7 and 8.
  await expect
    .poll(saved)
    .toEqual([{ transportOptions: [], enableOtherNhsProvider: false, selectedExternalHospitalIds: [7, 8] }]);
});
