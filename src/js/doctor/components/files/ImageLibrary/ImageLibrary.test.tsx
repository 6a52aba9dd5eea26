/*
 * Tests of the file library and of the picker around it, in a browser with a real store and a
 * mocked http.get. The show helper fetches a page, draws the given screen and returns the store
 * together with the mock, so that tests can change the next answer, dispatch actions and look at
 * the "images" state. Three files are enough for the rules on selection: two belong to one
 * patient, of which one is hidden, and the third to another. The later tests open the viewer and
 * check that it follows its file as the list changes.
 */
import type { ReactElement } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ImageActions } from "../../../../common/actions/ImageActions";
import { Prompt } from "../../../../common/components/Prompt";
import type { ImmutableStore, StoreProps } from "../../../../common/immutable-store";
import { connectStore } from "../../../../common/immutable-store";
import type { ImagePage, PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import { history, navigateTo } from "../../../../common/utils/pages/history";
import { http } from "../../../../common/utils/server/http";
import { storeAfter } from "../../../reducers/fixture";
import type { DoctorState } from "../../../store";
import { FilePicker } from "../FilePicker";
import { ImageLibrary } from ".";

/**
 * The extra fields come last and so replace the defaults, the name included.
 */
const fileOf = (id: number, nhsNumber: string, more: Partial<PatientFileRecord> = {}): PatientFileRecord => ({
  id,
  name: `Scan,${nhsNumber}`,
  date: "01-02-2024 09:30",
  patient: { nhsNumber, type: "Verified" },
  ...more,
});

const FILES = [fileOf(1, "9434765919", { hidden: true }), fileOf(2, "9434765919"), fileOf(3, "9434765870")];

/** The second of three pages. */
async function show(Screen: (props: StoreProps<DoctorState>) => ReactElement) {
  // Every read gets this same answer, whatever page was asked for. With 18 files to a page, a
  // count of 37 makes three pages, at offsets 0, 18 and 36.
  const get = vi.spyOn(http, "get").mockResolvedValue({ count: 37, patientCount: 2, items: FILES });
  const store = storeAfter();
  await store.dispatch(ImageActions.Actions.FetchImages(18));
  const Root = connectStore<DoctorState>(Screen, store as ImmutableStore<DoctorState>);
  await render(
    // As on the page, it makes room for the round buttons.
    <div className="content">
      <Root />
    </div>,
  );
  return { ...store, get, images: () => store.getState().get("images") };
}

/**
 * The exact match matters: "Delete" would otherwise find "Undelete" as well.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * A click turns the tick over, so a second call for the same id takes it off again.
 */
const tick = (id: number) => page.getByRole("checkbox", { name: `ID: ${id}` }).click();

test("what can be done depends on the selection, and is explained when it is pressed too early", async () => {
  const { getState } = await show(ImageLibrary);
  // The force option clicks without waiting for the button to be enabled, which would not happen
  // as nothing is selected yet.
  await button("Download").click({ force: true });
  await expect.element(page.getByText("Select one or more file below", { exact: true })).toBeVisible();
  expect(getState().get("ui").get("showConfirmation")).toBeNull();

  await tick(2);
  await button("Delete").click();
  expect(String(getState().get("ui").getIn(["showConfirmation", "message"]))).toContain("want to delete");
  // Unticks file 2, which leaves the hidden file 1 as the whole selection, and the button then
  // offers to undelete.
  await tick(2);
  await tick(1);
  await expect.element(button("Undelete")).toBeVisible();
  await expect.element(button("Start New Case")).toBeEnabled();

  // File 3 belongs to another patient than file 1, so a new case can no longer be started from the
  // selection.
  await tick(3);
  await button("Start New Case").click({ force: true });
  await expect.element(page.getByText("belonging to the same patient.")).toBeVisible();
});

test("files are sent to an address that is typed on one line and ended by Enter", async () => {
  const { getState } = await show((props) => (
    <>
      <ImageLibrary {...props} />
      <Prompt {...props} />
    </>
  ));
  await tick(2);
  await button("E-mail").click();
  await page.getByRole("dialog").getByRole("textbox").fill("somebody@nhs.net");
  await userEvent.keyboard("{Enter}");
  await expect
    .poll(() => String(getState().get("ui").getIn(["showConfirmation", "message"])))
    .toContain("send the documents to somebody@nhs.net?");
});

test("the selection outlives another page and grouping, and a search begins at the first page", async () => {
  const { get, images } = await show(ImageLibrary);
  await tick(2);
  await expect.element(button("2")).toHaveAttribute("aria-current", "page");
  await button("3").click();
  await expect.poll(() => images().get("offset")).toBe(36);
  await button("Patient").click();
  expect([images().get("offset"), images().get("selected").size]).toEqual([36, 1]);

  // Typing a keyword must not ask the server yet, but it already empties the selection. Enter then
  // starts the search.
  const asked = get.mock.calls.length;
  await page.getByLabelText("Keyword").fill("Bell");
  expect([get.mock.calls.length, images().get("selected").size]).toEqual([asked, 0]);
  await userEvent.keyboard("{Enter}");
  await expect.poll(() => images().get("offset")).toBe(0);
});

test("a file can be ticked only among those that were searched for last", async () => {
  const { dispatch, get, images } = await show(ImageLibrary);
  const selected = () => images().get("selected").size;
  await page.getByLabelText("Keyword").fill("Bell");
  // The keyword has been typed but not searched for, so the files on screen are still current and
  // can be ticked.
  await tick(2);
  expect(selected()).toBe(1);
  await button("Search").click();
  await expect.poll(selected).toBe(0);

  let answer = (_page: ImagePage): void => {};
  get.mockReturnValue(
    new Promise<ImagePage>((resolve) => {
      // The promise runs this at once, so answer is the real resolver by the time it is called.
      // Until then the request stays open.
      answer = resolve;
    }),
  );
  const emis = { embeddedConnection: "EMIS", emisPatientNumber: "12", lockSearch: true };
  const searching = dispatch(ImageActions.Actions.ShowImages({ keyword: "9434765870", ...emis }));
  const box = (id: number) => page.getByRole("checkbox", { name: `ID: ${id}` });
  // While the answer is outstanding the old files are still shown, but they can no longer be
  // ticked.
  await expect.element(box(2)).toBeDisabled();
  answer({ count: 1, items: FILES.slice(2) });
  await searching;
  await expect.element(box(3)).toBeEnabled();
});

test("the viewer keeps its file when others come and go above it, and closes once that has gone", async () => {
  const margaret = { fullName: "Margaret ELLISON", nhsNumber: "9434765919", dateOfBirth: "1951-04-12" };
  const more = { contentType: "image/png", patientRecord: { ...margaret, type: "Verified" } };
  const viewed = fileOf(2, "9434765919", more);
  const other = (id: number) => fileOf(id, "9434765870", { contentType: "image/png" });
  const { dispatch, get, getState } = await show(ImageLibrary);
  const turn = vi.spyOn(http, "post").mockResolvedValue({});
  // Replaces the server's list and fetches it, as if files had come or gone in the meantime.
  const list = async (...items: PatientFileRecord[]) => {
    get.mockResolvedValue({ count: items.length, items });
    await dispatch(ImageActions.Actions.FetchImages());
  };
  const viewer = page.getByRole("dialog");

  await list(other(1), viewed, other(3));
  await button(`Open ${viewed.name}`).click();
  // Two files arrive above, so the viewed one moves from the second place to the fourth. A viewer
  // that kept the position would now show file 4.
  await list(other(5), other(4), other(1), viewed, other(3));
  await expect.element(viewer).toHaveTextContent("ID: 2");
  await viewer.getByRole("button", { name: "Rotate" }).click();
  // Rotating has to reach file 2 too, and not whatever stands at its old place.
  expect(turn.mock.lastCall?.[0]).toBe("/api/images/2/rotate");
  await viewer.getByRole("button", { name: "Delete" }).click();
  const question = String(getState().get("ui").getIn(["showConfirmation", "message"]));
  expect(question).toContain("Margaret ELLISON · 943-476-5919 · 12 Apr 1951, uploaded 01-02-2024");

  await list(other(1), other(3));
  await expect.element(viewer).not.toBeInTheDocument();
  // The file is back in the list, but a viewer that has closed must not open again by itself.
  await list(other(1), viewed, other(3));
  await expect.element(viewer).not.toBeInTheDocument();
});

test("grouped by patient, the viewer stays with one until all of their files were seen", async () => {
  const of = (id: number, nhsNumber: string) =>
    fileOf(id, nhsNumber, { name: `Scan ${id}`, contentType: "image/png", patientRecord: { nhsNumber } });
  const { dispatch } = await show(ImageLibrary);
  // In the order of the list the next file after 1 would be 2. Grouped by patient, 1 and 3 come
  // together, so the viewer goes 1, 3, 2.
  const items = [of(1, "9434765919"), of(2, "9434765870"), of(3, "9434765919")];
  dispatch({ type: "FetchedImages", args: { count: 3, items } });
  await button("Patient").click();
  await button("Open Scan 1").click();
  const viewer = page.getByRole("dialog");
  for (const id of [3, 2]) {
    await viewer.getByRole("button", { name: "Next image" }).click();
    await expect.element(viewer).toHaveTextContent(`ID: ${id}`);
  }
});

test("a step back closes the viewer, and not the list below it", async () => {
  // listen returns the function that ends the listening, and it is handed over to run when the
  // test is done.
  onTestFinished(history.listen(() => {}));
  await navigateTo("/documents");
  await show(ImageLibrary);
  await button("Open Scan,9434765870").click();
  const viewer = page.getByRole("dialog");
  await expect.element(viewer).toBeVisible();
  // The step back is used up by closing the viewer, so the address below still points at the
  // documents.
  window.history.back();
  await expect.element(viewer).not.toBeInTheDocument();
  expect(window.location.hash).toBe("#/documents");
});

test("the picker hands over what was selected, or nothing", async () => {
  const { dispatch, images } = await show(FilePicker);
  const callback = vi.fn();
  // The same steps run twice with different endings: adding hands over the ids, and cancelling
  // gives null although a file was ticked.
  for (const [answer, expected] of [
    ["Add selected files", [3]],
    ["Cancel", null],
  ] as const) {
    dispatch({ type: "ShowImagesModal", args: { nhsNumber: "9434765870", callback } });
    dispatch({ type: "FetchedImages", args: { count: 37, items: FILES } });
    // In the second round this also shows that the selection from the first did not stay behind.
    await expect.element(button("Add selected files")).toBeDisabled();
    await tick(3);
    await button(answer).click();
    expect(callback).toHaveBeenLastCalledWith(expected);
    expect(images().get("showModal")).toBeNull();
  }
});
