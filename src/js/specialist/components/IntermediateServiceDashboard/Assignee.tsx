/*
 * Shows who has a case, with a button to remove them, or a placeholder with a button that opens
 * the list of members. It keeps no choice of its own: a click goes out through `onAssign` or
 * `onUnassign`, and the display changes once the owner passes another `assignee`. That change
 * swaps one button for another, so `useKeptFocus` watches the assignee's id and moves the focus
 * along.
 */
import { Button } from "antd";
import type { List } from "immutable";
import {
  type FocusEvent,
  type HTMLAttributes,
  type ReactElement,
  type ReactNode,
  type RefAttributes,
  useEffect,
  useRef,
} from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { PopoverButton } from "../../../common/components/controls/PopoverButton";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import type { ServiceMember } from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./Assignee.module.css";

type AssigneeProps = {
  /**
   * Both `null` and `undefined` stand for nobody, and so does a person without an id.
   */
  assignee?: Persistent<CasePerson> | null;
  members?: List<Persistent<ServiceMember>>;
  onAssign: (memberId: Id) => void;
  onUnassign: () => void;
};

/** Who of the service is to deal with a case. */
export function Assignee({ assignee, members, onAssign, onUnassign }: AssigneeProps): ReactElement {
  const assigneeId = assignee?.get("id");
  const keptFocus = useKeptFocus(assigneeId);
  const choices = (close: () => void): ReactElement => {
    const assign = (memberId: Id): void => {
      // The panel closes before the owner hears of the choice, because a new assignee takes the
      // `PopoverButton` and its panel off the page.
      close();
      onAssign(memberId);
    };
    return (
      <div className={classes.members}>
        {members?.map((member) => (
          <button key={member.get("id")} type="button" onClick={() => assign(member.get("id"))}>
            <DoctorAvatar user={member} caption={member.get("name")} showJobTitle hideOverlay />
          </button>
        ))}
      </div>
    );
  };
  return (
    <div className={classes.assignee} {...keptFocus}>
      {assignee && assigneeId ? (
        <>
          <DoctorAvatar user={assignee} caption={assignee.get("name")} showJobTitle />
          <Button
            type="text"
            size="small"
            aria-label={`Remove ${assignee.get("name")}`}
            icon={<MaterialIcon name="close" />}
            onClick={onUnassign}
          />
        </>
      ) : (
        <>
          <Nobody>Unassigned</Nobody>
          <PopoverButton
            type="text"
            size="small"
            placement="bottom"
            aria-label="Assign"
            icon={<MaterialIcon name="add" />}
            panel={choices}
          />
        </>
      )}
    </div>
  );
}

/** For an element whose button gives way to another one when `state` changes: that takes over the focus. */
function useKeptFocus(state: unknown): HTMLAttributes<HTMLElement> & RefAttributes<HTMLDivElement> {
  const ref = useRef<HTMLDivElement>(null);
  // A ref and not state, since noting the focus needs no new render. It stays true when a focused
  // button is taken away, as long as that removal is not noted as a blur.
  const hasFocus = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new state takes a button away
  useEffect(() => {
    // Both conditions are needed: the focus was in here before, and it has now fallen back to the
    // body. If the user has moved on to another field, it is left there.
    const isLost = hasFocus.current && document.activeElement === document.body;
    if (isLost) ref.current?.querySelector("button")?.focus();
  }, [state]);
  const note = ({ type }: FocusEvent): void => {
    // React's focus and blur events bubble, so the wrapper hears those of its buttons. A move
    // between two of them gives a blur, then a focus, and ends with true.
    hasFocus.current = type === "focus";
  };
  return { ref, onFocus: note, onBlur: note };
}

/**
 * The icon is hidden from screen readers, which leaves the children as the only text they read
 * out.
 */
export function Nobody({ children }: { children: ReactNode }): ReactElement {
  return (
    <div className={classes.nobody}>
      <span className={classes.placeholder}>
        <i className="fa fa-user" aria-hidden="true" />
      </span>
      {children}
    </div>
  );
}
