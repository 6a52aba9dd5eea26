import type { ReferralFormField } from "../../records/forms/ReferralForm";
import type { Persistent } from "../store/persistent";
import { pictureAddress } from "./fileAddresses";

/** Where a field's picture is: with the server or, until the form is saved, in the form itself. */
export function fieldPictureAddress(
  field: Persistent<ReferralFormField>,
  property: "pictureDesktop" | "pictureMobile",
): string | undefined {
  const picture = field.get(property);
  if (!picture) return undefined;
  const data = picture.get("data");
  if (data?.startsWith("data:")) return data;
  return pictureAddress("formFieldPicture", { fileId: picture.get("id") ?? "", formFieldId: field.get("id") });
}
