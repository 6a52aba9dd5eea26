import type { Dayjs } from "dayjs";
import { List, type MapOf } from "immutable";
import type { CcgConfiguration, CcgRecord } from "../../common/records/administration/CcgRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { CcgActions } from "../actions/CcgActions";
import type { EditedPractice } from "../actions/CcgActions/practices";

/** A hospital outside the system. */
export type ExternalHospital = { id: Id; name: string };

/** What the figures are made of. Days that nobody chose are null, and follow the calendar. */
export type StatisticsParams = {
  startDate: Dayjs | null;
  endDate: Dayjs | null;
  /** Since when the group's own figures are kept. */
  ccgStartDate: Dayjs | null;
  departmentId: Id[];
  practiceToService: unknown;
};

export type CcgState = {
  /** As the server told it last. */
  selected: Persistent<CcgRecord> | null;
  /** What the group decides, while it is edited. */
  config: Persistent<CcgConfiguration> | null;
  /** The same as it was when its edits began. */
  openedConfig: Persistent<CcgConfiguration> | null;
  externalHospitals: List<Persistent<ExternalHospital>>;
  editingPractice: MapOf<EditedPractice> | null;
  statisticsParams: MapOf<StatisticsParams>;
};

export const INITIAL_CCG_STATE = mapOf<CcgState>({
  selected: null,
  config: null,
  openedConfig: null,
  externalHospitals: List(),
  editingPractice: null,
  statisticsParams: mapOf<StatisticsParams>({
    startDate: null,
    endDate: null,
    ccgStartDate: null,
    departmentId: [],
    practiceToService: null,
  }),
});

export const configurationOf = (ccg: Persistent<CcgRecord>): Persistent<CcgConfiguration> =>
  mapOf({
    transportOptions: ccg.get("transportOptions") ?? List(),
    enableOtherNhsProvider: ccg.get("enableOtherNhsProvider") ?? false,
    selectedExternalHospitalIds: ccg.get("selectedExternalHospitalIds") ?? List(),
  });

/** A server that doesn't tell who may write decides when it is asked to save. */
export const isConfigurable = (ccg: Persistent<CcgRecord>): boolean =>
  ccg.get("canRead") === true && ccg.get("canWrite") !== false;

/** The commissioning group that is managed. */
export const ccg = createReducer(INITIAL_CCG_STATE)
  .reactOnlyTo<typeof CcgActions>("Ccg", {
    FetchedCcg: (state, record) => state.set("selected", persist(record)),

    ConfigureCcg(state) {
      const selected = state.get("selected");
      // Made of nothing, it would be saved over what the group has. Who may not read the group is told nothing of that.
      if (!selected || !isConfigurable(selected)) return state;
      const config = configurationOf(selected);
      return patch(state, { config, openedConfig: config });
    },
    FetchedAllExternalHospitals: (state, hospitals) => state.set("externalHospitals", persist(hospitals)),
    UpdateCcgConfiguration: (state, config) => state.set("config", config),
    CancelConfigureCcg: (state) => patch(state, { config: null, openedConfig: null }),

    EditingPractice: (state, practice) => state.set("editingPractice", mapOf(practice)),
    UpdatePracticeFields: (state, fields) =>
      state.update("editingPractice", (practice) => practice && patch(practice, fields)),
    CancelEditingPractice: (state) => state.set("editingPractice", null),

    UpdateStatisticsParams: (state, params) => state.update("statisticsParams", (former) => patch(former, params)),
  })
  .build();
