/*
 * Offers the service's phones that the selected node doesn't have yet, and appends the chosen one
 * to the node's own list. The select's value stays null, so it serves as a search box and never
 * shows a choice.
 */
import { Select } from "antd";
import type { ReactElement } from "react";
import { SEARCHED_BY_LABEL } from "../../../../../common/utils/texts/searchText";
import { ServiceActions } from "../../../../actions/ServiceActions";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList } from "../../settings/ownLists";
import classes from "./BatonPhoneSettings.module.css";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

const SEARCH = "Search for baton phone to add";

/** Gives a pathway or a triage hub one of the service's telephones. */
export function ServiceBatonPhoneSelect({ service, selected, dispatch }: NodeProps): ReactElement {
  // Empty while the node inherits, so at first all of the service's phones are on offer.
  const own = ownList(selected, "batonPhones");
  const ownIds = own.map((phone) => phone.get("id")).toSet();
  // With 12, 20, 3, 8 and 4 on the service and 8 chosen here, 12, 20, 3 and 4 remain. Undefined if
  // the service has no list.
  const others = service.get("batonPhones")?.filter((phone) => !ownIds.has(phone.get("id")));

  function add(id: unknown): void {
    const phone = others?.find((one) => one.get("id") === id);
    // The first choice starts an own list, which replaces the inherited phones: choosing 8 leaves
    // just that one in force.
    if (phone) dispatch(UpdateConfigurationFieldsAndSave({ batonPhones: own.push(phone) }));
  }

  return (
    <Select
      className={classes.search}
      aria-label={SEARCH}
      placeholder={SEARCH}
      allowClear
      showSearch={SEARCHED_BY_LABEL}
      value={null}
      options={others?.toArray().map((phone) => ({ value: phone.get("id"), label: phone.get("name") }))}
      notFoundContent={others?.size ? undefined : "No baton phones defined at the service level"}
      onChange={add}
    />
  );
}
