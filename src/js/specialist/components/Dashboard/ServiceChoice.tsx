/*
 * Lets the user pick several services in a searchable list, grouped by hospital, and reports the
 * picked ids to its parent, which owns the choice.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import type { Id, OrganisationEntry } from "../../../common/records/people/UserRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";
import classes from "./Dashboard.module.css";

type ServiceChoiceProps = {
  services: List<Persistent<OrganisationEntry>>;
  chosen: List<Id>;
  onChange: (serviceIds: Id[]) => void;
};

/** Whose cases the shared inbox shows; one service at least. */
export function ServiceChoice({ services, chosen, onChange }: ServiceChoiceProps): ReactElement {
  // Services of the same hospital come under one heading: two at hospital A and one at B give two
  // groups, with two options and one.
  const options = [...services.groupBy((service) => service.get("hospitalName"))].map(([hospital, group]) => ({
    label: hospital,
    options: group.toArray().map((service) => ({ value: service.get("id"), label: service.get("name") })),
  }));
  // Removing the last service is ignored. As the value comes from the chosen prop, the select
  // keeps showing that service.
  const choose = (serviceIds: Id[]): void => {
    if (serviceIds.length > 0) onChange(serviceIds);
  };
  return (
    <OptionSelect
      mode="multiple"
      className={classes.services}
      aria-label="Services"
      placeholder="Select a service"
      maxTagCount={1}
      showSearch={SEARCHED_BY_LABEL}
      options={options}
      value={chosen.toArray()}
      onChange={choose}
    />
  );
}
