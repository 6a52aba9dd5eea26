/*
 * Lets the user search for a practice by name and hands the picked option to the caller, who owns
 * the choice. Typing starts a request, and its answer is stored together with the text it belongs
 * to. Options are listed only while that text is still the typed one.
 */
import { Button, type GetRef, Select } from "antd";
import { type ReactElement, useRef, useState } from "react";
import { reportFailure } from "../../../../common/actions/attempt";
import { useAnswerPlace } from "../../../../common/utils/server/useAnswerPlace";
import classes from "./ReportDestinationForm.module.css";
import { onSearchPracticeWithMailbox, type PracticeOption } from "./searchPractices";

type PracticeSelectProps = { practice: PracticeOption | null; onChoose: (practice: PracticeOption | null) => void };

/**
 * Its empty text equals the initial one, so the field counts as answered, with no options, before
 * anything is typed.
 */
const NOT_ASKED = { text: "", options: [] as PracticeOption[] };

/** Finds a practice that reports can be sent to. */
export function PracticeSelect({ practice, onChoose }: PracticeSelectProps): ReactElement {
  const select = useRef<GetRef<typeof Select>>(null);
  const claimAnswer = useAnswerPlace();
  const [text, setText] = useState("");
  const [found, setFound] = useState(NOT_ASKED);

  const search = async (typed: string): Promise<void> => {
    setText(typed);
    // The place is claimed before waiting and checked afterwards. If "As" is answered after "Ash"
    // was typed, its options are dropped.
    const isLatest = claimAnswer();
    try {
      const options = await onSearchPracticeWithMailbox(typed);
      if (isLatest()) setFound({ text: typed, options });
    } catch (error) {
      reportFailure(error);
    }
  };
  const choose = (chosen: PracticeOption | undefined): void => {
    if (chosen) onChoose(chosen);
    select.current?.blur();
  };

  // False from a keystroke until its answer arrives, and also after a failed request. The list is
  // empty then, and the message that no practice was found is held back, since nothing is known
  // yet.
  const isAnswered = found.text === text;
  return (
    <div className={classes.practice} data-field>
      <Select
        ref={select}
        aria-label="Another GP practice"
        placeholder="Select practice"
        suffix={null}
        labelInValue
        value={practice && { value: practice.value, label: practice.label }}
        // Those that were found for an earlier text would be chosen for this one.
        options={isAnswered ? found.options : []}
        showSearch={{ filterOption: false, onSearch: search }}
        notFoundContent={
          text ? isAnswered && "No GP practice of this name has a mailbox" : "Enter name of the GP practice"
        }
        optionRender={({ data }) => (
          <>
            {data.label}
            <div className={classes.mailbox}>{data.mailbox}</div>
          </>
        )}
        onSelect={(_value, option) => choose(option)}
      />
      {practice && (
        <Button
          type="text"
          title="Select another practice"
          aria-label="Select another practice"
          onClick={() => onChoose(null)}
        >
          ×
        </Button>
      )}
    </div>
  );
}
