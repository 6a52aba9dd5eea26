import { ImageActions } from "../../common/actions/ImageActions";
import type { Id } from "../../common/records/people/UserRecord";
import type { HandlerContext } from "../../common/utils/store/buildActions";

/** Lets the user choose among the patient's files in the library; null when they choose none. */
export function chosenFiles(
  { dispatch }: Pick<HandlerContext, "dispatch">,
  nhsNumber: string | undefined,
): Promise<Id[] | null> {
  const { ShowImagesModal } = ImageActions.Actions;
  return new Promise((resolve) => {
    dispatch(ShowImagesModal({ nhsNumber, callback: (files) => resolve(files as Id[] | null) }));
  });
}
