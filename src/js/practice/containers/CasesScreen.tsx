/*
 * Puts the practice's heading above whatever case view it is given as children.
 */
import type { ReactElement, ReactNode } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { PracticePageState } from "../store";
import classes from "./CasesScreen.module.css";
import { PracticeHeadingRow } from "./PracticeHeadingRow";

/** A view with cases of the practice. */
export function CasesScreen({
  store,
  dispatch,
  children,
}: StoreProps<PracticePageState> & { children: ReactNode }): ReactElement {
  // While no practice is selected the heading is left out, but the children are drawn all the
  // same.
  const practice = store.get("practice").get("selected");
  return (
    <div className={classes.screen}>
      {practice && <PracticeHeadingRow practice={practice} user={store.get("user")} dispatch={dispatch} />}
      {children}
    </div>
  );
}
