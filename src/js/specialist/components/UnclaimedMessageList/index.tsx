/*
 * Lists one page of the shared inbox with buttons to turn to the others, and leaves loading,
 * failure and emptiness to Loaded. It holds no cases itself: turning a page dispatches a fetch,
 * and the new page comes in through the props. A click on Start goes through claim, which tracks
 * it and then passes the id to the caller.
 */
import type { List, MapOf } from "immutable";
import type { ReactElement } from "react";
import { Loaded } from "../../../common/components/lists/Loaded";
import { EmptyHint } from "../../../common/components/lists/NoResultFoundComponent";
import { PageButtons } from "../../../common/components/lists/PagedTable/PageButtons";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import { trackEvent } from "../../../common/mixpanel";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import { SHARED_INBOX_PAGE } from "../../../common/reducers/messageList";
import type { UserState } from "../../../common/reducers/user";
import { useAimedClicks } from "../../../common/utils/screen/useAimedClicks";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { dispatchToLists } from "../../../common/utils/store/dispatchToLists";
import { UnclaimedMessage } from "./UnclaimedMessage";

type UnclaimedMessageListProps = {
  /** The cases of the page, and where it begins among all. */
  messages: List<CaseRow>;
  offset: number;
  /**
   * Counts the cases of all pages and serves the page buttons. Whether the empty hint appears
   * depends on messages alone.
   */
  total: number;
  load: Load;
  user: MapOf<UserState>;
  onClaimCase: (id: Id) => void;
  dispatch: Dispatch;
};

/** The shared inbox: what has been sent to the user's services and nobody has taken on yet. */
export function UnclaimedMessageList(props: UnclaimedMessageListProps): ReactElement {
  const { messages, offset, total, load, user, onClaimCase, dispatch } = props;
  const aimedClicks = useAimedClicks();
  const page = { offset, max: SHARED_INBOX_PAGE, count: total };
  // Takes the position of a case and not the number of a page. A retry passes the present offset,
  // so it asks for the same page again.
  const turnTo = (start: number): void => {
    dispatchToLists(dispatch, (lists) => lists.FetchSharedInboxPagingData({ offset: start }));
  };
  // The index counts from 0 within the page, and count is the size of that page: the third of ten
  // cases is tracked as index 2 of 10, whatever page it is on. Tracking comes first, so it records
  // the click and not whether the claim succeeds.
  const claim = (id: Id, index: number): void => {
    trackEvent("Start case in list", { index, count: messages.size });
    onClaimCase(id);
  };
  return (
    <Loaded
      load={load}
      what="referrals"
      onRetry={() => turnTo(offset)}
      isEmpty={messages.isEmpty()}
      empty={<EmptyHint text="No new referrals." className="emptyHint" />}
    >
      <div {...aimedClicks}>
        {messages.map((message, index) => (
          <UnclaimedMessage
            key={message.get("id")}
            message={message}
            user={user}
            onClaimCase={(id) => claim(id, index)}
          />
        ))}
      </div>
      <PageButtons {...page} small mostNumbers={10} onFetchAtOffset={turnTo} />
    </Loaded>
  );
}
