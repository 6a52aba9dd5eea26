import type { ReferralForm, ReferralFormField } from "../../records/forms/ReferralForm";
import type { FormRow } from "../../reducers/formFields";
import type { FormLayout } from "../../utils/cases/referralForm";
import { SimpleAction } from "../../utils/store/buildActions";
import type { Persistent } from "../../utils/store/persistent";

type Field = Persistent<ReferralFormField>;

/** What changes the open form alone, until that is saved. */
export const designHandlers = {
  UpdateReferralForm: SimpleAction<Partial<ReferralForm>>(),
  SetReferralFormLayout: SimpleAction<FormLayout>(),
  /** Back to the form as the server keeps it. */
  DiscardReferralFormChanges: SimpleAction(),
  /** It takes no edits while another form is on its way to its place: they would be lost with it. */
  HoldReferralForm: SimpleAction(),
  ReleaseReferralForm: SimpleAction(),

  SelectReferralFormField: SimpleAction<Field | null>(),
  /** It has no place yet, and is selected. */
  AddReferralFormField: SimpleAction(),
  UpdateSelectedField: SimpleAction<Partial<ReferralFormField>>(),
  /** Its options have been written: whatever waits for one of them follows. */
  LeaveReferralFormOptions: SimpleAction(),
  CopyReferralFormField: SimpleAction<{ isMobile: boolean }>(),
  RemoveReferralFormField: SimpleAction<Field>(),

  /** The fields follow a track that was added below this row, or this one's end. */
  InsertRow: SimpleAction<FormRow>(),
  RemoveRow: SimpleAction<FormRow>(),
};
