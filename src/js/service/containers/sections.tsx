/*
 * Builds the header's buttons for a user, a service and the current view. Sections come back
 * whether or not they may be seen, each with an offered value that the caller filters by, so the
 * order of the list is the order of the buttons. Specialist screens lead to another page, the
 * service's views to a hash on this one.
 */
import type { MapOf } from "immutable";
import type { HeaderSection } from "../../common/components/frame/ModernHeaderBanner/sectionEntries";
import { trackEvent } from "../../common/mixpanel";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import type { View } from "../../common/reducers/ui";
import type { UserState } from "../../common/reducers/user";
import { pageAddress } from "../../common/utils/pages/pages";
import { isApp } from "../../common/utils/screen/device";
import type { Persistent } from "../../common/utils/store/persistent";
import { type SpecialistScreen, specialistScreens } from "../../specialist/containers/specialistScreens";
import { VIEW_ICONS } from "../components/viewIcons";
import { maySee, SERVICE_VIEWS, type ServiceViewName } from "../utils/serviceViews";

export type Place = { user: MapOf<UserState>; service: Persistent<ServiceRecord> | null; view: View | null };

/**
 * Only its truthiness counts: it may be false, or null where there is no service.
 */
type Section = HeaderSection & { offered: unknown };

/** Where the header's buttons lead: to the specialist's screens, for who is one, and to the service's views. */
export function sectionsOf({ user, service, view }: Place): Section[] {
  const inBrowser = !isApp();
  const isSpecialist = user.get("isSpecialist");
  const screens = specialistScreens(user);
  // Boolean matters here: with no service, or a right that the server left out, the chain gives
  // null or undefined, and undefined passed as isAvailable would bring in the parameter's default.
  // The rota would then be offered to every specialist.
  const hasRoster = Boolean(service?.get("supportsRealtimeCalls") && maySee(service, "roster"));

  const specialistPage = ({ title, icon, hash }: SpecialistScreen, isAvailable = true): Section => ({
    title,
    icon,
    href: pageAddress("specialist", user.get("currentManagingServiceId") ?? undefined) + hash,
    offered: isSpecialist && isAvailable,
  });
  // Views are for the browser unless a caller says otherwise; the roster and the outcomes do, so
  // they are offered on a phone as well. The service is tested before maySee is asked about it.
  const own = (title: string, name: ServiceViewName, isAvailable = inBrowser): Section => ({
    title,
    icon: VIEW_ICONS[name],
    href: `#${SERVICE_VIEWS[name].address}`,
    offered: isAvailable && service && maySee(service, name),
    active: view === name,
  });

  return [
    specialistPage(screens.home),
    own("Service Shared Inbox", "inbox"),
    specialistPage(screens.liveCall),
    specialistPage(screens.files),
    specialistPage(screens.consultations),
    specialistPage(screens.rota, hasRoster),
    specialistPage(screens.correspondence, inBrowser && user.get("useExperimentalFeatures") === true),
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
