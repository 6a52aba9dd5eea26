/*
 * Builds the header's entries from the user's rights, the open view and the page's address.
 * Nothing is filtered out here: an entry that the user may not have is still in the list, with a
 * falsy offered, and the caller has to heed that. Two small builders supply the common parts, one
 * for the specialist's own screens and one for pages of the service.
 */
import type { MapOf } from "immutable";
import type { HeaderSection } from "../../common/components/frame/ModernHeaderBanner/sectionEntries";
import type { View } from "../../common/reducers/ui";
import type { UserState } from "../../common/reducers/user";
import { pageAddress } from "../../common/utils/pages/pages";
import { isApp } from "../../common/utils/screen/device";
import { currentManagingService } from "../../common/utils/session/currentOrganisation";
import { VIEW_ICONS } from "../../service/components/viewIcons";
import { SERVICE_VIEWS, type ServiceViewName } from "../../service/utils/serviceViews";
import { isIntermediate } from "../utils/isIntermediate";
import { type SpecialistScreen, specialistScreens } from "./specialistScreens";

export type Place = {
  user: MapOf<UserState>;
  view: View | null;
  /** Of the page, from its "#" on. */
  address: string;
  /** The case that is shown was opened for its report; it is not the live one. */
  isCaseOpened: boolean;
};

/**
 * The type of offered is unknown because it takes the raw result of && and || chains, undefined
 * included. Test it for truth and do not compare it with true or false.
 */
export type Section = HeaderSection & {
  offered: unknown;
  /** Leads away from the specialist's own screens. */
  leaves?: boolean;
  /** Not offered where there is little room. */
  wide?: boolean;
};

/** Where the header's buttons lead: to the specialist's own screens, and to the pages of the service. */
export function sectionsOf({ user, view, address, isCaseOpened }: Place): Section[] {
  // There may be no current service. The rights below are then all undefined, so the entries that
  // depend on them are not offered.
  const service = currentManagingService(user);
  const intermediate = isIntermediate(user);
  // Inside the app, every service page except "Service Outcomes" is withheld.
  const inBrowser = !isApp();
  // The return type leaves out offered, so the compiler makes each entry below state it.
  const own = ({ title, icon, hash }: SpecialistScreen): Omit<Section, "offered"> => ({ title, icon, href: hash });
  // The address joins the page of the current service, by its id, with the hash of one of its
  // views.
  const servicePage = (title: string, name: ServiceViewName, offered: unknown): Section => ({
    title,
    icon: VIEW_ICONS[name],
    href: `${pageAddress("services", service?.get("id"))}#${SERVICE_VIEWS[name].address}`,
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
  // One of the six rights is enough, but the service must support realtime calls as well. Somebody
  // with canRead alone on such a service is offered the service rota in a browser.
  const administers = Object.values(can).some(Boolean) && service?.get("supportsRealtimeCalls");
  // Looks through all services the user manages, not just the current one. Both marks must be on
  // the same service: a specialist service without realtime calls beside another service with them
  // does not count.
  const keepsRota = user
    .get("managingServices")
    ?.some((each) => Boolean(each.get("isSpecialist") && each.get("supportsRealtimeCalls")));
  const screens = specialistScreens(user);

  // Most entries are active by view name, with three special cases. Home is also active for an
  // intermediate user before any view is open. The live call is not active while an opened case is
  // shown, although the view is "call" then too. The rota goes by the address, so
  // "#/schedules/any" marks it and a schedules address with another continuation does not.
  return [
    {
      ...own(screens.home),
      href: "#/",
      offered: true,
      active: view === "dashboard" || (intermediate && !view),
      leaves: true,
    },
    {
      ...servicePage("Service Shared Inbox", "inbox", inBrowser && (can.report || can.read || can.bookErs)),
      wide: true,
    },
    { ...own(screens.liveCall), offered: true, active: view === "call" && !isCaseOpened },
    { ...own(screens.files), offered: true, active: view === "images" },
    { ...own(screens.consultations), offered: true, active: view === "virtualConsultation" },
    { ...own(screens.rota), offered: keepsRota, active: /^#\/schedules\/(thisweek|any)/.test(address) },
    {
      ...own(screens.correspondence),
      offered: user.get("useExperimentalFeatures"),
      active: view === "correspondence",
      wide: true,
    },
    servicePage("Service rota", "roster", inBrowser && administers),
    servicePage("Service Outcomes", "outcomes", can.managePatientFlow),
    { ...servicePage("Service Analytics", "analytics", inBrowser && can.report), wide: true },
    { ...servicePage("Service Administration", "users", inBrowser && can.read), wide: true },
    servicePage("Service files", "files", inBrowser && can.read),
    { ...servicePage("Referral Form Configuration", "forms", inBrowser && can.configureForms), wide: true },
    { ...servicePage("Service Configuration", "configuration", inBrowser && can.configure), wide: true },
    servicePage("e-RS", "ers", inBrowser && can.bookErs),
  ];
}
