import { type ChangeEvent, type KeyboardEvent, useState } from "react";
import { cleanNumber, mobilePhoneValid } from "../../../utils/texts/phoneNumbers";

type MobileNumber = {
  /** What the field shows, cleaned: the only number that anything is sent to. */
  number: string;
  isWrong: boolean;
  field: {
    value: string;
    onChange: (event: ChangeEvent<HTMLInputElement>) => void;
    onBlur: () => void;
    onKeyDown: (event: KeyboardEvent) => void;
  };
};

/** A number that is taken over when its field is left; an emptied field stays empty. */
export function useMobileNumber(onRecord: string): MobileNumber {
  const [taken, setTaken] = useState(() => cleanNumber(onRecord));
  const [typed, setTyped] = useState<string>();
  const shown = typed ?? taken;
  const number = cleanNumber(shown);

  const take = (): void => {
    setTaken(number);
    setTyped(undefined);
  };
  // Enter on a number that is new says only that it is complete: it can be read once more before anything is sent.
  const answerKey = (event: KeyboardEvent): void => {
    if (event.key !== "Enter") return;
    if (event.repeat || number !== taken) event.preventDefault();
    take();
  };
  return {
    number,
    // A number is not called wrong while it is typed for the first time.
    isWrong: [number, taken].every((each) => each !== "" && !mobilePhoneValid(each)),
    field: { value: shown, onChange: ({ target }) => setTyped(target.value), onBlur: take, onKeyDown: answerKey },
  };
}
