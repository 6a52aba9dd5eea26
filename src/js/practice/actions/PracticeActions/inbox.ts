import { SimpleAction } from "../../../common/utils/buildActions";

/** The practice's cases, whoever sent them. */
export const inboxHandlers = {
  FetchPracticeConsultationFilter: SimpleAction(),
  FetchPracticeHistoricalCases: SimpleAction<number | undefined>(),
};
