/*
 * Declares the actions for the referrer's case lists and for the dialogs about a single case, such
 * as a further question, a report or missing outcomes. They are all plain actions, described here
 * by their payload type alone, so no request is sent from this code. Loading is split in two:
 * FetchMessages carries the filter that is asked for, FetchedMessages the page that came back.
 */
import type { CaseListEntry, CaseRecord } from "../../common/records/CaseRecord";
import type { PatientFileRecord } from "../../common/records/PatientFolderRecord";
import type { BookingFilter, CaseFilter, MissingOutcomes } from "../../common/reducers/messageList";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { Persistent } from "../../common/utils/persistent";

/**
 * The data is typed unknown, so whoever reads it has to narrow it first.
 */
export type ToggledRow = { shown: boolean; data: unknown };

type MessagePage = {
  messages: CaseListEntry[];
  period: string;
  offset: number;
  count: number;
  unclaimedCases?: CaseListEntry[];
  unclaimedCount?: number;
  /**
   * Null and a missing filter are both allowed, just as FilterMessageList takes null for no
   * filter.
   */
  filter?: BookingFilter | null;
};

/** The referrer's case lists. */
export const MessageListActions = buildActions({
  FetchMessages: SimpleAction<CaseFilter>(),
  FetchedMessages: SimpleAction<MessagePage>(),
  FetchedSharedInboxPagingData: SimpleAction<{ items: CaseListEntry[]; count: number }>(),
  FilterMessageList: SimpleAction<BookingFilter | null>(),
  ToggledRow: SimpleAction<ToggledRow>(),

  ShowFurtherQuestionModal: SimpleAction<Persistent<CaseRecord>>(),
  HideFurtherQuestionModal: SimpleAction(),
  AttachFileToConsultationReply: SimpleAction<PatientFileRecord>(),
  RemoveAttachedFileFromConsultationReply: SimpleAction<number>(),
  AttachedFileChanged: SimpleAction<{ consultation: CaseRecord }>(),

  ReadReport: SimpleAction<Persistent<CaseRecord>>(),
  HideReport: SimpleAction(),

  PromptingForCaseOutcomes: SimpleAction<MissingOutcomes | undefined>(),
  CancelPromptForCaseOutcomes: SimpleAction(),
});
