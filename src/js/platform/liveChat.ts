import { facility } from "./facility";
import { loadScript } from "./loadScript";

export type LiveChat = {
  load(loaderAddress: string, licence: string): void;
  /** These two do nothing while there is no chat on the page. */
  hide(): void;
  minimise(): void;
};

declare global {
  interface Window {
    /** The account, read by the widget's script. */
    __lc?: { license: number };
    /** The widget, once it has loaded. */
    LC_API?: { hide_chat_window(): void; minimize_chat_window(): void };
  }
}

export const liveChat = facility("liveChat", {
  load(loaderAddress, licence) {
    window.__lc = { license: Number(licence) };
    loadScript(loaderAddress).catch((error) => console.error("no live chat:", error));
  },
  hide: () => window.LC_API?.hide_chat_window(),
  minimise: () => window.LC_API?.minimize_chat_window(),
});
