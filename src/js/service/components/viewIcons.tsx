/*
 * Holds one ready-made icon for each view of a service, looked up by the view's name. The Record
 * type demands an entry for every name, so a new view without an icon does not compile.
 */
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { HeaderButtonText } from "../../common/components/frame/ModernHeaderBanner/HeaderButton";
import type { ServiceViewName } from "../utils/serviceViews";

/**
 * Hidden from screen readers, so whatever shows the icon has to bring its own name.
 */
const glyph = (name: string): ReactElement => <i className={`fa fa-${name}`} aria-hidden="true" />;

/** A service's views, and the rights that open them, have the same icon on every page. */
export const VIEW_ICONS: Record<ServiceViewName, ReactElement> = {
  inbox: glyph("inbox"),
  roster: glyph("calendar"),
  outcomes: <MaterialIcon name="format_list_bulleted" />,
  analytics: <MaterialIcon name="insert_chart_outlined" />,
  users: glyph("cogs"),
  files: <MaterialIcon name="photo_library" />,
  forms: glyph("list-alt"),
  configuration: glyph("sitemap"),
  ers: <HeaderButtonText>eRS</HeaderButtonText>,
};
