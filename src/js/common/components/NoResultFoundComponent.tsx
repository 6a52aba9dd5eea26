import type { ComponentType, ReactElement } from "react";
import classes from "./NoResultFoundComponent.module.css";

/** Makes the component that a table shows when it has no rows. Make it once, outside the screen that uses it. */
export function NoResultFoundComponent(text: string): ComponentType {
  return () => <Hint text={text} />;
}

function Hint({ text }: { text: string }): ReactElement {
  return (
    <div className={`noData ${classes.hint}`}>
      <h5>{text}</h5>
    </div>
  );
}
