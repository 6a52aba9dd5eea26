/*
 * Draws the services as a tree with one branch per hospital, and turns ticks into their opposite,
 * the ids that are withheld. It keeps no ticks of its own: they follow from withheld on each
 * render, so a tick shows only once the parent has taken the change.
 */
import { Tree } from "antd";
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailableService } from "../../../common/records/practices/AvailableServices";
import type { Persistent } from "../../../common/utils/store/persistent";

type Service = Persistent<AvailableService>;

type ServiceTreeProps = {
  services: List<Service>;
  /** Those that are not ticked. */
  withheld: readonly Id[];
  disabled: boolean;
  /**
   * Receives the whole new list of withheld ids, not just the box that changed.
   */
  onChange: (withheld: Id[]) => void;
};

/**
 * The prefix keeps a service's key apart from a hospital's in the same tree.
 */
const keyOf = (service: Service): string => `department_${service.get("id")}`;

/** The services under their hospitals, to tick by themselves or all of a hospital. */
export function ServiceTree({ services, withheld, disabled, onChange }: ServiceTreeProps): ReactElement {
  const hospitals = services.groupBy((service) => service.get("hospitalName"));
  // The ticked keys may include those of hospitals. They match no service and drop out, because
  // the result is built from the services.
  const changeTo = (ticked: unknown[]): void => {
    onChange(
      services
        .filter((service) => !ticked.includes(keyOf(service)))
        .map((service) => service.get("id"))
        .toArray(),
    );
  };
  return (
    <Tree
      checkable
      defaultExpandAll
      selectable={false}
      disabled={disabled}
      treeData={hospitals
        .map((offered, hospital) => ({
          key: `hospital_${hospital}`,
          title: hospital,
          children: offered.map((service) => ({ key: keyOf(service), title: service.get("name") })).toArray(),
        }))
        .valueSeq()
        .toArray()}
      checkedKeys={services
        .filter((service) => !withheld.includes(service.get("id")))
        .map(keyOf)
        .toArray()}
      onCheck={(ticked) => changeTo(ticked as string[])}
    />
  );
}
