/*
 * Shows the dialog in which a doctor is looked up and added to the selected practice. The results,
 * the selected person and the levels are read from the store's "searching" entry, and what the
 * user does goes back as actions, so nothing is kept here between renders. The practice's id is
 * joined to the doctor when the dialog hands one over to be added.
 */
import type { ReactElement } from "react";
import { FindPersonDialog } from "../../common/components/people/FindPersonDialog";
import type { StoreProps } from "../../common/immutable-store";
import type { UserEntry } from "../../common/records/people/UserEntry";
import { PracticeActions } from "../actions/PracticeActions";
import { NewcomerLevels } from "../components/NewcomerLevels";
import type { PracticePageState } from "../store";
import { levelFields } from "../utils/permissionLevels";

const { AssociateDoctorWithPractice, CancelInvitingDoctor, SearchForDoctors, SelectDoctorRole, SelectDoctorToInvite } =
  PracticeActions.Actions;

/** Adds somebody who already has an account. */
export function InvitingDoctorModal({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const practiceId = store.get("practice").get("selected")?.get("id");
  const search = store.get("practice").get("searching");
  // Without a selected practice or a running search there is nothing to draw, and the code below
  // relies on both.
  if (!practiceId || !search) return null;
  const [levels, canCreateCase] = [search.get("levels"), search.get("canCreateCase")];

  // The dialog supplies only the doctor; practice, levels and right to create cases come from the
  // render in which it was pressed.
  const add = (doctor: UserEntry): void => {
    const association = { ...levelFields(levels), canCreateCase, ifAddUser: true };
    dispatch(AssociateDoctorWithPractice({ practiceId, doctorId: doctor.id, doctor, ...association }));
  };
  return (
    <FindPersonDialog
      title="Search for a doctor to add to practice"
      prompt="Please enter name / e-mail address of doctor"
      nobody="No doctors found matching the keyword"
      offered={search.get("results")}
      selected={search.get("selected")}
      isComplete={levels.length > 0}
      onSearch={(wanted) => dispatch(SearchForDoctors(wanted))}
      onSelect={(person) => dispatch(SelectDoctorToInvite(person))}
      onAdd={add}
      onCancel={() => dispatch(CancelInvitingDoctor())}
    >
      <NewcomerLevels
        levels={levels}
        canCreateCase={canCreateCase}
        onChange={(chosen) => dispatch(SelectDoctorRole(chosen))}
      />
    </FindPersonDialog>
  );
}
