/*
 * Edits the addresses and the body of a node's external e-mail, and previews the body with sample
 * values. Body and addresses are settings of the node, while the samples and the preview switch
 * are local state and aren't saved. The preview is filled in anew at each render, so once opened
 * it follows changes to both the body and the samples. The address list shows the values in force,
 * inherited or not, and hands changes to the input, edit and delete controls.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import logo from "../../../../../../images/logo.svg";
import { Html } from "../../../../../common/components/controls/Html";
import { LabelledField } from "../../../../../common/components/controls/LabelledField";
import { TextBox } from "../../../../../common/components/controls/TextBox";
import { RichTextInput } from "../../../../../common/components/RichTextInput";
import { openLinkOutside } from "../../../../../common/utils/pages/openLinkOutside";
import { ConfigurationField } from "../../ConfigurationField";
import { DeleteAction } from "../../DeleteAction";
import { SettingsGrid } from "../../SettingsGrid";
import { savesNothing } from "../../settings/onEnter";
import { SettingsList } from "../../settings/SettingsList";
import { settingState } from "../../settings/settingState";
import { settingsOf } from "../../settings/settingsOf";
import { textOrNone } from "../../settings/TextSetting";
import { inheritedValue } from "../../utils";
import type { TabProps } from "../tabs";
import { EditButton } from "./EditButton";
import classes from "./ExternalEmail.module.css";
import { ExternalEmailInput } from "./ExternalEmailInput";
import { EMAIL_PARAMS, EMAIL_PARAMS_KEYS, fillTemplate } from "./emailSamples";

/** The e-mail that takes a service's cases out of the system. */
export function ExternalEmail(props: TabProps): ReactElement {
  const { selected } = props;
  // Starts from the shared constant, which stays untouched because an edit copies the samples into
  // a new object. Typed samples last as long as this component is mounted.
  const [samples, setSamples] = useState(EMAIL_PARAMS);
  // Set to true by the Preview button and not set back here, so the preview stays open from the
  // first click.
  const [isPreviewed, setPreviewed] = useState(false);
  // The editor and the preview both read this one value, so a change to the body shows in the
  // preview without another click.
  const template = settingsOf(props)("externalEmailTemplate", textOrNone);
  // A sample box replaces its own key and keeps the others: typing "7" for caseId gives the old
  // samples with caseId "7". Its key presses go to savesNothing, because a sample is no setting.
  // The preview goes through fillTemplate, which escapes the samples and cleans the filled body
  // before Html gets it.
  return (
    <SettingsGrid>
      <h3>Email Addresses</h3>
      <Addresses {...props} />
      <div className={classes.body}>
        <ConfigurationField {...settingState(selected, "externalEmailTemplate")}>
          <RichTextInput
            label="Email Body"
            value={template.value}
            onChange={({ target }) => template.onChange(target.value)}
          />
        </ConfigurationField>
      </div>
      <Button type="primary" onClick={() => setPreviewed(true)}>
        Preview
      </Button>
      <div className={classes.columns}>
        <div className={classes.samples}>
          {EMAIL_PARAMS_KEYS.map((key) => (
            <LabelledField key={key} label={key}>
              {(id) => (
                <TextBox
                  id={id}
                  value={samples[key]}
                  onChange={({ target }) => setSamples({ ...samples, [key]: target.value })}
                  onKeyDown={savesNothing}
                />
              )}
            </LabelledField>
          ))}
        </div>
        {isPreviewed && (
          <section className={classes.preview} aria-label="Preview">
            <img src={logo} alt="Vornalix" />
            <Html message={fillTemplate(template.value ?? "", samples)} onClick={openLinkOutside} />
          </section>
        )}
      </div>
    </SettingsGrid>
  );
}

function Addresses({ selected, dispatch }: TabProps): ReactElement {
  // One state serves the whole list, since addresses are inherited or owned together and not one
  // by one.
  const state = settingState(selected, "externalEmailAddresses");
  const node = { selected, dispatch };
  // Rows come from inheritedValue, so a node without addresses of its own still shows those it
  // inherits. Editing works on the node's own list, which is why the row buttons are disabled
  // while the list is inherited. The input in the header stays usable, as adding an address is how
  // a node gets its own list.
  return (
    <SettingsList
      label="Email Addresses"
      header={<ExternalEmailInput {...node} />}
      emptyText="No email address defined"
    >
      {[...(inheritedValue(selected, "externalEmailAddresses") ?? [])].map((address, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same address may be listed twice, and an edited one keeps its place
        <li key={index} className={classes.address}>
          <ConfigurationField inline compact {...state}>
            <span className="selectable-text">{address}</span>
          </ConfigurationField>
          <div>
            <DeleteAction
              {...node}
              property="externalEmailAddresses"
              item={address}
              title="Delete email address"
              disabled={state.inherited}
            />
            <EditButton {...node} address={address} disabled={Boolean(state.inherited)} />
          </div>
        </li>
      ))}
    </SettingsList>
  );
}
