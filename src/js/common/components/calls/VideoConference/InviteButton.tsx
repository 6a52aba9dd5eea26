import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { serverNow } from "../../../utils/server/serverNow";
import { Countdown } from "../../controls/Countdown";

type InviteButtonProps = {
  /** From when it is possible again, in milliseconds since 1970. */
  nextInviteTime: number;
  onInvite: () => unknown;
};

/** Specialists are not rung every other second. After an invitation that failed it can be tried at once. */
export function InviteButton({ nextInviteTime, onInvite }: InviteButtonProps): ReactElement {
  const [over, setOver] = useState(0);
  const [isInviting, setIsInviting] = useState(false);
  const isTooSoon = nextInviteTime > serverNow() && over !== nextInviteTime;

  async function invite(): Promise<void> {
    setIsInviting(true);
    try {
      await onInvite();
    } finally {
      setIsInviting(false);
    }
  }
  return (
    <Button
      title="Send invitation to available specialists"
      disabled={isTooSoon || isInviting}
      icon={<i className="fa fa-handshake-o" aria-hidden="true" />}
      onClick={invite}
    >
      Invite{isTooSoon && "\u00a0"}
      {isTooSoon && (
        <Countdown
          key={nextInviteTime}
          until={nextInviteTime}
          clock={serverNow}
          onEnd={() => setOver(nextInviteTime)}
        />
      )}
    </Button>
  );
}
