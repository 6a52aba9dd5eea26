/*
 * Shows the draft folder of the open case in a panel where files can be uploaded, deleted or
 * linked. The folder is read from the case and converted for PatientFolder; changes go the other
 * way, as dispatched actions, and no copy is kept in local state.
 */
import { type ReactElement, useMemo } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { PatientFolder } from "../../../common/components/PatientFolder";
import type { StoreProps } from "../../../common/immutable-store";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { persist } from "../../../common/utils/store/persistent";
import { browserBoxes } from "../../../platform/browserBoxes";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../../store";

const { DeleteFile, ShowLinkFile, UploadIntermediateImage } = LiveCallActions.Actions;

type AttachFilesProps = StoreProps<SpecialistState> & { call: OpenCase };

/** The specialist's own files, which go with the report. */
export function AttachFiles({ call, store, dispatch }: AttachFilesProps): ReactElement {
  const { draftSpecialistFolder } = call;
  // PatientFolder is given the persistent form. Memoising keeps the same object until the draft
  // folder itself changes, and a case without such a folder passes its empty value through
  // unconverted.
  const folder = useMemo(
    () => draftSpecialistFolder && persist<PatientFolderRecord>(draftSpecialistFolder),
    [draftSpecialistFolder],
  );
  // The confirm box blocks until it is answered, so DeleteFile is dispatched only after a yes; a
  // refusal leaves everything as it was.
  function remove(folderId: Id, fileId: Id): void {
    if (browserBoxes().confirm("Are you sure you want to delete this file?"))
      dispatch(DeleteFile({ folderId, fileId }));
  }
  return (
    <CollapsiblePanel header="Attach Files" collapsible defaultExpanded>
      <PatientFolder
        folder={folder}
        mode="specialist"
        intermediateMode
        noBorder
        store={store}
        dispatch={dispatch}
        onUploadFile={(files) => dispatch(UploadIntermediateImage({ files }))}
        onDeleteFile={remove}
        onLinkFile={() => dispatch(ShowLinkFile())}
      />
    </CollapsiblePanel>
  );
}
