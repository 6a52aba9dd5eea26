import { type ReactElement, useState } from "react";
import { notify } from "../../../actions/notify";
import type { CorrespondenceType } from "../../../records/patients/CorrespondenceRecord";
import { OptionSelect } from "../../controls/OptionSelect";
import { FOCUS_FIRST } from "../../dialogs/Dialog";
import { isRecipient } from "./letterDraft";

type RecipientsInputProps = {
  id: string;
  type: CorrespondenceType;
  recipients: string[];
  onChange: (recipients: string[]) => void;
};

const TEXTS: Record<CorrespondenceType, { hint: string; empty: string; invalid: string }> = {
  SMS: {
    hint: "Phone number(s)",
    empty: "Please enter a mobile phone number",
    invalid: "The mobile phone number is invalid.",
  },
  EMAIL: {
    hint: "E-mail address",
    empty: "Please enter an e-mail address",
    invalid: "The e-mail address is invalid.",
  },
};

/** One entry after the other; each is looked at as it is finished. */
export function RecipientsInput({ id, type, recipients, onChange }: RecipientsInputProps): ReactElement {
  const { hint, empty, invalid } = TEXTS[type];
  const [typed, setTyped] = useState("");

  /** What is refused can be put right. */
  async function take(entries: string[]): Promise<void> {
    // The toolkit takes somebody out again who is entered a second time.
    if (recipients.includes(typed) && !entries.includes(typed)) return setTyped("");
    const refused = entries.filter((entry) => !isRecipient(entry, type));
    onChange(entries.filter((entry) => !refused.includes(entry)));
    setTyped(refused.join(", "));
    if (refused.length) await notify("error", invalid, { key: "recipients" });
  }
  return (
    <OptionSelect
      {...FOCUS_FIRST}
      id={id}
      mode="tags"
      suffix={null}
      placeholder={hint}
      notFoundContent={empty}
      tokenSeparators={[",", ";"]}
      value={recipients}
      showSearch={{ searchValue: typed, onSearch: setTyped, autoClearSearchValue: false }}
      onChange={take}
    />
  );
}
