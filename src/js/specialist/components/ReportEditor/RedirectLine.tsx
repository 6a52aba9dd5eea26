import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { FormFieldContainer } from "../Selections";
import { chosenPlace } from "./namedDestination";
import classes from "./ReportEditor.module.css";

type RedirectLineProps = {
  reassignment: Reassignment;
  /** Where a change of the pathway is worth telling: the one that the case is on. */
  formerPathwayId?: Id;
  onRedirectAgain: () => void;
};

/** Where the report will pass the case on to; its names lead to the choice of another place. */
export function RedirectLine({ reassignment, formerPathwayId, onRedirectAgain }: RedirectLineProps): ReactElement {
  const { department, specialist, pathwayId } = reassignment;
  const { pathway, triageHub } = chosenPlace(reassignment);
  const isPathwayChanged = formerPathwayId !== undefined && !isSameId(formerPathwayId, pathwayId);
  return (
    <FormFieldContainer>
      Redirect this case to{" "}
      {specialist && (
        <>
          <TextLink onClick={onRedirectAgain}>{specialist.name}</TextLink> in{" "}
        </>
      )}
      <TextLink onClick={onRedirectAgain}>{department?.name}</TextLink>
      {pathway && ` - ${pathway.name}`}
      {triageHub && ` (${triageHub.name})`}.{isPathwayChanged && <span className={classes.pill}>Pathway changed</span>}
      {triageHub?.urgent && (
        <p className={classes.urgent}>
          <i className="fa fa-exclamation-triangle" aria-hidden="true" /> Cases sent to this pathway will be marked as
          urgent.
        </p>
      )}
    </FormFieldContainer>
  );
}
