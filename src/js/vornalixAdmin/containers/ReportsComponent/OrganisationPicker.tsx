/*
 * Lets the user tick services and practices in a tree made from the known groups, and hands the
 * result on as a complete report scope. The ticked keys are the only state that changes. Each
 * render derives the scope from them, and both the readiness of Confirm and the value it passes on
 * come from that one result.
 */
import { TreeSelect } from "antd";
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import type { ReportCcg, ReportScope } from "../../../common/records/administration/ScheduledReportConfig";
import { SEARCHED_BY_TITLE } from "../../../common/utils/texts/searchText";
import { ConfirmDialog } from "../ConfirmDialog";
import classes from "./ReportsComponent.module.css";
import { scopeOf, scopeTree } from "./scopeTree";

type OrganisationPickerProps = {
  groups: ReportScope["ccgs"];
  /** Of the groups, those whose organisations are known. */
  known: ReportCcg[];
  onConfirm: (scope: ReportScope) => void;
  onCancel: () => void;
};

/** Further ones are counted: the dialog must fit on the screen. */
const MOST_TAGS = 5;

/** Services and practices of the chosen groups. */
export function OrganisationPicker({ groups, known, onConfirm, onCancel }: OrganisationPickerProps): ReactElement {
  // Built on the first render only: a later change of known does not alter it, so the ticked keys
  // keep matching the nodes they came from.
  const [tree] = useState(() => scopeTree(known));
  // With SHOW_PARENT a fully ticked branch is reported as its parent's key alone, so scopeOf needs
  // the tree to find the services below a ticked hospital.
  const [ticked, setTicked] = useState<string[]>([]);
  const scope = scopeOf(ticked, tree);
  // The ids come from groups, not from known, so a chosen group whose organisations are not known
  // still belongs to the scope.
  const confirm = (): void => onConfirm({ ccgs: groups, selectedCcgIds: groups.map(({ id }) => id), ...scope });
  return (
    <ConfirmDialog
      title="Create a New Report"
      isReady={scope.hospitalDepartments.length > 0 || scope.practices.length > 0}
      onConfirm={confirm}
      onCancel={onCancel}
    >
      <p>
        <b>Parent ICB: </b>
        {known.map(({ name }) => name).join(", ")}
      </p>
      <LabelledField label="Select Organisation">
        {(id) => (
          <div {...FOCUS_FIRST}>
            <TreeSelect
              id={id}
              className={classes.select}
              treeCheckable
              maxTagCount={MOST_TAGS}
              showCheckedStrategy={TreeSelect.SHOW_PARENT}
              showSearch={SEARCHED_BY_TITLE}
              placeholder="Please select"
              treeData={tree}
              treeDefaultExpandedKeys={tree.map(({ value }) => value)}
              value={ticked}
              onChange={setTicked}
            />
          </div>
        )}
      </LabelledField>
    </ConfirmDialog>
  );
}
