import type { State } from "../state/State";

const SPECIALTIES = {
  CARDIOLOGY: "Cardiology",
  DERM: "Dermatology",
  DIABETIC: "Diabetic Medicine",
  ENDOCRINOLOGY: "Endocrinology and Metabolic Medicine",
  GI_LIVER: "GI and Liver (Medicine and Surgery)",
  HAEMATOLOGY: "Haematology",
  ORTHOPAEDICS: "Orthopaedics",
  RESPIRATORY: "Respiratory Medicine",
};

const CLINIC_TYPES = {
  ACNE: "Acne",
  ANAEMIA: "Anaemia",
  ECZEMA: "Eczema and Dermatitis",
  HAIR: "Hair",
  HEART_FAILURE: "Heart Failure",
  SKIN: "Not Otherwise Specified",
  PSORIASIS: "Psoriasis",
  SKIN_CANCER: "Skin Cancer",
};

export function addErsReferenceData({ ersReferenceData }: State): void {
  for (const [codeType, names] of Object.entries({ SPECIALTY: SPECIALTIES, "CLINIC-TYPE": CLINIC_TYPES })) {
    ersReferenceData.set(
      codeType,
      Object.entries(names).map(([code, display]) => ({ code, display })),
    );
  }
}
