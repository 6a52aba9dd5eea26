/*
 * Gives a service's name, hospital and logo to the general heading row, and passes the other props
 * through untouched. The logo goes as a function of a class name, so the row decides how it is
 * styled.
 */
import type { ReactElement } from "react";
import type { Id } from "../../records/people/UserRecord";
import { pictureAddress } from "../../utils/files/fileAddresses";
import { classNames } from "../../utils/screen/styled";
import type { canSwitchRole } from "../../utils/session/canSwitchRole";
import type { Dispatch } from "../../utils/store/buildActions";
import type { Holding } from "../../utils/store/holding";
import { HeadingRow } from "./HeadingRow";

type HeadedService = Holding<{
  id?: Id;
  name?: string;
  hospitalName?: string;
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

/** On top of a service's screens. */
export function ServiceHeadingRow({ service, ...row }: ServiceHeadingRowProps): ReactElement {
  const [id, picture] = [service.get("id"), service.get("picture")];
  const logo = (className: string | undefined): ReactElement | false | undefined => {
    // The id is compared with undefined, so that a falsy one would still count. The picture's
    // address needs both ids.
    if (id === undefined || !picture) {
      // The icon stands in for a missing picture only for those who may change the service; others
      // get no logo.
      return service.get("canWrite") && <i className={classNames("fa fa-hospital-o", className)} aria-hidden="true" />;
    }
    const src = pictureAddress("hospitalDepartmentPicture", { fileId: picture.get("id"), hospitalDepartmentId: id });
    return <img className={className} src={src} alt="logo" />;
  };
  return (
    <HeadingRow {...row} type="service" logo={logo} name={service.get("name")} details={service.get("hospitalName")} />
  );
}
