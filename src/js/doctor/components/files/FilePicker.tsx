/*
 * Wraps the image library in a maximised dialog for picking files. The selection lives in the
 * store under "images", where the library's ticks and the button here meet. Both ways out dispatch
 * HideImagesModal, which ends the request for files.
 */
import { Button } from "antd";
import type { ComponentProps, ReactElement } from "react";
import { ImageActions } from "../../../common/actions/ImageActions";
import { MaximisedModal } from "../../../common/components/dialogs/MaximisedModal";
import { ImageLibrary } from "./ImageLibrary";

const { HideImagesModal } = ImageActions.Actions;

/** The files that "My Files" holds of one patient, for whoever asked for some of them. */
export function FilePicker(props: Pick<ComponentProps<typeof ImageLibrary>, "store" | "dispatch">): ReactElement {
  const { store, dispatch } = props;
  // True stands for cancelling: whoever asked gets null. With false they get the ids of the
  // selected files.
  const cancel = (): unknown => dispatch(HideImagesModal(true));
  return (
    <MaximisedModal
      show
      title="Select from my files"
      onHide={cancel}
      footer={
        <>
          <Button onClick={cancel}>Cancel</Button>
          <Button
            type="primary"
            disabled={store.get("images").get("selected").isEmpty()}
            onClick={() => dispatch(HideImagesModal(false))}
          >
            Add selected files
          </Button>
        </>
      }
    >
      <ImageLibrary {...props} disabledFeatures disableActions disableNhsNumberSearch disableDeleted disableConsent />
    </MaximisedModal>
  );
}
