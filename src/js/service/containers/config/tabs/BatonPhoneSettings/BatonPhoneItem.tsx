/*
 * Shows one baton phone as a list row, with its name, its number and the actions that the selected
 * node allows. The service may edit, toggle and delete its phones, while a node below it may at
 * most delete from a list of its own. The actions get the node and the phone itself rather than an
 * index, because the rows stand in call order and not in the order of the stored list.
 */
import type { ReactElement } from "react";
import type { BatonPhone } from "../../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../../common/utils/store/persistent";
import { ConfigurationField } from "../../ConfigurationField";
import { DeleteAction } from "../../DeleteAction";
import { SubpropertySwitch } from "../../SubpropertySwitch";
import type { NodeProps } from "../../settings/NodeProps";
import { settingState } from "../../settings/settingState";
import { BatonPhoneEditAction } from "./BatonPhoneEditAction";
import classes from "./BatonPhoneSettings.module.css";

const PRIORITY_HELP =
  "Change the call priority. Higher the priority number the earlier in the call sequence this baton phone will be called.";

type BatonPhoneItemProps = NodeProps & {
  /**
   * From the list in force, which a pathway may have from the service.
   */
  phone: Persistent<BatonPhone>;
  /** Several are rung, one before the other. */
  hasOrder: boolean;
};

/**
 * Delete is missing while a node inherits the list, since its own list then holds nothing to take
 * away. The priority button also needs `hasOrder`.
 */
export function BatonPhoneItem({ phone, hasOrder, ...node }: BatonPhoneItemProps): ReactElement {
  const { isService, selected, dispatch } = node;
  // The state belongs to the list as a whole, so the rows of one node have the same mark.
  const state = settingState(selected, "batonPhones");
  // For the actions that find the phone by property and item. `as const` keeps "batonPhones" a
  // literal type instead of a plain string.
  const own = { dispatch, selected, property: "batonPhones", item: phone } as const;
  // The edit buttons know their list already and need no property name.
  const edited = { dispatch, selected, phone };
  return (
    <li className={classes.item}>
      <div className={classes.phone}>
        <ConfigurationField inline compact {...state}>
          <strong>{phone.get("name")}</strong>
        </ConfigurationField>
        <div className="selectable-text">{phone.get("phoneNumber")}</div>
      </div>
      <div className={classes.actions}>
        {(isService || state.overriden) && <DeleteAction {...own} title="Delete this baton phone" />}
        {isService && (
          <>
            {hasOrder && (
              <BatonPhoneEditAction
                {...edited}
                field="priority"
                question="Enter a call priority of this baton phone. "
                title={PRIORITY_HELP}
                icon="fa-sort"
              />
            )}
            <BatonPhoneEditAction
              {...edited}
              field="name"
              question="Enter a descriptive name of the baton phone"
              title="Change the description name of this baton phone"
              icon="fa-edit"
            />
            <BatonPhoneEditAction
              {...edited}
              field="phoneNumber"
              question="Enter phone number of the baton phone"
              title="Change the number of this baton phone"
              icon="fa-phone"
            />
            <SubpropertySwitch
              {...own}
              subProperty="enabled"
              title="Toggle whether the baton phone is enabled or not"
              icon={<i className="fa fa-phone" aria-hidden="true" />}
            />
          </>
        )}
      </div>
    </li>
  );
}
