/*
 * Offers the service's outcomes that this node doesn't have yet and appends the chosen one to the
 * node's own list. The select keeps no value of its own, so it is ready for the next choice, and
 * the chosen outcome drops out of the options once the list has been updated.
 */
import { Select } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../../../../../common/records/people/UserRecord";
import { SEARCHED_BY_LABEL } from "../../../../../common/utils/texts/searchText";
import { ServiceActions } from "../../../../actions/ServiceActions";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList } from "../../settings/ownLists";
import classes from "./SpecialistOutcomeSettings.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/** A pathway or triage hub chooses among the service's outcomes; the first choice ends what it has inherited. */
export function AddFromService({ service, selected, dispatch }: NodeProps): ReactElement {
  const own = ownList(selected, "specialistOutcomes");
  // Matched by id, so an outcome can't be chosen twice even if the node's copy has been changed
  // since.
  const ownIds = own.map((outcome) => outcome.get("id")).toSet();
  const others = [...(service.get("specialistOutcomes") ?? [])].filter((outcome) => !ownIds.has(outcome.get("id")));

  function add(id: Id): void {
    const outcome = others.find((one) => one.get("id") === id);
    // `push` returns a new list and leaves `own` as it was. The whole outcome is added, at the
    // end, and can be moved from there.
    if (outcome) dispatch(UpdateConfigurationFieldsAndSave({ specialistOutcomes: own.push(outcome) }));
  }
  return (
    <Select<Id>
      className={classes.addFromService}
      aria-label="Search for outcome to add"
      placeholder="Search for outcome to add"
      notFoundContent="No outcomes available"
      showSearch={SEARCHED_BY_LABEL}
      allowClear
      value={null}
      options={others.map((outcome) => ({ value: outcome.get("id"), label: outcome.get("name") }))}
      onSelect={add}
    />
  );
}
