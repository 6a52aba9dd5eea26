/*
 * Shows a titled search form and hands its text to the caller when it is submitted, by the button
 * or the Enter key. The input is uncontrolled: typing causes no render here, and the text is read
 * through a ref at submit time.
 */
import { Button, Input, type InputRef } from "antd";
import { type FormEvent, type ReactElement, useRef } from "react";
import { SearchWell } from "../../doctor/components/ImageLibrary/SearchWell";
import { LabelledField } from "./LabelledField";
import classes from "./SearchPanel.module.css";

type SearchPanelProps = {
  title: string;
  placeholder?: string;
  /** Also with an empty text, for the whole list. */
  onFetch: (text: string) => void;
};

/** The search over a list that the server looks through. */
export function SearchPanel({
  title,
  placeholder = "Search by NHS no., patient's name, or date of birth...",
  onFetch,
}: SearchPanelProps): ReactElement {
  const field = useRef<InputRef>(null);

  function search(event: FormEvent): void {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    onFetch(field.current?.input?.value ?? "");
  }
  return (
    <SearchWell>
      <form onSubmit={search}>
        <LabelledField label={title}>
          {(id) => (
            <div className={classes.row}>
              <Input id={id} ref={field} placeholder={placeholder} />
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
