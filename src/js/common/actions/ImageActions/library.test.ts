/*
 * Drives the file library and its picker against a stubbed server and checks which requests go out
 * and what the `images` slice then holds. Library and picker share that slice and the address they
 * search, so a picker must not take over the library's patient or filters, nor show its files.
 * Where `answers` is an array, `shift` gives its entries to the requests in order.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import type { ImagePage, PatientFileRecord } from "../../records/files/PatientFolderRecord";
import { persist } from "../../utils/store/persistent";
import { failure } from "../fixture";
import { ImageActions } from ".";

const { answerConfirmation, laterAnswer, startReferrer } = await import("../../../doctor/actions/fixture");

// Vitest lifts this above the imports, so the actions get the silent notices from the start.
vi.mock("../notify", () => ({ closeNotice() {}, notify() {} }));

const { FetchImages, HideImagesModal, SelectImage, ShowImages, ShowImagesModal, UpdateSearchFields } =
  ImageActions.Actions;

/**
 * `page(1, 2)` has a count of 2 and files named "1" and "2".
 */
const page = (...ids: number[]): ImagePage => ({ count: ids.length, items: ids.map((id) => ({ id, name: `${id}` })) });
const file = (id: number) => persist<PatientFileRecord>({ id, name: `${id}` });

test("only the latest search shows its files, and a picker begins with none", async () => {
  const slow = laterAnswer<ImagePage>();
  // The third answer is a failure, so the picker's empty list below can't come from the server.
  const answers = [slow.answer, page(2), failure(500)];
  const { dispatch, getState } = startReferrer({ "get /api/images": () => answers.shift() });
  const shown = () =>
    getState()
      .getIn(["images", "results", "items"])
      .map((one) => one.get("id"))
      .toJS();

  // Not awaited: its answer is held back until the second search has ended, and must then be
  // ignored.
  const first = dispatch(FetchImages(0));
  await dispatch(FetchImages(18));
  slow.give(page(1));
  await first;
  expect(shown()).toEqual([2]);

  await dispatch(ShowImagesModal({ nhsNumber: "9434765919" }));
  expect(shown()).toEqual([]);
});

test("a date that is none does not narrow the search", async () => {
  const { dispatch, requests } = startReferrer({ "get /api/images": page() });
  // One day is half typed and the other doesn't exist in February; both go out as null.
  dispatch(UpdateSearchFields({ start: "1_/02/2026", end: "31/02/2026", consented: "" }));
  await dispatch(FetchImages());
  expect(requests[0]?.[1]).toMatchObject({ from: null, to: null, origin: true, isFromDoctorPage: true });
  expect(requests[0]?.[1]).not.toHaveProperty("consented");
});

test("days that nobody has chosen follow the day", async () => {
  // Months count from 0, so this is 4 March, a minute before midnight. The next search is made on
  // 5 March, and both ends of its range move on by a day.
  vi.useFakeTimers({ now: new Date(2026, 2, 4, 23, 59) });
  onTestFinished(() => void vi.useRealTimers());
  const { dispatch, requests } = startReferrer({ "get /api/images": page() });
  await dispatch(FetchImages());
  vi.setSystemTime(new Date(2026, 2, 5));
  await dispatch(FetchImages());
  const days = requests.map(([, fields]) => fields as { from: string; to: string });
  expect(days.map(({ from, to }) => [from, to])).toEqual([
    ["04/02/2026", "04/03/2026"],
    ["05/02/2026", "05/03/2026"],
  ]);
});

test.each([
  [false, [1, 2]],
  [true, null],
])("a picker that is cancelled (%s) answers once with %j", async (isCancelled, chosen) => {
  const { dispatch } = startReferrer({ "get /api/images": page() });
  const callback = vi.fn();
  await dispatch(ShowImagesModal({ callback }));
  dispatch(SelectImage(file(1)));
  dispatch(SelectImage(file(2)));
  dispatch(HideImagesModal(isCancelled));
  // The second call finds no picker in the state, so the callback isn't called again.
  dispatch(HideImagesModal(isCancelled));
  expect(callback.mock.calls).toEqual([[chosen]]);
});

test("a picker searches for its own patient, and the library goes on with the one for whom it was opened", async () => {
  const { dispatch, getState, requests } = startReferrer({ "get /api/images": page() });
  const searches = () => requests.map(([, fields]) => fields as { keyword: string; mimeTypes?: string });
  await dispatch(ShowImages({ keyword: "9434765870", embeddedConnection: "EMIS", lockSearch: true }));
  // Set for the library: the picker's search goes out without it, and the library's next one has
  // it.
  dispatch(UpdateSearchFields({ mimeTypes: "video/" }));
  await dispatch(ShowImagesModal({ nhsNumber: "9434765919" }));
  dispatch(UpdateSearchFields({ start: "01/06/2026" }));
  dispatch(HideImagesModal(false));
  // Closing the picker starts the library's search without waiting for it; that is the third
  // request.
  await vi.waitFor(() => expect(searches()).toHaveLength(3));
  expect(getState().getIn(["images", "start"]), "for the next look").toBe("01/06/2026");
  expect(searches().map(({ keyword, mimeTypes }) => [keyword, mimeTypes])).toEqual([
    ["9434765870", undefined],
    ["9434765919", undefined],
    ["9434765870", "video/"],
  ]);

  const callback = vi.fn();
  await dispatch(ShowImagesModal({ nhsNumber: "9434765919", callback }));
  // Opening the library over a picker cancels the picker, so its callback gets null.
  await dispatch(ShowImages({ keyword: "9000000009", embeddedConnection: "EMIS", lockSearch: true }));
  expect(callback.mock.calls).toEqual([[null]]);
  expect(getState().get("images").toObject()).toMatchObject({ keyword: "9000000009", showModal: null });
});

test("files that the GP system has already are copied again when the user wants it", async () => {
  const answers = [failure(409), { virusCheckStatus: "VirusFree" }];
  const ADDRESS = "post /api/images/uploadToConnection";
  const { dispatch, getState, requests } = startReferrer({
    "get /api/images": page(),
    [ADDRESS]: () => answers.shift(),
  });
  dispatch(SelectImage(file(1)));
  // Not awaited, as the confirmation has to be answered first: the 409 leads to the question, and
  // a yes sends the same ids with `overwrite` true.
  dispatch(ImageActions.Actions.UploadSelectedImagesToConnection({ overwrite: false, connection: "EMIS" }));
  await answerConfirmation({ dispatch, getState }, true);
  const sent = () => requests.filter(([name]) => name === ADDRESS).map(([, fields]) => fields);
  await expect.poll(sent).toMatchObject([
    { ids: [1], overwrite: false },
    { ids: [1], overwrite: true },
  ]);
});
