import { later } from "../../utils/pages/later";

export type { ImageLightboxProps } from "./mediaTypes";
export { RotateButton, SwitchSensitiveButton, TogglePidButton } from "./ToolbarButton";

/** The full-window viewer for one file of a sequence. */
export const ImageLightbox = later(async () => (await import("./ImageLightbox")).ImageLightbox);
