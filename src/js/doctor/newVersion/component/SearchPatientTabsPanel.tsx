/*
 * Offers the ways to find a patient and brings their results together. Numbers, typed or taken
 * from the recently viewed patients, go to `getPatientByNHSNumber`. A search by details dispatches
 * `SearchPatients` and ends in `onSelectPatient`, in a list to choose from, or in the dialog for a
 * patient who was not found. The panel holds which tab, form and dialog is shown, and the forms
 * report back to it through callbacks.
 */
import { type ReactElement, type ReactNode, useState } from "react";
import { Tabs } from "../../../common/components/frame/Tabs";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { CommonState } from "../../../common/reducers/CommonState";
import { later } from "../../../common/utils/pages/later";
import { claimWizard } from "../../actions/caseInWizard";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { PatientListActions } from "../../actions/PatientListActions";
import { type HoldsRecentPatients, recentPatientsOf } from "../../utils/recentPatients";
import { PatientSearch } from "./PatientSearch";
import { RecentlyPatients } from "./RecentlyPatients";
import type { ClaimCase } from "./useSearchAnswer";

const { FetchRecentlyPatients, ShowPatientCreationModal } = LiveCallActions.Actions;
const { SearchPatients } = PatientListActions.Actions;

type SearchType = "number" | "details";
type Tab = "search" | "recently";

/**
 * Loaded by dynamic import, like the two below, as many visits need neither the dialogs nor the
 * search by details.
 */
const FoundPatientRecordModal = later(async () => (await import("./FoundPatientRecordModal")).FoundPatientRecordModal);
const PatientRecordTipCreationModal = later(
  async () => (await import("./PatientRecordTipCreationModal")).PatientRecordTipCreationModal,
);
const PatientSearchDetails = later(async () => (await import("./PatientSearchDetails")).PatientSearchDetails);

type SearchPatientTabsPanelProps = StoreProps<Pick<CommonState, "ui"> & HoldsRecentPatients> & {
  defaultSearchType?: SearchType;
  /** The callback hears that the national register can't be reached. */
  getPatientByNHSNumber: (nhsNumber: string, onPdsApiError?: () => void) => void;
  onSelectPatient: (patient: { nhsNumber: string }) => void;
  /** Otherwise the wizard takes the patient's details. */
  onCreatePatientManually?: () => void;
  /** In the wizard a search by details takes the place of any look-up before it. */
  claimCase?: ClaimCase;
  /** Without the recently viewed patients. */
  onlyShowSearch?: boolean;
  /** In place of the way from the search by number to the one by name. */
  switchBar?: ReactNode;
  /** The date of birth is typed without a calendar. */
  usePlainDateInput?: boolean;
  busy?: boolean;
  searchBusy?: boolean;
};

/** Finds a patient by number, by name and date of birth, or among those seen last. */
export function SearchPatientTabsPanel({
  store,
  dispatch,
  defaultSearchType = "number",
  getPatientByNHSNumber,
  onSelectPatient,
  onCreatePatientManually = () => dispatch(ShowPatientCreationModal({ nhsNumber: null, skipSearch: true })),
  claimCase = claimWizard,
  onlyShowSearch,
  switchBar,
  usePlainDateInput,
  busy = store.get("ui").get("busy"),
  searchBusy = store.get("ui").get("searchBusy"),
}: SearchPatientTabsPanelProps): ReactElement {
  const [tab, setTab] = useState<Tab>("search");
  // `defaultSearchType` sets only the first form. A later change of the prop does not move the
  // referrer to another one.
  const [searchType, setSearchType] = useState(defaultSearchType);
  const [showPatientNotFound, setShowPatientNotFound] = useState(false);
  // Chooses the wording of the not-found dialog, which serves both a patient who is unknown and a
  // register that can't be reached.
  const [ifPdsApiError, setIfPdsApiError] = useState(false);
  // Null keeps the list closed. An empty array would open it, so a search without results has to
  // go through `onShowPatientNotFound` instead.
  const [foundPatients, setFoundPatients] = useState<PdsPatient[] | null>(null);

  // Sets both values together, so the mark of an earlier register failure does not linger: without
  // a second argument it returns to false.
  const onShowPatientNotFound = (show: boolean, isApiError = false): void => {
    setShowPatientNotFound(show);
    setIfPdsApiError(isApiError);
  };
  // Closes the list before handing the patient on, so it does not stay open over whatever the
  // owner shows next.
  const selectFound = (patient: { nhsNumber: string }): void => {
    setFoundPatients(null);
    onSelectPatient(patient);
  };
  const searchByDetails = (): void => {
    // The new claim ends the one held by a look-up still under way, whose late answer could
    // otherwise take the referrer out of the search by details.
    claimCase();
    setSearchType("details");
  };
  const changeTab = (tab: Tab): void => {
    setTab(tab);
    // Asks for three patients at each visit to the tab, so the list is fetched afresh. The
    // parameter is used here, since the state of the same name still holds the former tab during
    // this call.
    if (tab === "recently") dispatch(FetchRecentlyPatients({ max: 3 }));
    trackEvent(`GP - Click Tab ${tab === "recently" ? "Recently viewed" : "Search NHS Spine"}`);
  };

  const recentlyPatients = recentPatientsOf(store);
  // Both forms get the same busy flags and the same way to report a patient who was not found.
  const shared = { busy, searchBusy, onShowPatientNotFound };
  const search =
    searchType === "number" ? (
      <PatientSearch
        {...shared}
        onNumberChanged={getPatientByNHSNumber}
        changeTab={searchByDetails}
        switchBar={switchBar}
      />
    ) : (
      <PatientSearchDetails
        {...shared}
        onSubmit={(criteria) => dispatch(SearchPatients(criteria))}
        onSelectPatient={onSelectPatient}
        onFoundPatients={setFoundPatients}
        changeTab={() => setSearchType("number")}
        claimCase={claimCase}
        usePlainDateInput={usePlainDateInput}
      />
    );

  // Without any record of recent patients in the store there are no tabs, just the search. The
  // dialogs stand outside the tabs and so stay open whichever tab is shown.
  return (
    <>
      {onlyShowSearch || !recentlyPatients ? (
        search
      ) : (
        <Tabs
          shown={tab}
          items={[
            { key: "search", label: "Search NHS Spine", children: search },
            {
              key: "recently",
              label: "Recently viewed",
              children: (
                <RecentlyPatients
                  recentlyPatients={recentlyPatients}
                  dispatch={dispatch}
                  onSelectPatient={getPatientByNHSNumber}
                />
              ),
            },
          ]}
          onChange={changeTab}
        />
      )}
      {showPatientNotFound && (
        <PatientRecordTipCreationModal
          ifPdsApiError={ifPdsApiError}
          onCancel={() => setShowPatientNotFound(false)}
          onCreatePatientManually={onCreatePatientManually}
        />
      )}
      {foundPatients && (
        <FoundPatientRecordModal
          patients={foundPatients}
          onSelectPatient={selectFound}
          onCancel={() => setFoundPatients(null)}
        />
      )}
    </>
  );
}
