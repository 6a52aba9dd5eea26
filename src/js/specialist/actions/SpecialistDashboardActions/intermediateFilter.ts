/*
 * Translates between a tab's state and its requests. On the way out, getFilter narrows the ticks
 * to null when they cover every option on show, so null stands for no restriction. On the way
 * back, offeredUnder weighs an answer's choices against those shown before, and optionsOf and
 * outcomeOptionsOf turn the stored lists into options with ticks. Nothing here changes state;
 * callers dispatch what is returned.
 */
import type { CasePathway, IntermediateTabFilter } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import { offerAnew, selectionOf } from "../../../common/utils/store/ticks";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";

type Fields = Partial<IntermediateTabState>;

/** What the tab's cases are asked for with. */
export function getFilter(tab: IntermediateTabState, departmentId: Id | null | undefined): IntermediateTabFilter {
  // An isBooking of null is left out altogether, whereas from, to and the ticks go out even when
  // they are null.
  const { offset, searchKey, from, to, sortByUrgent, isBooking } = tab;
  return {
    offset,
    searchKey,
    from,
    to,
    selectedSpecialistIds: narrowed(
      tab.specialists?.map(({ id }) => id),
      tab.selectedSpecialistIds,
    ),
    selectedPathwayIds: narrowed(
      tab.pathwayAndTriageHubs?.map(({ value }) => value),
      tab.selectedPathwayIds,
    ),
    sortByUrgent,
    departmentId,
    ...(isBooking !== null && { isBooking }),
  };
}

export const selectedOutcomesOf = ({ outcomes, selectedOutcomeIds }: Fields): Id[] | null =>
  narrowed(
    outcomes?.map(({ value }) => value),
    selectedOutcomeIds,
  );

/** Null as long as everything is ticked, or there is nothing to tick. */
function narrowed<Value>(options: readonly Value[] = [], selected?: readonly Value[] | null): Value[] | null {
  // An empty array is truthy and goes on to selectionOf, so "nothing ticked" stays apart from
  // null. With options 1, 2 and 3, [2] stays [2], [] stays [], and [1, 2, 3] becomes null.
  return selected ? selectionOf(options, selected) : null;
}

/**
 * Missing ids are dropped before joining, so no stray underscore appears: pathway 7 with hub 8
 * gives "7_8", pathway 7 alone "7", hub 9 alone "9".
 */
const pathwayValue = ({ pathwayId, triageHubId }: CasePathway): string =>
  [pathwayId, triageHubId].filter(Boolean).join("_");

type Ticks = Pick<Fields, "selectedPathwayIds" | "selectedSpecialistIds" | "selectedOutcomeIds">;

/** What an answer offers to filter by, under the ticks that it was asked for with. `hasMore`: it has added some. */
export function offeredUnder(ticks: Ticks, shown: Fields, answer: Fields): { fields: Fields; hasMore: boolean } {
  const { pathways = [], specialists = [], outcomesData = [] } = shown;
  const former = { pathways, specialists, outcomesData };
  const selected = {
    pathways: ticks.selectedPathwayIds,
    specialists: ticks.selectedSpecialistIds,
    outcomesData: ticks.selectedOutcomeIds,
  };
  // A list that the answer has no key for falls back to the one on show. Pathways carry no id of
  // their own, so they are compared by the same string that selectedPathwayIds holds.
  const { offered, ticks: more } = offerAnew(former, { ...former, ...answer }, selected, (choice) =>
    "id" in choice ? choice.id : pathwayValue(choice),
  );
  const ticked = { ...selected, ...more };
  const fields = {
    ...offered,
    selectedPathwayIds: ticked.pathways as string[] | null,
    selectedSpecialistIds: ticked.specialists,
    selectedOutcomeIds: ticked.outcomesData,
  };
  return { fields, hasMore: more !== null };
}

/** What the last answer offers to filter by. The ticks that it was asked for with stay; else everything is ticked. */
export function optionsOf({ pathways = [], specialists = [], ...tab }: Fields): Fields {
  const pathwayAndTriageHubs = pathways.map((pathway) => ({
    value: pathwayValue(pathway),
    label: (pathway.pathwayName ?? "") + (pathway.triageHubName ? `（${pathway.triageHubName}）` : ""),
  }));
  // Only null or undefined ticks fall back to everything; an empty array means that the user has
  // unticked all, and it stays.
  return {
    pathwayAndTriageHubs,
    selectedPathwayIds: tab.selectedPathwayIds ?? pathwayAndTriageHubs.map(({ value }) => value),
    specialists,
    selectedSpecialistIds: tab.selectedSpecialistIds ?? specialists.map(({ id }) => id),
  };
}

export function outcomeOptionsOf({ outcomesData = [], selectedOutcomeIds }: Fields): Fields {
  return {
    outcomes: outcomesData.map(({ id, name }) => ({ value: id, label: name })),
    selectedOutcomeIds: selectedOutcomeIds ?? outcomesData.map(({ id }) => id),
  };
}
