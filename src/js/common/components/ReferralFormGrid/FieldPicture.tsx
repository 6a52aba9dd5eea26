/*
 * Draws the picture that belongs to a field, or nothing if it has none. The `layout` picks the
 * image, but in a responsive form the browser swaps in the mobile one on screens up to 768 pixels
 * wide.
 */
import type { ReactElement } from "react";
import type { FormLayout } from "../../utils/cases/referralForm";
import { fieldPictureAddress } from "../../utils/files/fieldPictureAddress";
import { styled } from "../../utils/screen/styled";
import type { Field } from "./arrangeFields";
import classes from "./ReferralFormGrid.module.css";

const FieldPictureContainer = styled("div", classes.picture);

type FieldPictureProps = { field: Field; layout: FormLayout; responsive: boolean };

/** The picture above a field; where a layout has none, the other layout's. */
export function FieldPicture({ field, layout, responsive }: FieldPictureProps): ReactElement | null {
  const desktop = fieldPictureAddress(field, "pictureDesktop") ?? fieldPictureAddress(field, "pictureMobile");
  const mobile = fieldPictureAddress(field, "pictureMobile") ?? desktop;
  // Each address falls back to the other, so a field with a mobile picture alone shows it in both
  // layouts, and both are missing only together.
  if (!desktop || !mobile) return null;
  return (
    <FieldPictureContainer>
      <picture>
        {responsive && <source media="(max-width: 768px)" srcSet={mobile} />}
        <img src={layout === "mobile" ? mobile : desktop} alt="For this question" />
      </picture>
    </FieldPictureContainer>
  );
}
