/*
 * Describes the specialist's own screens by title, icon and hash, so that different headers can
 * share one wording. The result depends on the user in two places: the name and icon of the first
 * screen, and the count of unread files.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CounterBadge } from "../../common/components/controls/CounterBadge";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import type { UserState } from "../../common/reducers/user";
import { isIntermediate } from "../utils/isIntermediate";

export type SpecialistScreen = { title: string; icon: ReactElement; hash: string };

/**
 * A constant because SectionButtons finds the button for the invitation popover by comparing
 * titles with it.
 */
export const LIVE_CALL = "Live Call";

/** The specialist's own screens, as the headers of this page and of the service manager's call them. */
export function specialistScreens(user: MapOf<UserState>) {
  const [title, glyph] = isIntermediate(user) ? ["Inbox", "inbox"] : ["Home Page", "home"];
  // A missing count is taken as 0, and the badge appears from 1 on.
  const unread = user.get("unreadFilesCount") ?? 0;
  // Checking with satisfies keeps the exact keys in the return type, so callers can write
  // screens.rota and a misspelt name fails to compile.
  return {
    home: { title, icon: <i className={`fa fa-${glyph}`} aria-hidden="true" />, hash: "" },
    liveCall: { title: LIVE_CALL, icon: <MaterialIcon name="devices" />, hash: "#/live" },
    files: {
      title: "My Files",
      icon: (
        <>
          <MaterialIcon name="photo_library" />
          {unread > 0 && <CounterBadge>{unread}</CounterBadge>}
        </>
      ),
      hash: "#/documents",
    },
    consultations: {
      title: "Virtual Consultations",
      icon: <MaterialIcon name="video_call" />,
      hash: "#/virtualconsultations",
    },
    rota: { title: "My rota", icon: <MaterialIcon name="date_range" />, hash: "#/schedules/thisweek" },
    correspondence: { title: "Correspondence", icon: <MaterialIcon name="sms" />, hash: "#/correspondence" },
  } satisfies Record<string, SpecialistScreen>;
}
