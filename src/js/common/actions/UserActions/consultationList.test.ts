/*
 * Follows the notes for an ended consultation from the prompt to the server, once with a save that
 * fails and once with a save whose answer gets lost. The order and number of requests show whether
 * the text was sent again.
 */
import { expect, test, vi } from "vitest";
import type { VirtualConsultation } from "../../records/patients/PatientInteraction";
import { persist } from "../../utils/store/persistent";
import { failure, startWith, stubPage } from "../fixture";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const { CreateVirtualConsultationNotes } = UserActions.Actions;

const LIST = "post /patients/virtualConsultations";
const page = (offset: number, filter: string | null) => ({ items: [], count: 30, max: 10, offset, filter });

test("notes that were not saved are asked for again with their text", async () => {
  stubPage("/doctor");
  const address = "post /patients/interactions/videoconference/5/12/newnotes";
  const answers = [failure(500), {}];
  const { dispatch, getState, requests } = startWith({ [address]: () => answers.shift(), [LIST]: page(0, null) });
  const prompt = () => getState().get("ui").get("showPrompt");
  const item = persist<VirtualConsultation>({ id: 12, patient: { id: 5 } });
  // Left unawaited, as the action does not finish before the prompts below are answered.
  const written = dispatch(CreateVirtualConsultationNotes({ item }));
  expect(prompt()?.get("title")).toBe("Add notes to virtual consultation: 12");

  await dispatch(UIActions.Actions.HidePrompt("Rash has gone"));
  await vi.waitFor(() => expect(prompt()?.get("input")).toBe("Rash has gone"));
  await dispatch(UIActions.Actions.HidePrompt("Rash has gone."));
  await written;
  // The first list request looks whether the failed save was stored after all; the last one
  // refreshes the list after the successful save.
  expect(requests.map(([name]) => name)).toEqual([address, LIST, address, LIST]);
  expect(requests[2]?.[1]).toEqual({ notes: "Rash has gone." });
});

test("notes that are saved without an answer are not asked for again", async () => {
  stubPage("/doctor");
  const address = "post /patients/interactions/videoconference/5/12/newnotes";
  const item = { id: 12, patient: { id: 5 }, notes: [{ dateCreated: 1, notes: "Rash" }] };
  // What the server holds after the lost answer: two notes instead of one, the last with the typed
  // text. That is the evidence that the save got through.
  const saved = { ...item, notes: [...item.notes, { dateCreated: 2, notes: "Rash has gone" }] };
  const { dispatch, getState, requests } = startWith({
    [address]: failure(),
    [LIST]: { ...page(0, null), items: [saved] },
  });
  const written = dispatch(CreateVirtualConsultationNotes({ item: persist<VirtualConsultation>(item) }));
  await dispatch(UIActions.Actions.HidePrompt("Rash has gone"));
  await written;
  expect(getState().get("ui").get("showPrompt")).toBeNull();
  // A second post would store the same note twice.
  expect(requests.filter(([name]) => name === address)).toHaveLength(1);
});
