/*
 * Lists the image labels in force for the selected node, each with its minimum, its crop switch
 * and a delete button. Labels inherited from above are shown but locked; adding one through the
 * header gives the node a list of its own. Each change dispatches the whole list under
 * `imageClassifications`, as labels aren't stored singly.
 */
import { List } from "immutable";
import type { ReactElement } from "react";
import { PlainSelect } from "../../../../common/components/controls/PlainSelect";
import type { ImageClassification } from "../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../actions/ServiceActions";
import { ConfigurationField } from "../ConfigurationField";
import { DeleteAction } from "../DeleteAction";
import { SubpropertySwitch } from "../SubpropertySwitch";
import type { NodeProps } from "../settings/NodeProps";
import { ownList, withChanged } from "../settings/ownLists";
import { SettingsList } from "../settings/SettingsList";
import { settingState } from "../settings/settingState";
import { inheritedValue } from "../utils";
import { ImageClassificationInput } from "./ImageClassificationInput";
import classes from "./ImageClassificationSettings.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/**
 * The choices 0 to 10, as text because the select works with strings; the number is restored in
 * `onChange`.
 */
const COUNTS = Array.from({ length: 11 }, (_, count) => ({ value: String(count), label: String(count) }));

const MINIMUM = "Minimum number of attachments with this label per case";

/** The labels that referrers give to their pictures. */
export function ImageClassificationSettings(props: NodeProps): ReactElement {
  // No labels anywhere count as an empty list. Those without an id are keyed by position, such as
  // "new 0", since two new ones may share a name.
  const labels = inheritedValue(props.selected, "imageClassifications") ?? List();
  return (
    <SettingsList
      label="Image labels"
      header={<ImageClassificationInput {...props} />}
      emptyText="No image labels have been defined"
    >
      {labels.toArray().map((label, index) => (
        <ImageLabel key={label.get("id") ?? `new ${index}`} {...props} label={label} />
      ))}
    </SettingsList>
  );
}

type ImageLabelProps = NodeProps & { label: Persistent<ImageClassification> };

function ImageLabel({ selected, dispatch, label }: ImageLabelProps): ReactElement {
  // Whether a label is locked depends on the list as a whole, so all rows are locked or none is.
  const state = settingState(selected, "imageClassifications");
  // Shared by the delete button and the switch, so that both act on the same label and are locked
  // together. `as const` keeps the property's name a literal type.
  const own = { selected, dispatch, property: "imageClassifications", item: label, disabled: state.inherited } as const;

  // Passes the label itself and not its name, which another label may share. With labels A and B
  // both at 0, choosing 3 for A dispatches A with 3 and B as it was.
  function changeMinimum(minimumUploads: number): void {
    const labels = ownList(selected, "imageClassifications");
    const changed = withChanged(labels, label, (one) => one.set("minimumUploads", minimumUploads));
    dispatch(UpdateConfigurationFieldsAndSave({ imageClassifications: changed }));
  }

  return (
    <li className={classes.item}>
      <div className={classes.name}>
        <ConfigurationField inline compact {...state}>
          {label.get("name")}
        </ConfigurationField>
      </div>
      <DeleteAction {...own} title="Delete this image label" />
      <SubpropertySwitch
        {...own}
        subProperty="requiresTagging"
        title="Toggle whether referrer must crop the important feature of the image."
        icon={<i className="fa fa-crop" aria-hidden="true" />}
      />
      <PlainSelect
        title={MINIMUM}
        aria-label={MINIMUM}
        disabled={state.inherited}
        options={COUNTS}
        value={String(label.get("minimumUploads"))}
        onChange={(count) => changeMinimum(Number(count))}
      />
    </li>
  );
}
