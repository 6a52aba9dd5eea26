/*
 * Lists a group's transport options as tiles that can be added, edited, moved and deleted. The
 * list belongs to the parent: a change builds a new list and hands it to onChange. The one piece
 * of state here is the option being edited with its index, and while it is set the dialog is open.
 * Adding uses the same path as editing, with an index one past the end.
 */
import { Button } from "antd";
import type { List } from "immutable";
import { type ReactElement, useState } from "react";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import {
  TransportList,
  TransportOption,
  tileOf,
} from "../../../common/components/patients/TransportOptionsSelector/TransportOption";
import type { TransportOptionRecord } from "../../../common/records/patients/TransportOption";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { ItemAction } from "../../../service/containers/config/settings/ItemAction";
import { MoveActions } from "../../../service/containers/config/settings/MoveActions";
import classes from "./CcgConfigurationModal.module.css";
import { CcgTransportOptionModal } from "./CcgTransportOptionModal";

type Option = Persistent<TransportOptionRecord>;
type Options = List<Option>;

/** The server gives it an id once it is saved. */
const NEW_OPTION = persist<TransportOptionRecord>({
  id: "",
  name: "",
  description: "",
  phoneNumber: "",
  color: "2b7294",
  textColor: "333333",
  thumbnail: "",
  enabled: true,
});

/** An option keeps its key, and with it the focus, when it is moved or edited. */
function keyOf(options: Options, index: number): string {
  // New options share an empty id, so they are numbered by how many new ones stand before them.
  // Ids 4, "", "" give the keys "4", "new 0" and "new 1", and a new option moved ahead of 4 is
  // still "new 0".
  const id = options.get(index)?.get("id");
  const isNew = (option: Option): boolean => !option.get("id");
  return id ? String(id) : `new ${options.take(index).count(isNew)}`;
}

type TransportOptionsProps = { options: Options; dispatch: Dispatch; onChange: (options: Options) => void };

/** The ways of bringing a patient to a clinic, in the order in which referrers see them. */
export function TransportOptions({ options, dispatch, onChange }: TransportOptionsProps): ReactElement {
  // Undefined while no option is edited. Going back to it unmounts the dialog, so the next edit
  // starts from its own option.
  const [edited, setEdited] = useState<{ option: Option; index: number }>();

  function finishEditing(option?: Option, index = options.size): void {
    // At an index equal to the size, set appends, which is how a new option gets in; at a smaller
    // one it replaces. Without an option the edit was given up, and the list stays as it was.
    if (option) onChange(options.set(index, option));
    setEdited(undefined);
  }

  // A move takes the option out before putting it in, so the target counts places in the shortened
  // list: moving the first of A, B, C to 1 leaves B, C and then gives B, A, C. An option without
  // enabled is passed on as disabled, just like one set to false.
  return (
    <section className={classes.section}>
      <div className={classes.heading}>
        <h2>Transport options</h2>
        <Button
          size="small"
          icon={<i className="fa fa-plus" aria-hidden="true" />}
          aria-label="Add a transport option"
          onClick={() => setEdited({ option: NEW_OPTION, index: options.size })}
        />
      </div>
      <div tabIndex={-1} data-items>
        {options.isEmpty() ? (
          <EmptyListNotice glyph="info-circle">There are no transport options.</EmptyListNotice>
        ) : (
          <TransportList>
            {options.map((option, index) => (
              <TransportOption
                key={keyOf(options, index)}
                {...tileOf(option)}
                disabled={!option.get("enabled")}
                onClick={() => setEdited({ option, index })}
              >
                <div className={classes.controls}>
                  <span>
                    <MoveActions
                      index={index}
                      isLast={index === options.size - 1}
                      onMove={(to) => onChange(options.delete(index).insert(to, option))}
                    />
                    <ItemAction
                      title="Delete"
                      icon="fa-trash-o"
                      danger
                      onClick={() => onChange(options.delete(index))}
                    />
                  </span>
                </div>
              </TransportOption>
            ))}
          </TransportList>
        )}
      </div>
      {edited && <CcgTransportOptionModal {...edited} dispatch={dispatch} onDone={finishEditing} />}
    </section>
  );
}
