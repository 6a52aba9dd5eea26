/*
 * Forms the last row of the administrative rights, where an organisation and rights for it are
 * picked and then added. The choice lives in this row until the plus is pressed, and is registered
 * as unsaved work meanwhile. Adding merges it with what the user already holds at that
 * organisation, which is why the row needs the `entries` of the table above it.
 */
import { type ReactElement, useState } from "react";
import { RowButton } from "../../../common/components/controls/RowButton";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import type { AdministrativeRights } from "../../../common/records/administration/OrganisationUser";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { placelessKey } from "../../utils/organisationTree";
import { permissionSet, type Right } from "../../utils/permissions";
import { keyOf, shownRights } from "../../utils/rights";
import { UNSAVED_USER } from "../../utils/unsavedUser";
import { OrganisationPicker } from "./OrganisationPicker";
import { RolesSelect } from "./RolesSelect";
import { RoleRow } from "./RoleTable";
import { rightOptions } from "./rightOptions";

type AddRightsRowProps = { entries: AdministrativeRights[]; ccgs: OrganisationTreeNode[]; dispatch: Dispatch };

type Choice = { key?: string; rights: Right[] };

/**
 * Shared by the first rendering, the discarding of unsaved work and the reset after adding, so it
 * must not be changed in place.
 */
const NOTHING: Choice = { rights: [] };

export function AddRightsRow({ entries, ccgs, dispatch }: AddRightsRowProps): ReactElement {
  const [choice, setChoice] = useState(NOTHING);
  const { key, rights } = choice;
  // An organisation without rights is not enough; until both are chosen the plus has no handler.
  const isComplete = key !== undefined && rights.length > 0;
  const loss = "The new rights have not been added.";
  // The choice counts as unsaved from the moment an organisation is picked, even with no rights
  // yet.
  useUnsavedWork(() => setChoice(NOTHING), key !== undefined && { name: UNSAVED_USER, loss });

  async function add(): Promise<void> {
    if (!isComplete) return;
    // Empties the row before the request, while `key`, `rights` and `choice` keep the values of
    // this rendering for the steps below.
    setChoice(NOTHING);
    // The server takes the list for all that the user may do there.
    const held = entries.find((entry) => keyOf(entry) === placelessKey(key));
    // Holding A and B and choosing B and C gives A, B, C: without the held ones A would be lost,
    // and the set drops the second B.
    const roles = [...new Set([...(held ? shownRights(held) : []), ...rights])];
    const isAdded = await dispatch(UserManagementActions.Actions.AddToAdministrativeEntity({ key, roles }));
    // A falsy answer means that nothing was added, so the choice is put back for another try.
    if (!isAdded) setChoice(choice);
  }
  return (
    <RoleRow
      organisation={
        <OrganisationPicker
          placeholder="Select an organisation"
          ccgs={ccgs}
          kind="organisations"
          value={key}
          // Each kind of organisation has rights of its own.
          onChange={(chosen) => setChoice({ ...NOTHING, key: chosen })}
        />
      }
      button={<RowButton title="Add the rights" glyph="plus" onClick={isComplete ? add : undefined} />}
    >
      <RolesSelect
        label="of the new organisation"
        disabled={key === undefined}
        options={rightOptions(permissionSet(key))}
        value={rights}
        onChange={(chosen) => setChoice({ key, rights: chosen })}
      />
    </RoleRow>
  );
}
