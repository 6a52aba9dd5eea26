import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { Case } from "../cases/Case";
import { isOwn } from "../cases/caseAccess";
import type { Person } from "../people/people";
import type { State } from "../State";
import { nextInviteTime } from "./invitations";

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
