import type { List } from "immutable";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { OutcomeDefinition } from "../../common/records/cases/OutcomeDefinition";
import type { Id } from "../../common/records/people/UserRecord";
import type { ImageClassification } from "../../common/records/services/ServiceRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { Persistent } from "../../common/utils/store/persistent";

type Level = {
  attachmentPrompt?: string | null;
  minimumAttachments?: number | null;
  imageClassifications?: List<Persistent<ImageClassification>> | null;
  outcomes?: List<Persistent<OutcomeDefinition>> | null;
};

type Nodes<Node> = List<Node> | null | undefined;

const withId = <Node extends { get(key: "id"): Id | undefined }>(nodes: Nodes<Node>, id: Id | null | undefined) =>
  nodes?.find((node) => isSameId(node.get("id"), id));

export const chosenService = (newCall: Persistent<NewCall>) =>
  withId(newCall.get("specialities"), newCall.get("specialityId"));

/** What was chosen, the most particular first: each takes from the next what it leaves open. */
function chosenLevels(newCall: Persistent<NewCall>): Level[] {
  const service = chosenService(newCall);
  const pathway = withId(service?.get("pathways"), newCall.get("pathwayId"));
  const triageHub = withId(pathway?.get("triageHubs"), newCall.get("triageHubId"));
  return [triageHub, pathway, service].flatMap((level) => (level ? [level.toObject() as Level] : []));
}

/** null is left open; a level that says nothing at all of a minimum asks for none. */
export function getAttachmentParams(newCall: Persistent<NewCall>) {
  const levels = chosenLevels(newCall);
  return {
    attachmentPrompt: levels.find((level) => level.attachmentPrompt?.trim())?.attachmentPrompt ?? null,
    minimumAttachments: levels.find((level) => level.minimumAttachments !== null)?.minimumAttachments ?? null,
  };
}

/** The outcomes that the referrer can choose for the case. */
export function getOutcomes(newCall: Persistent<NewCall>): Level["outcomes"] {
  return chosenLevels(newCall).find((level) => level.outcomes?.size)?.outcomes;
}

/** How pictures can be labelled, and how many of each label there must be. */
export function imageLabels(newCall: Persistent<NewCall>): ImageClassification[] {
  const labels = chosenLevels(newCall).find((level) => level.imageClassifications?.size)?.imageClassifications;
  return (labels?.toJS() ?? []) as ImageClassification[];
}

/** What the service wants to see, in its own words and in numbers. */
export function attachmentPrompt(newCall: Persistent<NewCall>, defaultWords = ""): string {
  const wanted = imageLabels(newCall).filter(({ minimumUploads }) => minimumUploads > 0);
  const counts = wanted.map(({ minimumUploads, name }) => `${minimumUploads} x ${name}`).join(", ");
  return `${getAttachmentParams(newCall).attachmentPrompt ?? defaultWords}${counts && ` (${counts})`}`.trim();
}
