import type { ReactElement } from "react";

/** What is sent may be looked at days later, and nobody can say how long whoever waits will do so. */
export function NotForEmergencies(): ReactElement {
  return <p>This is not for emergencies: call 999, or 111 when it is urgent.</p>;
}
