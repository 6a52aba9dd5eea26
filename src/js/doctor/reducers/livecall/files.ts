import type { CaseFiles } from "../../../common/records/cases/NewCall";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { patch, persist } from "../../../common/utils/store/persistent";
import type { LiveCallSlice } from "./LiveCallState";
import { build, forgetPatient, type LiveCallReactions } from "./newCall";

/** Files go with the active case; without one, with the case being built. */
function attach(state: LiveCallSlice, files: CaseFiles): LiveCallSlice {
  const call = state.get("call");
  return call ? state.set("call", patch(call, persist(files).toObject())) : build(state, files);
}

const prepareFolder = (state: LiveCallSlice, folder: PatientFolderRecord): LiveCallSlice => build(state, { folder });
const replaceFolder = (state: LiveCallSlice, folder: PatientFolderRecord): LiveCallSlice => attach(state, { folder });

/** The patient's folder. */
export const fileReactions: LiveCallReactions = {
  // In writing a patient's questionnaire itself becomes the case, and brings its folder.
  PrepareFiles: (state, folder) => build(state, { folder, leavesQuestion: state.getIn(["newCall", "fromQuestion"]) }),
  FetchedPrepareFiles: (state, folder) => build(state, { folder, leavesQuestion: false }),
  SetUploadedFiles: prepareFolder,
  GetShareFolder: prepareFolder,

  UploadedFile: replaceFolder,
  SharedFile: replaceFolder,
  DeletedFile: replaceFolder,
  SelectedFile: (state, folder) => attach(state, { folder, showLightbox: true }),
  DeselectedFile: (state, folder) => attach(state, { folder, showLightbox: false }),
  IssueAccessCode: (state) => attach(state, { folderShared: true }),

  ShownFolders: (state, folders) => attach(state, { folders, showFolderSelector: true }),
  HiddenFolders: (state) => attach(state, { folders: null, showFolderSelector: false }),
  SelectedFolder: (state, folder) => attach(state, { folder, showFolderSelector: false }),

  ShowUploadShareFiles: (state, { id, nhsNumber, patientRecord, patientFolderId }) => {
    // Unless it was booked a moment ago, the sent case stands in for the one being built.
    const isBeingBuilt = isSameId(state.getIn(["newCall", "pendingCall", "id"]), id);
    const held = isBeingBuilt ? state : forgetPatient(state);
    // It takes files also when those that are in it can't be fetched.
    const folder = !held.getIn(["newCall", "folder"]) && patientFolderId ? { id: patientFolderId } : undefined;
    const patient = held.getIn(["newCall", "patient"]) ? undefined : { ...patientRecord, nhsNumber };
    return build(held.set("showUploadShareFiles", true), {
      id,
      nhsNumber,
      ...(folder && { folder }),
      ...(patient && { patient }),
    });
  },
  CloseUploadShareFiles: (state) => state.set("showUploadShareFiles", false),
};
