/*
 * Ties plain elements to classes of the banner's style sheet, so that banners are put together
 * from named parts. Where a third argument is given, it names a class for each flag, such as
 * `compact`.
 */
import { styled } from "../../../utils/screen/styled";
import classes from "./PatientBanner.module.css";

/** What patient banners are composed of: the dark strip with the patient, the light one with the provider. */
export const PatientBannerZone1Col = styled("div", classes.zone1);
export const RowLine = styled("div", classes.row);
export const Column = styled("div", classes.column);
export const FieldBox = styled("div", classes.field);
export const AddressFieldBox = styled("div", `${classes.field} ${classes.wholeRow}`);
/**
 * Shares `field` and `wholeRow` with AddressFieldBox, so a change to either class reaches both
 * boxes.
 */
export const PhoneFieldBox = styled("div", `${classes.field} ${classes.wholeRow} ${classes.contactDetails}`);
export const PatientInfoValue = styled("div", classes.value, { ellipsis: classes.ellipsis });
export const PatientBannerZone2Col = styled("div", classes.zone2, {
  noBorder: classes.noBorder,
  compact: classes.compact,
});
export const ProviderRowLine = styled("div", classes.providers);
export const ProviderInfo = styled("div", classes.provider, { leftAligned: classes.leftAligned });
export const ProviderInfoValue = styled("span", classes.providerValue);
