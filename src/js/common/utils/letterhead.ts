import type { MapOf } from "immutable";
import type { UserState } from "../reducers/user";
import { path } from "./path";
import { SERVER_ADDRESS } from "./settings";

/** Who writes a letter, as it stands at its top and under its text. */
export type Letterhead = {
  name?: string | null;
  jobTitle?: string | null;
  company?: string | null;
  /** Its lines are separated by commas. */
  address?: string | null;
  qualification?: string | null;
  /** The address of a picture. */
  logo: string | null;
};

export function letterheadOf(user: MapOf<UserState>): Letterhead {
  return {
    name: user.get("fullname"),
    jobTitle: user.get("introduction"),
    company: user.get("company"),
    address: user.get("address"),
    qualification: user.get("qualification"),
    logo: practiceLogo(user),
  };
}

function practiceLogo(user: MapOf<UserState>): string | null {
  const practice = user.get("practices")?.first();
  const picture = practice?.get("picture");
  if (!practice || !picture) return null;
  const [id, pictureId, version] = [practice.get("id"), picture.get("id"), practice.get("version") ?? ""];
  return SERVER_ADDRESS + path`/api/admin/practices/${id}/logos/${pictureId}?version=${version}`;
}
