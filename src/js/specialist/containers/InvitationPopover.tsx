import { Button, Popover } from "antd";
import { type ReactElement, useEffect, useRef, useState } from "react";
import { InvitationActions } from "../../common/actions/InvitationActions";
import { DoctorAvatar } from "../../common/components/DoctorAvatar";
import type { Invitation } from "../../common/records/calls/Invitation";
import { LAYERS } from "../../common/styles/theme";
import { fetchScreensAhead } from "../../common/utils/pages/later";
import { useIdentityKey } from "../../common/utils/screen/useIdentityKey";
import { useIsCovered } from "../../common/utils/session/useIsCovered";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import classes from "./InvitationPopover.module.css";

const { InvitationAccept, InvitationRefuse } = InvitationActions.Actions;

/** Right below the button. A wide page scrolls its header away, and the question stays. */
const BELOW_HEADER = { position: "fixed", top: "max(83px, var(--header-in-sight, 0px) + 11px)" } as const;

/** So long nobody has seen who invites: a click was meant for what they are at. */
const FIRST_LOOK = 1000;

type InvitationProps = { invitation: Persistent<Invitation> | null; dispatch: Dispatch };

/** A referrer's invitation to a call, below the button that it hangs from. A click anywhere else refuses it. */
export function InvitationPopover({
  invitation,
  dispatch,
  children,
}: InvitationProps & { children: ReactElement }): ReactElement {
  const key = useIdentityKey(invitation);
  return (
    <Popover
      open={invitation !== null}
      // An Escape that was meant for something else must not refuse it.
      trigger={[]}
      placement="bottom"
      styles={{ root: BELOW_HEADER }}
      // Above notices, which stand there, too.
      zIndex={LAYERS.topMost - 1}
      content={invitation && <Question key={key} invitation={invitation} dispatch={dispatch} />}
    >
      {children}
    </Popover>
  );
}

function Question({ invitation, dispatch }: { invitation: Persistent<Invitation>; dispatch: Dispatch }): ReactElement {
  const [accepted, setAccepted] = useState(false);
  const [isWanted, setIsWanted] = useState(false);
  const call = invitation.get("call");
  const doctor = call.get("doctor");
  async function accept(): Promise<void> {
    setAccepted(true);
    setIsWanted(true);
    await dispatch(InvitationAccept({ id: call.get("id") }));
    // When another call has to end first, it is still there.
    setAccepted(false);
  }
  // Whoever accepts is in the call at once.
  useEffect(fetchScreensAhead, []);
  const question = useRef<HTMLDivElement>(null);
  const isLocked = useIsCovered();
  useEffect(() => {
    // Whoever has to end something else first does so by a click elsewhere, and whoever unlocks the page hasn't seen it.
    if (isWanted || isLocked) return;
    const seenAt = performance.now() + FIRST_LOOK;
    function refuseElsewhere({ target, timeStamp }: globalThis.MouseEvent): void {
      if (timeStamp > seenAt && !question.current?.contains(target as Node)) dispatch(InvitationRefuse());
    }
    // Before whatever is clicked: cards of cases keep their clicks to themselves.
    document.addEventListener("click", refuseElsewhere, true);
    return () => document.removeEventListener("click", refuseElsewhere, true);
  }, [isWanted, isLocked, dispatch]);
  return (
    <div ref={question} role="alert" className={classes.invitation}>
      <DoctorAvatar user={doctor} hideOverlay />
      <p>
        {doctor?.get("name")} is inviting you to a {call.get("type").toLowerCase()} call.
      </p>
      <div className={classes.answers}>
        <Button
          size="small"
          icon={<i className="fa fa-times" aria-hidden="true" />}
          disabled={accepted}
          onClick={() => dispatch(InvitationRefuse())}
        >
          Refuse
        </Button>
        <Button
          size="small"
          type="primary"
          danger
          icon={<i className="fa fa-check" aria-hidden="true" />}
          loading={accepted}
          onClick={accept}
        >
          Accept
        </Button>
      </div>
    </div>
  );
}
