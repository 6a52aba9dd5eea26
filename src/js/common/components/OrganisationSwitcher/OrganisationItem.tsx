/*
 * Renders one organisation as a button that chooses it, with details in a pop-over for services
 * and practices. The button is the same for every type; the type decides whether the hospital is
 * named and whether there is a pop-over.
 */
import { Popover } from "antd";
import type { ReactElement } from "react";
import type { OrganisationEntry } from "../../records/people/UserRecord";
import classes from "./OrganisationItem.module.css";
import type { ListedType } from "./organisationLists";

type OrganisationItemProps = { type: ListedType; organisation: OrganisationEntry; onChoose: () => void };

export function OrganisationItem({ type, organisation, onChoose }: OrganisationItemProps): ReactElement {
  const { name, hospitalName, testing } = organisation;
  const item = (
    <button type="button" className={classes.item} onClick={onChoose}>
      <i className="fa fa-square-o" aria-hidden="true" />
      <span className={classes.name}>
        {type === "service" && <small>{hospitalName}</small>}
        {name}
      </span>
      {testing && <small className={classes.testing}>testing</small>}
    </button>
  );
  // Returning here also narrows the type to the two kinds that Details accepts.
  if (type === "ccg") return item;
  return (
    <Popover
      trigger={["hover", "focus"]}
      placement="bottom"
      content={<Details kind={type} organisation={organisation} />}
    >
      {item}
    </Popover>
  );
}

type DetailsProps = { kind: "service" | "practice"; organisation: OrganisationEntry };

function Details({ kind, organisation }: DetailsProps): ReactElement {
  // These defaults stand in for fields that are undefined, so an organisation without figures
  // shows "0 (0)".
  const { ccgs = [], numberOfOnboardedUsers = 0, numberOfNonOnboardedUsers = 0 } = organisation;
  // An entry may be a bare name or an object with one: "A" and { name: "B" } are shown as "A, B".
  const names = ccgs.map((ccg) => (typeof ccg === "string" ? ccg : ccg.name));
  return (
    <div className={classes.details}>
      {names.length === 0 ? (
        `This ${kind} is not commissioned by any CCGs.`
      ) : (
        <>
          {kind === "service" ? "This service is commissioned by" : "This practice is linked to"}{" "}
          <b>{names.join(", ")}</b>
        </>
      )}
      <br />
      On-boarded users: {numberOfOnboardedUsers} ({numberOfNonOnboardedUsers})
    </div>
  );
}
