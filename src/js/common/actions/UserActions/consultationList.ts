/*
 * Shows the list of ended video consultations page by page and adds notes to one of them. Opening
 * the view and saving notes both go through FetchVirtualConsultations, which puts the page into
 * the store. Saving also reads that refreshed list to find out whether a failed request was stored
 * nevertheless.
 */
import type { ListPage, PageChange } from "../../records/ListPage";
import type { VirtualConsultation } from "../../records/patients/PatientInteraction";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import { isSameId } from "../../reducers/caseRows";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { pageOf } from "../../utils/store/pageOf";
import type { Persistent } from "../../utils/store/persistent";
import { quietly } from "../attempt";
import { loader } from "../loader";
import { ifLost, pastFailure } from "../pastFailure";
import { claimMainView } from "../placeOnScreen";
import { prompted } from "../prompted";
import { showView } from "../showView";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

const NOT_SAVED = "Your notes could not be saved. Please try again.";

const loadConsultations = loader("virtualConsultations");

/** The video consultations that have ended. */
export const consultationListHandlers = {
  async ShowVirtualConsultations(context: HandlerContext): Promise<void> {
    const { FetchVirtualConsultations } = UserActions.Actions;
    claimMainView();
    context.dispatchMe();
    context.updateHistory("/virtualconsultations");
    showView(context, "virtualConsultation");
    context.dispatch(UIActions.Actions.HideMenu());
    // Opening the view starts at the first page without a filter, whatever was shown before.
    await context.dispatch(FetchVirtualConsultations({ offset: 0, filter: null }));
  },

  async FetchVirtualConsultations(context: HandlerContext, change: PageChange = {}): Promise<void> {
    const { FetchedVirtualConsultations } = UserActions.Actions;
    const shown = context.currentState().get("user").get("virtualConsultations");
    await loadConsultations(context, pageOf(shown, change), {
      request: (page) => http.query<ListPage<VirtualConsultation>>("/patients/virtualConsultations", page),
      // An answer without items or count is shown as an empty list with a count of 0.
      show: ({ items = [], count = 0 }, page) =>
        context.dispatch(FetchedVirtualConsultations({ ...page, items, count })),
    });
  },

  FetchedVirtualConsultations: SimpleAction<ListPage<VirtualConsultation>>(),

  /** What could not be saved is asked for again, with its text. */
  async CreateVirtualConsultationNotes(
    context: HandlerContext,
    { item }: { item: Persistent<VirtualConsultation> },
  ): Promise<void> {
    const { FetchVirtualConsultations } = UserActions.Actions;
    const id = item.get("id");
    const patient = item.get("patient");
    const address = path`/patients/interactions/videoconference/${patient.get("id")}/${id}/newnotes`;
    const question = {
      title: `Add notes to virtual consultation: ${id}`,
      patient: patient as Persistent<PdsPatient>,
      showHeader: true,
      okLabel: "Save",
    };
    /** Saved once more, they would stand there twice. */
    const isStored = async (notes: string): Promise<boolean> => {
      // The list is fetched anew, and the count is compared with the item as it was when the
      // action began. With one note before, two now and the last one equal to the typed text, the
      // save got through. Both conditions matter: the same text may have been there earlier, and
      // an additional note may be a different one. A consultation missing from the fetched page
      // counts as not stored.
      await context.dispatch(FetchVirtualConsultations());
      const items = context.currentState().get("user").get("virtualConsultations").get("items");
      const stored = items.find((one) => isSameId(one.get("id"), id))?.get("notes");
      return (stored?.size ?? 0) > (item.get("notes")?.size ?? 0) && stored?.last()?.get("notes") === notes;
    };
    const save = async (notes: string): Promise<true> => {
      await pastFailure(
        () => http.post(address, { notes }),
        ifLost(() => isStored(notes)),
      );
      // A fixed true lets the loop below tell success from failure without relying on what the
      // server answers.
      return true;
    };

    let notes = await prompted(context, question);
    // A closed prompt or a blank text ends the action, and nothing is sent.
    while (typeof notes === "string" && notes.trim()) {
      // A constant copy for the closure: notes is reassigned in the loop, so TypeScript would not
      // treat it as a string inside the callback.
      const typed = notes;
      // The failure is kept quiet here because the next prompt reports it, above the text that was
      // typed.
      if (await quietly(context, () => save(typed))) {
        await context.dispatch(FetchVirtualConsultations());
        return;
      }
      // Waits for a new answer and goes round again; there is no limit on the number of tries.
      notes = await prompted(context, { ...question, message: NOT_SAVED, input: typed });
    }
  },
};
