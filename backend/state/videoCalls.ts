import type { CaseRecord } from "../../src/js/common/records/CaseRecord";
import type { Case } from "./Case";
import { isOwn } from "./caseAccess";
import { nextInviteTime } from "./invitations";
import type { Person } from "./people";
import type { State } from "./State";

/** What a page needs to show the room of a video call; the referrer's side has to hear that nobody has come yet. */
export function describeRoom(state: State, viewer: Person, consultation: Case): Partial<CaseRecord> {
  const { id, type, status, specialist } = consultation;
  if (type !== "VIDEO") return {};
  const isInvolved = isOwn(viewer, consultation) || viewer.id === specialist?.id;
  return {
    specialistId: specialist?.id ?? null,
    nextInviteTime: nextInviteTime(consultation),
    ...(status === "ASSIGNED" && isInvolved && { twilioVideoToken: state.videoRooms.tokenFor(id, viewer.id) }),
  };
}
