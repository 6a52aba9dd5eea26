import type { ComponentProps, ReactElement } from "react";
import { later } from "../../utils/pages/later";

const EditImagesModal = later(async () => (await import("../EditImagesModal")).EditImagesModal);
const EditImageModal = later(async () => (await import("../EditImageModal")).EditImageModal);
const FilePicker = later(async () => (await import("../../../doctor/components/files/FilePicker")).FilePicker);

/** What lies over a page on which files are given to a case: they are chosen, looked through and marked there. */
export function FileOverlays(props: ComponentProps<typeof FilePicker>): ReactElement {
  const { store, dispatch } = props;
  const images = store.get("images");
  const editing = images.get("editing");
  const editingImages = images.get("editingImages");
  return (
    <>
      {images.get("showModal") && <FilePicker {...props} />}
      {editingImages && <EditImagesModal editing={editingImages} dispatch={dispatch} />}
      {editing && <EditImageModal editing={editing} dispatch={dispatch} />}
    </>
  );
}
