/** What goes with a specialist who is removed from a service. */
export const SPECIALIST_LOSSES =
  "Their booked calls are cancelled. Their duties are deleted from the roster, and don't come back if you add them again.";
