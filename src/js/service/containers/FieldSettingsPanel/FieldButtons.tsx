import { Button } from "antd";
import { memo, type ReactElement } from "react";
import classes from "./FieldSettingsPanel.module.css";

type FieldButtonsProps = { isChanged: boolean; save: () => void; remove: () => void; copy: () => void };

/** Memoised, like all of the toolkit's controls here: they take longer to draw than the field that is typed in. */
export const FieldButtons = memo(function FieldButtons(props: FieldButtonsProps): ReactElement {
  const { isChanged, save, remove, copy } = props;
  return (
    <div className={classes.buttons}>
      <Button type="primary" disabled={!isChanged} onClick={save}>
        Save
      </Button>
      <Button danger onClick={remove}>
        Delete Field
      </Button>
      <Button onClick={copy}>Copy Field</Button>
    </div>
  );
});
