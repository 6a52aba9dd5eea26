import type { Id } from "../../records/UserRecord";
import { http } from "../../utils/http";
import { mustSucceed } from "../../utils/mustSucceed";
import { type Workplace, whileSelecting } from "../../utils/ownOrganisation";

const REQUESTS: Record<Workplace, string> = {
  currentPracticeId: "/user/setCurrentPractice",
  currentManagingPracticeId: "/user/setCurrentManagingPractice",
  currentManagingServiceId: "/user/setCurrentManagingService",
};

/** Makes an organisation the session's. */
export function selectOrganisation(workplace: Workplace, id: Id, address = REQUESTS[workplace]): Promise<void> {
  const fields = workplace === "currentManagingServiceId" ? { departmentId: id } : { practiceId: id };
  return whileSelecting(workplace, id, async () => {
    mustSucceed(await http.post(address, fields, { inAnyOrganisation: true }));
  });
}
