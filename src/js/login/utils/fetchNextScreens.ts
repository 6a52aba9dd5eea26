/** What follows the password, fetched while it is typed: the choice of an organisation and what all role pages share. */
export function fetchNextScreens(): void {
  import("../components/SelectOrganisation");
  import("../../common/immutable-store");
  import("../../common/reducers/reducers");
  import("../../common/utils/liveChannel");
  // The role page with the least on it.
  import("../../frame/FrameContainer");
}
