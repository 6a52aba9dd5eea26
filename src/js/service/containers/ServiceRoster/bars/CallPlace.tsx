/*
 * Shows a specialist's place in the order of calls for one day, as a number or, off duty, as a
 * phone icon. Where the place may be changed, it is a button with a menu of the places to take. A
 * choice goes through `moveTo`, which works out the new order, and is then dispatched to be saved.
 */
import { memo, type ReactElement } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { MenuButton } from "../../../../common/components/controls/MenuButton";
import { useNow } from "../../../../common/components/controls/timeBars/useNow";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { toShownDate } from "../../../../common/utils/times/dates";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { Entry } from "../entries";
import classes from "./CallPlace.module.css";
import { type CallOrder, moveTo, placesToTake, placeText } from "./callOrder";

const { SaveSpecialistOrdering, UpdateServiceFirstOnCall } = ServiceActions.Actions;

type CallPlaceProps = {
  entry: Entry;
  /** Of the shown day. */
  order: CallOrder;
  /** The signed-in user may change it. */
  canWrite: boolean;
  dispatch: Dispatch;
};

/** When in the day's order a specialist is called, and the menu that changes it. Nothing where all are called at once. */
export const CallPlace = memo(function CallPlace(props: CallPlaceProps): ReactElement | null {
  const { entry, order, canWrite, dispatch } = props;
  const { today } = useNow();
  const { day } = order;
  const specialist = entry.get("specialist");
  const id = specialist.get("id");
  const isOnDuty = order.onDuty.has(id);
  // Counts from 0, and is -1 for somebody not in the order; the number shown is one higher, so
  // place 0 reads as 1.
  const place = order.shown.indexOf(id);
  if (!order.isInTurn) return null;

  /** Day and role stay those of the choice: the service's answer selects the first role again. */
  function choose(chosen: number): void {
    // Without a change to make, nothing is dispatched.
    const change = moveTo(order, id, chosen);
    if (!change) return;
    const { specialistIds, first } = change;
    const selectedDate = toShownDate(day);
    // Being first on call is a second update, handed to the save as its callback instead of being
    // dispatched beside it. A later day is sent with its date, today with null; earlier days never
    // get here, as they have no menu.
    const makeFirst =
      first && (() => dispatch(UpdateServiceFirstOnCall({ ...first, day: day > today ? selectedDate : null })));
    dispatch(SaveSpecialistOrdering({ specialistIds, selectedDate, callback: makeFirst }));
  }

  const shown = isOnDuty ? place + 1 : <MaterialIcon name="phone" />;
  // Plain text takes the menu's place for those off duty, for readers without the right, and for
  // past days. The reason is given only to somebody who can manage the entry and only when duty is
  // what is lacking.
  if (!isOnDuty || !canWrite || day < today) {
    const isMissed = !isOnDuty && entry.get("canManage");
    const reason = "Clinician is not on duty therefore cannot be given on call priority.";
    return (
      <span className={classes.place} title={isMissed ? reason : undefined}>
        {shown}
      </span>
    );
  }
  return (
    <MenuButton
      selected={String(place)}
      items={placesToTake(order, id).map((each) => ({
        key: String(each),
        label: placeText(each),
        icon: <MaterialIcon name={each === place ? "check_box" : "check_box_outline_blank"} />,
        onClick: () => choose(each),
      }))}
    >
      <button type="button" className={classes.place} aria-label={`${specialist.get("fullname")}: ${placeText(place)}`}>
        {shown}
      </button>
    </MenuButton>
  );
});
