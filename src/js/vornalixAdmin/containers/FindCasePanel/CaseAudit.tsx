/*
 * Shows the audit trail of one case, starting with a period derived from the day it was posted.
 * The first fetch is made here on mounting; later ones come from the trail's own filter, with the
 * id of the case added to each.
 */
import dayjs from "dayjs";
import { type ReactElement, useEffect, useState } from "react";
import type { AuditTableProps } from "../../../common/components/lists/AuditTable";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { periods } from "../../../common/utils/times/periods";
import { AuditTrail } from "../../../service/components/AuditTrail";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";

const { FindCaseAudit } = VornalixAdminActions.Actions;

type CaseAuditProps = Pick<AuditTableProps, "audits" | "load" | "user"> & {
  call: CaseListEntry;
  dispatch: Dispatch;
};

/** What was done with the case, at first in the two weeks after it had reached its service. */
export function CaseAudit({ call, dispatch, ...table }: CaseAuditProps): ReactElement {
  const { id } = call;
  // Worked out once and kept, so the effect below sees the same object on each render and does not
  // fetch again. Another case needs a new mount, which the key in `FindCasePanel` brings about.
  const [firstDays] = useState(() => daysAfter(call.postedDate));
  useEffect(() => {
    dispatch(FindCaseAudit({ id, offset: 0, ...firstDays }));
  }, [dispatch, id, firstDays]);
  return (
    <AuditTrail
      {...table}
      hiddenCase
      opensWhole
      title="Search actions"
      searchedBy="Search by username, email, or event keywords"
      periods={periods}
      firstDays={firstDays}
      onFetch={(filter) => dispatch(FindCaseAudit({ id, ...filter }))}
    />
  );
}

/** Of a case without a service those of any trail. */
function daysAfter(postedDate: number | undefined): { from: string; to: string } | undefined {
  // Without days the spread into the first fetch adds nothing.
  if (!postedDate) return undefined;
  const posted = dayjs(postedDate);
  // Posted on 25/03/2026, the case is shown until 08/04/2026. `add` returns a new date and leaves
  // `posted` as it was.
  return { from: posted.format(SHOWN_DATE), to: posted.add(14, "day").format(SHOWN_DATE) };
}
