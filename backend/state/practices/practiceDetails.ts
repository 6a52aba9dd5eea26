/*
 * Changes a practice's logo, agreements and API key for the manager in `managing`, and asks for
 * changes of its details. The logo is set on the practice directly, while agreements and the key
 * are merged into its settings by saveSettings. Details stay as they are here: the wish for new
 * ones goes to support by e-mail. Refusals come before anything is altered, and what succeeds is
 * noted in the practice's log.
 */
import dayjs from "dayjs";
import { DATE_TIME_FORMAT } from "../../../src/js/common/utils/times/dates";
import type { Upload } from "../../fields";
import { Refusal } from "../Refusal";
import { type Managing, noteChange, saveSettings } from "./settings";

const LOGO_TYPES = ["image/png", "image/jpeg", "image/gif"];

export function changeLogo(managing: Managing, picture: Upload): void {
  if (!LOGO_TYPES.includes(picture.type)) throw new Refusal(415, "A logo is a PNG, JPEG or GIF picture.");
  const { state, practice } = managing;
  // A new id for each upload, because describeDetails shows it as the logo's version: another
  // picture must not keep the former one's.
  practice.logo = { id: state.services.newId(), type: picture.type, bytes: picture.bytes };
  noteChange(managing, "The practice has a new logo");
}

export function removeLogo(managing: Managing): void {
  managing.practice.logo = undefined;
  noteChange(managing, "The practice has no logo any more");
}

/** By the names that the request has for them. */
export const DETAILS = {
  name: "Practice name",
  odsCode: "ODS code",
  address: "Address",
  directDialNumber: "Direct dial number",
  contactEmail: "Contact e-mail",
  reportEmailAddress: "Report destination email",
  primaryCareNetwork: "Primary care network",
  locality: "Locality",
};

const SUPPORT = "support@vornalix.test";

/** The system's own people make the change. */
export function requestChange(managing: Managing, wanted: Partial<Record<keyof typeof DETAILS, string>>): void {
  const { state, manager, practice } = managing;
  const lines = Object.entries(DETAILS).flatMap(([name, label]) => {
    const value = wanted[name as keyof typeof DETAILS];
    // An absent field is left out, an empty one asks for removal: a wanted locality of "" becomes
    // "Locality: none".
    return value === undefined ? [] : `${label}: ${value || "none"}`;
  });
  if (lines.length === 0) throw new Refusal(400, "No changes were made.");
  const text = [`${manager.fullname} (${manager.username}) asks for these changes:`, ...lines].join("\n");
  state.outbox.send({ by: "email", to: SUPPORT, subject: `Change of ${practice.name}`, text });
  noteChange(managing, `A change of the details was asked for: ${lines.join(", ")}`);
}

export const AGREEMENTS = {
  acceptSoftwareLicense: ["softwareLicenseAccept", "software licence agreement"],
  acceptDataProtectionProtocolLicence: ["dataProtectionProtocolAccept", "data-protection protocol"],
} as const;

export function acceptAgreement(managing: Managing, agreement: keyof typeof AGREEMENTS): void {
  const [field, name] = AGREEMENTS[agreement];
  // The first word of the pair is the start of two setting names, such as
  // softwareLicenseAcceptUserName and softwareLicenseAcceptTime. Accepting again overwrites both.
  const accepted = {
    [`${field}UserName`]: managing.manager.fullname,
    [`${field}Time`]: dayjs().format(DATE_TIME_FORMAT),
  };
  saveSettings(managing, accepted, `The ${name} is accepted`);
}

/** The former one opens nothing any more. */
export function changeApiKey(managing: Managing, apiKey: string): void {
  // Underscores and hyphens count too: ab_cd-ef12345678 has 16 characters and passes, while a
  // space anywhere refuses the key.
  if (!/^[\w-]{16,}$/.test(apiKey)) throw new Refusal(400, "A key has at least 16 letters and digits.");
  saveSettings(managing, { apiKey }, "The API key is new");
}
