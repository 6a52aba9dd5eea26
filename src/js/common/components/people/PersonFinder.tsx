import { type KeyboardEvent, type ReactElement, useEffect, useRef, useState } from "react";
import type { UserEntry } from "../../records/people/UserEntry";
import { useAnswerPlace } from "../../utils/server/useAnswerPlace";
import { searchText } from "../../utils/texts/searchText";
import { PersonSelect } from "./PersonSelect";

type PersonFinderProps = {
  /** Says what to type. */
  prompt: string;
  selected: UserEntry | null;
  /** Found before anything is typed. */
  offered?: Iterable<UserEntry>;
  /** When the server knows nobody. */
  nobody?: string;
  /** Asks the server; after a failure nobody is called back. */
  onSearch: (search: { keyword: string; callback: (found: { options: UserEntry[] }) => void }) => unknown;
  onSelect: (person: UserEntry | null) => void;
};

const PAUSE = 500;

const FAILED = "The search could not be completed. Please type the name again.";

/** Finds a person of any organisation, on the server, once the typing pauses. */
export function PersonFinder(props: PersonFinderProps): ReactElement {
  const { prompt, selected, offered = [], nobody = "No users found matching the keyword", onSearch, onSelect } = props;
  const claimAnswer = useAnswerPlace();
  const [text, setText] = useState("");
  /** None as long as the answer to the text is awaited. */
  const [found, setFound] = useState<UserEntry[] | null>([...offered]);
  const [hasFailed, setHasFailed] = useState(false);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  function search(typed: string): void {
    const isLatest = claimAnswer();
    const keyword = searchText(typed);
    setText(keyword);
    setFound(null);
    setHasFailed(false);
    clearTimeout(pause.current);
    if (!keyword) return;
    let isAnswered = false;
    const show = ({ options }: { options: UserEntry[] }): void => {
      isAnswered = true;
      if (isLatest()) setFound(options);
    };
    pause.current = setTimeout(async () => {
      await onSearch({ keyword, callback: show });
      if (isLatest()) setHasFailed(!isAnswered);
    }, PAUSE);
  }

  function choose(person: UserEntry | null): void {
    search("");
    onSelect(person);
  }

  /** The toolkit would close its empty list, and take the typed name away. */
  function keepText(event: KeyboardEvent): void {
    if (event.key === "Enter" && text && !found?.length) event.stopPropagation();
  }

  return (
    <PersonSelect
      aria-label={prompt}
      placeholder={prompt}
      notFoundContent={text ? (hasFailed ? FAILED : found ? nobody : "Loading...") : prompt}
      people={found ?? []}
      selected={selected}
      search={{ filterOption: false, onSearch: search }}
      onInputKeyDown={keepText}
      onSelect={choose}
    />
  );
}
