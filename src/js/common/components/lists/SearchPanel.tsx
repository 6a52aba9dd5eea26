import { Button, Input } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { LabelledField } from "../controls/LabelledField";
import classes from "./SearchPanel.module.css";
import { SearchWell } from "./SearchWell";

type SearchPanelProps = {
  title: string;
  placeholder?: string;
  /** What the shown list was searched for; none empties the field, because the whole list is back. */
  filter: string | null;
  /** Also with an empty text, for the whole list. */
  onFetch: (text: string) => void;
};

/** The search over a list that the server looks through. */
export function SearchPanel({
  title,
  placeholder = "Search by NHS no., patient's name, or date of birth...",
  filter,
  onFetch,
}: SearchPanelProps): ReactElement {
  const [text, setText] = useState(filter ?? "");
  const isWhole = !filter;
  const [wasWhole, setWasWhole] = useState(isWhole);
  if (isWhole !== wasWhole) {
    setWasWhole(isWhole);
    if (isWhole) setText("");
  }

  function search(event: FormEvent): void {
    event.preventDefault();
    onFetch(text);
  }
  return (
    <SearchWell>
      <form onSubmit={search}>
        <LabelledField label={title}>
          {(id) => (
            <div className={classes.row}>
              <Input
                id={id}
                autoComplete="off"
                value={text}
                placeholder={placeholder}
                onChange={(event) => setText(event.target.value)}
              />
              <Button type="primary" danger htmlType="submit">
                Search
              </Button>
            </div>
          )}
        </LabelledField>
      </form>
    </SearchWell>
  );
}
