import type { WizardStep } from "../../../common/records/NewCall";
import type { ServiceOffer } from "../../../common/records/ServiceOffer";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { RecentPatients } from "../../reducers/livecall/LiveCallState";

/** Opening and leaving the new-case view, and moving between its steps. */
export const openingHandlers = {
  Open: SimpleAction(),
  Opened: SimpleAction(),
  Cancel: SimpleAction(),
  MobileStartNewCase: SimpleAction<{ ifMobile: boolean }>(),

  GoFirstStep: SimpleAction(),
  GoBack: SimpleAction(),
  SwitchStep: SimpleAction<WizardStep>(),
  SaveNewCaseStep: SimpleAction(),

  FetchedRecentlyPatients: SimpleAction<RecentPatients>(),
  FetchedAvailableDepartments: SimpleAction<{ specialities: ServiceOffer[] }>(),
};
