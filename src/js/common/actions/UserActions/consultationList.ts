import type { ListPage } from "../../records/ListPage";
import type { VirtualConsultation } from "../../records/PatientInteraction";
import type { PdsPatient } from "../../records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { http } from "../../utils/http";
import { mustSucceed } from "../../utils/mustSucceed";
import { path } from "../../utils/path";
import type { Persistent } from "../../utils/persistent";
import { quietly } from "../attempt";
import { claimMainView, placeOnScreen } from "../placeOnScreen";
import { prompted } from "../prompted";
import { showInSpecialistPage } from "../showInSpecialistPage";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

type Page = ListPage<VirtualConsultation>;

const NOT_SAVED = "Your notes could not be saved. Please try again.";

const claimList = placeOnScreen();

/** The video consultations that have ended. */
export const consultationListHandlers = {
  async ShowVirtualConsultations(context: HandlerContext): Promise<void> {
    const { FetchVirtualConsultations } = UserActions.Actions;
    claimMainView();
    context.dispatchMe();
    context.updateHistory("/virtualconsultations");
    showInSpecialistPage(context, "virtualConsultation");
    context.dispatch(UIActions.Actions.HideMenu());
    await context.dispatch(FetchVirtualConsultations({ offset: 0, filter: null }));
  },

  /** What is not given stays as it was: without anything the same page is fetched again. */
  async FetchVirtualConsultations(
    context: HandlerContext,
    change: Partial<Pick<Page, "offset" | "max" | "filter">> = {},
  ): Promise<void> {
    const { FetchedVirtualConsultations } = UserActions.Actions;
    const shown = context.currentState().get("user").get("virtualConsultations");
    const { offset = shown.get("offset"), max = shown.get("max"), filter = shown.get("filter") } = change;
    const isLatest = claimList();
    await quietly(context, async () => {
      const page = mustSucceed(await http.post<Page>("/patients/virtualConsultations", { offset, max, filter }));
      if (isLatest()) await context.dispatch(FetchedVirtualConsultations(page));
    });
  },

  FetchedVirtualConsultations: SimpleAction<Page>(),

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
    const save = async (notes: string): Promise<true> => {
      mustSucceed(await http.post(address, { notes }));
      return true;
    };

    let notes = await prompted(context, question);
    while (typeof notes === "string" && notes.trim()) {
      const typed = notes;
      if (await quietly(context, () => save(typed))) {
        await context.dispatch(FetchVirtualConsultations());
        return;
      }
      notes = await prompted(context, { ...question, message: NOT_SAVED, input: typed });
    }
  },
};
