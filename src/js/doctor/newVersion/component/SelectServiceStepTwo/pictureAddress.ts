import type { Id } from "../../../../common/records/UserRecord";
import { formEncode } from "../../../../common/utils/formEncode";
import { SERVER_ADDRESS } from "../../../../common/utils/settings";

type PictureOf = "hospitalDepartmentPicture" | "pathwayPicture" | "triageHubPicture";

/** Where the server keeps the picture of a service, pathway or triage hub. */
export const pictureAddress = (kind: PictureOf, ids: { fileId: Id } & Record<string, Id>): string =>
  `${SERVER_ADDRESS}/consultation/${kind}?${formEncode(ids)}`;
