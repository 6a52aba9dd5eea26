import { buildActions, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DashboardFilter } from "../../reducers/dashboard/DashboardState";
import { caseListHandlers } from "./caseLists";
import { dashboardPartHandlers } from "./dashboardParts";
import { intermediateTabHandlers } from "./intermediateTabs";
import { practiceHandlers } from "./practices";

export type { DashboardPartOptions, DashboardPlan } from "./dashboardParts";
export type { ConsultationChange } from "./intermediateTabs";

/** What waits for the specialist, and how they look at it. */
export const SpecialistDashboardActions = buildActions(
  {
    ...dashboardPartHandlers,
    ...caseListHandlers,
    ...practiceHandlers,
    ...intermediateTabHandlers,
    OpenRotaPanel: SimpleAction(),
    SwitchCompletedCasesPeriod: SimpleAction<string>(),
    SwitchAvailabilityRotaPeriod: SimpleAction<string>(),
    SwitchBookingType: SimpleAction<DashboardFilter["bookingType"]>(),
    ConfirmNoRole: SimpleAction(),
  },
  "SpecialistDashboard",
);
