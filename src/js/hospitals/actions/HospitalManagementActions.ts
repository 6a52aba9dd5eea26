/*
 * Binds the shared handling of managed organisations to hospitals: where they are on the server,
 * where their state is, and which actions carry the results. Searching and saving are handed to
 * that helper, which reports back through FetchedHospitalList and HospitalSaved. The simple
 * actions just carry their values to the reducer.
 */
import { type EditedBody, type ListPage, managedOrganisations } from "../../common/actions/managedOrganisations";
import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import { mapOf } from "../../common/utils/store/persistent";
import type { AdminPageState } from "../../vornalixAdmin/store";
import type { HospitalList } from "../reducers/hospitalManagement";
import { getEditingDataBySelectedItem } from "../utils/getEditingDataBySelectedItem";

type HospitalBody = Omit<HospitalRecord, "removed" | "hospitalDepartment">;

/**
 * Names the fields in the question about a colleague's changes. The wording matches the labels of
 * HospitalConfigurationPanel, so that users recognise the fields; change both together.
 */
const LABELS = {
  parentCcg: "Parent CCG",
  external: "Enable other NHS provider",
  externalEmail: "Default referral email",
  externalDescription: "Description (Other NHS provider)",
};

const hospitals = managedOrganisations<HospitalList, HospitalRecord, HospitalBody>({
  name: "hospitals",
  address: "/api/admin/hospitals",
  query: { ifSimplestInfo: true, includeSimpleServices: true },
  slice: (context) => context.currentState<AdminPageState>().get("hospitalManagement"),
  // This callback and the next two look the actions up when they are called.
  // HospitalManagementActions is declared further down and is itself built on `hospitals`, so
  // reading it here directly would throw while the module loads.
  show: (list) => HospitalManagementActions.Actions.FetchedHospitalList(list),
  take: (hospital) => HospitalManagementActions.Actions.HospitalSaved(hospital),
  refresh: () => HospitalManagementActions.Actions.SearchHospitalList(),
  // The state keeps the groups as plain objects, so each is wrapped in a map here.
  ccgs: (context) => context.currentState<AdminPageState>().get("hospitalManagement").get("ccgs").map(mapOf),
  bodyOf: getEditingDataBySelectedItem,
  labels: LABELS,
});

/** What the system's administrators do with its hospitals. */
export const HospitalManagementActions = buildActions(
  {
    UpdateHospitalSearchKeyword: SimpleAction<string>(),
    SearchHospitalList: (context: HandlerContext<ListPage>, page?: Partial<ListPage>): Promise<void> =>
      hospitals.search(context, page),
    FetchedHospitalList: SimpleAction<Partial<HospitalList>>(),

    SelectHospitalItem: SimpleAction<HospitalRecord>(),
    UpdateField: SimpleAction<Partial<HospitalRecord>>(),

    /** Tells whether the server has it. */
    SaveHospital: (context: HandlerContext, hospital: EditedBody<HospitalBody>): Promise<boolean> =>
      hospitals.save(context, hospital),
    HospitalSaved: SimpleAction<HospitalRecord>(),
  },
  "hospitalManagement",
);
