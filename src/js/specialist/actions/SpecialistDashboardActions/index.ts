import { buildActions, SimpleAction } from "../../../common/utils/buildActions";

/** The specialist's open work. */
export const SpecialistDashboardActions = buildActions(
  {
    FetchIncompleteCases: SimpleAction(),
    SwitchShowPracticeSearchModal: SimpleAction(),
  },
  "SpecialistDashboard",
);
