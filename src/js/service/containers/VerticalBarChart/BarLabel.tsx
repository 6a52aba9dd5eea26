import type { ReactElement } from "react";
import classes from "./VerticalBarChart.module.css";

type BarLabelProps = { name: string; detail?: string | null };

/** What a bar is about; cut where it is too long, and whole under the pointer. */
export function BarLabel({ name, detail }: BarLabelProps): ReactElement {
  return (
    <>
      <div className={classes.name} title={name}>
        {name}
      </div>
      {detail && (
        <div className={classes.detail} title={detail}>
          {detail}
        </div>
      )}
    </>
  );
}
