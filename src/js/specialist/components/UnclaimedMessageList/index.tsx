import type { List, MapOf } from "immutable";
import type { ReactElement } from "react";
import { EmptyHint } from "../../../common/components/NoResultFoundComponent";
import { PageButtons } from "../../../common/components/PagedTable/PageButtons";
import { useTurnBack } from "../../../common/components/PagedTable/useTurnBack";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import { trackEvent } from "../../../common/mixpanel";
import type { Id } from "../../../common/records/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/buildActions";
import { dispatchToLists } from "../../utils/dispatchToLists";
import { UnclaimedMessage } from "./UnclaimedMessage";

/** The server's own. */
const PAGE_SIZE = 20;

type UnclaimedMessageListProps = {
  /** The cases of the page, and where it begins among all. */
  messages: List<CaseRow>;
  offset: number;
  total: number;
  user: MapOf<UserState>;
  onClaimCase: (id: Id) => void;
  dispatch: Dispatch;
};

/** The shared inbox: what has been sent to the user's services and nobody has taken on yet. */
export function UnclaimedMessageList(props: UnclaimedMessageListProps): ReactElement | null {
  const { messages, offset, total, user, onClaimCase, dispatch } = props;
  const page = { offset, max: PAGE_SIZE, count: total };
  const turnTo = (start: number): void => {
    dispatchToLists(dispatch, (lists) => lists.FetchSharedInboxPagingData({ offset: start }));
  };
  const isTurningBack = useTurnBack(page, messages.isEmpty(), turnTo);
  if (isTurningBack) return null;

  const claim = (id: Id, index: number): void => {
    trackEvent("Start case in list", { index, count: messages.size });
    onClaimCase(id);
  };
  return (
    <>
      {messages.isEmpty() && <EmptyHint text="No new referrals." className="emptyHint" />}
      {messages.map((message, index) => (
        <UnclaimedMessage
          key={message.get("id")}
          message={message}
          user={user}
          onClaimCase={(id) => claim(id, index)}
        />
      ))}
      <PageButtons {...page} small mostNumbers={10} onFetchAtOffset={turnTo} />
    </>
  );
}
