/*
 * Shows and changes the administrative rights of a user. The permissions are turned into plain
 * entries and split: the system entry gets a row of its own at the top, organisations follow
 * sorted by type, and a last row adds new ones. A change in a select is dispatched straight away
 * with the complete new list, and the rows follow when new permissions are passed in. Removing an
 * organisation is the same update with an empty list, after a confirmation.
 */
import { memo, type ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { RowButton } from "../../../common/components/controls/RowButton";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import type { AdministrativeRights } from "../../../common/records/administration/OrganisationUser";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import { UserManagementActions } from "../../actions/UserManagementActions";
import {
  GRANTABLE_SYSTEM_RIGHTS,
  nameInSystem,
  permissionSet,
  type Right,
  SYSTEM_PERMISSIONS,
} from "../../utils/permissions";
import { keyOf, organisationOf, rightsOf, shownRights } from "../../utils/rights";
import { AddRightsRow } from "./AddRightsRow";
import { RolesSelect } from "./RolesSelect";
import { nameInFull, RoleRow, RoleTable } from "./RoleTable";
import { rightOptions } from "./rightOptions";

const { GrantSystemPermission, UpdateRolesOfAdministrativeEntity } = UserManagementActions.Actions;

/**
 * Gives both the order of the rows and the types that get one; an entry of another type is not
 * listed among the organisations.
 */
const ORDER = ["ccg", "practice", "hospitalDepartment"] as const;

type AdministrativeRoleTableProps = {
  permissions?: Persistent<AdministrativeRights[]>;
  ccgs: OrganisationTreeNode[];
  dispatch: Dispatch;
};

/** What the user may administer: the system, and organisations. */
export const AdministrativeRoleTable = memo(function AdministrativeRoleTable(
  props: AdministrativeRoleTableProps,
): ReactElement {
  const { ccgs, dispatch } = props;
  const permissions = plain<AdministrativeRights[]>(props.permissions) ?? [];
  // One pass for each type keeps the given order within a type: practice, ccg, practice becomes
  // ccg, practice, practice.
  const entries = ORDER.flatMap((type) => permissions.filter((entry) => entry.type === type));
  return (
    <RoleTable organisation="Organisation">
      <SystemRow entry={permissions.find(({ type }) => type === "system")} dispatch={dispatch} />
      {entries.map((entry) => (
        <OrganisationRow key={keyOf(entry)} entry={entry} dispatch={dispatch} />
      ))}
      <AddRightsRow entries={entries} ccgs={ccgs} dispatch={dispatch} />
    </RoleTable>
  );
});

/**
 * Rendered even when the user has no system entry; the line under the select then shows a dash.
 * Otherwise that line names the permissions behind all held rights, whereas the select marks the
 * grantable ones among them.
 */
function SystemRow({ entry, dispatch }: { entry?: AdministrativeRights; dispatch: Dispatch }): ReactElement {
  const held = rightsOf(entry);
  // Rights are the terms of the select; they are translated into the system's own names before
  // they are sent.
  const grant = (chosen: Right[]): unknown =>
    dispatch(GrantSystemPermission({ type: "system", permissions: chosen.map(nameInSystem) }));
  return (
    <RoleRow organisation={{ id: "-", name: "System" }}>
      <CustomTooltip title="System permissions can only be changed through the superadmin portal">
        <div>
          <RolesSelect
            label="System"
            options={rightOptions(SYSTEM_PERMISSIONS, GRANTABLE_SYSTEM_RIGHTS)}
            value={GRANTABLE_SYSTEM_RIGHTS.filter((right) => held.includes(right))}
            onChange={grant}
          />
          <small>{entry ? held.flatMap((right) => SYSTEM_PERMISSIONS[right] ?? []).join(", ") : "-"}</small>
        </div>
      </CustomTooltip>
    </RoleRow>
  );
}

function OrganisationRow({
  entry,
  dispatch,
}: {
  entry: AdministrativeRights;
  dispatch: Dispatch;
}): ReactElement | null {
  const organisation = organisationOf(entry);
  // An entry without an organisation has nothing to name the row by, so it is left out here,
  // though it remains in the list given to the adding row.
  if (!organisation) return null;
  const key = keyOf(entry);
  const name = nameInFull(organisation);
  // Entries of this type get no trash button; their rights can still be changed in the select.
  const isCcg = entry.type === "ccg";
  // `roles` is the whole selection after the change, not the difference.
  const change = (roles: Right[]): unknown => dispatch(UpdateRolesOfAdministrativeEntity({ key, roles }));

  // The full name is put in the message, since organisations can share a short one. Declining
  // leaves the rights untouched.
  async function remove(): Promise<void> {
    const message = html`<b>${name}</b><br/>Are you sure you want to remove the administrative roles of this user from the organisation?`;
    if (await confirmed({ dispatch }, { message })) {
      await dispatch(UpdateRolesOfAdministrativeEntity({ key, roles: [] }));
    }
  }
  return (
    <RoleRow
      organisation={organisation}
      button={
        !isCcg && <RowButton title={`Remove the rights at ${organisation.name}`} glyph="trash" onClick={remove} />
      }
    >
      <RolesSelect
        label={organisation.name}
        options={rightOptions(permissionSet(key))}
        value={shownRights(entry)}
        onChange={change}
      />
    </RoleRow>
  );
}
