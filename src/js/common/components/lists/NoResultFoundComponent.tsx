import type { ComponentType, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./NoResultFoundComponent.module.css";

/** Makes the component that a table shows when it has no rows. Make it once, outside the screen that uses it. */
export function NoResultFoundComponent(text: string): ComponentType {
  return () => <EmptyHint text={text} className="noData" />;
}

/** What stands in place of a list that has nothing to show. */
export function EmptyHint({ text, className }: { text: string; className: string }): ReactElement {
  return (
    <div className={classNames(className, classes.hint)}>
      <p>{text}</p>
    </div>
  );
}
