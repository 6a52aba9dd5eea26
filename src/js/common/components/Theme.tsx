/*
 * Gives the toolkit's theme to the antd components rendered inside it.
 */
import { ConfigProvider } from "antd";
import type { ReactElement, ReactNode } from "react";
import { TOOLKIT_THEME } from "../styles/theme";

export function Theme({ children }: { children: ReactNode }): ReactElement {
  return <ConfigProvider theme={TOOLKIT_THEME}>{children}</ConfigProvider>;
}
