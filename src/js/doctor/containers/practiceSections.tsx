/*
 * Works out which of the practice's pages a user may enter, and builds the header entries for
 * them. Each candidate carries its own condition, drawn from the practice rights and in places
 * from the user or the device; those that fail are dropped, and the rest get an address, an active
 * mark and a lock during calls.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import type { HeaderSection } from "../../common/components/frame/ModernHeaderBanner/sectionEntries";
import type { Id, PracticeRights } from "../../common/records/people/UserRecord";
import type { View } from "../../common/reducers/ui";
import type { UserState } from "../../common/reducers/user";
import { pageAddress } from "../../common/utils/pages/pages";
import { isApp } from "../../common/utils/screen/device";
import { isAssistantDoctor } from "../../common/utils/session/assistants";
import type { Holding } from "../../common/utils/store/holding";

type Section = {
  title: string;
  icon: ReactElement;
  /**
   * The hash part only; the address of the practice's page is put before it at the end.
   */
  address: string;
  /**
   * A right that is null or undefined counts as not given, since the filter only asks for
   * truthiness.
   */
  offered: boolean | null | undefined;
  /** What the page shows while the section is open. */
  view?: View;
};

const icon = (name: string): ReactElement => <i className={`fa fa-${name}`} aria-hidden="true" />;

/**
 * The satisfies clause makes a misspelt right a compile error, while as const keeps the list
 * readonly.
 */
const RIGHTS = [
  "canWrite",
  "canRead",
  "canManageDraftCases",
  "canManageHistoricalCases",
  "canReport",
  "canConfigureReferralForms",
] as const satisfies (keyof PracticeRights)[];

/**
 * A single right from the list is enough. A right that is added to PracticeRights has no effect
 * here until it is listed above.
 */
export function looksAfterPractice(rights: Holding<PracticeRights>): boolean {
  return RIGHTS.some((right) => rights.get(right));
}

export type PracticePlace = {
  user: MapOf<UserState>;
  /** What the user may do for the practice. */
  rights: Holding<PracticeRights>;
  practiceId: Id | undefined;
  shownView: View | null;
  /** The new-case view is shown. */
  isHome: boolean;
  isCalling: boolean;
};

/** The ways into the practice's own pages. */
export function practiceSections(place: PracticePlace): HeaderSection[] {
  const { user, rights, practiceId, shownView, isHome, isCalling } = place;
  // The order here is the order of the entries in the header.
  const sections: Section[] = [
    {
      title: "Practice Inbox",
      icon: icon("inbox"),
      address: "#/inbox",
      offered: rights.get("canWrite") || isAssistantDoctor(user),
      view: "inbox",
    },
    {
      title: "Practice administration",
      icon: icon("cogs"),
      address: "#/admin",
      offered: rights.get("canRead"),
      view: "admin",
    },
    {
      title: "Practice files",
      icon: <MaterialIcon name="photo_library" />,
      address: "#/files",
      offered: rights.get("canWrite"),
      view: "files",
    },
    {
      title: "Draft cases",
      icon: <MaterialIcon name="headset_mic" />,
      address: "#/draftCases",
      offered: rights.get("canManageDraftCases"),
      view: "draftCases",
    },
    {
      title: "Historical cases",
      icon: icon("history"),
      address: "#/historicalCases",
      offered: rights.get("canManageHistoricalCases"),
      view: "historicalCases",
    },
    {
      title: "Analytics",
      icon: <MaterialIcon name="insert_chart_outlined" />,
      address: "#/analytics",
      offered: rights.get("canReport"),
      view: "analytics",
    },
    {
      title: "Referral Form Configuration",
      icon: icon("list-alt"),
      address: "#/admin/forms",
      offered: rights.get("canConfigureReferralForms") && !isApp(),
      view: "forms",
    },
  ];

  // Home leads to the doctor page, not the practice's, and carries no disabled mark, so it stays
  // open during a call.
  const home = { title: "Home", icon: icon("home"), active: isHome, href: pageAddress("doctor", practiceId) };
  // Somebody who is neither doctor nor assistant and holds only canRead, with shownView "admin",
  // gets one entry: Practice administration, active, at the practice address followed by
  // "#/admin". With isDoctor set, Home comes before it.
  return [
    ...(user.get("isDoctor") || user.get("isDoctorAssistant") ? [home] : []),
    ...sections
      .filter(({ offered }) => offered)
      .map(({ title, icon, address, view }) => ({
        title,
        icon,
        active: view !== undefined && view === shownView,
        disabled: isCalling,
        href: pageAddress("practices", practiceId) + address,
      })),
  ];
}
