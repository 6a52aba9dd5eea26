/*
 * Lets the specialists of a service be put in order by dragging or with move buttons, and saves or
 * drops the result. The order being edited lives in the store under "specialistOrdering": each
 * swap is dispatched, and the list is drawn again from what the store then holds. The dialog
 * itself keeps only the ids of its first render, to tell whether anything has changed and to send
 * them along with the new order. Cancelling and dismissing go through the same close function.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { DoctorAvatar } from "../../common/components/DoctorAvatar";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import { useDragSource, useDropTarget } from "../../common/utils/screen/dragAndDrop";
import { classNames } from "../../common/utils/screen/styled";
import type { Persistent } from "../../common/utils/store/persistent";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { MoveActions } from "./config/settings/MoveActions";
import { SettingsList } from "./config/settings/SettingsList";
import classes from "./ServiceSpecialistOrderingModal.module.css";

const { CancelConfigureSpecialistOrdering, SaveSpecialistOrdering, UpdateSpecialistOrdering } = ServiceActions.Actions;

/** In which order the specialists are called, where they are called one after the other. */
export function ServiceSpecialistOrderingModal({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  // Without an ordering in the store this is an empty list, so the mapping below still works and
  // the list has its text for no specialists to show.
  const specialists = store.get("service").get("specialistOrdering")?.toArray() ?? [];
  const isBusy = store.get("ui").get("busy");
  const specialistIds = specialists.map((specialist) => specialist.get("id"));
  // useState takes its initial value on the first render only, so this stays at the order the
  // dialog opened with while specialistIds follows the store. A dialog kept mounted from one
  // opening to the next would go on comparing with the old order.
  const [stored] = useState(specialistIds);
  // Compared as text because two arrays are never equal by identity. Ids 3, 1, 2 against a stored
  // 1, 2, 3 give "3,1,2" and "1,2,3", which differ; swapping back makes this false again.
  const isChanged = specialistIds.join() !== stored.join();
  const close = useUnsavedWork(
    () => void dispatch(CancelConfigureSpecialistOrdering()),
    isChanged && { name: "call order" },
  );
  return (
    <Dialog
      top
      title={<DialogTitle onClose={close}>Call Ordering</DialogTitle>}
      onDismiss={close}
      footer={
        <>
          <Button disabled={isBusy} onClick={close}>
            Cancel
          </Button>
          <Button type="primary" onClick={() => dispatch(SaveSpecialistOrdering({ specialistIds, stored }))}>
            {isBusy ? "Please wait..." : "Save"}
          </Button>
        </>
      }
    >
      <p className={classes.hint}>
        Drag to change the order in which specialists will be called in sequence.
        <br />
        This ordering only applies to the sequential call strategy. First-on-call specialist will always be called
        first.
      </p>
      <SettingsList label="Call Ordering" emptyText="The service has no specialists.">
        {specialists.map((specialist, index) => (
          <OrderedSpecialist
            key={specialist.get("id")}
            specialist={specialist}
            index={index}
            isLast={index === specialists.length - 1}
            onSwap={(specialistId, newPosition) => dispatch(UpdateSpecialistOrdering({ specialistId, newPosition }))}
          />
        ))}
      </SettingsList>
    </Dialog>
  );
}

type OrderedSpecialistProps = {
  specialist: Persistent<ServiceUserEntry>;
  index: number;
  isLast: boolean;
  /** With whoever has the place. */
  onSwap: (specialist: Id, place: number) => void;
};

/** Changes places with another one by being dropped on it, with a neighbour also by the buttons. */
function OrderedSpecialist({ specialist, index, isLast, onSwap }: OrderedSpecialistProps): ReactElement {
  const id = specialist.get("id");
  const { dragging, handle } = useDragSource("specialist", () => id);
  // The row dropped on gives its own zero-based index, the dragged row only its id. Dropping the
  // first of three on the last calls onSwap with the id of the first and the place 2.
  const { over, target } = useDropTarget<Id>("specialist", (dropped) => onSwap(dropped, index));
  return (
    <li
      {...handle}
      {...target}
      className={classNames(classes.specialist, dragging && classes.dragging, over && classes.over)}
    >
      <DoctorAvatar user={specialist} small hideOverlay caption={specialist.get("name")} />
      <MoveActions className={classes.moves} index={index} isLast={isLast} onMove={(place) => onSwap(id, place)} />
    </li>
  );
}
