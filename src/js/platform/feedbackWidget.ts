import { facility } from "./facility";
import { loadScript } from "./loadScript";

/** What the form is filled with when the user opens it. */
type FeedbackField = { value: string; label: string; required: boolean };

export type FeedbackWidget = {
  /** Resolves once the widget is on the page. */
  load(loaderAddress: string, fields: Record<string, FeedbackField>): Promise<void>;
};

type Widget = { init(options: { fields: Record<string, FeedbackField> }): void };

declare global {
  interface Window {
    /** Called by the widget's script. */
    onUsersnapLoad?: (widget: Widget) => void;
    Usersnap?: Widget;
  }
}

export const feedbackWidget = facility("feedbackWidget", {
  load: (loaderAddress, fields) =>
    new Promise((resolve, reject) => {
      window.onUsersnapLoad = (widget) => {
        widget.init({ fields });
        window.Usersnap = widget;
        resolve();
      };
      loadScript(`${loaderAddress}?onload=onUsersnapLoad`).catch(reject);
    }),
});
