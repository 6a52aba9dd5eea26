/*
 * Asks the server for a page of patients, puts the answer in the store and then has the statistics
 * fetched. FetchPatients does this work; a refresh, a jump to an offset and a deletion all end in
 * it, with the search rebuilt from the list state by shownPage. The handlers reach each other
 * through PatientListActions, which they read only when they run, because index.ts builds that
 * object from this module.
 */
import { attempt, reportFailure } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import { notify } from "../../../common/actions/notify";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { PatientListActions } from ".";

/** `order` is true for ascending. */
type PatientSearch = { keyword?: string | null; training?: boolean; offset?: number; sort?: string; order?: boolean };

type PatientPage = { patients: PatientRecord[]; offset: number; count: number; order: boolean; sort: string };

const loadPatients = loader("patients", { place: claimMainView });

/** The patients of the current practice, page by page. */
export const listHandlers = {
  // Only sort and order fall back to the list state. FetchPatients({}) therefore asks for offset 0
  // with no keyword, but in the order shown.
  async FetchPatients(context: HandlerContext<PatientSearch>, search: PatientSearch): Promise<void> {
    const { FetchedPatients } = PatientListActions.Actions;
    const { currentState, dispatch, dispatchMe, updateHistory } = context;
    const state = currentState<DoctorState>();
    const list = state.get("patientList");
    const { offset = 0, training, keyword, sort = list.get("sort"), order = list.get("order") } = search;
    // An empty keyword goes out as null, and the boolean order as a word: { keyword: "", order:
    // false } gives null and "desc".
    const query = {
      offset,
      max: list.get("max"),
      keyword: keyword || null,
      training,
      practiceId: state.getIn(["user", "currentPracticeId"]),
      sort,
      order: order ? "asc" : "desc",
    };
    dispatchMe(search);
    await loadPatients(context, query, {
      request: (page) => http.get<{ cases: PatientRecord[]; count: number }>("/patients", page),
      // The rows arrive under the name cases. The offset stored is the one asked for, as the
      // answer is not read for it.
      async show({ cases: patients = [], count = 0 }, page) {
        dispatch(FetchedPatients({ patients, offset: page.offset, count, order, sort }));
        dispatch(UIActions.Actions.HideMenu());
        await updateHistory("/patients");
        // Not awaited, so slow statistics don't hold up the list and their failure doesn't fail
        // this handler.
        dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
      },
    });
  },

  FetchedPatients: SimpleAction<PatientPage>(),

  async RefreshPatients(context: HandlerContext): Promise<void> {
    const { FetchPatients } = PatientListActions.Actions;
    context.dispatchMe();
    await context.dispatch(FetchPatients(shownPage(context)));
  },

  async FetchPatientsAtOffset(context: HandlerContext<number>, offset: number): Promise<void> {
    const { FetchPatients } = PatientListActions.Actions;
    context.dispatchMe(offset);
    // The new offset must follow the spread to replace the shown one: with 20 shown and 40 asked
    // for, 40 goes out.
    await context.dispatch(FetchPatients({ ...shownPage(context), offset }));
  },

  async DeletePatientRecord(context: HandlerContext, record: { id: Id }): Promise<void> {
    const { RefreshPatients } = PatientListActions.Actions;
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post("/patients/delete", record),
      "There was an error removing the patient record. Please contact your system administrator.",
    );
    // Undefined means that the request failed: no refresh and no success notice then.
    if (answer === undefined) return;
    await context.dispatch(RefreshPatients());
    await notify("success", "The patient record has been removed successfully");
  },
};

/**
 * FetchPatients has no fallback for keyword, offset and training. Without them here, a refresh
 * would drop the search and jump to the first page.
 */
function shownPage({ currentState }: Pick<HandlerContext, "currentState">): PatientSearch {
  const list = currentState<DoctorState>().get("patientList");
  return {
    keyword: list.get("keyword"),
    offset: list.get("offset"),
    order: list.get("order"),
    sort: list.get("sort"),
    training: list.get("training") ?? undefined,
  };
}
