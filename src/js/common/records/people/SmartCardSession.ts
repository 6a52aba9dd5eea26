/** What the holder of a smart card may act as, and for whom. */
export type SmartCardRole = { businessFunction: string; orgIdentifier: string; orgName?: string };

/** An answer of the e-Referral Service: 400 and above is a refusal, whatever the request's own status. */
export type ErsAnswer = { status: number; error?: string };

/** The session that a smart card opened and that still needs a role. */
export type SmartCardSession = ErsAnswer & {
  id: string;
  user: {
    firstName?: string;
    middleName?: string;
    lastName?: string;
    identifier?: string;
    permissions: SmartCardRole[];
  };
};
