import type { Id } from "../people/UserRecord";

/** A way to bring a patient to a clinic, as a commissioning group offers it. */
export type TransportOptionRecord = {
  id: Id;
  /** At most 12 characters, large beside the picture. */
  headline?: string;
  name: string;
  description: string;
  /** Without it the referrer cannot dial the option. */
  phoneNumber?: string;
  /** Six hexadecimal digits, as in `textColor`. */
  color: string;
  textColor: string;
  /** A picture as a data address. */
  thumbnail: string;
  enabled?: boolean;
};

export type TransportOptionGroup = { ccgName: string; options: TransportOptionRecord[] };
