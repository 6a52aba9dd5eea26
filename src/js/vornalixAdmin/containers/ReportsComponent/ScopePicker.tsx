/*
 * Leads through two steps, groups and then their organisations, and shows the second as soon as a
 * choice is set. Searches go out as actions and their results are read from the store, while the
 * choice itself is local. The finished scope goes back to the store, and both finishing and
 * cancelling end in close.
 */
import { type ComponentProps, type ReactElement, useState } from "react";
import type { StoreProps } from "../../../common/immutable-store";
import type { ReportCcg, ReportScope } from "../../../common/records/administration/ScheduledReportConfig";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/store/persistent";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { AdminPageState } from "../../store";
import { GroupPicker } from "./GroupPicker";
import { OrganisationPicker } from "./OrganisationPicker";

const { FetchCcgs, FetchedCcgs, ToReportConfigPage, UpdateReportConfigFields } = VornalixAdminActions.Actions;

type ScopePickerProps = StoreProps<AdminPageState> & { onClose: () => void };

/** The groups with what was found of them: a later answer to their search changes nothing any more. */
type Choice = Pick<ComponentProps<typeof OrganisationPicker>, "groups" | "known">;

/** Over whom a report goes: first the groups, then what belongs to them. The form gets it, or opens with it. */
export function ScopePicker({ store, dispatch, onClose }: ScopePickerProps): ReactElement {
  const [choice, setChoice] = useState<Choice>();
  const reports = store.get("vornalixAdmin").get("reports");
  const found = plain<ReportCcg[]>(reports.get("ccgs"));

  // Copies the details of the picked groups out of the current results. A group that the latest
  // search did not find stays in groups but is missing from known.
  const chooseGroups = (groups: ReportScope["ccgs"]): void =>
    setChoice({ groups, known: found.filter(({ id }) => groups.some((group) => group.id === id)) });
  // The results are emptied so that the next opening does not begin with those of this search.
  const close = (): void => {
    dispatch(FetchedCcgs({ ccgs: [] }));
    onClose();
  };
  // With the form open, only the scope's fields are sent and the rest of the report stays.
  // Otherwise the form opens with a new report made of the scope alone, and the picker closes only
  // after that dispatch has finished.
  const take = async (scope: ReportScope): Promise<void> => {
    if (reports.get("page") === "config") dispatch(UpdateReportConfigFields(scope));
    else await dispatch(ToReportConfigPage({ currentReport: scope }));
    close();
  };
  if (!choice) {
    return (
      <GroupPicker
        found={found}
        load={loadOf(store, "reportCcgs")}
        onSearch={(searchKey) => dispatch(FetchCcgs({ searchKey }))}
        onConfirm={chooseGroups}
        onCancel={close}
      />
    );
  }
  return <OrganisationPicker {...choice} onConfirm={take} onCancel={close} />;
}
