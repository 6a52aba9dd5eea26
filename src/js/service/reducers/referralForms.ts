/*
 * Feeds the shared referral forms reducer from the service's record: on FetchedService the
 * department's forms and the template keys go through `refreshed` together.
 */
import { referralFormsReducer, refreshed } from "../../common/reducers/referralForms";
import type { ServiceActions } from "../actions/ServiceActions";

/** The forms come with the service's record. */
export const referralForms = referralFormsReducer()
  .reactOnlyTo<typeof ServiceActions>("Service", {
    FetchedService: (state, { department, templateKeys }) =>
      refreshed(state, { forms: department.forms, templateKeys }),
  })
  .build();
