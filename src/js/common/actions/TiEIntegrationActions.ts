import type { HospitalTieMessageConfig, TieSettings } from "../records/HospitalTieMessageConfig";
import type { Id } from "../records/UserRecord";
import { buildActions, SimpleAction } from "../utils/buildActions";

/** How hospitals' integration engines hear of their cases, as the system's administrators set it up. */
export const TiEIntegrationActions = buildActions(
  {
    FetchedHospitals: SimpleAction<{ items: { id: Id; name: string }[] }>(),
    Fetched: SimpleAction<HospitalTieMessageConfig>(),
    Update: SimpleAction<{ key: keyof TieSettings; value: string | boolean }>(),
  },
  "TiEIntegration",
);
