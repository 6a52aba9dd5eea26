import { INITIAL_REFERRAL_FORMS_STATE } from "../../common/reducers/referralForms";
import { createReducer } from "../../common/utils/createReducer";
import { patch, persist } from "../../common/utils/persistent";
import type { ServiceActions } from "../actions/ServiceActions";

/** The forms come with the service's record. */
export const referralForms = createReducer(INITIAL_REFERRAL_FORMS_STATE)
  .reactOnlyTo<typeof ServiceActions>("Service", {
    FetchedService(state, { department, templateKeys = [] }) {
      const forms = persist(department.forms ?? []);
      const openId = state.get("form")?.get("id");
      const form = forms.find((one) => one.get("id") === openId) ?? forms.first() ?? null;
      return patch(state, { forms, form, templateKeys: persist(templateKeys) });
    },
  })
  .build();
