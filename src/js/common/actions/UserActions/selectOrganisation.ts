import type { Id } from "../../records/people/UserRecord";
import { pageAddress } from "../../utils/pages/pages";
import { http, type RequestOptions } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { type Workplace, whileSelecting } from "../../utils/session/ownOrganisation";

const REQUESTS: Record<Exclude<Workplace, "currentManagingCcgId">, string> = {
  currentPracticeId: "/user/setCurrentPractice",
  currentManagingPracticeId: "/user/setCurrentManagingPractice",
  currentManagingServiceId: "/user/setCurrentManagingService",
};

type Selection = Pick<RequestOptions, "tellsRefusal"> & { address?: string };

/** Makes an organisation the session's. */
export function selectOrganisation(
  workplace: Workplace,
  id: Id,
  { address = "", tellsRefusal }: Selection = {},
): Promise<void> {
  return whileSelecting(workplace, id, async () => {
    // The server makes a commissioning group the session's when its page is opened, and in no other way.
    if (workplace === "currentManagingCcgId") {
      // By the second time another tab may have selected its own.
      const options = { inAnyOrganisation: true, unread: true, repeatable: false, tellsRefusal };
      await http.get(pageAddress("ccgs", id), undefined, options);
      return;
    }
    const fields = workplace === "currentManagingServiceId" ? { departmentId: id } : { practiceId: id };
    mustSucceed(await http.post(address || REQUESTS[workplace], fields, { inAnyOrganisation: true, tellsRefusal }));
  });
}
