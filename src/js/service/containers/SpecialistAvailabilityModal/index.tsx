/*
 * Shows a dialog for editing one specialist's hours and holidays, service by service, once the
 * store holds an opened rule. `AvailabilityDialog` keeps the edited copy of all services in its
 * own state, and `ServiceAvailability` shows one of them in two tabs and hands back a changed
 * copy. The store learns of the edits when Save dispatches the whole list. Changing service or
 * tab, and saving, first wait for `mayLeaveRow`, so that a half-entered holiday isn't dropped
 * unnoticed.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { Tabs } from "../../../common/components/frame/Tabs";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RuleServiceEntry } from "../../../common/records/services/AvailabilityRule";
import type { Holiday } from "../../../common/records/services/RosterEntry";
import { plain } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import type { OpenedRule } from "../../actions/ServiceActions/availability";
import type { ServicePageState } from "../../store";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { hasIncompleteSlot, serviceDefaultDayHours } from "./defaultHours";
import { Holidays } from "./Holidays";
import { OwnHours } from "./OwnHours";
import classes from "./SpecialistAvailabilityModal.module.css";

const { CancelConfigureSpecialistRoster, SaveSpecialistRosterSettings } = ServiceActions.Actions;

/** When one specialist works for each of their services, and when they are away. */
export function SpecialistAvailabilityModal(props: StoreProps<ServicePageState>): ReactElement | null {
  // Without an opened rule nothing is rendered. The dialog reads the rule into its state just
  // once, on mounting, so going from specialist 7 to 8 needs the new key to start afresh.
  const rule = plain<OpenedRule>(props.store.get("service").get("specialistRosterConfiguration"));
  // What is edited belongs to one person.
  return rule ? <AvailabilityDialog key={rule.specialist.id} {...props} rule={rule} /> : null;
}

function AvailabilityDialog(props: StoreProps<ServicePageState> & { rule: OpenedRule }): ReactElement {
  const { store, dispatch, rule } = props;
  // Held in state so that it stays the same array for as long as the dialog is mounted, even if
  // the store passes a new rule. It is the mark against which edits are noticed and the source of
  // the stored holidays.
  const [opened] = useState(rule.ruleServices);
  const [ruleServices, setRuleServices] = useState(opened);
  // Starts with the service selected on the page. With none selected this is the text "undefined",
  // which matches no id and leads to the fallback below.
  const [serviceId, setServiceId] = useState(String(store.get("service").get("selected")?.get("id")));
  const isBusy = store.get("ui").get("busy");
  const { id: specialistId, fullname } = rule.specialist;
  // Compares references, not contents: an edit makes a new array, so a change that was undone by
  // hand still counts as unsaved.
  const close = useUnsavedWork(
    () => void dispatch(CancelConfigureSpecialistRoster()),
    ruleServices !== opened && { name: `availability ${specialistId}` },
  );
  // Falls back to the last service if the chosen one isn't among those that can be edited. It is
  // undefined just for an empty list, which brings up the notice and hides Save.
  const shown = ruleServices.find(({ id }) => String(id) === serviceId) ?? ruleServices.at(-1);

  // The holiday being entered belongs to the service on screen, so the select keeps its old value
  // until leaving is allowed.
  async function show(id: string): Promise<void> {
    if (await mayLeaveRow()) setServiceId(id);
  }
  // A holiday that was typed but not added isn't in `ruleServices` and would be missing from what
  // is sent; hence the question first. The list covers all services, edited or not.
  async function save(): Promise<void> {
    if (await mayLeaveRow()) dispatch(SaveSpecialistRosterSettings({ ruleServices, specialistId }));
  }

  // An edit replaces the shown service by identity and leaves the others as the same objects. The
  // stored holidays are looked up by id instead, since after the first edit `shown` is no longer
  // the object in `opened`.
  return (
    <Dialog
      top
      title={<DialogTitle onClose={close}>Availability for {fullname}</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button onClick={close}>Cancel</Button>
          {shown && (
            <Button type="primary" disabled={isBusy || hasIncompleteSlot(ruleServices)} onClick={save}>
              {isBusy ? "Please wait..." : "Save"}
            </Button>
          )}
        </>
      }
    >
      {ruleServices.length > 1 && (
        <LabelledField label="Service">
          {(id) => (
            <PlainSelect
              id={id}
              className={classes.service}
              options={ruleServices.map((service) => ({ value: String(service.id), label: service.name }))}
              value={String(shown?.id)}
              onChange={show}
            />
          )}
        </LabelledField>
      )}
      {shown ? (
        <ServiceAvailability
          service={shown}
          storedHolidays={opened.find(({ id }) => id === shown.id)?.holidays ?? []}
          roles={store.get("service").get("rosterParams").get("roles")}
          onChange={(changed) => setRuleServices(ruleServices.map((one) => (one === shown ? changed : one)))}
        />
      ) : (
        <EmptyListNotice glyph="info-circle">
          There is no service in which you can change when {fullname} works.
        </EmptyListNotice>
      )}
    </Dialog>
  );
}

type ServiceAvailabilityProps = {
  service: RuleServiceEntry;
  /**
   * As they were when the dialog opened; they don't follow the edits in `service`.
   */
  storedHolidays: Holiday[];
  /** Those that the roster shows: their hours come before the service's. */
  roles: Id[];
  /**
   * Takes the whole service, with the edited part replaced.
   */
  onChange: (service: RuleServiceEntry) => void;
};

function ServiceAvailability(props: ServiceAvailabilityProps): ReactElement {
  const { service, storedHolidays, roles, onChange } = props;
  // This component has no key of its own, so the chosen tab stays when another service is
  // selected.
  const [tab, setTab] = useState<"hours" | "holidays">("hours");
  // If several of the service's roles are shown in the roster, the order of `roleWorkingHours`
  // decides: with entries for roles 3 and 2 and both shown, role 3 gives the defaults. With no
  // match the service's own hours are used.
  const override = service.roleWorkingHours?.find(({ role }) => roles.includes(role.id));

  // Without consent the tab stays, and with it the holiday being entered.
  async function show(chosen: typeof tab): Promise<void> {
    if (await mayLeaveRow()) setTab(chosen);
  }

  // Both tabs copy the service and replace one part, so changing hours keeps the holidays and the
  // other way round. Nothing here may change `service` in place, or the edit would go unnoticed.
  return (
    <Tabs
      type="cards"
      shown={tab}
      onChange={show}
      items={[
        {
          key: "hours",
          label: "Working hours",
          children: (
            <OwnHours
              slots={service.rule.dayWorkingHours}
              defaultsOn={(day) => serviceDefaultDayHours(service, override, day)}
              onChange={(dayWorkingHours) => onChange({ ...service, rule: { ...service.rule, dayWorkingHours } })}
            />
          ),
        },
        {
          key: "holidays",
          label: "Upcoming holidays",
          children: (
            <Holidays
              holidays={service.holidays}
              stored={storedHolidays}
              onChange={(holidays) => onChange({ ...service, holidays })}
            />
          ),
        },
      ]}
    />
  );
}
