/*
 * Shows a specialist's avatar, name, job title and department badges at the head of a row, and
 * starts the edits that belong to the person. A click on the avatar opens the roster settings if
 * canWrite is set; editing the title depends on canManage alone, so a user may have one without
 * the other. Both end in a dispatched action.
 */
import { memo, type ReactElement } from "react";
import { changeJobTitle, type NewTitle } from "../../../../common/actions/people/jobTitle";
import { DoctorAvatar } from "../../../../common/components/DoctorAvatar";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { ServiceActions } from "../../../actions/ServiceActions";
import type { Specialist } from "../entries";
import { Badge } from "./Badge";
import { departmentsOf } from "./departments";
import classes from "./RosterSpecialist.module.css";

const { ConfigureSpecialistRoster, UpdateSpecialistJobTitle } = ServiceActions.Actions;

const TITLE_QUESTION = { title: "Edit Job Title", message: "Please enter this user's job title" };

type RosterSpecialistProps = {
  specialist: Specialist;
  /** The signed-in user may change the job title, ... */
  canManage: boolean;
  /** ... and the hours. */
  canWrite: boolean;
  dispatch: Dispatch;
};

/** Whose row it is. */
export const RosterSpecialist = memo(function RosterSpecialist(props: RosterSpecialistProps): ReactElement {
  const { specialist, canManage, canWrite, dispatch } = props;
  const [id, fullname] = [specialist.get("id"), specialist.get("fullname")];
  const configure = (): void => {
    dispatch(ConfigureSpecialistRoster({ id, fullname }));
  };
  const editJobTitle = (): void => {
    // Only builds the action from the change it is given, adding whose title it is; changeJobTitle
    // receives dispatch separately.
    const save = (change: NewTitle) => UpdateSpecialistJobTitle({ specialistId: id, ...change });
    // The title so far is read from the introduction field, or is empty text where there is none.
    // The handler does not wait for the result.
    void changeJobTitle({ dispatch }, specialist.get("introduction") ?? "", save, TITLE_QUESTION);
  };
  return (
    <DoctorAvatar
      user={specialist}
      middle
      caption={fullname}
      captionClassName={classes.caption}
      showJobTitle
      editableJobTitle={canManage}
      onEdit={editJobTitle}
      onClick={canWrite ? configure : undefined}
    >
      <span className={classes.badges}>
        {departmentsOf(specialist).map((department) => (
          <Badge key={department.id} {...department} />
        ))}
      </span>
    </DoctorAvatar>
  );
});
