import { fetchCase } from "../../common/actions/whereabouts";
import type { Id } from "../../common/records/people/UserRecord";
import { path } from "../../common/utils/server/path";

/** Where managers read a case of their service: a server may keep the clinicians' address from them. */
export const managedCaseAddress = (id: Id): string => path`/api/admin/getConsultationByHospitalDepartment/${id}`;

export const fetchManagedCase = (id: Id) => fetchCase(id, managedCaseAddress(id));
