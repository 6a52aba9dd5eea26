import { type ReactElement, useState } from "react";
import { notify } from "../../../actions/notify";
import type { CorrespondenceType } from "../../../records/patients/CorrespondenceRecord";
import { cleanNumber } from "../../../utils/texts/phoneNumbers";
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
    // One mail can't go to two addresses that only a blank divides; the one before "<" is a name.
    const named = entries.flatMap((entry) =>
      entry
        .trim()
        .replace(/(@\S+(?:>|(?!\s+<)))\s+(?=.*@)/g, "$1\n")
        .split("\n"),
    );
    const refused = named.filter((entry) => !isRecipient(entry, type));
    const taken = named.filter((entry) => !refused.includes(entry));
    onChange([...new Set(type === "SMS" ? taken.map(cleanNumber) : taken)]);
    // Only now: the toolkit empties the field once it has divided a text.
    await null;
    setTyped(refused.join(" "));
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
      tokenSeparators={[",", ";", "\t", "\r\n", "\n"]}
      value={recipients}
      showSearch={{ searchValue: typed, onSearch: setTyped, autoClearSearchValue: false }}
      onChange={take}
    />
  );
}
