import { SimpleAction } from "../../../common/utils/buildActions";

/** The practice's figures. */
export const analyticsHandlers = {
  FetchPracticeAnalyticsBasedOnTab: SimpleAction(),
};
