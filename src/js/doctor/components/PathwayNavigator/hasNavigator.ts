import type { PathwayOffer } from "../../../common/records/services/ServiceOffer";
import { createKneePainDecisionTree, type Outcome, type Question } from "../../reducers/kneePainDecisionTree";

function hubsAdvisedBy(step: Question | Outcome): string[] {
  if ("refer" in step) return [step.refer];
  return "decisions" in step ? Object.values(step.decisions).flatMap(hubsAdvisedBy) : [];
}

const ADVISED_HUBS = new Set(hubsAdvisedBy(createKneePainDecisionTree()));

/** The navigator's questions help only where they can lead to one of the pathway's triage hubs. */
export const hasNavigator = ({ triageHubs }: PathwayOffer): boolean =>
  Boolean(triageHubs?.some(({ name }) => ADVISED_HUBS.has(name)));
