import { Fragment, type ReactElement } from "react";

/** What people copy into a letter keeps its lines: word processors know no line break that only a style tells of. */
export function withBreaks(text: string): ReactElement[] {
  return text.split("\n").map((line, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: several lines can be the same
    <Fragment key={index}>
      {index > 0 && <br />}
      {line}
    </Fragment>
  ));
}
