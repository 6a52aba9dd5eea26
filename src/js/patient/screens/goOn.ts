import { PatientActions } from "../actions/PatientActions";
import { lastAnsweredBefore } from "../reducers/questions";
import type { ScreenProps } from "./ScreenProps";

const { GotoFormFieldPage, ShowNextFormField } = PatientActions.Actions;

/** From a question that is answered to the next one that is not, or to the review. */
export function goOn({ store, dispatch }: ScreenProps): void {
  const last = lastAnsweredBefore(store.get("patient"));
  if (last) dispatch(GotoFormFieldPage(last));
  dispatch(ShowNextFormField());
}
