import type { ReactElement } from "react";
import { UserActions } from "../actions/UserActions";
import type { Id } from "../records/UserRecord";
import type { Dispatch } from "../utils/buildActions";
import { canSwitchRole } from "../utils/canSwitchRole";
import { isApp } from "../utils/device";
import { pictureAddress } from "../utils/fileAddresses";
import type { Holding } from "../utils/holding";
import { ScreenHeading } from "./ScreenHeading";
import classes from "./ServiceHeadingRow.module.css";

type HeadedService = Holding<{
  id?: Id;
  name?: string;
  hospitalName?: string;
  picture?: Holding<{ id: Id }> | null;
  /** The user may change it, and give it a picture. */
  canWrite?: boolean;
}>;

type ServiceHeadingRowProps = { service: HeadedService; user: Parameters<typeof canSwitchRole>[0]; dispatch: Dispatch };

/** Tells on top of a service's screens whose they are. */
export function ServiceHeadingRow({ service, user, dispatch }: ServiceHeadingRowProps): ReactElement {
  const [id, picture] = [service.get("id"), service.get("picture")];
  const switchRole = (): void => {
    dispatch(UserActions.Actions.PromptForOrganisation({ defaultType: "service", cancellable: true }));
  };
  return (
    <header className={classes.row}>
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
