import type { HandlerContext } from "../utils/store/buildActions";
import { html } from "../utils/texts/markup";
import { UIActions } from "./UIActions";
import { UserActions } from "./UserActions";

type Context = Pick<HandlerContext, "dispatch">;

/** Says why the page shows no view of its organisation. Another one may allow it. */
export function refuseView({ dispatch }: Context, kind: "service" | "practice" | "CCG", reason: string): void {
  const { PromptForOrganisation } = UserActions.Actions;
  const defaultType = kind === "CCG" ? "ccg" : kind;
  dispatch(
    UIActions.Actions.ShowAlert({
      message: html`<div class="text-center">${reason}<br>Please select another ${kind}.</div>`,
      callback: () => void dispatch(PromptForOrganisation({ defaultType })),
    }),
  );
}

/** Somebody has taken from the user what the open view needs: another one opens. */
export function tellLostRight({ dispatch }: Context, kind: "service" | "practice", texts: string): void {
  const reason = `Your rights at this ${kind} have changed: what was open here is closed to you now.`;
  dispatch(UserActions.Actions.LostAccess({ reason, texts }));
}
