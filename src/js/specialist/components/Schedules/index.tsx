/*
 * Shows the rota as seven rows or one column and turns what the user does there into actions. The
 * slots come from the store, while the selected slot and the chosen service are local state. From
 * these gridOf builds the props for each day, and the grids report back through its callbacks.
 * Deleting and copying first ask a question and dispatch once it is answered. If one of the
 * services has no free roster, the toolbar is left out and the grids are read-only.
 */
import { Tabs } from "antd";
import type { MapOf } from "immutable";
import { memo, type ReactElement, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { prompted } from "../../../common/actions/prompted";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import type { NewSchedule, ScheduleEntry, WorkingHours } from "../../../common/records/services/ScheduleEntry";
import type { UserState } from "../../../common/reducers/user";
import { styled } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { ISO_DATE, mondayOf } from "../../../common/utils/times/dates";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import type { SchedulesState } from "../../reducers/schedules";
import type { SpecialistState } from "../../store";
import { referenceTime } from "../../utils/rotaWeek";
import { DailyScheduleRow } from "./grids/DailyScheduleRow";
import { DayScheduleGrid } from "./grids/DayScheduleGrid";
import type { GridProps, OfficeHours } from "./grids/GridProps";
import { HourLegend } from "./grids/HourLegend";
import { PeriodHeader } from "./PeriodHeader";
import { RotaToolbar } from "./RotaToolbar";
import { ScheduleForm } from "./ScheduleForm";
import classes from "./Schedules.module.css";
import { shownRange, slotsOf } from "./shownSlots";

const { HideScheduleForm, RemoveSchedule, SubmitSchedule, SyncSchedule, UpdateSchedule } =
  SpecialistScheduleActions.Actions;

const DAYS_OF_WEEK = [0, 1, 2, 3, 4, 5, 6];

const Screen = styled("div", classes.screen);

/** The specialist's own rota: when they are on call, for a week or a day. */
export function SpecialistSchedulePanel({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  // Hands over just two parts of the store. Rota is memoised, and unchanged parts of an immutable
  // store keep their identity, so changes elsewhere in the store do not draw it again.
  return <Rota rota={store.get("schedules")} user={store.get("user")} dispatch={dispatch} />;
}

type RotaProps = { rota: MapOf<SchedulesState>; user: MapOf<UserState>; dispatch: Dispatch };

const Rota = memo(function Rota({ rota, user, dispatch }: RotaProps): ReactElement | null {
  const [selectedId, setSelectedId] = useState<Id | null>(null);
  const [chosenServiceId, setChosenServiceId] = useState<Id | null>(null);
  const services = user.get("hospitalDepartments")?.toArray() ?? [];
  // The tab that was chosen wins over the service the user currently manages; with neither, it is
  // undefined.
  const serviceId = chosenServiceId ?? user.get("currentManagingServiceId") ?? undefined;
  const isManaged = services.some((service) => !service.get("freeRoster"));
  const period = rota.get("period");
  const reference = referenceTime({ period, weekOf: rota.get("weekOf") });
  // Nothing can be placed without a reference date. The hooks stand above this return, since they
  // must run on every render.
  if (!reference) return null;

  // toJS builds new objects on each render. The selection is therefore kept as an id, and the
  // selected slot is looked up in this same array, because gridOf compares by identity.
  const slots = (rota.get("schedules")?.toJS() ?? []) as ScheduleEntry[];
  const selected = slots.find(({ id }) => id === selectedId);
  const workingHours: OfficeHours = {
    workingHourFromMins: rota.get("workingHourFromMins"),
    workingHourToMins: rota.get("workingHourToMins"),
    workingHours: plain<WorkingHours[]>(rota.get("workingHours")),
  };
  // Taken from the slots of all days and services together, so the rows and their legend share a
  // scale that does not jump when the tab changes.
  const range = shownRange(workingHours, slots);

  // The selected slot may not be among those of the other service, and the toolbar would otherwise
  // still act on it.
  const showService = (id: Id): void => {
    setSelectedId(null);
    setChosenServiceId(id);
  };

  // For the form, whose slots are put under the service on show.
  const submit = (slot: NewSchedule): void => {
    dispatch(SubmitSchedule({ ...slot, hospitalDepartmentId: serviceId }));
  };

  /** The answer may come when the slot is no longer selected. */
  async function remove(): Promise<void> {
    if (!selected) return;
    const { id, scheduledId } = selected;
    // The moment of the question, not of the answer; id and scheduledId are likewise read before
    // the wait.
    const time = Date.now();
    // A slot of a series offers a choice: "All events" sends the id alone, "This event" adds the
    // time. A question that is dismissed gives no answer, and nothing is dispatched.
    if (scheduledId) {
      const message = "Do you want to delete all events associated with this recurring schedule?";
      const answer = await prompted({ dispatch }, { message, options: ["All events", "This event"] });
      if (answer) dispatch(RemoveSchedule(answer === "All events" ? { id } : { id, time }));
    } else if (await confirmed({ dispatch }, { message: "Are you sure you want to delete this schedule?" })) {
      dispatch(RemoveSchedule({ id, time }));
    }
  }

  async function copyToAllServices(): Promise<void> {
    if (!selected) return;
    // Read before the wait, so that a change of selection meanwhile does not copy another slot.
    const { id } = selected;
    if (await confirmed({ dispatch }, { message: "Sync timeslot to all services?" })) dispatch(SyncSchedule({ id }));
  }

  const gridOf = (day: string): GridProps => ({
    ...range,
    day,
    slots: slotsOf(slots, day, serviceId).map((slot) => ({ ...slot, selected: slot === selected })),
    workingHours,
    serviceId,
    readOnly: isManaged,
    // Pressing the selected slot again clears the selection.
    onSelect: ({ id }) => setSelectedId(id === selectedId ? null : id),
    onUpdateSchedule: (change) => dispatch(UpdateSchedule(change)),
    // Goes out as it is, because the grid has already put the service's id into the slot.
    onCreate: (slot) => dispatch(SubmitSchedule(slot)),
  });

  // The week's rows start from this Monday, whichever day the reference falls on.
  const monday = mondayOf(reference);
  // A click anywhere on the screen that is not stopped clears the selection. The form stands
  // outside of it, so working in the form leaves the selection alone. Without a selected slot the
  // toolbar gets no handler for deleting, and none for copying unless there is a second service.
  return (
    <>
      <Screen onClick={() => setSelectedId(null)}>
        {!isManaged && (
          <RotaToolbar
            reference={reference}
            isDayShown={period === "day"}
            onDelete={selected && remove}
            onCopy={selected && services.length > 1 ? copyToAllServices : undefined}
            dispatch={dispatch}
          />
        )}
        {services.length > 1 && (
          <Tabs
            type="card"
            activeKey={String(serviceId)}
            onChange={showService}
            items={services.map((service) => ({ key: String(service.get("id")), label: service.get("name") }))}
          />
        )}
        <PeriodHeader reference={reference} isDayShown={period === "day"} dispatch={dispatch} />
        {period === "day" ? (
          <DayScheduleGrid {...gridOf(reference.format(ISO_DATE))} />
        ) : (
          <>
            <HourLegend {...range} workingHours={workingHours} />
            {DAYS_OF_WEEK.map((offset) => monday.add(offset, "day").format(ISO_DATE)).map((day) => (
              <DailyScheduleRow key={day} {...gridOf(day)} />
            ))}
          </>
        )}
      </Screen>
      {rota.get("showScheduleForm") && (
        <ScheduleForm onSubmit={submit} onHide={() => dispatch(HideScheduleForm())} dispatch={dispatch} />
      )}
    </>
  );
});
