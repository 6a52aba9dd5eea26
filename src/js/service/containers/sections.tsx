import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CounterBadge } from "../../common/components/CounterBadge";
import { MaterialIcon } from "../../common/components/MaterialIcon";
import { trackEvent } from "../../common/mixpanel";
import type { ServiceRecord } from "../../common/records/ServiceRecord";
import type { View } from "../../common/reducers/ui";
import type { UserState } from "../../common/reducers/user";
import { isApp } from "../../common/utils/device";
import { pageAddress } from "../../common/utils/pages";
import type { Persistent } from "../../common/utils/persistent";
import { isIntermediate } from "../../specialist/utils/isIntermediate";
import { VIEW_ICONS } from "../components/viewIcons";
import { maySee, SERVICE_VIEWS, type ServiceViewName } from "../utils/serviceViews";

export type Place = { user: MapOf<UserState>; service: Persistent<ServiceRecord> | null; view: View | null };

export type Section = {
  title: string;
  icon: ReactElement;
  href: string;
  offered: unknown;
  active?: boolean;
  onClick?(): void;
};

/** Where the header's buttons lead: to the specialist's screens, for who is one, and to the service's views. */
export function sectionsOf({ user, service, view }: Place): Section[] {
  const inBrowser = !isApp();
  const isSpecialist = user.get("isSpecialist");
  const unread = user.get("unreadFilesCount") ?? 0;
  const hasRoster = Boolean(service?.get("supportsRealtimeCalls") && maySee(service, "roster"));

  const specialistPage = (title: string, icon: ReactElement, hash = "", isAvailable = true): Section => ({
    title,
    icon,
    href: pageAddress("specialist", user.get("currentManagingServiceId") ?? undefined) + hash,
    offered: isSpecialist && isAvailable,
  });
  const own = (title: string, name: ServiceViewName, isAvailable = inBrowser): Section => ({
    title,
    icon: VIEW_ICONS[name],
    href: `#${SERVICE_VIEWS[name].address}`,
    offered: isAvailable && service && maySee(service, name),
    active: view === name,
  });

  return [
    isIntermediate(user)
      ? specialistPage("Inbox", <i className="fa fa-inbox" aria-hidden="true" />)
      : specialistPage("Home Page", <i className="fa fa-home" aria-hidden="true" />),
    own("Service Shared Inbox", "inbox"),
    specialistPage("Live Call", <MaterialIcon name="devices" />, "#/live"),
    specialistPage(
      "My Files",
      <>
        <MaterialIcon name="photo_library" />
        {unread > 0 && <CounterBadge>{unread}</CounterBadge>}
      </>,
      "#/documents",
    ),
    specialistPage("Virtual Consultations", <MaterialIcon name="video_call" />, "#/virtualconsultations"),
    specialistPage("My rota", <MaterialIcon name="date_range" />, "#/schedules/thisweek", hasRoster),
    specialistPage(
      "Correspondence",
      <MaterialIcon name="sms" />,
      "#/correspondence",
      inBrowser && user.get("useExperimentalFeatures") === true,
    ),
    own("Service Roster", "roster", hasRoster),
    own("Service Outcomes", "outcomes", true),
    { ...own("Service Analytics", "analytics"), onClick: () => trackEvent("Service Tab Click analytics") },
    own("Service Administration", "users"),
    own("Service files", "files"),
    own("Referral Form Configuration", "forms"),
    own("Service Configuration", "configuration"),
    own("e-RS", "ers"),
  ];
}
