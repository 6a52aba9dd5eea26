/*
 * Reads the settings that a page sends for a service, a pathway or a triage hub, and lays them
 * over the stored record. Each level has a table that names the fields it takes and the reader for
 * each; a field that is missing from what was read keeps its former value. Pictures and image
 * labels then pass through withIds, as new ones need ids from the shared Services. Each save ends
 * in serviceTree, where the node is put back into its service and the service is saved as a whole.
 */
import type {
  ImageClassification,
  PathwayRecord,
  ServiceRecord,
  TriageHubRecord,
} from "../../../src/js/common/records/services/ServiceRecord";
import { COMMUNICATION_OPTIONS } from "../../../src/js/common/utils/cases/settingInheritance";
import { anyId, count, filledText, flag, isOn, listOf, oneOf, recordOf, settingsIn, text } from "../../readers";
import { changeErsLinks, ersLinksIn, withFormerLinks } from "./ersLinks";
import { defineOutcomes, outcomesIn } from "./outcomes";
import { identified } from "./ownLists";
import { type PictureOwner, pictureIn } from "./ServicePictures";
import type { Managing } from "./servicePeople";
import type { Services } from "./services";
import { changePathway, changeService, changeTriageHub, freeName, nodesIn, triageHubIn } from "./serviceTree";

/**
 * Built from the shared list, so an option added there is accepted here at every level.
 * Object.fromEntries forgets which keys it was given; the cast names them again.
 */
const contactOptions = Object.fromEntries(COMMUNICATION_OPTIONS.map((option) => [option, flag])) as Record<
  (typeof COMMUNICATION_OPTIONS)[number],
  typeof flag
>;

/** What pages may set for every node. Whatever else they send along has requests of its own, or is nobody's to change. */
const NODE = {
  ...contactOptions,
  description: text,
  // Passed on unread, because its meaning depends on the picture the node has already:
  // changePicture sorts that out.
  picture: (given: unknown) => given,
  signposting: text,
  callStrategy: oneOf("Sequential", "Parallel", "Random", "FirstOnCall", "FirstOnCallRandom", "FirstOnCallSequential"),
  promptForReasonOfCall: flag,
  openAttachmentsOnDesktop: flag,
  collectAttachmentMetadata: flag,
  minimumAttachments: count,
  attachmentPrompt: text,
  imageClassifications: listOf(
    recordOf({
      id: anyId,
      name: filledText,
      // Without a number no upload is required: the minimum is 0.
      minimumUploads: (given) => count(given) ?? 0,
      requiresTagging: isOn,
    }),
  ),
  ivrPromptForOutcome: flag,
  externalEmailAddresses: listOf(filledText),
  externalEmailTemplate: text,
};

const chosenIn = listOf(recordOf({ id: (given) => anyId(given) ?? "", thisReplyable: isOn }));

/**
 * The lists here only choose. Phones and outcomes are defined at the service, so batonPhones takes
 * ids in this table, but names and numbers in SERVICE.
 */
const TRIAGE_HUB = {
  ...NODE,
  name: filledText,
  urgent: isOn,
  /** Chosen among the service's: the ids are enough. */
  roles: chosenIn,
  specialistOutcomes: chosenIn,
  batonPhones: chosenIn,
};

/**
 * A pathway takes whatever a triage hub takes, so a field added to TRIAGE_HUB can be set on
 * pathways as well.
 */
const PATHWAY = { ...TRIAGE_HUB, promptForSelectionReason: flag, promptForSelectionReasonText: text };

/**
 * There is no reader for a name, unlike in the other two tables: the name of a service is not set
 * here.
 */
const SERVICE = {
  ...NODE,
  phoneNumber: text,
  contactEmail: text,
  address: text,
  erocCode: text,
  secondaryCareSetting: oneOf("SecondaryCare", "NonSecondaryCare"),
  openByDefault: isOn,
  snomedNewCase: text,
  snomedReport: text,

  supportsPinCall: flag,
  callWaitTimeoutSecs: count,
  dEvedudeResponseTime: count,
  dEvedudeResponseTimeDescription: text,
  allowAssistant: isOn,

  sendNewShiftNotification: oneOf("true", "false"),
  reportReminder: flag,
  reportReminderInitialDelay: count,
  reportReminderPeriod: count,
  reportReminderTemplate: text,
  newCaseNotificationMethod: oneOf(
    "AllSpecialistsEmail",
    "HospitalDepartmentEmail",
    "SpecialistsMayChooseOnEmail",
    "AllOnCallSpecialistsOnEmail",
    "",
  ),
  newCaseNotificationEmail: text,
  newCaseAppNotificationMethod: oneOf("AllSpecialistsApp", "SpecialistsMayChoose", "AllOnCallSpecialists", ""),
  redirectCaseSmsNotificationMethod: oneOf("Yes", "No", "SpecialistsMayChoose"),
  redirectCaseEmailNotificationMethod: oneOf("Yes", "No", "SpecialistsMayChoose"),
  newCaseReleaseDay: count,
  redirectedCaseReleaseDay: count,

  batonPhoneMode: oneOf(
    "RandomAssignmentToOnCall",
    "RandomAssignmentAllOnCall",
    "PinAssignmentAllOnCall",
    "PinAssignmentOnceThenSequential",
  ),
  multiBatonPhoneMode: oneOf("Sequential", "Parallel"),
  batonPhones: listOf(
    recordOf({ id: anyId, name: filledText, phoneNumber: filledText, enabled: isOn, priority: count }),
  ),

  specialistOutcomes: outcomesIn,
  ersAsid: text,
  ersServiceLinks: ersLinksIn,
};

