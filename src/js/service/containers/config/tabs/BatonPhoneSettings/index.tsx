/*
 * Lays out the Baton Phones tab: how calls are assigned, how several phones are rung, and the list
 * of phones itself. The values in force come from the selected node or from above it, and changes
 * go out through `settingsOf` or the row components. Both strategies can be changed on the service
 * alone; other nodes see them disabled. The header of the list differs too, as the service types
 * new phones and other nodes choose among the service's.
 */
import { List } from "immutable";
import type { ReactElement } from "react";
import { SettingsGrid } from "../../SettingsGrid";
import { RadioSetting } from "../../settings/RadioSetting";
import { SettingsList } from "../../settings/SettingsList";
import { settingsOf } from "../../settings/settingsOf";
import { inheritedValue } from "../../utils";
import type { TabProps } from "../tabs";
import { BatonPhoneItem } from "./BatonPhoneItem";
import { inCallOrder } from "./inCallOrder";
import { NewBatonPhoneForm } from "./NewBatonPhoneForm";
import { ServiceBatonPhoneSelect } from "./ServiceBatonPhoneSelect";

/**
 * `value` is what gets stored in `batonPhoneMode`, so it must stay as it is when a label or help
 * text is reworded.
 */
const MODES = [
  {
    value: "RandomAssignmentToOnCall",
    label: "Assign to first on call based on rota.",
    help: "The call is assigned to one of the on-call specialists.",
  },
  {
    value: "RandomAssignmentAllOnCall",
    label: "Assign to one of the specialists in the service.",
    help: "The call is assigned to one of the specialists in the service. All specialists automatically become on-call at the beginning of the shift.",
  },
  {
    value: "PinAssignmentAllOnCall",
    label: "Assign to the specialist based on entered identifier.",
    help: "Specialist answering a call identifies himself by entering the last four digit of the phone number associated with the account. All specialists automatically become on-call at the beginning of the shift.",
  },
  {
    value: "PinAssignmentOnceThenSequential",
    label: "Call baton phone once and then other on-call specialists are tried sequentially.",
    help: "The baton phone is called once. Specialist enters the last four digit of their phone number to join the call. If the baton phone call is not answered, then other specialists are tried sequentially.",
  },
] as const;

/**
 * Stored in `multiBatonPhoneMode`. Priorities matter to the first of the two, as its label says.
 */
const ORDERS = [
  { value: "Sequential", label: "Call baton phones sequentially based on call priority" },
  { value: "Parallel", label: "Call all baton phones in parallel" },
] as const;

/** The telephones that a service's specialists pass on to each other, and whom their calls reach. */
export function BatonPhoneSettings(props: TabProps): ReactElement {
  const { isService, selected } = props;
  // Gives each control its `value` and `onChange` for one key, to be spread into its props.
  const setting = settingsOf(props);
  // Sorted by id and then by priority; Immutable's `sortBy` is stable, so equal priorities keep
  // the order of their ids. Ids 12 and 3 with priority 5 and id 20 without one come out as 3, 12,
  // 20. The stored list is not reordered.
  const phones = inCallOrder(inheritedValue(selected, "batonPhones") ?? List());
  // Disabled phones don't count: of two phones with one switched off, one is left, and both the
  // second strategy and the priority buttons disappear.
  const hasSeveral = phones.count((phone) => phone.get("enabled")) > 1;
  return (
    <SettingsGrid>
      <h3>General Settings</h3>
      <RadioSetting
        label="Baton phone call strategy"
        vertical
        options={MODES}
        disabled={!isService}
        {...setting("batonPhoneMode")}
      />
      {hasSeveral && (
        <RadioSetting
          label="Multiple Baton phone call strategy"
          vertical
          options={ORDERS}
          disabled={!isService}
          {...setting("multiBatonPhoneMode")}
        />
      )}
      <h3>Baton phones</h3>
      <SettingsList
        label="Baton phones"
        header={isService ? <NewBatonPhoneForm {...props} /> : <ServiceBatonPhoneSelect {...props} />}
        emptyText="No baton phones defined"
      >
        {phones.toArray().map((phone, index) => (
          <BatonPhoneItem key={phone.get("id") ?? `new ${index}`} {...props} phone={phone} hasOrder={hasSeveral} />
        ))}
      </SettingsList>
    </SettingsGrid>
  );
}
