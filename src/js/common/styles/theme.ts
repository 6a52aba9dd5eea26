import type { ThemeConfig } from "antd";

/** Every colour of the client, as a CSS variable and as the toolkit's tokens. Text colours meet AA on white. */
const COLOURS = {
  blue: "#2b7294",
  "blue-dark": "#1d5570",
  "blue-pale": "#e8f1f6",
  /** Only for what is active, current or due now. */
  accent: "#d93a96",
  "accent-text": "#b52a7b",
  "accent-dark": "#7f1d56",
  "accent-pale": "#fdf0f7",
  danger: "#c62f2b",
  "danger-dark": "#9c2320",
  "danger-pale": "#fdeeed",
  success: "#2c7a4b",
  warning: "#9a6700",
  "warning-dark": "#744d00",
  text: "#24323b",
  "text-muted": "#5b6b76",
  panel: "#ffffff",
  page: "#f2f5f7",
  line: "#d8e0e6",
  /** Around what can be typed into or pressed: visible by itself. */
  "line-control": "#8796a1",
  shade: "#f7f9fa",
} as const;

/** Layers from low to high; dialogs in between stack by the order in which they open. */
export const LAYERS = { dialog: 1000, topMost: 20000, busy: 30000, aboveBusy: 30001 } as const;

export function publishColours(root: HTMLElement): void {
  for (const [name, value] of Object.entries(COLOURS)) root.style.setProperty(`--${name}`, value);
}

export const TOOLKIT_THEME: ThemeConfig = {
  // Only pages with several versions of the toolkit have to tell their styles apart.
  hashed: false,
  token: {
    colorPrimary: COLOURS.blue,
    colorPrimaryBg: COLOURS["blue-pale"],
    colorPrimaryBgHover: COLOURS["blue-pale"],
    colorInfo: COLOURS.blue,
    colorInfoBg: COLOURS["blue-pale"],
    colorInfoBorder: COLOURS.line,
    colorLink: COLOURS.blue,
    colorError: COLOURS.danger,
    // What is hovered or pressed gets darker; the toolkit's own lighter shades are hard to read.
    colorPrimaryHover: COLOURS["blue-dark"],
    colorPrimaryActive: COLOURS["blue-dark"],
    colorLinkHover: COLOURS["blue-dark"],
    colorLinkActive: COLOURS["blue-dark"],
    colorErrorHover: COLOURS["danger-dark"],
    colorErrorActive: COLOURS["danger-dark"],
    // The ring around what has the focus.
    colorPrimaryBorder: COLOURS.blue,
    lineWidthFocus: 2,
    colorSuccess: COLOURS.success,
    colorWarning: COLOURS.warning,
    colorText: COLOURS.text,
    colorTextSecondary: COLOURS["text-muted"],
    colorTextPlaceholder: COLOURS["text-muted"],
    colorBorder: COLOURS["line-control"],
    colorBorderSecondary: COLOURS.line,
    colorBgLayout: COLOURS.page,
    fontFamily: '"Open Sans", "Full-width Signs", sans-serif',
    fontSize: 14,
    borderRadius: 4,
    zIndexPopupBase: LAYERS.dialog,
  },
  components: {
    Modal: { titleFontSize: 16 },
    // After a tap the page's own stay, also when that has opened a dialog. Those in a dialog lie over it.
    Tooltip: { zIndexPopup: LAYERS.dialog - 1 },
  },
};
