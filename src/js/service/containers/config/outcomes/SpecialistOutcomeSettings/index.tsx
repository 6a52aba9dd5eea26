/*
 * Shows the settings for the outcomes of specialists: a yes-or-no setting for the prompt in calls,
 * the list of outcomes, and whichever dialogs are open. The list comes from the inherited value of
 * the selected node, and its rows are told whether it is the node's own. Which dialog is open is
 * not held here but read from the store under "service": a dialog appears while its key there
 * holds an item. A service gets the row for new outcomes above the list, other nodes the one that
 * adds from the service.
 */
import type { ReactElement } from "react";
import { InfoTip } from "../../../../../common/components/controls/InfoTip";
import { SettingsGrid } from "../../SettingsGrid";
import { ownList } from "../../settings/ownLists";
import { RadioSetting, YES_OR_NO } from "../../settings/RadioSetting";
import { SettingsList } from "../../settings/SettingsList";
import { settingState } from "../../settings/settingState";
import { settingsOf } from "../../settings/settingsOf";
import type { TabProps } from "../../tabs/tabs";
import { inheritedValue } from "../../utils";
import { EditOutcomeErsLinkModal } from "../EditOutcomeErsLinkModal";
import { EditOutcomeIntermediateModal } from "../EditOutcomeIntermediateModal";
import { EditOutcomeModal } from "../EditOutcomeModal";
import { OutcomeReportMailSettingModal } from "../OutcomeReportMailSettingModal";
import { AddFromService } from "./AddFromService";
import { NewOutcome } from "./NewOutcome";
import { OutcomeItem } from "./OutcomeItem";

/**
 * Serves as the label and as the subject of the info tip, so both keep the same words.
 */
const IVR_PROMPT = "Prompt specialist at the end of the call to enter outcome and submit report";

/** What specialists can say of a case when they close it. */
export function SpecialistOutcomeSettings(props: TabProps): ReactElement {
  const { isService, selected, store } = props;
  const outcomes = inheritedValue(selected, "specialistOutcomes");
  // A service owns its list even when that is empty. Another node owns it from the first outcome
  // of its own: with 0 the flag is false for all rows, with 1 it is true for all.
  const isOwnList = isService || ownList(selected, "specialistOutcomes").size > 0;
  const opened = store.get("service");
  // These four are tested independently below, so setting one does not close another.
  const edited = opened.get("showEditOutcome");
  const linked = opened.get("showEditOutcomeErsLink");
  const mailed = opened.get("editingMailOutcomeItem");
  const redirected = opened.get("showEditOutcomeIntermediateModal");
  return (
    <SettingsGrid>
      <h3>IVR Settings</h3>
      <RadioSetting
        {...settingState(selected, "ivrPromptForOutcome")}
        label={IVR_PROMPT}
        note={<InfoTip about={IVR_PROMPT}>only when the report form does not require any further input</InfoTip>}
        options={YES_OR_NO}
        {...settingsOf(props)("ivrPromptForOutcome")}
      />
      <h3>Specialist Outcomes</h3>
      <SettingsList
        label="Specialist Outcomes"
        header={isService ? <NewOutcome {...props} /> : <AddFromService {...props} />}
        emptyText="No specialist outcomes defined"
      >
        {[...(outcomes ?? [])].map((outcome, index, { length }) => (
          <OutcomeItem
            key={outcome.get("id")}
            {...props}
            outcome={outcome}
            isOwn={isOwnList}
            index={index}
            isLast={index === length - 1}
          />
        ))}
      </SettingsList>
      {mailed && <OutcomeReportMailSettingModal {...props} item={mailed} />}
      {edited && <EditOutcomeModal {...props} item={edited} />}
      {linked && <EditOutcomeErsLinkModal {...props} item={linked} />}
      {redirected && <EditOutcomeIntermediateModal {...props} editModal={redirected} />}
    </SettingsGrid>
  );
}
