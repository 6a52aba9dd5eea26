import type { MapOf } from "immutable";
import type { UserState } from "../../reducers/user";
import { practiceLogo } from "../files/practiceLogo";
import { serviceLogo } from "../files/serviceLogo";
import { pageHas } from "../pages/abilities";
import { currentDepartment, currentPractice } from "../session/currentOrganisation";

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
    // A specialist may be a GP as well, and writes in the name of the hospital.
    logo: pageHas("ownCases") ? practiceLogo(currentPractice(user)) : logoOf(currentDepartment(user)),
  };
}

const logoOf = (service: ReturnType<typeof currentDepartment>): string | null =>
  service?.get("picture") ? serviceLogo(service.get("id")) : null;
