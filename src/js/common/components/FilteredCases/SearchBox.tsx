import { Button, Input } from "antd";
import { type ChangeEvent, type ReactElement, useState } from "react";

export type SearchBoxProps = {
  /** What cases are found by. */
  searchedBy: string;
  /** The text that narrows the list now. */
  searchKey: string | null | undefined;
  onSearch: (searchKey: string) => void;
  /** Hears of every keystroke. */
  onType?: (text: string) => void;
};

/** Shows the text in force until another one is typed. */
export function SearchBox({ searchedBy, searchKey, onSearch, onType }: SearchBoxProps): ReactElement {
  const [typed, setTyped] = useState({ text: searchKey ?? "", over: searchKey });
  const take = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    setTyped({ text: target.value, over: searchKey });
    onType?.(target.value);
  };
  return (
    <Input.Search
      placeholder={searchedBy}
      aria-label={searchedBy}
      value={typed.over === searchKey ? typed.text : (searchKey ?? "")}
      enterButton={
        <Button type="primary" icon={<i className="fa fa-search" aria-hidden="true" />}>
          Search
        </Button>
      }
      onChange={take}
      onSearch={(text) => onSearch(text)}
    />
  );
}
