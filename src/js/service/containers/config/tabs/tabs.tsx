/*
 * Holds the table from which the configuration screen builds its tabs. EntityConfiguration keeps
 * the entries whose isOffered is absent or gives something truthy for the node, asks isMarked
 * whether a label gets its mark, and renders Content with the same props. The order here is the
 * order on the screen, and the first offered entry is shown when the chosen key isn't among those
 * offered.
 */
import type { ComponentType } from "react";
import { laterPanel } from "../../../../common/components/lists/laterPanel";
import type { StoreProps } from "../../../../common/immutable-store";
import type { ServicePageState } from "../../../store";
import type { NodeFields } from "../../../utils/configurationNode";
import type { NodeProps } from "../settings/NodeProps";
import { COMMUNICATION_OPTIONS, overridenPathway, overridenTriageHub } from "../utils";

export type TabProps = NodeProps & StoreProps<ServicePageState>;

type SettingsTab = {
  /**
   * The chosen tab is remembered by this, so it has to be unique in the table. The screen starts
   * with "general".
   */
  key: string;
  title: string;
  /** For every node without it. */
  isOffered?(props: TabProps): unknown;
  /** The settings that mark the tab where a pathway or triage hub has its own. */
  marking?: readonly (keyof NodeFields)[];
  /** These as well, for a triage hub. */
  markingTriageHub?: readonly (keyof NodeFields)[];
  Content: ComponentType<TabProps>;
};

/**
 * The panels are made once, at module level: a component created during a render would be a new
 * type each time, and React would drop the state below it. Their code is imported on demand.
 */
const GeneralSettings = laterPanel(async () => (await import("../GeneralSettings")).GeneralSettings);
const CommunicationSettings = laterPanel(async () => (await import("../CommunicationSettings")).CommunicationSettings);
const ReportSettings = laterPanel(async () => (await import("../ReportSettings")).ReportSettings);
const AttachmentSettings = laterPanel(async () => (await import("../AttachmentSettings")).AttachmentSettings);
const SpecialistOutcomeSettings = laterPanel(
  async () => (await import("../outcomes/SpecialistOutcomeSettings")).SpecialistOutcomeSettings,
);

const BatonPhoneSettings = laterPanel(async () => (await import("./BatonPhoneSettings")).BatonPhoneSettings);
const ErsSettings = laterPanel(async () => (await import("./ErsSettings")).ErsSettings);
const ExternalEmail = laterPanel(async () => (await import("./ExternalEmail")).ExternalEmail);
const ReassignmentRuleSettings = laterPanel(
  async () => (await import("./ReassignmentRuleSettings")).ReassignmentRuleSettings,
);

/** The settings of a node, by subject. */
export const SETTINGS_TABS: SettingsTab[] = [
  { key: "general", title: "General", Content: GeneralSettings },
  {
    key: "communication",
    title: "Communication",
    marking: ["callStrategy", ...COMMUNICATION_OPTIONS],
    markingTriageHub: ["promptForReasonOfCall"],
    Content: CommunicationSettings,
  },
  { key: "reminder", title: "Reminders", isOffered: ({ isService }) => isService, Content: ReportSettings },
  {
    key: "attachments",
    title: "Attachments",
    marking: [
      "openAttachmentsOnDesktop",
      "minimumAttachments",
      "attachmentPrompt",
      "imageClassifications",
      "collectAttachmentMetadata",
    ],
    Content: AttachmentSettings,
  },
  {
    key: "outcomes",
    title: "Outcomes",
    marking: ["specialistOutcomes", "outcomes"],
    Content: SpecialistOutcomeSettings,
  },
  { key: "batonPhones", title: "Baton Phones", marking: ["batonPhones"], Content: BatonPhoneSettings },
  {
    key: "reassignment",
    title: "Reassignment Rules",
    isOffered: ({ isService }) => isService,
    Content: ReassignmentRuleSettings,
  },
  {
    key: "ers",
    title: "e-RS",
    isOffered: ({ isService, store }) => isService && store.get("user").get("canSmartCardAuthentication"),
    Content: ErsSettings,
  },
  {
    key: "external",
    title: "External Email",
    // This asks the service in the store, not the node that is edited, so pathways and triage hubs
    // of an external service have the tab too. With no service selected the chain ends in
    // undefined and the tab is left out.
    isOffered: ({ store }) => store.get("service").get("selected")?.get("isExternal"),
    marking: ["externalEmailAddresses", "externalEmailTemplate"],
    Content: ExternalEmail,
  },
];

/**
 * The service itself is never marked, as there is nothing above it to differ from. A tab without
 * lists passes on an empty list, not undefined.
 */
export function isMarked({ marking = [], markingTriageHub = [] }: SettingsTab, props: TabProps): boolean {
  const { isPathway, isTriageHub, selected } = props;
  // For the communication tab a triage hub is compared on promptForReasonOfCall as well, while a
  // pathway is compared on the shared list alone.
  if (isTriageHub) return overridenTriageHub(selected, [...marking, ...markingTriageHub]);
  return isPathway && overridenPathway(selected, false, marking);
}
