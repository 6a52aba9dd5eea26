/*
 * Lists the practices or the services where a user works, with the roles held at each, and lets
 * places be added and removed. One component serves both kinds; `kind` decides the wording, how
 * keys are built and what the picker offers. The user's roles come as a single list for all
 * places, so each row picks out those its organisation offers. Changes go out as actions keyed by
 * organisation, and the picked but not yet added place is the one thing kept here.
 */
import { memo, type ReactElement, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { RowButton } from "../../../common/components/controls/RowButton";
import type { OrganisationTreeNode } from "../../../common/records/administration/OrganisationTree";
import type { ClinicalEntity } from "../../../common/records/administration/OrganisationUser";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { SPECIALIST_LOSSES } from "../../../service/containers/ServiceUsersPanel/specialistLosses";
import { UserManagementActions } from "../../actions/UserManagementActions";
import { practiceKey, serviceKey } from "../../utils/organisationTree";
import { UNSAVED_USER } from "../../utils/unsavedUser";
import { OrganisationPicker } from "./OrganisationPicker";
import { RolesSelect } from "./RolesSelect";
import { nameInFull, RoleRow, RoleTable } from "./RoleTable";

const { AddToClinicalEntity, RemoveFromClinicalEntity, UpdateRolesOfClinicalEntity } = UserManagementActions.Actions;

/**
 * Both kinds run through the same code below, so what differs in wording and keys belongs here.
 * The names of the kinds are also handed to the picker.
 */
const KINDS = {
  practices: { title: "GP practices", label: "GP practice", keyOf: practiceKey },
  services: { title: "Specialist service", label: "specialist service", keyOf: serviceKey },
};

type ClinicalRoleTableProps = {
  kind: keyof typeof KINDS;
  organisations?: Persistent<ClinicalEntity[]>;
  /** The user's own, whichever organisation offers them. */
  roles?: Persistent<{ id: Id }[]>;
  ccgs: OrganisationTreeNode[];
  dispatch: Dispatch;
};

/** Where the user works as a clinician, and what the user can be called as there. */
export const ClinicalRoleTable = memo(function ClinicalRoleTable(props: ClinicalRoleTableProps): ReactElement {
  const { kind, ccgs, dispatch } = props;
  const organisations = plain<ClinicalEntity[]>(props.organisations) ?? [];
  const { title, label, keyOf } = KINDS[kind];
  // The key of the place that is picked but not added; it counts as unsaved work until it is added
  // or discarded.
  const [selected, setSelected] = useState<string>();
  const loss = `The new ${label} has not been added.`;
  useUnsavedWork(() => setSelected(undefined), selected !== undefined && { name: UNSAVED_USER, loss });
  // Stays undefined while the roles are absent, and then no organisation is listed, though the
  // adding row is. An empty list is different: the rows appear, with nothing selected. The ids
  // become strings to match the option values.
  const held = props.roles?.map((role) => String(role.get("id"))).toArray();

  // Leaving a service has further consequences, which are put before the question; for a practice
  // the message goes straight from the name to the question.
  async function remove(key: string, name: string): Promise<void> {
    const losses = kind === "services" ? html`${SPECIALIST_LOSSES}<br/><br/>` : null;
    const message = html`<b>${name}</b><br/>${losses}Are you sure you want to remove the user from the ${label}?`;
    if (await confirmed({ dispatch }, { message })) await dispatch(RemoveFromClinicalEntity({ key }));
  }
  // Clears the picker first, so the plus loses its handler while the request runs. If the answer
  // is falsy, the key returns to the picker.
  async function add(key: string): Promise<void> {
    setSelected(undefined);
    if (!(await dispatch(AddToClinicalEntity({ key })))) setSelected(key);
  }

  return (
    <RoleTable organisation={title}>
      {held &&
        organisations.map((organisation) => {
          // The same key identifies the row and names the organisation in the actions, so it has
          // to be built with the function of this kind.
          const key = keyOf(organisation.id);
          // An organisation that offers no roles still gets its row, with an empty select. Where
          // the user holds 3 and 8 and this place offers 3 and 5, the select shows 3; the 8
          // belongs to another row.
          const options = organisation.roles?.map(({ id, name }) => ({ value: String(id), label: name })) ?? [];
          return (
            <RoleRow
              key={key}
              organisation={organisation}
              button={
                <RowButton
                  title={`Remove from ${organisation.name}`}
                  glyph="trash"
                  onClick={() => remove(key, nameInFull(organisation))}
                />
              }
            >
              <RolesSelect
                label={organisation.name}
                options={options}
                value={held.filter((id) => options.some(({ value }) => value === id))}
                onChange={(chosen) => dispatch(UpdateRolesOfClinicalEntity({ key, roles: chosen }))}
              />
            </RoleRow>
          );
        })}
      <RoleRow
        organisation={
          <OrganisationPicker
            placeholder={`Select a ${label}`}
            ccgs={ccgs}
            kind={kind}
            value={selected}
            onChange={setSelected}
          />
        }
        button={
          <RowButton title={`Add the ${label}`} glyph="plus" onClick={selected ? () => add(selected) : undefined} />
        }
      />
    </RoleTable>
  );
});
