import { type ReactElement, useEffect } from "react";
import classes from "./NavigationBreadcrumb.module.css";

/** A place on the way to the one that is shown, which is the last `child`. */
export type NaviItem = { path: string; onClick?: () => void; child?: NaviItem };

type NavigationBreadcrumbProps = {
  naviItems: NaviItem;
  /** The panel starts below it instead of beside it. */
  spaced?: boolean;
};

/** The place that is shown is also the page's first heading. */
function Place({ isShown, children }: { isShown: boolean; children: string }): ReactElement {
  if (!isShown) return <span>{children}</span>;
  return (
    <h1 className={classes.shown} aria-current="page">
      {children}
    </h1>
  );
}

/** Where the user is, over the top of a panel. */
export function NavigationBreadcrumb({ naviItems, spaced }: NavigationBreadcrumbProps): ReactElement {
  const trail: NaviItem[] = [];
  for (let item: NaviItem | undefined = naviItems; item; item = item.child) trail.push(item);
  const shown = trail.at(-1)?.path;

  // biome-ignore lint/correctness/useExhaustiveDependencies: each place begins at its top, a patient's record with the name
  useEffect(() => {
    window.scrollTo(0, 0);
  }, [shown]);

  return (
    <>
      <nav className={classes.bar} aria-label="Breadcrumb">
        <ol>
          {trail.map(({ path, onClick, child }) => (
            <li key={path}>
              {child && onClick ? (
                <button type="button" className={classes.link} onClick={onClick}>
                  {path}
                </button>
              ) : (
                <Place isShown={!child}>{path}</Place>
              )}
            </li>
          ))}
        </ol>
      </nav>
      {spaced && <div className={classes.spacer} />}
    </>
  );
}
