/*
 * Lets the user search for groups and pick one or more of them. Typed text goes to the caller
 * through onSearch, and the answer comes back as found, which becomes the options as it stands,
 * without filtering here. The picked groups are held in local state until Confirm hands them over,
 * and Confirm stays disabled while there are none.
 */
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { LoadFailure } from "../../../common/components/lists/LoadFailure";
import type { ReportCcg, ReportScope } from "../../../common/records/administration/ScheduledReportConfig";
import type { Load } from "../../../common/reducers/loads";
import { ConfirmDialog } from "../ConfirmDialog";
import classes from "./ReportsComponent.module.css";

type Groups = ReportScope["ccgs"];

type GroupPickerProps = {
  /** What the latest search has found. */
  found: ReportCcg[];
  load: Load;
  onSearch: (name: string) => void;
  onConfirm: (groups: Groups) => void;
  onCancel: () => void;
};

/** Commissioning groups, found by their names on the server. */
export function GroupPicker({ found, load, onSearch, onConfirm, onCancel }: GroupPickerProps): ReactElement {
  // Held with their names, not just their ids, so a group picked in one search can still be shown
  // when the next search no longer finds it.
  const [groups, setGroups] = useState<Groups>([]);
  // The latest text searched for, which the retry in the failure message sends again.
  const [searched, setSearched] = useState("");
  // A failed load counts only once something was searched for here. The options are then emptied
  // as well, because the select shows its notFoundContent only when it has none.
  const hasFailed = searched !== "" && load === "failed";
  const failure = (
    <div className={classes.searchFailure}>
      <LoadFailure what="groups" onRetry={() => onSearch(searched)} />
    </div>
  );
  const search = (name: string): void => {
    setSearched(name);
    onSearch(name);
  };
  return (
    <ConfirmDialog
      title="Create a New Report"
      isReady={groups.length > 0}
      onConfirm={() => onConfirm(groups)}
      onCancel={onCancel}
    >
      <LabelledField label="Select Parent ICB">
        {(id) => (
          <div {...FOCUS_FIRST}>
            <OptionSelect
              id={id}
              className={classes.select}
              mode="multiple"
              labelInValue
              placeholder="Search by name of ccg..."
              notFoundContent={hasFailed ? failure : null}
              showSearch={{ filterOption: false, onSearch: search }}
              options={hasFailed ? [] : found.map(optionOf)}
              value={groups.map(optionOf)}
              onChange={(options) => setGroups(options.map(({ value, label }) => ({ id: value, name: label })))}
            />
          </div>
        )}
      </LabelledField>
    </ConfirmDialog>
  );
}

/**
 * Found and picked groups go through the same mapping, so the select can match them by value: {
 * id: 1, name: "North ICB" } becomes { value: 1, label: "North ICB" }, and onChange turns it back.
 */
const optionOf = ({ id, name }: Groups[number]) => ({ value: id, label: name });
