/*
 * Picks what a card shows of a person on the case and adds the address of the photo.
 */
import type { CardPerson } from "../../../common/components/DoctorCard";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import { path } from "../../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../../common/utils/server/settings";

/** Somebody on the case, as the cards show them. */
export function cardPerson(person: CasePerson): CardPerson {
  // The version is part of that address, so a new photo isn't taken from the browser's cache.
  // Person 2 without a version gets /user/2/photo?version=0.
  const { id, version = 0, hasAvatar } = person;
  const { name, introduction, qualification, professionalId, professionalIdType } = person;
  const { profile, email, company, address, location, stars } = person;
  return {
    name,
    introduction,
    qualification,
    professionalId,
    professionalIdType,
    profile,
    email,
    company,
    address,
    location,
    stars,
    avatar: hasAvatar ? SERVER_ADDRESS + path`/user/${id}/photo?version=${version}` : undefined,
  };
}
