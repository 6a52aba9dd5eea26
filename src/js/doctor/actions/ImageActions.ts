import { buildActions, SimpleAction } from "../../common/utils/buildActions";

type ImageSearch = { keyword?: string; emisPatientNumber?: string; embeddedConnection?: string; lockSearch?: boolean };

/** The library "My Files". */
export const ImageActions = buildActions({
  ShowImages: SimpleAction<ImageSearch | undefined>(),
});
