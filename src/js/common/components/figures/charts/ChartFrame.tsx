import { type ReactElement, type ReactNode, useState } from "react";
import { classNames } from "../../../utils/screen/styled";
import classes from "./ChartFrame.module.css";
import { type Series, writtenValue } from "./series";

type ChartFrameProps = {
  /** What a screen reader calls the chart. */
  name: string;
  height: number;
  /** It tells more under the pointer. */
  hover?: boolean;
  figures: FiguresProps | false;
  /** The drawing. */
  children: ReactNode;
};

/** Holds a chart's place until its drawing has been fetched, and says its numbers in words. */
export function ChartFrame({ name, height, hover, figures, children }: ChartFrameProps): ReactElement {
  return (
    <figure className={classes.frame}>
      <div role="img" aria-label={name} className={classNames(!hover && classes.picture)} style={{ height }}>
        {children}
      </div>
      {figures && figures.names.length > 0 && <Figures of={name} {...figures} />}
    </figure>
  );
}

type FiguresProps = {
  /** Of the rows: categories, days or hours. */
  names: readonly string[];
  series: readonly Series[];
};

/** The table behind the drawing; its rows are there while it is open, for there may be a year of them. */
function Figures({ of, names, series }: FiguresProps & { of: string }): ReactElement {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <details className={classes.figures} onToggle={(event) => setIsOpen(event.currentTarget.open)}>
      <summary>
        Figures<span className="visually-hidden"> of {of}</span>
      </summary>
      {isOpen && (
        <div className={classes.rows}>
          <table>
            <thead>
              <tr>
                <td />
                {series.map(({ name }, place) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: two series can have the same name
                  <th key={place} scope="col">
                    {name}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {names.map((name, index) => (
                <tr key={name}>
                  <th scope="row">{name}</th>
                  {series.map((one, place) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: as above
                    <td key={place}>{writtenValue(one, one.values[index])}</td>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
      )}
    </details>
  );
}
