import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CounterBadge } from "../../common/components/CounterBadge";
import { MaterialIcon } from "../../common/components/MaterialIcon";
import type { View } from "../../common/reducers/ui";
import type { UserState } from "../../common/reducers/user";
import { currentManagingService } from "../../common/utils/currentOrganisation";
import { isApp } from "../../common/utils/device";
import { pageAddress } from "../../common/utils/pages";
import { VIEW_ICONS } from "../../service/components/viewIcons";
import { isIntermediate } from "../utils/isIntermediate";

export type Place = {
  user: MapOf<UserState>;
  view: View | null;
  /** Of the page, from its "#" on. */
  address: string;
  /** The case that is shown was opened for its report; it is not the live one. */
  isCaseOpened: boolean;
};

export type Section = {
  title: string;
  icon: ReactElement;
  href: string;
  offered: unknown;
  active?: boolean;
  /** Leads away from the specialist's own screens. */
  leaves?: boolean;
  /** Not offered where there is little room. */
  wide?: boolean;
};

const glyph = (name: string): ReactElement => <i className={`fa fa-${name}`} aria-hidden="true" />;

export const LIVE_CALL = "Live Call";

/** Where the header's buttons lead: to the specialist's own screens, and to the pages of the service. */
export function sectionsOf({ user, view, address, isCaseOpened }: Place): Section[] {
  const service = currentManagingService(user);
  const intermediate = isIntermediate(user);
  const inBrowser = !isApp();
  const servicePage = (title: string, icon: ReactElement, hash: string, offered: unknown): Section => ({
    title,
    icon,
    href: pageAddress("services", service?.get("id")) + hash,
    offered,
    leaves: true,
  });
  const can = {
    read: service?.get("canRead"),
    report: service?.get("canReport"),
    bookErs: service?.get("canBookErs"),
    configureForms: service?.get("canConfigureReferralForms"),
    configure: service?.get("canManageConfiguration"),
    managePatientFlow: service?.get("canManagePatientFlow"),
  };
  const administers = Object.values(can).some(Boolean) && service?.get("supportsRealtimeCalls");
  const keepsRota = user
    .get("managingServices")
    ?.some((each) => Boolean(each.get("isSpecialist") && each.get("supportsRealtimeCalls")));
  const unread = user.get("unreadFilesCount") ?? 0;

  return [
    {
      title: intermediate ? "Inbox" : "Home Page",
      icon: glyph(intermediate ? "inbox" : "home"),
      href: "#/",
      offered: true,
      active: view === "dashboard" || (intermediate && !view),
      leaves: true,
    },
    {
      ...servicePage(
        "Service Shared Inbox",
        VIEW_ICONS.inbox,
        "#/admin/inbox",
        inBrowser && (can.report || can.read || can.bookErs),
      ),
      wide: true,
    },
    {
      title: LIVE_CALL,
      icon: <MaterialIcon name="devices" />,
      href: "#/live",
      offered: true,
      active: view === "call" && !isCaseOpened,
    },
    {
      title: "My Files",
      icon: (
        <>
          <MaterialIcon name="photo_library" />
          {unread > 0 && <CounterBadge>{unread}</CounterBadge>}
        </>
      ),
      href: "#/documents",
      offered: true,
      active: view === "images",
    },
    {
      title: "Virtual Consultations",
      icon: <MaterialIcon name="video_call" />,
      href: "#/virtualconsultations",
      offered: true,
      active: view === "virtualConsultation",
    },
    {
      title: "My rota",
      icon: <MaterialIcon name="date_range" />,
      href: "#/schedules/thisweek",
      offered: keepsRota,
      active: /^#\/schedules\/(thisweek|any)/.test(address),
    },
    {
      title: "Correspondence",
      icon: <MaterialIcon name="sms" />,
      href: "#/correspondence",
      offered: user.get("useExperimentalFeatures"),
      active: view === "correspondence",
      wide: true,
    },
    servicePage("Service rota", VIEW_ICONS.roster, "#/roster", inBrowser && administers),
    servicePage("Service Outcomes", VIEW_ICONS.outcomes, "#/outcomes", can.managePatientFlow),
    {
      ...servicePage("Service Analytics", VIEW_ICONS.analytics, "#/analytics", inBrowser && can.report),
      wide: true,
    },
    {
      ...servicePage("Service Administration", VIEW_ICONS.users, "#/admin/users", inBrowser && can.read),
      wide: true,
    },
    servicePage("Service files", VIEW_ICONS.files, "#/files", inBrowser && can.read),
    {
      ...servicePage("Referral Form Configuration", VIEW_ICONS.forms, "#/admin/forms", inBrowser && can.configureForms),
      wide: true,
    },
    {
      ...servicePage(
        "Service Configuration",
        VIEW_ICONS.configuration,
        "#/admin/configuration",
        inBrowser && can.configure,
      ),
      wide: true,
    },
    servicePage("e-RS", VIEW_ICONS.ers, "#/ers", inBrowser && can.bookErs),
  ];
}
