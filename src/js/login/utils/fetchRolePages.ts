/** What every role page starts with: in the browser's cache by the time a password is typed. */
export function fetchRolePages(): void {
  import("../../common/components/Dialogs");
  import("../../common/components/InactivityMonitoringGrid");
  import("../../common/components/ModernHeaderBanner");
  import("../../common/components/OrganisationSwitcher");
}
