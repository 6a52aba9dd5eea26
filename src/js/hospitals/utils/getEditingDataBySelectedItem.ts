import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import type { Persistent } from "../../common/utils/store/persistent";

/** The hospital's fields as its editor holds them, and as they are saved. */
export function getEditingDataBySelectedItem(hospital: Persistent<HospitalRecord>) {
  return {
    id: hospital.get("id") ?? "",
    name: hospital.get("name") ?? "",
    parentCcg: String(hospital.get("parentCcg") ?? ""),
    external: hospital.get("external"),
    externalEmail: hospital.get("externalEmail") ?? "",
    externalDescription: hospital.get("externalDescription") ?? "",
  };
}
