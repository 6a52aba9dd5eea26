/** How a referrer files an answered case for continuing professional development. */
export const CPD_STATE_PUNSDENS = "PUNSDENS";
export const CPD_STATE_CASESTUDY = "CASESTUDY";
export const CPD_STATE_EMERGENCY = "EMERGENCY";

export const CPD_LABELS = {
  [CPD_STATE_PUNSDENS]: "PUNS and DENS",
  [CPD_STATE_CASESTUDY]: "Case Study",
  [CPD_STATE_EMERGENCY]: "Emergency Treatment",
};

export type CpdState = keyof typeof CPD_LABELS;
