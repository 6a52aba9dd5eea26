/*
 * Renders the form for one e-RS link and reports an edit as a partial set of fields through
 * onChange, so the form itself keeps no state. Specialty and clinic type go through
 * ReferenceSelect, which takes its choices from reference data and hands back a code and its label
 * together. Deleting takes another path: DeleteButton asks for confirmation, marks the link in the
 * node's own list and dispatches the save itself, with onDeleted as the callback.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { confirmed } from "../../../../../common/actions/confirmed";
import type { ErsReferenceData } from "../../../../../common/records/cases/ErsReferenceData";
import type { ErsServiceLink } from "../../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import type { ErsState } from "../../../../reducers/service/ers";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList, withChanged } from "../../settings/ownLists";
import { SelectSetting } from "../../settings/SelectSetting";
import { SwitchSetting } from "../../settings/SwitchSetting";
import { TextSetting } from "../../settings/TextSetting";
import { useNodeNow } from "../../settings/useNodeNow";

const { UpdateConfigurationFieldsAndSaveWithCallback } = ServiceActions.Actions;

/**
 * The values are what a link stores, the labels just what is shown. The Priority select casts its
 * choice to the link's priority type, so the compiler won't notice a value added here that the
 * type doesn't allow.
 */
const PRIORITIES = [
  { value: "ROUTINE", label: "Routine" },
  { value: "URGENT", label: "Urgent" },
  { value: "TWO_WEEK_WAIT", label: "Two week wait" },
];

type TabPaneProps = Pick<NodeProps, "selected" | "dispatch"> & {
  link: Persistent<ErsServiceLink>;
  ers: ErsState["ers"];
  /**
   * Takes the changed fields, which ErsSettings patches into the link as it was last rendered.
   * Fields that belong together, such as a code and its label, must come in one call: a second
   * call from the same event would start from the old link and lose the first change.
   */
  onChange: (fields: Partial<ErsServiceLink>) => void;
  onDeleted: () => void;
};

/** One service of the e-Referral Service. */
export function TabPane({ link, ers, selected, dispatch, onChange, onDeleted }: TabPaneProps): ReactElement {
  return (
    <>
      <TextSetting
        label="Service ID (obtained from the e-RS portal)"
        value={link.get("serviceId")}
        onChange={(serviceId) => onChange({ serviceId })}
      />
      <TextSetting
        label="Service Label"
        value={link.get("serviceLabel")}
        onChange={(serviceLabel) => onChange({ serviceLabel })}
      />
      <ReferenceSelect
        label="Specialty (must match the configuration on e-RS)"
        reference={ers.get("referenceData")}
        code={link.get("specialityCode")}
        text={link.get("specialityLabel")}
        onChoose={(specialityCode, specialityLabel) => onChange({ specialityCode, specialityLabel })}
      />
      <ReferenceSelect
        label="Clinic Type (must match the configuration on e-RS)"
        reference={ers.get("clinicTypesData")}
        code={link.get("clinicTypeCode")}
        text={link.get("clinicTypeLabel")}
        onChoose={(clinicTypeCode, clinicTypeLabel) => onChange({ clinicTypeCode, clinicTypeLabel })}
      />
      <SelectSetting
        label="Priority"
        options={PRIORITIES}
        value={link.get("priority")}
        onChange={(priority) => onChange({ priority: priority as ErsServiceLink["priority"] })}
      />
      <SwitchSetting
        label="RAS Service"
        on="Yes"
        off="No"
        value={link.get("rasService")}
        onChange={(rasService) => onChange({ rasService })}
      />
      <SwitchSetting
        label="Enabled"
        on="Yes"
        off="No"
        value={link.get("enabled")}
        onChange={(enabled) => onChange({ enabled })}
      />
      <DeleteButton link={link} selected={selected} dispatch={dispatch} onDeleted={onDeleted} />
    </>
  );
}

type ReferenceSelectProps = {
  label: string;
  /**
   * While this is null the select is disabled and shows `text` in place of the code.
   */
  reference: Persistent<ErsReferenceData> | null;
  code: string | null | undefined;
  text: string | null | undefined;
  onChoose: (code: string | null, text: string | null) => void;
};

/** What was chosen can be read, and changed once the e-Referral Service has said what there is. */
function ReferenceSelect({ label, reference, code, text, onChoose }: ReferenceSelectProps): ReactElement {
  // Falls back to an empty array, so that the select still renders with its "Please select" choice
  // when there is no data or no concept list.
  const entries = reference?.get("concept")?.toArray() ?? [];
  function choose(chosen: string): void {
    // The select hands back a code alone, so the label is looked up here. A value that no entry
    // has gives null for both, which clears the pair on the link rather than leaving an old label
    // beside a missing code.
    const entry = entries.find((one) => one.get("code") === chosen);
    onChoose(entry?.get("code") ?? null, entry?.get("display") ?? null);
  }
  // Without reference data there is no option to turn a code into words, so the label saved with
  // the link is the value. A link with code "A1" and label "Cardiology" has the value "Cardiology"
  // at first, and "A1" once the data is there.
  return (
    <SelectSetting
      label={label}
      disabled={!reference}
      options={[
        { value: "", label: "- Please select -" },
        ...entries.map((entry) => ({ value: entry.get("code"), label: entry.get("display") })),
      ]}
      value={(reference ? code : text) ?? ""}
      onChange={choose}
    />
  );
}

const LOSS =
  "Deleting this e-RS linkage will disable e-RS referral on outcomes related to this link. Are you sure you want to continue?";

/** The link goes with the next save. */
function DeleteButton(props: Pick<TabPaneProps, "link" | "selected" | "dispatch" | "onDeleted">): ReactElement {
  const { link, selected, dispatch, onDeleted } = props;
  const nodeNow = useNodeNow(selected);
  async function remove(): Promise<void> {
    const isAgreed = await confirmed({ dispatch }, { message: LOSS });
    // The node is asked for after the answer, not taken from the render in which the button was
    // clicked, because the dialog can stay open for a while. With no node, as with a refusal,
    // nothing is dispatched.
    const node = nodeNow();
    if (!isAgreed || !node) return;
    // The link stays in the list with ifDelete set, and ErsSettings leaves links marked like this
    // out of its tabs.
    const ersServiceLinks = withChanged(ownList(node, "ersServiceLinks"), link, (one) => one.set("ifDelete", true));
    dispatch(UpdateConfigurationFieldsAndSaveWithCallback({ changeSet: { ersServiceLinks }, callback: onDeleted }));
  }
  return (
    <Button danger icon={<i className="fa fa-trash-o" aria-hidden="true" />} onClick={remove}>
      Delete
    </Button>
  );
}
