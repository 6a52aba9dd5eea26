import type { FieldKind } from "../../../common/records/forms/ReferralForm";

type KindSettings = {
  /** In the list of types. */
  label: string;
  /** What its `description` is: the text beside a box, or the options to choose from. */
  description?: "Checkbox description" | "Options";
  note?: string;
  hasPlaceholder?: boolean;
  /** Services ask patients nothing that needs it. */
  isForPracticesOnly?: boolean;
};

const ONE_A_LINE = "Separate each option with a new line.";
const WITH_DEFAULT = `${ONE_A_LINE} The first line is the default option.`;

/** What can be set for each kind of field, in the order of the list of types. */
export const FIELD_KINDS: Record<FieldKind, KindSettings> = {
  Text: { label: "Short Text", hasPlaceholder: true },
  LongText: { label: "Short Paragraph", hasPlaceholder: true },
  ExtraLongText: { label: "Long Text", hasPlaceholder: true },
  Number: { label: "Number", hasPlaceholder: true },
  Date: { label: "Date" },
  Checkbox: { label: "Checkbox", description: "Checkbox description" },
  Select: { label: "Dropdown Box", description: "Options", note: ONE_A_LINE },
  Radios: { label: "Radio Buttons", description: "Options", note: WITH_DEFAULT },
  Confirmation: { label: "Confirmation", description: "Checkbox description" },
  StaticText: { label: "Formatted Static Text" },
  MultiCheckbox: { label: "Multi Checkbox", description: "Options", note: WITH_DEFAULT },
  MultiDropdown: { label: "Multi Dropdown", description: "Options", note: WITH_DEFAULT, hasPlaceholder: true },
  FileUpload: { label: "File Upload (For questionnaire only)", isForPracticesOnly: true },
  ThankPageText: {
    label: "Final Page Text (For questionnaire only, displayed after submission)",
    isForPracticesOnly: true,
  },
};
