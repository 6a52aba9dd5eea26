import type { HandlerContext } from "../utils/store/buildActions";
import { html } from "../utils/texts/markup";
import { UIActions } from "./UIActions";
import { UserActions } from "./UserActions";

/** Says why the page shows no view of its organisation. Another one may allow it. */
export function refuseView(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  kind: "service" | "practice" | "CCG",
  reason: string,
): void {
  const { PromptForOrganisation } = UserActions.Actions;
  const defaultType = kind === "CCG" ? "ccg" : kind;
  dispatch(
    UIActions.Actions.ShowAlert({
      message: html`<div class="text-center">${reason}<br>Please select another ${kind}.</div>`,
      callback: () => void dispatch(PromptForOrganisation({ defaultType })),
    }),
  );
}
