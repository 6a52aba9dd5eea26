import { buildActions } from "../../../common/utils/store/buildActions";
import { ccgHandlers } from "./ccg";
import { configurationHandlers } from "./configuration";
import { exclusionHandlers } from "./exclusions";
import { practiceHandlers } from "./practices";
import { reportHandlers } from "./reports";
import { serviceHandlers } from "./services";
import { statisticsHandlers } from "./statistics";
import { ccgSwitches, practiceSwitches } from "./switches";

/** What the managers of a commissioning group do for it, its practices and the services that it pays for. */
export const CcgActions = buildActions(
  {
    ...ccgHandlers,
    ...configurationHandlers,
    ...exclusionHandlers,
    ...practiceHandlers,
    ...practiceSwitches,
    ...ccgSwitches,
    ...reportHandlers,
    ...serviceHandlers,
    ...statisticsHandlers,
  },
  "Ccg",
);
