/*
 * Shows a person's photo as an avatar of the given size, or a user icon when there is no person or
 * no photo.
 */
import { Avatar } from "antd";
import type { ReactElement } from "react";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import { path } from "../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";

type ReferrerPhotoProps = { doctor?: CasePerson; size: number };

/**
 * The photo's version is part of its address, with 0 when none is known, so a new version is
 * requested as a new image.
 */
export function ReferrerPhoto({ doctor, size }: ReferrerPhotoProps): ReactElement {
  return (
    <Avatar
      size={size}
      src={doctor?.hasAvatar ? SERVER_ADDRESS + path`/user/photo/${doctor.id}/${doctor.version ?? 0}` : undefined}
      icon={<i className="fa fa-user" aria-hidden="true" />}
    />
  );
}
