import type { ReactElement } from "react";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { DestinationRow } from "./DestinationRow";

type TextMessageRowProps = {
  checked?: boolean;
  /** Without it the practice always sends one. */
  onCheck?: (checked: boolean) => void;
  /** The row beside the tick box was pressed. */
  onPress: () => void;
  phoneNumber?: string | null;
  /** The case began with what the patient has answered, from a number that stays. */
  isFromQuestion: boolean;
};

/** The patient's own copy. */
export function TextMessageRow({ phoneNumber, isFromQuestion, onPress, ...row }: TextMessageRowProps): ReactElement {
  return (
    <DestinationRow
      {...row}
      label="Send to the patient via SMS:"
      explanation={
        isFromQuestion
          ? "The patient will receive a copy of the specialist's report."
          : "The patient will receive a copy of the request for an opinion as well as the specialist’s report."
      }
      onClick={onPress}
    >
      {/* Does what a press anywhere on the row does, for the keyboard, too. */}
      {isFromQuestion ? phoneNumber : <TextLink>{phoneNumber || "Enter patient’s mobile number"}</TextLink>}
    </DestinationRow>
  );
}
