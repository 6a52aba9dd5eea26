/*
 * Joins a text box and a button into one search: both the button and the Enter key hand the box's
 * current text to `onSearch`.
 */
import { Button } from "antd";
import { type ComponentProps, type KeyboardEvent, type ReactElement, useRef } from "react";
import { TextBox } from "../controls/TextBox";
import classes from "./SearchField.module.css";

type SearchFieldProps = ComponentProps<typeof TextBox> & { onSearch: (text: string) => void };

/** Searches when its button or Enter is pressed. */
export function SearchField({ onSearch, ...attributes }: SearchFieldProps): ReactElement {
  const field = useRef<HTMLInputElement>(null);
  const search = (): void => onSearch(field.current?.value ?? "");
  // While an input method is composing, Enter only confirms the characters being picked, so it
  // must not start a search.
  const searchOnEnter = ({ key, nativeEvent }: KeyboardEvent): void => {
    if (key === "Enter" && !nativeEvent.isComposing) search();
  };
  return (
    <div className={classes.field}>
      <TextBox ref={field} type="search" {...attributes} onKeyDown={searchOnEnter} />
      <Button aria-label="Search" icon={<i className="fa fa-search" aria-hidden="true" />} onClick={search} />
    </div>
  );
}
