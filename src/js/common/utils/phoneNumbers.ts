type Text = string | null | undefined;

/** The server sends one a minute to each number. */
export const PIN_JUST_SENT =
  "You have recently requested verification PIN for this number. Please wait for one minute and try again.";

/** In three groups: 01234 567 890. */
export function formatPhoneNumber<Given extends Text>(number: Given): Given | string {
  if (!number || number.length <= 6) return number;
  return `${number.slice(0, -6)} ${number.slice(-6, -3)} ${number.slice(-3)}`;
}

/** As it is judged and sent, from a masked field or a record. */
export function cleanNumber(number: Text): string {
  return number?.replace(/[_\s]/g, "") ?? "";
}

/** A British mobile number, or an internet telephone's address. */
export function mobilePhoneValid(text: Text): boolean {
  return beginsWith(/^07\d{9}/, text);
}

export function mobileAndLandlinePhoneValid(text: Text): boolean {
  return beginsWith(/^0\d{10}/, text);
}

function beginsWith(number: RegExp, text: Text): boolean {
  const given = text ?? "";
  return given.includes("sip:") || number.test(given.replace(/\s/g, ""));
}
