import { Button, Input } from "antd";
import { type ChangeEvent, type ReactElement, useState } from "react";
import { SearchGroup } from "./listBlocks";

export type SearchBlockProps = {
  title?: string;
  /** What cases are found by. */
  searchedBy: string;
  /** The text that narrows the list now. */
  searchKey: string | null | undefined;
  onSearch: (searchKey: string) => void;
  /** Hears of every keystroke. */
  onType?: (text: string) => void;
  /** How many were found; nothing until the server has told it. */
  count: number | null | undefined;
};

/** Above a list. It shows the text in force until another one is typed; once that is emptied, the whole list is back. */
export function SearchBlock(props: SearchBlockProps): ReactElement {
  const { title = "Search cases", searchedBy, searchKey, onSearch, onType, count } = props;
  const [typed, setTyped] = useState({ text: searchKey ?? "", over: searchKey });
  const take = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    setTyped({ text: target.value, over: searchKey });
    onType?.(target.value);
    if (searchKey && !target.value) onSearch("");
  };
  return (
    <SearchGroup>
      <h2 className="title">{title}</h2>
      <Input.Search
        placeholder={searchedBy}
        aria-label={searchedBy}
        autoComplete="off"
        value={typed.over === searchKey ? typed.text : (searchKey ?? "")}
        enterButton={
          <Button type="primary" icon={<i className="fa fa-search" aria-hidden="true" />}>
            Search
          </Button>
        }
        onChange={take}
        onSearch={(text) => onSearch(text)}
      />
      {typeof count === "number" && <div className="total">Found {count} items</div>}
    </SearchGroup>
  );
}
