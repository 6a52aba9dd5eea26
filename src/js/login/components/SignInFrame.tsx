/*
 * Lays the picture, an optional notice, the current panel and the version into one main element.
 */
import { type ReactElement, type ReactNode, useState } from "react";
import { Background } from "../../common/components/frame/Background";
import { APP_VERSION } from "../../common/utils/server/settings";
import { nextBackgroundPicture } from "../utils/backgroundPictures";
import classes from "./SignInFrame.module.css";

/** What every panel of the sign-in stands on: a picture and the application's version. */
export function SignInFrame({ notice, children }: { notice?: ReactNode; children: ReactNode }): ReactElement {
  // The function itself is handed over, not its result, so a picture is picked for the first
  // render and stays while the panels change.
  const [picture] = useState(nextBackgroundPicture);
  return (
    <main className={classes.frame}>
      <Background style={{ backgroundImage: `url("${picture}")` }} />
      {notice}
      <div className={classes.content}>{children}</div>
      <span className={classes.version}>v{APP_VERSION}</span>
    </main>
  );
}
