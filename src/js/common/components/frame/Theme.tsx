import { ConfigProvider } from "antd";
import enGB from "antd/locale/en_GB";
import type { ReactElement, ReactNode } from "react";
import "dayjs/locale/en-gb";
import { TOOLKIT_THEME } from "../../styles/theme";
import { NO_OFFERS } from "../controls/noOffers";

// Where nothing moves, the toolkit would wait for ever for the end of a movement: buttons would go on loading.
const motion = !matchMedia("(prefers-reduced-motion: reduce)").matches;
const THEME = { ...TOOLKIT_THEME, token: { ...TOOLKIT_THEME.token, motion } };

/** Most fields are about others. */
const OTHERS = { autoComplete: NO_OFFERS };

/** With the calendar and the colours that every page has. */
export function Theme({ children }: { children: ReactNode }): ReactElement {
  return (
    <ConfigProvider theme={THEME} locale={enGB} input={OTHERS} textArea={OTHERS}>
      {children}
    </ConfigProvider>
  );
}

// Toasts and notices are drawn outside the page's own elements.
ConfigProvider.config({ holderRender: (children) => <Theme>{children}</Theme> });
