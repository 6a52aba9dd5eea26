/** Numbers, or texts of them; without one the place is not known. */
export type Position = { lat?: number | string | null; lng?: number | string | null };

/** Of one hour of the day: in all, on the busiest working day, and on average. */
export type CasesByHour = { hour: number; count: number; max: number; mean: number };

export type Place = Position & { name: string; address?: string | null };

export type PracticeCount = {
  practice: Place & { gpCount?: number | null; patientCount?: number | null; caseCount?: number | null };
  count: number;
};

export type ReferrerCount = { doctor: { fullname: string; practice: string }; count: number };

/** Where a service's cases come from. */
export type ServiceReferrerStatistics = {
  casesByPractices: PracticeCount[];
  casesByDoctors: ReferrerCount[];
  /** Where the patients live. */
  casesByLatLngs: Position[];
  casesByHours: CasesByHour[];
};

export type ServiceCount = { service: Place & { hospital: string }; count: number };

export type SpecialistCount = { doctor: { fullname: string; service: string }; count: number };

/** Where a practice's cases go to. */
export type PracticeReferrerStatistics = {
  casesByServices: ServiceCount[];
  casesBySpecialists: SpecialistCount[];
  casesByLatLngs: Position[];
};
