import { type ReactElement, type ReactNode, type RefObject, useEffect, useRef, useState } from "react";
import { UserActions } from "../../actions/UserActions";
import { isApp } from "../../utils/screen/device";
import { classNames } from "../../utils/screen/styled";
import { canSwitchRole } from "../../utils/session/canSwitchRole";
import type { Dispatch } from "../../utils/store/buildActions";
import classes from "./HeadingRow.module.css";
import { ScreenHeading } from "./ScreenHeading";

type HeadingRowProps = {
  /** A picture or an icon, which takes its size from the row. */
  logo: (className: string | undefined) => ReactNode;
  name: string | undefined;
  /** Small, under the name. */
  details: ReactNode;
  /** What the user works for here. */
  type: "service" | "practice";
  user: Parameters<typeof canSwitchRole>[0];
  dispatch: Dispatch;
  /** Stays in sight while the page is scrolled. */
  affix?: boolean;
};

/** Tells on top of an organisation's screens whose they are, and leads to the user's other ones. */
export function HeadingRow(props: HeadingRowProps): ReactElement {
  const { logo, name, details, type, user, dispatch, affix } = props;
  const row = useRef<HTMLElement>(null);
  const affixed = useAffixed(row, affix);
  const switchRole = (): void => {
    dispatch(UserActions.Actions.PromptForOrganisation({ defaultType: type, cancellable: true }));
  };
  return (
    <header ref={row} className={classNames(classes.row, affix && classes.affix, affixed && classes.affixed)}>
      {logo(classes.logo)}
      <div>
        <ScreenHeading className={classes.name}>{name}</ScreenHeading>
        <div className={classes.details}>
          {details}
          {!isApp() && canSwitchRole(user) && (
            <>
              {" · "}
              <button type="button" className={classes.link} onClick={switchRole}>
                switch role
              </button>
            </>
          )}
        </div>
      </div>
    </header>
  );
}

/** Tells whether the page has scrolled past the row's own place. */
function useAffixed(row: RefObject<HTMLElement | null>, isWatched = false): boolean {
  const [affixed, setAffixed] = useState(false);
  useEffect(() => {
    if (!row.current || !isWatched) return undefined;
    // Pinned, the row keeps to the edge that it can't be above: one pixel of it lies beyond.
    const top = Number.parseFloat(getComputedStyle(row.current).top);
    const observer = new IntersectionObserver(
      ([entry]) => setAffixed(entry !== undefined && entry.intersectionRatio < 1),
      {
        threshold: 1,
        rootMargin: `${-top - 1}px 0px 0px 0px`,
      },
    );
    observer.observe(row.current);
    return () => observer.disconnect();
  }, [row, isWatched]);
  return affixed;
}
