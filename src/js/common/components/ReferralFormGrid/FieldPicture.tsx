import type { ReactElement } from "react";
import type { FieldPicture as Picture } from "../../records/ReferralForm";
import { path } from "../../utils/path";
import type { Persistent } from "../../utils/persistent";
import type { FormLayout } from "../../utils/referralForm";
import { SERVER_ADDRESS } from "../../utils/settings";
import { styled } from "../../utils/styled";
import type { Field } from "./arrangeFields";
import classes from "./ReferralFormGrid.module.css";

const FieldPictureContainer = styled("div", classes.picture);

type FieldPictureProps = { field: Field; layout: FormLayout; responsive: boolean };

/** The picture above a field; where a layout has none, the other layout's. */
export function FieldPicture({ field, layout, responsive }: FieldPictureProps): ReactElement | null {
  const desktop = field.get("pictureDesktop") || field.get("pictureMobile");
  const mobile = field.get("pictureMobile") || field.get("pictureDesktop");
  if (!desktop || !mobile) return null;
  return (
    <FieldPictureContainer>
      <picture>
        {responsive && <source media="(max-width: 768px)" srcSet={addressOf(mobile, field)} />}
        <img src={addressOf(layout === "mobile" ? mobile : desktop, field)} alt="For this question" />
      </picture>
    </FieldPictureContainer>
  );
}

function addressOf(picture: Persistent<Picture>, field: Field): string {
  const data = picture.get("data");
  if (data?.startsWith("data:")) return data;
  const stored = path`/consultation/formFieldPicture?fileId=${picture.get("id") ?? ""}&formFieldId=${field.get("id")}`;
  return SERVER_ADDRESS + stored;
}
