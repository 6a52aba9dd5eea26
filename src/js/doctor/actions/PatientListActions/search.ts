import { attempt } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { PdsAnswer, PdsPatient } from "../../../common/records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { INVALIDATED_NUMBER } from "../../../common/utils/invalidatedNumber";

type Demographics = { firstName?: string; surname?: string; dob?: string | null; gender?: string };

type Callback<Answer> = { callback?: (answer: Answer | null) => void };

type NumberSearch = Omit<Demographics, "gender"> & { nhsNumber: string } & Callback<PdsPatient>;

type WideSearch = Demographics & {
  fuzzy?: boolean;
  exactMatch?: boolean;
  history?: boolean;
  email?: string;
  phone?: string;
} & Callback<FoundPatients>;

type FoundPatients = { patients?: PdsPatient[]; nhsNumber?: string };

/** Looks patients up in the national register. A search that fails calls back with null. */
export const searchHandlers = {
  async GetPatientDetailsByNHSNumber(context: HandlerContext, search: NumberSearch): Promise<void> {
    const { SearchBusy, SearchNotBusy, ShowAlert } = UIActions.Actions;
    const { nhsNumber, dob, firstName, surname, callback } = search;
    context.dispatchMe();
    context.dispatch(SearchBusy());
    const answer = await attempt(context, () =>
      http.get<PdsAnswer>("/pds/getPatientDetailsByNHSNumber", { nhsNumber, dob, firstName, surname }),
    );
    context.dispatch(SearchNotBusy());
    if (answer?.Invalidated || answer?.invalidated)
      await context.dispatch(ShowAlert({ title: "Alert", message: INVALIDATED_NUMBER }));
    else callback?.(answer?.patient ?? null);
  },

  async SearchPatients(context: HandlerContext, search: WideSearch): Promise<void> {
    const { ShowAlert } = UIActions.Actions;
    const { firstName, surname, dob, gender, fuzzy, exactMatch, history, email, phone, callback } = search;
    const criteria = { firstName, surname, dob, gender, fuzzy, exactMatch, history, email, phone };
    context.dispatchMe();
    const answer = await attempt(context, () =>
      http.get<FoundPatients & { multiple_matches?: boolean }>("/pds/findPatients", criteria),
    );
    if (answer?.multiple_matches) {
      const message = "Too many matches. Please refine your search criteria or search by NHS number.";
      await context.dispatch(ShowAlert(message));
    } else {
      callback?.(answer ? { patients: answer.patients, nhsNumber: answer.nhsNumber } : null);
    }
  },

  async SearchPatient(context: HandlerContext, search: Demographics & Callback<string>): Promise<void> {
    const { firstName, surname, dob, gender, callback } = search;
    context.dispatchMe();
    const answer = await attempt(context, () =>
      http.get<{ nhsNumber?: string }>("/pds/getNHSNumber", { firstName, surname, dob, gender }),
    );
    callback?.(answer?.nhsNumber ?? null);
  },

  /** The search over the wizard. */
  SearchingPatient: SimpleAction(),
  CancelSearchPatient: SimpleAction(),
};
