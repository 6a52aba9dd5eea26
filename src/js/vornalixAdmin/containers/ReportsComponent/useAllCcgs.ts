import { useEffect, useState } from "react";
import { reportFailure } from "../../../common/actions/attempt";
import type { OrganisationStructure } from "../../../common/records/administration/OrganisationTree";
import { http } from "../../../common/utils/server/http";

type Option = { value: string; label: string };

/** Every commissioning group, to filter by; none when they can't be had, and the list goes without that filter. */
export function useAllCcgs(): Option[] {
  const [options, setOptions] = useState<Option[]>([]);
  useEffect(() => {
    http
      .get<OrganisationStructure>("/api/admin/users/structure")
      .then(({ ccgs = [] }) => setOptions(ccgs.map(({ key, title }) => ({ value: key, label: title }))))
      .catch(reportFailure);
  }, []);
  return options;
}
