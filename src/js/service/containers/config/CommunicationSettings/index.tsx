/*
 * Lays out the Communication tab for the selected node. The contact methods come first because
 * they decide the rest: with none on, only the signposting editor follows, otherwise the call
 * strategy and the extra settings for that kind of node. The parts read and store their fields
 * through settingsOf, so ticking a method swaps the lower half at the next render.
 */
import type { ReactElement } from "react";
import { RichTextInput } from "../../../../common/components/RichTextInput";
import type { ConfiguredNode } from "../../../utils/configurationNode";
import { ConfigurationField } from "../ConfigurationField";
import { SettingsGrid } from "../SettingsGrid";
import { RadioSetting, YES_OR_NO } from "../settings/RadioSetting";
import { SwitchSetting } from "../settings/SwitchSetting";
import { settingsOf } from "../settings/settingsOf";
import { TextSetting, textOrNone } from "../settings/TextSetting";
import type { TabProps } from "../tabs/tabs";
import { COMMUNICATION_OPTIONS } from "../utils";
import { CallStrategySetting } from "./CallStrategySetting";
import { ContactMethods } from "./ContactMethods";
import { ServiceContact } from "./ServiceContact";

/** A node that offers no contact of its own tells referrers where to turn instead. */
export function showSignposting(isService: boolean, node: ConfiguredNode): boolean {
  // Looks at the node's own values, not at inherited ones. A pathway whose supportsCall is null
  // shows signposting even when its service takes calls and the box appears ticked. Pin call
  // counts for a service alone, as other nodes are not offered it.
  return !COMMUNICATION_OPTIONS.some((key) => node.get(key)) && !(isService && node.get("supportsPinCall"));
}

/** How referrers reach the service, and what they are told about it. */
export function CommunicationSettings(props: TabProps): ReactElement {
  const { isService, isPathway, isTriageHub, selected } = props;
  return (
    <SettingsGrid>
      <h3>Communication Settings</h3>
      <ContactMethods {...props} />
      {showSignposting(isService, selected) ? (
        <Signposting {...props} />
      ) : (
        <>
          <CallStrategySetting {...props} />
          {isService && <ServiceContact {...props} />}
          {isPathway && <PathwayContact {...props} />}
          {isTriageHub && <TriageHubContact {...props} />}
        </>
      )}
    </SettingsGrid>
  );
}

function Signposting(props: TabProps): ReactElement {
  // Clearing the editor stores null by way of textOrNone, so an emptied text and one that was not
  // written look alike.
  const { onChange } = settingsOf(props)("signposting", textOrNone);
  return (
    <ConfigurationField>
      <RichTextInput
        label="Signposting"
        placeholder="Please enter a signposting"
        // Each node signposts for itself.
        value={props.selected.get("signposting")}
        onChange={({ target }) => onChange(target.value)}
        showUploadBtn
        dispatch={props.dispatch}
      />
    </ConfigurationField>
  );
}

const URGENCY = { on: "Urgent", off: "Not urgent" };

/**
 * The field for the prompt's text depends on the flag stored on the pathway itself, so it comes
 * and goes as the question above it is answered.
 */
function PathwayContact(props: TabProps): ReactElement {
  const setting = settingsOf(props);
  return (
    <>
      <SwitchSetting
        label="Label dEvedude cases submitted through this pathway as urgent"
        {...URGENCY}
        {...setting("urgent")}
      />
      <RadioSetting
        label="Prompt referrer for reason of selecting this pathway?"
        options={YES_OR_NO}
        {...setting("promptForSelectionReason")}
      />
      {props.selected.get("promptForSelectionReason") && (
        <TextSetting
          label="Text to display when prompting for reason of selecting this pathway"
          {...setting("promptForSelectionReasonText")}
        />
      )}
    </>
  );
}

function TriageHubContact(props: TabProps): ReactElement {
  const { service, selected, selectedKey } = props;
  // Index 2 of selectedKey gives the pathway's position in the service's list, not its id. Number
  // is needed because the list is read by numeric index.
  const isPathwayUrgent = service.get("pathways")?.get(Number(selectedKey[2]))?.get("urgent");
  // The hub's own value is shown in place of the one from settingsOf, so under an urgent pathway
  // an unset hub starts as not urgent and can still be switched on. It is disabled only when both
  // are urgent; under a pathway that is not urgent it can be turned either way.
  const isUrgent = selected.get("urgent");
  return (
    <SwitchSetting
      label="Label dEvedude cases submitted through this hub as urgent"
      {...URGENCY}
      {...settingsOf(props)("urgent")}
      value={isUrgent}
      disabled={Boolean(isPathwayUrgent && isUrgent)}
    />
  );
}
