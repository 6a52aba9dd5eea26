/*
 * Applies submitted fields to a person and hands out their photo. The checks of the call PIN and
 * of the picture's type come before the first write, so a refusal leaves the person as they were.
 * After that the listed texts and flags are copied if they came; a missing one keeps its stored
 * value.
 */
import { type Fields, isUpload, type Upload } from "../../fields";
import { turned } from "../files/pictures";
import { Refusal } from "../Refusal";
import type { People, Person } from "./people";

/** What others read of somebody, and managers may put right. */
export const ABOUT = [
  "firstName",
  "surname",
  "introduction",
  "qualification",
  "professionalIdType",
  "professionalId",
  "profile",
] as const;

const TEXTS = [...ABOUT, "receiveGroupInboxEmail"] as const;

const FLAGS = [
  "receiveEmailNotificationOnNewCase",
  "receiveNotificationOnNewCase",
  "receiveEmailNotificationOnRedirect",
  "receiveSmsNotificationOnRedirect",
  "receiveEmailSecretarialCaseNotifications",
  "receiveSmsSecretarialCaseNotifications",
  "sendEmailOnReportCompleted",
  "sendNotificationOnReportCompleted",
  "sendEmailOnQuestionnaireReturn",
  "sendNotificationOnQuestionnaireReturn",
  "receiveReportByEmail",
  "disableAMD",
] as const;

const PHOTO_TYPES = ["image/png", "image/jpeg"];

/** Takes over the fields that came; all of them, or none when one is refused. */
export function saveProfile(people: People, person: Person, changes: Fields): void {
  const { avatar, callPin } = changes;
  if (typeof callPin === "string") checkCallPin(people, person, callPin);
  if (isUpload(avatar)) {
    if (!PHOTO_TYPES.includes(avatar.type)) throw new Refusal(415, "A photo is a PNG or JPEG picture.");
    // A new picture starts unturned, whatever turns the former photo had.
    person.photo = { picture: avatar, quarterTurns: 0 };
  } else if (avatar === "") {
    person.photo = undefined;
  }
  if (typeof callPin === "string") person.callPin = callPin;
  for (const name of TEXTS) {
    const text = changes[name];
    if (typeof text === "string") person.profile[name] = text;
  }
  // Presence decides here, not type: a flag that came with anything but the text "true" becomes
  // false.
  for (const name of FLAGS) if (name in changes) person.profile[name] = changes[name] === "true";
}

function checkCallPin(people: People, owner: Person, pin: string): void {
  if (!/^\d{6}$/.test(pin)) throw new Refusal(400, "A call PIN has six digits.");
  // The owner is left out, so sending one's present PIN again is no conflict.
  const isTaken = people.list().some((person) => person.id !== owner.id && person.callPin === pin);
  if (isTaken) throw new Refusal(409, "This PIN is already in use.");
}

export function photoOf({ photo }: Person): Omit<Upload, "name"> {
  if (!photo) throw new Refusal(404, "This user has no photo.");
  return turned(photo.picture, photo.quarterTurns, 300);
}
