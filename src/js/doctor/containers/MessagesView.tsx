/*
 * Draws one list of cases or bookings below a breadcrumb, and turns what the user does there into
 * dispatched actions. Data comes down as props from the store's message list, and the panel's
 * callbacks go back up as actions on messages, live calls or the user. The component keeps no
 * state of its own, and memo skips a render when every prop is identical to the one before. The
 * period decides both the breadcrumb's name and which of the panel's four flags is set.
 */
import type { MapOf } from "immutable";
import { memo, type ReactElement } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { trackEvent } from "../../common/mixpanel";
import type { Load } from "../../common/reducers/loads";
import type { MessageListState } from "../../common/reducers/messageList";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { DoctorMessagesPanel } from "../components/cases/DoctorMessagesPanel";
import { NavigationBreadcrumb } from "../components/frame/NavigationBreadcrumb";
import { favouritesOf } from "../utils/favouritesOf";
import { sectionsOf } from "./sections";

/**
 * The creators are taken out once, when the module loads. Replacing one on the Actions object
 * afterwards has no effect on this view.
 */
const {
  CancelBooking,
  DeleteConsultation,
  FetchMessagesAtOffset,
  FilterMessageList,
  RateCase,
  ReadReport,
  RetractConsultation,
} = MessageListActions.Actions;
const { SwitchElectronicSign } = UserActions.Actions;
const {
  ApproveEmisReport,
  ApproveSystemOneReport,
  CommentOutcome,
  ShowUploadShareFiles,
  EditDraftConsultation,
  MakingBookingCall,
  ResendExpiredQuestion,
  ResumeCall,
} = LiveCallActions.Actions;

/** Asked for whatever an address names. */
const PERIOD_NAMES = new Map([
  ["outstanding", "Awaiting response"],
  ["drafts", "Drafts"],
  ["bookings", "My Bookings"],
  ["completed", "Inbox"],
]);

/** Given to the list, it is enough: the list opens the dialog by itself. */
function offerTransport(): void {}

type MessagesViewProps = {
  /**
   * A plain string, not a closed set. "drafts" gives the name Drafts and sets only the drafts
   * flag; a period that is not in PERIOD_NAMES gives an empty name and leaves all four flags
   * false.
   */
  period: string;
  list: MapOf<MessageListState>;
  load: Load;
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The cases or bookings of one period. */
export const MessagesView = memo(function MessagesView(props: MessagesViewProps): ReactElement {
  const { period, list, load, user, dispatch } = props;
  const sections = sectionsOf(dispatch);
  // May be missing or empty. Only a collection with at least one entry makes the view pass
  // offerTransport; otherwise the handler is undefined, which tells the panel that there is
  // nothing to attach.
  const transportOptions = user.get("transportOptions");
  // The way home from here is tracked before the section opens. The period's own breadcrumb entry
  // is not tracked in this view and simply opens the same period again.
  const goHome = (): void => {
    trackEvent("Click Navigation Home");
    sections.openHome();
  };
  // The handlers are made anew on each render, so the panel can't rely on their identity. Most
  // pass their argument straight on; onRate packs its two into one object, and
  // onShowExpiredQuestion dispatches nothing when the id is missing or otherwise falsy.
  return (
    <>
      <NavigationBreadcrumb
        naviItems={{
          path: "Home",
          onClick: goHome,
          child: { path: PERIOD_NAMES.get(period) ?? "", onClick: () => sections.openPeriod(period) },
        }}
      />
      <DoctorMessagesPanel
        load={load}
        messages={list.get("messages")}
        offset={list.get("offset")}
        max={list.get("max")}
        count={list.get("count")}
        outstanding={period === "outstanding"}
        completed={period === "completed"}
        drafts={period === "drafts"}
        bookings={period === "bookings"}
        searchFilter={list.get("filter")}
        caseFilter={list.get("caseFilter")}
        user={user}
        dispatch={dispatch}
        {...favouritesOf(dispatch)}
        onShowFavourites={sections.openSpecialists}
        onFetchAtOffset={(offset) => dispatch(FetchMessagesAtOffset(offset))}
        onRate={(id, rating) => dispatch(RateCase({ id, rating }))}
        onReadReport={(call) => dispatch(ReadReport(call))}
        onShowDraftConsultation={(id) => dispatch(EditDraftConsultation(id))}
        onResumeCall={(call) => dispatch(ResumeCall(call))}
        onShowExpiredQuestion={(id) => id && dispatch(ResendExpiredQuestion(id))}
        onRetractConsultation={(id) => dispatch(RetractConsultation(id))}
        onDeleteConsultation={(id) => dispatch(DeleteConsultation(id))}
        makeBookingCall={(call) => dispatch(MakingBookingCall(call))}
        onCancelBooking={(booking) => dispatch(CancelBooking(booking))}
        onShowUploadShareFiles={(folder) => dispatch(ShowUploadShareFiles(folder))}
        onCommentOutcome={(call) => dispatch(CommentOutcome(call))}
        transportOptions={transportOptions}
        onAttachTransportOption={transportOptions?.size ? offerTransport : undefined}
        onApproveEmisReport={(call) => dispatch(ApproveEmisReport(call))}
        onApproveSystemOneReport={(call) => dispatch(ApproveSystemOneReport(call))}
        onFilterMessageList={(filter) => dispatch(FilterMessageList(filter))}
        onSwitchElectronicalSign={(request) => dispatch(SwitchElectronicSign(request))}
      />
    </>
  );
});
