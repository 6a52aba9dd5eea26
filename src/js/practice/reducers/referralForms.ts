import { referralFormsReducer } from "../../common/reducers/referralForms";

/** The forms come with the practice's record. */
export const referralForms = referralFormsReducer().build();
