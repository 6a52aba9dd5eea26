import type { CSSProperties, ReactElement } from "react";

type ConsentIconProps = { consented?: boolean; borderRadius?: CSSProperties["borderRadius"] };

/** The place of a mark for files that may be used for teaching. They have none at present. */
export function ConsentIcon(_props: ConsentIconProps): ReactElement {
  return <span />;
}
