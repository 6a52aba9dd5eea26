/*
 * Heads a service's screens with its logo, name and hospital, and offers a role switch where the
 * user can have one. `ServiceHeadingRow` owns the ref to its header element and passes it to
 * `useAffixed`, which watches that element once it is mounted. The answer comes back as state, so
 * passing the edge renders the row again with the `affixed` class.
 */
import { type ReactElement, type RefObject, useEffect, useRef, useState } from "react";
import { UserActions } from "../actions/UserActions";
import type { Id } from "../records/UserRecord";
import type { Dispatch } from "../utils/buildActions";
import { canSwitchRole } from "../utils/canSwitchRole";
import { isApp } from "../utils/device";
import { pictureAddress } from "../utils/fileAddresses";
import type { Holding } from "../utils/holding";
import { classNames } from "../utils/styled";
import { ScreenHeading } from "./ScreenHeading";
import classes from "./ServiceHeadingRow.module.css";

type HeadedService = Holding<{
  id?: Id;
  name?: string;
  hospitalName?: string;
  /**
   * Without a picture, users who may write see a hospital icon in its place, and others see no
   * logo.
   */
  picture?: Holding<{ id: Id }> | null;
  /** The user may change it, and give it a picture. */
  canWrite?: boolean;
}>;

type ServiceHeadingRowProps = {
  service: HeadedService;
  user: Parameters<typeof canSwitchRole>[0];
  dispatch: Dispatch;
  /** Stays in sight while the page is scrolled. */
  affix?: boolean;
};

/** Tells on top of a service's screens whose they are. */
export function ServiceHeadingRow({ service, user, dispatch, affix }: ServiceHeadingRowProps): ReactElement {
  const row = useRef<HTMLElement>(null);
  const affixed = useAffixed(row, affix);
  const [id, picture] = [service.get("id"), service.get("picture")];
  const switchRole = (): void => {
    dispatch(UserActions.Actions.PromptForOrganisation({ defaultType: "service", cancellable: true }));
  };
  return (
    <header ref={row} className={classNames(classes.row, affix && classes.affix, affixed && classes.affixed)}>
      {id !== undefined && picture ? (
        <img
          className={classes.logo}
          src={pictureAddress("hospitalDepartmentPicture", { fileId: picture.get("id"), hospitalDepartmentId: id })}
          alt="logo"
        />
      ) : (
        service.get("canWrite") && <i className={`fa fa-hospital-o ${classes.logo}`} aria-hidden="true" />
      )}
      <div>
        <ScreenHeading className={classes.name}>{service.get("name")}</ScreenHeading>
        <div className={classes.hospital}>
          {service.get("hospitalName")}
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
    // Without `affix` nothing is observed, and the state keeps its initial false.
    if (!row.current || !isWatched) return undefined;
    // Pinned, the row keeps to the edge that it can't be above: one pixel of it lies beyond.
    const top = Number.parseFloat(getComputedStyle(row.current).top);
    // The negative margin puts the top edge of the observed area one pixel below that of the
    // pinned row. With a `top` of 50px the margin is -51px: a pinned row loses one pixel, so its
    // ratio falls below 1, while a row lower on the screen is seen whole. A threshold of 1 calls
    // back at just that crossing.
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
