/*
 * Looks for a patient by number, by details or among the recent ones, and turns each choice into
 * the same check by number. The check is dispatched and not awaited; that nobody was found comes
 * back as the notFound prop. Other ways out are a new record by hand, through CheckedNhsNumber,
 * and a search by practice name, offered when forContactPractice is set.
 */
import type { ReactElement } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { NhsNumberPromptOptions } from "../../../common/records/dialogs";
import type { CommonState } from "../../../common/reducers/CommonState";
import { claimWizard } from "../../actions/caseInWizard";
import { SearchPatientTabsPanel } from "../../newVersion/component/SearchPatientTabsPanel";
import { type HoldsRecentPatients, recentPatientsOf } from "../../utils/recentPatients";
import { PromptWindow } from "./PromptWindow";
import { SEARCH_EVENT } from "./searchEvent";

const { CheckedNhsNumber, CheckNhsNumber } = UIActions.Actions;

type PatientFinderProps = StoreProps<CommonState & HoldsRecentPatients> & {
  options: NhsNumberPromptOptions;
  /** The national register has nobody with the number that was entered last. */
  notFound: boolean;
  searchesByDetails: boolean;
  onCancel: () => void;
};

/** The prompt while it looks for the patient. */
export function PatientFinder({
  options,
  notFound,
  searchesByDetails,
  store,
  dispatch,
  onCancel,
}: PatientFinderProps): ReactElement {
  const check = (nhsNumber?: string): void => {
    // A missing or empty number is dropped without a message. noTestPatient goes along so that the
    // check can refuse a test patient.
    if (nhsNumber) dispatch(CheckNhsNumber({ nhsNumber, noTestPatient: options.noTestPatient }));
  };
  // The actions are loaded when the link is pressed. The prompt is given up after that, so it
  // stays open if the load fails.
  const searchPractices = async (): Promise<void> => {
    const { SpecialistDashboardActions } = await import("../../../specialist/actions/SpecialistDashboardActions");
    dispatch(SpecialistDashboardActions.Actions.SwitchShowPracticeSearchModal());
    onCancel();
  };

  // The submit event of a form inside the panel bubbles up to the div, which tracks the search
  // there. The panel gets claimWizard.join and not claimWizard itself, and a search here leaves an
  // earlier claim on the wizard valid.
  return (
    <PromptWindow title={options.title} options={options} onClose={onCancel}>
      {notFound && (
        <p role="alert" className="text-center">
          We couldn't find a patient with those details on the system.
        </p>
      )}
      <div onSubmit={() => trackEvent(SEARCH_EVENT)}>
        <SearchPatientTabsPanel
          defaultSearchType={searchesByDetails ? "details" : "number"}
          usePlainDateInput
          onlyShowSearch={!recentPatientsOf(store)?.get("patients").size}
          getPatientByNHSNumber={check}
          onSelectPatient={({ nhsNumber }) => check(nhsNumber)}
          claimCase={claimWizard.join}
          onCreatePatientManually={() => dispatch(CheckedNhsNumber({ createNew: true }))}
          switchBar={
            options.forContactPractice ? (
              <>
                Don’t have an NHS number? You can also{"\u00a0"}
                <TextLink onClick={searchPractices}>search by practice name</TextLink>
              </>
            ) : undefined
          }
          store={store}
          dispatch={dispatch}
        />
      </div>
    </PromptWindow>
  );
}
