/*
 * Turns a referral key into a patient in the wizard. Opening a key empties the wizard, puts the
 * key into the address and hands over to the lookup, which fetches the referral, settles on an NHS
 * number and passes number and referral on together. The wizard and the search are tracked apart,
 * so that an answer that comes late neither fills a wizard that has moved on nor ends the busy
 * sign of a newer search.
 */
import { attempt, notCompleted, reportFailure } from "../../../common/actions/attempt";
import { pastConflicts } from "../../../common/actions/repeatLater";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import type { ErsPatient, ErsPatientInfo } from "../../../common/records/cases/ErsPatientInfo";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { claimSearch, claimWizard } from "../caseInWizard";
import { PatientListActions } from "../PatientListActions";
import type { PatientLookUp } from "../patientAnswer";
import { LiveCallActions } from ".";

const CONFLICT_DELAY = 1000;

/** A case that answers a referral from the e-Referral Service. */
export const referralHandlers = {
  /** The key names the referral; links from outside bring it. */
  async OpenUseKey({ dispatch, dispatchMe, updateHistory }: HandlerContext, key: string): Promise<void> {
    const { Cancel, GetPatientInfo } = LiveCallActions.Actions;
    dispatchMe();
    dispatch(Cancel(true));
    updateHistory(path`/eers/${key}`);
    // Awaited, so the menu stays until the lookup has ended.
    await dispatch(GetPatientInfo(key));
    dispatch(UIActions.Actions.HideMenu());
  },

  /** Looks up the patient whom the referral names, by number or else by name and birth date. */
  async GetPatientInfo(context: HandlerContext, key: string): Promise<void> {
    const { FetchNHSNumberDetailByWizard } = LiveCallActions.Actions;
    const { SearchBusy, SearchNotBusy } = UIActions.Actions;
    const { dispatch, dispatchMe } = context;
    const isLatest = claimWizard.join();
    const isLatestSearch = claimSearch();
    dispatchMe();
    const findReferral = async () => {
      // Each try builds a new request, and isLatest lets the repeating stop once the wizard has
      // moved on.
      const fetchInfo = () => http.query<ErsPatientInfo>("/consultation/fetchPatientInfo", { unionKey: key });
      const info = mustSucceed(await pastConflicts(fetchInfo, CONFLICT_DELAY, isLatest));
      return info && { patient: info.patient, referral: referralIn(info) };
    };
    dispatch(SearchBusy());
    // A failure after the wizard has moved on gives no message, as it would concern a referral no
    // longer on screen.
    const found = await attempt(context, findReferral, (error) => (isLatest() ? notCompleted(error) : undefined));
    // The referral's own number wins; the search by name and birth date runs only without one, and
    // not for a wizard that has moved on.
    const nhsNumber = found && isLatest() && (found.patient.NHSNumber || (await numberOf(context, found.patient)));
    // Comes before the return below, so that a failed or outdated lookup also ends the busy sign.
    if (isLatestSearch()) dispatch(SearchNotBusy());
    if (!found || !isLatest()) return;

    const { patient, referral } = found;
    // The patient goes along only if the referral gave the number. One found by name is passed on
    // by number alone.
    const search = { fromErs: true, referral, ...(patient.NHSNumber && { patient }) };
    if (nhsNumber) await dispatch(FetchNHSNumberDetailByWizard({ nhsNumber, ...search }));
    // Fetched even when no number was found, and not awaited, so its failure is reported apart
    // from the lookup.
    dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
  },

  /** What a referral from outside already answers. */
  FetchedFormData: SimpleAction<{ formData: Record<string, unknown>; referralId: Id }>(),
};

function referralIn({ formData, referralId }: ErsPatientInfo): PatientLookUp["referral"] {
  // The form comes as JSON text. Text that can't be parsed throws inside the attempt in
  // GetPatientInfo and is handled like a failed request.
  return { formData: JSON.parse(formData), referralId };
}

/** Nothing unless exactly one patient fits. */
function numberOf(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  { name, dateOfBirth }: ErsPatient,
): Promise<string | undefined> {
  const { SearchPatients } = PatientListActions.Actions;
  // A promise keeps its first result, so the undefined given when the search ends counts only if
  // the callback hasn't settled it before.
  return new Promise((resolve) => {
    // The birth date loses its hyphens, so 1980-02-01 is searched as 19800201; a missing one
    // becomes null.
    const search = dispatch(
      SearchPatients({
        firstName: name?.given,
        surname: name?.family,
        dob: dateOfBirth?.replaceAll("-", "") ?? null,
        // Two matches give undefined just as none do, so no patient is picked by chance.
        callback: (found) => resolve(found?.patients?.length === 1 ? found.patients[0]?.nhsNumber : undefined),
      }),
    );
    // With too many matches nobody is called back.
    search.finally(() => resolve(undefined));
  });
}
