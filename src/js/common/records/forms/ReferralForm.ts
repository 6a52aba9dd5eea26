import type { Id } from "../people/UserRecord";
import type { PathwayRecord, TriageHubRecord } from "../services/ServiceRecord";

export type FieldKind =
  | "Text"
  | "LongText"
  | "ExtraLongText"
  | "Number"
  | "Date"
  | "Checkbox"
  | "Select"
  | "Radios"
  | "Confirmation"
  | "StaticText"
  | "MultiCheckbox"
  | "MultiDropdown"
  | "FileUpload"
  | "ThankPageText";

/** Dates as "YYYY-MM-DD", several chosen options one per line. */
export type FieldAnswer = string | number | boolean | null;

/** A picture above a field: stored under its id, or, not saved yet, as a "data:" address. */
export type FieldPicture = { id: Id | null; data?: string };

export type ReferralFormField = {
  id: Id;
  /** The field that this one was copied from; recorded answers may refer to either. */
  originalFieldId?: Id | null;
  /** The prompt, as HTML. */
  name?: string;
  /** The prompt as text, for messages and reports. */
  cleanedName?: string;
  componentType: FieldKind;
  /** "FileUpload" and "ThankPageText" are pages of their own in a patient's questionnaire. */
  fieldKey?: string;
  type?: string;
  /** The options, one per line, or the text beside a tick box. */
  description?: string | null;
  placeholder?: string | null;
  required?: boolean;
  /** Leaves a static text out of reports. */
  hideOnReport?: boolean;
  unit?: string | null;
  /** The bounds of a number, or of how many files may be uploaded. */
  numericValueMin?: number | string | null;
  numericValueMax?: number | string | null;

  /** Where the field starts on wide screens, counted from 1; without both it has no place there. */
  row?: number | null;
  col?: number | null;
  rowSpan?: number | null;
  colSpan?: number | null;
  rowMobile?: number | null;
  colMobile?: number | null;
  rowSpanMobile?: number | null;
  colSpanMobile?: number | null;
  pictureDesktop?: FieldPicture | null;
  pictureMobile?: FieldPicture | null;

  /** The field is shown only while that other field has the answer `dependentValue`. */
  dependentFieldId?: Id | null;
  dependentValue?: string | null;
  /** Where in the data of an e-RS referral its first answer is found: keys joined by dots. */
  thirdPartyDataKey?: string | null;

  value?: FieldAnswer;
  /** Which of the typed answers below repeats `value`. */
  valueField?: "textValue" | "numericValue" | "booleanValue" | "dateValue";
  textValue?: FieldAnswer;
  numericValue?: FieldAnswer;
  booleanValue?: FieldAnswer;
  dateValue?: FieldAnswer;
};

/** What an organisation uses a form for. Practices have questionnaires alone. */
export type FormType = "inputForm" | "outputForm" | "chatForm" | "prescreenForm" | "questionnaireForm";

/** Where a form is used, at all or for one purpose. */
export type FormUsages = {
  formType?: FormType;
  usedByService?: boolean;
  usedByPathways?: PathwayRecord[];
  usedByTriageHubs?: TriageHubRecord[];
  usedByPractice?: boolean;
  used?: boolean;
};

/** A form laid out on two grids, one for wide and one for narrow screens. */
export type ReferralForm = {
  id: Id;
  name: string;
  fields: ReferralFormField[];
  /** Track sizes in "fr", "px" or "%", separated by white space; none is one track of "1fr". */
  gridTemplateCols?: string | null;
  gridTemplateRows?: string | null;
  gridTemplateColsMobile?: string | null;
  gridTemplateRowsMobile?: string | null;

  /** The designer alone holds these two: edits that are not saved yet, and the uses shown in their dialog. */
  changed?: boolean;
  usages?: FormUsages | null;
};

/** An answer as a case records it. */
export type FieldValue = { id?: Id; field: ReferralFormField; value?: FieldAnswer } & Pick<
  ReferralFormField,
  "textValue" | "numericValue" | "booleanValue" | "dateValue"
>;
