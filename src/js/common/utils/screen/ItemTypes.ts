/** The kinds of things that can be carried from one list to another. */
export const ItemTypes = {
  CPD_CONSULTATION: "cpdConsultation",
  PRACTICE_REMOVE: "practiceRemove",
  PRACTICE_ADD: "practiceAdd",
  CCG_REMOVE: "ccgRemove",
  CCG_ADD: "ccgAdd",
  PATHWAY_REMOVE: "pathwayRemove",
  PATHWAY_ADD: "pathwayAdd",
  REFERENCE_REMOVE: "referenceRemove",
  REFERENCE_ADD: "referenceAdd",
  DEPARTMENT_REMOVE: "deparmentRemove",
  DEPARTMENT_ADD: "departmentAdd",
  USER_REMOVE: "userRemove",
  USER_ADD: "userAdd",
} as const;

export type ItemType = (typeof ItemTypes)[keyof typeof ItemTypes];
