import { Spin } from "antd";
import type { ReactElement, ReactNode } from "react";

/** What comes sooner needs no sign that it is awaited. */
const PATIENCE = 300;

/** Dims what is shown while the data of another choice are on their way. */
export function Outdated({ when, children }: { when: boolean; children: ReactNode }): ReactElement {
  return (
    <Spin spinning={when} delay={PATIENCE}>
      {children}
    </Spin>
  );
}
