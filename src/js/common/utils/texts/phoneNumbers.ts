type Text = string | null | undefined;

/** The server sends one a minute to each number. */
export const PIN_JUST_SENT =
  "You have recently requested verification PIN for this number. Please wait for one minute and try again.";

/** In three groups: 01234 567 890. */
export function formatPhoneNumber<Given extends Text>(number: Given): Given | string {
  if (!number || number.length <= 6) return number;
  return `${number.slice(0, -6)} ${number.slice(-6, -3)} ${number.slice(-3)}`;
}

/** As it is judged and sent, from a masked field, a record or another program: without the country's code. */
export function cleanNumber(number: Text): string {
  const cleaned = number?.replace(/[_\s]|-(?=[-\d\s]*$)/g, "") ?? "";
  return cleaned.replace(/^(?:\+|00)?44(?:\(0\)|0)?(?=\d{10}$)/, "0");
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

/** How the digits of a British number may stand in groups; only mobile numbers begin with a 7. */
const GROUPS = [
  ["[^7\\D]\\d{3}", "\\d{3}", "\\d{2,4}"],
  ["[^7\\D]\\d", "\\d{4}", "\\d{3,4}"],
  ["\\d{4}", "\\d{3}", "\\d{3}"],
  ["\\d{3}", "\\d{3}", "\\d{4}"],
  ["\\d{2}", "\\d{4}", "\\d{4}"],
];
const GROUPED = GROUPS.map(([area, ...others]) => [`(?:\\+44\\s?${area}|\\(?0${area}\\)?)`, ...others].join("\\s?"));
const TELEPHONE = new RegExp(`^(?:${GROUPED.join("|")})(?:[\\s-]?(?:x|ext\\.?|#)\\d{3,4})?$`);

/** A whole British number as people write it: (01234) 567 890 x123. */
export function telephoneValid(text: Text): boolean {
  return TELEPHONE.test(text ?? "");
}