export function savePathwaySettings(managing: Managing, pathwayId: string, given: unknown): void {
  const { state, service } = managing;
  const { pathway } = nodesIn(managing, pathwayId);
  // The former name stands in when none was sent, so that freeName below has one to check. Its id
  // goes along, or the pathway would find its own name in use.
  const { name = pathway.name, ...settings } = settingsIn(PATHWAY, given);
  // Saving the service completes what the lists choose.
  changePathway(managing, {
    ...pathway,
    ...withIds(state.services, "pathway", pathway, settings),
    name: freeName(service.pathways, name, pathway.id),
  } as PathwayRecord);
}

export function saveTriageHubSettings(
  managing: Managing,
  pathwayId: string,
  triageHubId: string,
  given: unknown,
): void {
  // The pathway is needed too, as the hub is stored inside it, and names of hubs need to differ
  // only within one pathway.
  const { pathway, triageHub } = triageHubIn(managing, pathwayId, triageHubId);
  const { name = triageHub.name, ...settings } = settingsIn(TRIAGE_HUB, given);
  changeTriageHub(managing, pathway, {
    ...triageHub,
    ...withIds(managing.state.services, "triageHub", triageHub, settings),
    name: freeName(pathway.triageHubs, name, triageHub.id),
  } as TriageHubRecord);
}

export function saveServiceSettings({ state, service }: Managing, given: unknown): void {
  const { services } = state;
  // These three lists are taken out because each is worked out against what the service had
  // before; spread with the rest they would go in just as they were read.
  const { batonPhones, specialistOutcomes, ersServiceLinks, ...settings } = settingsIn(SERVICE, given);
  // A list that was not sent is undefined and leaves the former one alone. An empty list counts as
  // sent, so it goes on to its helper like any other.
  const changed = {
    ...service,
    ...withIds(services, "service", service, settings),
    ...(batonPhones && { batonPhones: identified(services, service.batonPhones, batonPhones) }),
    ...(specialistOutcomes && { specialistOutcomes: defineOutcomes(state, service, specialistOutcomes) }),
    ...(ersServiceLinks && { ersServiceLinks: changeErsLinks(services, service.ersServiceLinks, ersServiceLinks) }),
  };
  // The former service goes along because its links may already be replaced in changed. The
  // outcomes that come back are set last, over those merged above.
  changeService(state, { ...changed, specialistOutcomes: withFormerLinks(service, changed) });
}

type Node = Pick<ServiceRecord, "id" | "picture" | "imageClassifications">;

/** Labels and pictures that are new. */
function withIds<Settings extends { picture?: unknown; imageClassifications?: ImageClassification[] }>(
  services: Services,
  owner: PictureOwner,
  node: Node,
  { picture, imageClassifications, ...settings }: Settings,
) {
  // A picture has three cases. Undefined leaves the field out, so the node keeps its own; null is
  // stored as it is and clears it; anything else goes to changePicture.
  return {
    ...settings,
    ...(imageClassifications && {
      imageClassifications: identified(services, node.imageClassifications, imageClassifications),
    }),
    ...(picture !== undefined && { picture: picture && changePicture(picture) }),
  };

  function changePicture(given: unknown): Node["picture"] {
    // Only text brings a new picture. An object, such as the stored { id } sent back by a page,
    // keeps what the node has.
    if (typeof given !== "string") return node.picture;
    // A new picture gets a new id instead of overwriting the former one: with 10007 given last, it
    // is saved as 10008 and the node then holds { id: 10008 }.
    const id = services.newId();
    services.pictures.save(owner, node.id, id, pictureIn(given));
    return { id };
  }
}
