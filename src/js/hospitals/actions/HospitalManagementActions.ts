import { type ListPage, managedOrganisations } from "../../common/actions/managedOrganisations";
import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import type { AdminPageState } from "../../vornalixAdmin/store";
import type { HospitalList } from "../reducers/hospitalManagement";

type HospitalBody = Omit<HospitalRecord, "removed" | "hospitalDepartment">;

const hospitals = managedOrganisations<HospitalList, HospitalRecord>({
  name: "hospitals",
  address: "/api/admin/hospitals",
  query: { ifSimplestInfo: true, includeSimpleServices: true },
  slice: (context) => context.currentState<AdminPageState>().get("hospitalManagement"),
  show: (list) => HospitalManagementActions.Actions.FetchedHospitalList(list),
  take: (hospital) => HospitalManagementActions.Actions.HospitalSaved(hospital),
  refresh: () => HospitalManagementActions.Actions.SearchHospitalList(),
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
    SaveHospital: (context: HandlerContext, hospital: HospitalBody): Promise<boolean> =>
      hospitals.change(context, hospital.id, (since) =>
        http.post(path`/api/admin/hospitals/${hospital.id}/update`, hospital, since),
      ),
    HospitalSaved: SimpleAction<HospitalRecord>(),
  },
  "hospitalManagement",
);
