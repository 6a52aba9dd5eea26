import { type ReactElement, useEffect, useRef, useState } from "react";
import type { UserEntry } from "../records/UserEntry";
import { searchText } from "../utils/searchText";
import { useAnswerPlace } from "../utils/useAnswerPlace";
import { PersonSelect } from "./PersonSelect";

type PersonFinderProps = {
  /** Says what to type. */
  prompt: string;
  selected: UserEntry | null;
  /** Asks the server; after a failure nobody is called back. */
  onSearch: (search: { keyword: string; callback: (found: { options: UserEntry[] }) => void }) => unknown;
  onSelect: (person: UserEntry | null) => void;
};

const PAUSE = 500;

/** Finds a person of any organisation, on the server, once the typing pauses. */
export function PersonFinder({ prompt, selected, onSearch, onSelect }: PersonFinderProps): ReactElement {
  const claimAnswer = useAnswerPlace();
  const [text, setText] = useState("");
  /** None as long as the answer to the text is awaited. */
  const [found, setFound] = useState<UserEntry[] | null>(null);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  function search(typed: string): void {
    const isLatest = claimAnswer();
    const keyword = searchText(typed);
    setText(keyword);
    setFound(null);
    clearTimeout(pause.current);
    if (!keyword) return;
    const show = ({ options }: { options: UserEntry[] }): void => {
      if (isLatest()) setFound(options);
    };
    pause.current = setTimeout(() => onSearch({ keyword, callback: show }), PAUSE);
  }

  function choose(person: UserEntry | null): void {
    search("");
    onSelect(person);
  }

  return (
    <PersonSelect
      aria-label={prompt}
      placeholder={prompt}
      notFoundContent={text ? (found ? "No users found matching the keyword" : "Loading...") : prompt}
      people={found ?? []}
      selected={selected}
      search={{ filterOption: false, onSearch: search }}
      onSelect={choose}
    />
  );
}
