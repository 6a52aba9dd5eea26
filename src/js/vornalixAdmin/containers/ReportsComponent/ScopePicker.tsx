import { type ReactElement, useState } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { ReportCcg, ReportScope } from "../../../common/records/ScheduledReportConfig";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/persistent";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { AdminPageState } from "../../store";
import { GroupPicker } from "./GroupPicker";
import { OrganisationPicker } from "./OrganisationPicker";

const { FetchCcgs, FetchedCcgs, ToReportConfigPage, UpdateReportConfigFields } = VornalixAdminActions.Actions;

type ScopePickerProps = StoreProps<AdminPageState> & { onClose: () => void };

/** Over whom a report goes: first the groups, then what belongs to them. The form gets it, or opens with it. */
export function ScopePicker({ store, dispatch, onClose }: ScopePickerProps): ReactElement {
  const [groups, setGroups] = useState<ReportScope["ccgs"]>();
  const reports = store.get("vornalixAdmin").get("reports");
  const found = plain<ReportCcg[]>(reports.get("ccgs"));

  const close = (): void => {
    dispatch(FetchedCcgs({ ccgs: [] }));
    onClose();
  };
  const take = async (scope: ReportScope): Promise<void> => {
    if (reports.get("page") === "config") dispatch(UpdateReportConfigFields(scope));
    else await dispatch(ToReportConfigPage({ currentReport: scope }));
    close();
  };
  if (!groups) {
    return (
      <GroupPicker
        found={found}
        load={loadOf(store, "reportCcgs")}
        onSearch={(searchKey) => dispatch(FetchCcgs({ searchKey }))}
        onConfirm={setGroups}
        onCancel={close}
      />
    );
  }
  return (
    <OrganisationPicker
      groups={groups}
      known={found.filter(({ id }) => groups.some((group) => group.id === id))}
      onConfirm={take}
      onCancel={close}
    />
  );
}
