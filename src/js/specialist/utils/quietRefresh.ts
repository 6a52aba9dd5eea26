/** For `FetchSpecialistAllData`: brings the dashboard up to date behind whatever is shown. */
export const QUIET_REFRESH = {
  incompleteCases: { refreshOnly: true, ifFetchService: false, noBusy: true },
  unclaimedCases: { ifFetchService: true, noBusy: true },
  additionInfo: { noBusy: true },
};
