/*
 * Lays out the attachment settings of the selected node. Each field gets its inherited or own
 * state from `settingState`, and its value and change handling from the function that `settingsOf`
 * returns. The labels for images have their own component, as they are a list and not a single
 * value.
 */
import type { ReactElement } from "react";
import { SettingsGrid } from "../SettingsGrid";
import { RadioSetting, YES_OR_NO } from "../settings/RadioSetting";
import { settingState } from "../settings/settingState";
import { settingsOf } from "../settings/settingsOf";
import { countOrNone, TextSetting, textOrNone } from "../settings/TextSetting";
import type { TabProps } from "../tabs/tabs";
import { ImageClassificationSettings } from "./ImageClassificationSettings";

/** What referrers attach to their cases, and how specialists open it. */
export function AttachmentSettings(props: TabProps): ReactElement {
  const { selected } = props;
  // Called once for each field; the property named here must be the one given to `settingState`
  // beside it. The second argument turns typed text into what is stored: an emptied count or
  // prompt becomes null, and the service's value applies again.
  const setting = settingsOf(props);
  return (
    <SettingsGrid>
      <h3>Attachment Settings</h3>
      <RadioSetting
        label="Specialists must open attachments on a desktop computer before responding?"
        options={YES_OR_NO}
        {...settingState(selected, "openAttachmentsOnDesktop")}
        {...setting("openAttachmentsOnDesktop")}
      />
      <RadioSetting
        label="Collect metadata from uploaded images?"
        options={YES_OR_NO}
        {...settingState(selected, "collectAttachmentMetadata")}
        {...setting("collectAttachmentMetadata")}
      />
      <TextSetting
        label="Minimum number of attachments"
        type="number"
        min={0}
        {...settingState(selected, "minimumAttachments")}
        {...setting("minimumAttachments", countOrNone)}
      />
      <TextSetting
        label="Attachment prompt"
        multiline
        {...settingState(selected, "attachmentPrompt")}
        {...setting("attachmentPrompt", textOrNone)}
      />
      <h3>Image labels</h3>
      <ImageClassificationSettings {...props} />
    </SettingsGrid>
  );
}
