import type { IntermediateTabFilter } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";

type Fields = Partial<IntermediateTabState>;

/** What the tab's cases are asked for with. */
export function getFilter(tab: IntermediateTabState, departmentId: Id | null | undefined): IntermediateTabFilter {
  const { offset, searchKey, from, to, sortByUrgent, isBooking } = tab;
  return {
    offset,
    searchKey,
    from,
    to,
    selectedSpecialistIds: narrowed(tab.specialists, tab.selectedSpecialistIds),
    selectedPathwayIds: narrowed(tab.pathwayAndTriageHubs, tab.selectedPathwayIds),
    sortByUrgent,
    departmentId,
    ...(isBooking !== null && { isBooking }),
  };
}

export const selectedOutcomesOf = ({ outcomes, selectedOutcomeIds }: Fields): Id[] | null =>
  narrowed(outcomes, selectedOutcomeIds);

/** Null as long as everything is ticked, or there is nothing to tick. */
function narrowed<Value>(options: readonly unknown[] = [], selected?: readonly Value[] | null): Value[] | null {
  return options.length > 0 && selected && selected.length !== options.length ? [...selected] : null;
}

/** What the last answer offers to filter by. The ticks that it was asked for with stay; else everything is ticked. */
export function optionsOf({ pathways = [], specialists = [], ...tab }: Fields): Fields {
  const pathwayAndTriageHubs = pathways.map(({ pathwayId, pathwayName, triageHubId, triageHubName }) => ({
    value: [pathwayId, triageHubId].filter(Boolean).join("_"),
    label: (pathwayName ?? "") + (triageHubName ? `（${triageHubName}）` : ""),
  }));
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
