import type { BiometricKind } from "../../../platform/keychain";

type Biometry = { name: string; bodyPart: string; icon: string };

/** How each kind is called and drawn. */
export const BIOMETRY: Record<BiometricKind, Biometry> = {
  face: { name: "Face ID", bodyPart: "face", icon: "face" },
  fingerprint: { name: "fingerprint", bodyPart: "fingerprint", icon: "fingerprint" },
};
