/*
 * Offers a popover with the default message and the user's own templates, and hands the chosen
 * text to onChange. New and deleted templates change nothing here: add and remove pass the whole
 * new list to onChangeSelectTemps, and the list shown follows when the parent gives new options.
 * Only the draft is kept in the widget's own state.
 */
import { Button } from "antd";
import { type ReactElement, useRef, useState } from "react";
import { firstClick } from "../../../utils/screen/firstClick";
import { MaterialIcon } from "../../controls/MaterialIcon";
import { PopoverButton } from "../../controls/PopoverButton";
import classes from "./ImageRequest.module.css";
import { DEFAULT_MESSAGE } from "./invitation";

type SelectAddWidgetProps = {
  /** The user's own texts. */
  options?: Iterable<string>;
  onChange: (text: string) => void;
  onChangeSelectTemps: (templates: string[]) => void;
};

/** Texts to begin an instruction with; the user adds their own and deletes them again. */
export function SelectAddWidget({ options = [], onChange, onChangeSelectTemps }: SelectAddWidgetProps): ReactElement {
  // What is being written outlasts the list, which closes when something else is pressed.
  const [draft, setDraft] = useState<string>();
  // The list has tabIndex -1, so it can take the focus by script when the element that had it goes
  // away, without becoming a Tab stop.
  const list = useRef<HTMLUListElement>(null);
  // Copied into an array, as options may be any iterable, such as an immutable List, and is mapped
  // and filtered below.
  const templates = [...options];

  const add = (): void => {
    // An empty draft is saved as "" and listed under the label "Empty template".
    onChangeSelectTemps([...templates, draft ?? ""]);
    endDraft();
  };
  // Serves Save and Cancel alike: the draft's field and buttons vanish, so the focus goes to the
  // list.
  const endDraft = (): void => {
    setDraft(undefined);
    list.current?.focus();
  };
  const remove = (text: string): void => {
    // The button goes with its template.
    list.current?.focus();
    // Matched by text, so equal templates go together.
    onChangeSelectTemps(templates.filter((template) => template !== text));
  };

  // PopoverButton calls this with a function that closes the popover; choosing a text calls it,
  // while saving and deleting do not.
  const panel = (close: () => void): ReactElement => {
    const choose = (text: string): void => {
      close();
      onChange(text);
    };
    return (
      <div className={classes.templates}>
        <ul ref={list} tabIndex={-1}>
          <li>
            <button type="button" onClick={() => choose(DEFAULT_MESSAGE)}>
              Default Template
            </button>
          </li>
          {templates.map((template, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same text may be there twice
            <li key={index}>
              <button type="button" aria-label={template || "Empty template"} onClick={() => choose(template)}>
                {template}
              </button>
              <Button
                type="text"
                size="small"
                aria-label={`Delete template: ${template}`}
                icon={<MaterialIcon name="delete" />}
                onClick={firstClick(() => remove(template))}
              />
            </li>
          ))}
        </ul>
        {draft === undefined ? (
          <Button type="text" className={classes.add} icon={<MaterialIcon name="add" />} onClick={() => setDraft("")}>
            Add new
          </Button>
        ) : (
          <div className={classes.draft}>
            <textarea
              // biome-ignore lint/a11y/noAutofocus: it takes the place of the button that was pressed
              autoFocus
              aria-label="New template"
              className={classes.text}
              rows={3}
              value={draft}
              onChange={({ target }) => setDraft(target.value)}
            />
            <Button size="small" onClick={endDraft}>
              Cancel
            </Button>
            <Button size="small" type="primary" onClick={add}>
              Save
            </Button>
          </div>
        )}
      </div>
    );
  };
  return (
    <PopoverButton className={classes.chooser} placement="bottom" panel={panel}>
      Select template instruction
      <i className="fa fa-chevron-down" aria-hidden="true" />
    </PopoverButton>
  );
}
