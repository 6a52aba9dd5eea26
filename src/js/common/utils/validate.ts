import { defaultValidDomains, RegistrationDomains } from "./server/settings";

type Text = string | null | undefined;

const LOCAL_PART = "[A-Za-z0-9.'_&-]+";
const ANY_EMAIL = new RegExp(`^${LOCAL_PART}@`);
const CHECKBOX_EMAIL = new RegExp(`^${LOCAL_PART}@[A-Za-z0-9]+\\.[A-Za-z]{2,4}`);
const NORMAL_EMAIL = /^[\w.-]+@([\w-]+\.)+[\w.-]*$/;
const MOBILE_PHONE = /^\+?\d{10,15}$/;

const NHS_DOMAIN = "nhs.net";

let ValidDomains = defaultValidDomains;

/** The server's own list, if the signed-in user's record brings one. An empty list accepts nothing. */
export function setGlobalValidEmailDomains(domains: readonly string[] | undefined): void {
  if (domains) ValidDomains = domains;
}

/** An address at an organisation that may receive accounts, invitations and case documents. */
export function validEmail(text: Text): boolean {
  return belongsTo(ValidDomains, text);
}

export function validRegistrationEmail(text: Text): boolean {
  return belongsTo(RegistrationDomains, text);
}

export function validNhsEmail(text: Text): boolean {
  return belongsTo([NHS_DOMAIN], text);
}

/** Domains have no case. */
function belongsTo(domains: readonly string[], text: Text): boolean {
  const start = ANY_EMAIL.exec(text ?? "")?.[0];
  const domain = (text ?? "").slice(start?.length).toLowerCase();
  return start !== undefined && domains.some((known) => known.toLowerCase() === domain);
}

export function validAnyEmail(text: Text): boolean {
  return ANY_EMAIL.test(text ?? "");
}

export function validCheckboxEmail(text: Text): boolean {
  return CHECKBOX_EMAIL.test(text ?? "");
}

export function validNormalEmail(text: Text): boolean {
  return NORMAL_EMAIL.test(text ?? "");
}

/** Any country's number; `mobilePhoneValid` knows British ones. */
export function validMobilePhone(text: Text): boolean {
  return MOBILE_PHONE.test(text ?? "");
}
