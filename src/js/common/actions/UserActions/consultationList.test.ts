import { expect, test, vi } from "vitest";
import type { VirtualConsultation } from "../../records/PatientInteraction";
import { persist } from "../../utils/persistent";
import { failure, laterAnswer, startWith, stubPage } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const { CreateVirtualConsultationNotes, FetchVirtualConsultations, ShowVirtualConsultations } = UserActions.Actions;

const LIST = "post /patients/virtualConsultations";
const page = (offset: number, filter: string | null) => ({ items: [], count: 30, max: 10, offset, filter });

test("the list opens unfiltered; paging keeps the search, and only the latest answer is shown", async () => {
  const { location } = stubPage("/specialist");
  const slow = laterAnswer<object>();
  const answers = [page(0, "943"), page(0, null), slow.answer, page(20, null)];
  const { dispatch, getState, requests } = startWith({ [LIST]: () => answers.shift() }, "specialist");
  await dispatch(FetchVirtualConsultations({ offset: 0, filter: "943" }));
  await dispatch(ShowVirtualConsultations());
  expect(location.hash).toBe("#/virtualconsultations");
  expect(getState().get("ui").get("view")).toBe("virtualConsultation");

  const overtaken = dispatch(FetchVirtualConsultations({ offset: 10 }));
  await dispatch(FetchVirtualConsultations({ offset: 20 }));
  slow.give(page(10, null));
  await overtaken;
  expect(requests.map(([, fields]) => fields)).toEqual([
    { offset: 0, max: 10, filter: "943" },
    { offset: 0, max: 10, filter: null },
    { offset: 10, max: 10, filter: null },
    { offset: 20, max: 10, filter: null },
  ]);
  expect(getState().get("user").get("virtualConsultations").get("offset")).toBe(20);
});

test("notes that were not saved are asked for again with their text", async () => {
  stubPage("/doctor");
  const address = "post /patients/interactions/videoconference/5/12/newnotes";
  const answers = [failure(500), {}];
  const { dispatch, getState, requests } = startWith({ [address]: () => answers.shift(), [LIST]: page(0, null) });
  const prompt = () => getState().get("ui").get("showPrompt");
  const item = persist<VirtualConsultation>({ id: 12, patient: { id: 5 } });
  const written = dispatch(CreateVirtualConsultationNotes({ item }));
  expect(prompt()?.get("title")).toBe("Add notes to virtual consultation: 12");

  await dispatch(UIActions.Actions.HidePrompt("Rash has gone"));
  await vi.waitFor(() => expect(prompt()?.get("input")).toBe("Rash has gone"));
  await dispatch(UIActions.Actions.HidePrompt("Rash has gone."));
  await written;
  expect(requests.map(([name]) => name)).toEqual([address, address, LIST]);
  expect(requests[1]?.[1]).toEqual({ notes: "Rash has gone." });
});
