import { type ReactElement, useEffect, useLayoutEffect } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { LostAccess as Loss } from "../../../actions/UserActions/lostPlace";
import { later } from "../../../utils/pages/later";
import type { Dispatch } from "../../../utils/store/buildActions";
import classes from "./LostAccess.module.css";

const { CancelPromptForOrganisation, PromptForOrganisation } = UserActions.Actions;

const LostRight = later(async () => (await import("./LostRight")).LostRight);

type LostAccessProps = { loss: Loss; isWithdrawn: boolean; dispatch: Dispatch };

/** The user has lost a right, or their place at the page's organisation. */
export function LostAccess({ loss, isWithdrawn, dispatch }: LostAccessProps): ReactElement {
  if (!loss.place) return <LostRight loss={loss} dispatch={dispatch} />;
  if (isWithdrawn) return <HiddenPage place={loss.place} dispatch={dispatch} />;
  return (
    <div role="status" className={classes.bar}>
      {loss.reason} This page closes at the end of your conversation.
    </div>
  );
}

type HiddenPageProps = { place: NonNullable<Loss["place"]>; dispatch: Dispatch };

/** All stays as it was, unseen: the place may be given back. Only what opens from now on is shown. */
function HiddenPage({ place, dispatch }: HiddenPageProps): null {
  useLayoutEffect(() => {
    // Toasts go on: they tell whether a text was copied.
    const parts = document.querySelectorAll("body > :not(.ant-message)");
    for (const part of parts) part.toggleAttribute("data-withdrawn", true);
    return () => {
      for (const part of parts) part.removeAttribute("data-withdrawn");
    };
  }, []);
  useEffect(() => {
    // One that was opened during a conversation is hidden with the rest.
    dispatch(CancelPromptForOrganisation());
    dispatch(PromptForOrganisation({ defaultType: place }));
  }, [place, dispatch]);
  return null;
}
