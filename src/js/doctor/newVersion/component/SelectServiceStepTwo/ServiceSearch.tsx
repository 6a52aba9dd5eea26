/*
 * Offers a search box over the same services as the cards. The services are sorted, those that
 * take no cases now are dropped, and the rest become options that carry a ready Choice. Picking an
 * option passes that Choice on, and the box itself keeps nothing.
 */
import { Select } from "antd";
import type { ReactElement } from "react";
import type { PathwayOffer, ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { byName } from "../../../../common/utils/texts/byName";
import { fitsSearch } from "../../../../common/utils/texts/searchText";
import { isOpenForCases, isUsableBy } from "../../../utils/serviceOffer";
import classes from "./SelectServiceStepTwo.module.css";
import type { Choice } from "./useServiceChoice";

type ServiceSearchProps = { services: ServiceOffer[]; isAssistant: boolean; onChoose: (choice: Choice) => void };

/** Finds services and their pathways by name, as long as they take cases now. */
export function ServiceSearch({ services, isAssistant, onChoose }: ServiceSearchProps): ReactElement {
  // Sorts a copy, because sort works in place and the list belongs to the caller. Services the
  // user may not use stay in, but disabled.
  const options = [...services]
    .sort(byName)
    .filter((service) => isOpenForCases(service))
    .map((service) => optionsOf(service, !isUsableBy(service, isAssistant)));
  // The value stays null, so the box is empty again after a pick and the same entry can be picked
  // twice in a row.
  return (
    <Select<string, Option>
      className={classes.search}
      classNames={{ popup: { root: classes.found } }}
      aria-label="Search for service and pathway"
      placeholder="Search for service and pathway"
      notFoundContent="No matching pathways found"
      value={null}
      options={options}
      showSearch={{ filterOption: (keyword, option) => option !== undefined && fits(keyword, option) }}
      onSelect={(_key, { choice }) => choice && onChoose(choice)}
    />
  );
}

/** The name and the ids make up the value. A service with pathways is the heading over them. */
type Option = {
  value?: string;
  label: string;
  disabled: boolean;
  className?: string;
  /**
   * Missing on a heading, which can't be picked.
   */
  choice?: Choice;
  options?: Option[];
};

/**
 * Cardiology with id 2 and pathway 21 gives the value "Heart failure.2.21". The ids keep pathways
 * of the same name in two services apart.
 */
function optionsOf(service: ServiceOffer, disabled: boolean): Option {
  const { id, name: label } = service;
  const pathways = service.pathways ?? [];
  if (pathways.length === 0) {
    return { value: `${label}.${id}`, label, disabled, className: classes.serviceOption, choice: { service } };
  }
  const options = otherLast([...pathways].sort(byName)).map((pathway) => ({
    value: `${pathway.name}.${id}.${pathway.id}`,
    label: pathway.name,
    disabled,
    choice: { service, pathway },
  }));
  return { label, disabled, options };
}

/**
 * Takes the list already sorted and moves the first pathway named exactly "Other" to the end.
 * Without one, the list comes back as it is.
 */
function otherLast(pathways: PathwayOffer[]): PathwayOffer[] {
  const other = pathways.find(({ name }) => name === "Other");
  return other ? [...pathways.filter((pathway) => pathway !== other), other] : pathways;
}

/** A service's own name brings all its pathways. */
function fits(keyword: string, { value, label, disabled }: Option): boolean {
  // Headings have no value and are matched by their label. Whatever is disabled fits no keyword.
  return !disabled && fitsSearch(keyword, value ?? label);
}
