/*
 * Lists the roles of a service in a dialog where new ones are added by name and existing ones
 * removed. The roles are read from the record passed in, so the list changes only when the parent
 * hands over a new one; the dialog itself holds just the text being typed. Both changes are
 * dispatched and awaited: the result of adding decides whether the field is emptied, and removing
 * starts with a question that names what depends on that role alone.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { TextBox } from "../../../common/components/controls/TextBox";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceRecord, ServiceRole } from "../../../common/records/services/ServiceRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { ServiceActions } from "../../actions/ServiceActions";
import classes from "./RoleSettingsModal.module.css";

const { AddServiceRole, RemoveServiceRole } = ServiceActions.Actions;

type RoleSettingsModalProps = { service: Persistent<ServiceRecord>; dispatch: Dispatch; onHide: () => void };

/** The roles by which the service's specialists are called. */
export function RoleSettingsModal({ service, dispatch, onHide }: RoleSettingsModalProps): ReactElement {
  const [value, setValue] = useState("");
  const roles = [...(service.get("roles") ?? [])];
  // Spaces alone are not worth a question on closing. The text is trimmed for this test only; add
  // passes it on as typed.
  const isTyped = value.trim() !== "";
  const close = useUnsavedWork(
    onHide,
    isTyped && { name: `roles ${service.get("id")}`, loss: "The new role has not been added." },
  );

  // The text is captured when the form is submitted. If "Nurse" is sent and the field says "Nurse
  // 2" by the time the answer comes, "Nurse 2" stays; a falsy result leaves the field as it is, so
  // the name can be sent again.
  async function add(event: FormEvent): Promise<void> {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // What was typed while the server was at work stays as well.
    if (await dispatch(AddServiceRole(value))) setValue((typed) => (typed === value ? "" : typed));
  }

  async function remove(role: Persistent<ServiceRole>): Promise<void> {
    const question = `Are you sure you want to remove the role "${role.get("name")}"? It is taken from everybody who has it, and whoever has no other role can no longer be called.`;
    // Needed before the question, because the sentence about calls is added only if a pathway or
    // hub would be left without a role.
    const served = servedBy(service, role.get("id"));
    const consequence = `Calls to ${served.join(", ")} will then go to all other roles, in the hours of the service.`;
    const message = served.length > 0 ? `${question} ${consequence}` : question;
    if (await confirmed({ dispatch }, { message })) await dispatch(RemoveServiceRole(role.get("id")));
  }

  // The button to remove a role is drawn only while there are two or more, so the last one can't
  // be removed from here.
  return (
    <Dialog
      title={<DialogTitle onClose={close}>Configure user roles</DialogTitle>}
      onDismiss={close}
      footer={<Button onClick={close}>Close</Button>}
    >
      <form className={classes.newRole} onSubmit={add}>
        <TextBox
          required
          placeholder="Name of new role"
          aria-label="Name of new role"
          {...FOCUS_FIRST}
          value={value}
          onChange={(event) => setValue(event.target.value)}
        />
        <Button
          htmlType="submit"
          title="Add role"
          aria-label="Add role"
          icon={<i className="fa fa-plus" aria-hidden="true" />}
        />
      </form>
      {roles.length === 0 && <p className={classes.none}>No roles have been defined.</p>}
      <ul className={classes.roles}>
        {roles.map((role) => (
          <li key={role.get("id")}>
            {role.get("name")}
            {roles.length > 1 && (
              <Button
                type="text"
                size="small"
                title="Remove role"
                aria-label={`Remove role ${role.get("name")}`}
                icon={<i className="fa fa-trash-o" aria-hidden="true" />}
                onClick={() => remove(role)}
              />
            )}
          </li>
        ))}
      </ul>
    </Dialog>
  );
}

/** Names the pathways and triage hubs that no other role is there for. */
function servedBy(service: Persistent<ServiceRecord>, roleId: Id): string[] {
  // An absent or empty list gives false, and so does one with two roles, as another role is then
  // left to take the calls.
  const isAlone = (roles?: Persistent<ServiceRole[]>) => roles?.size === 1 && roles.first()?.get("id") === roleId;
  // Pathways and hubs are tested separately, so either can be named without the other. A pathway
  // "Chest pain" with this role alone gives "Chest pain", and its hub "Clinic" with this role
  // alone gives "Chest pain (Clinic)".
  return [...(service.get("pathways") ?? [])].flatMap((pathway) => {
    const hubs = [...(pathway.get("triageHubs") ?? [])].filter((hub) => isAlone(hub.get("roles")));
    return [
      ...(isAlone(pathway.get("roles")) ? [pathway.get("name")] : []),
      ...hubs.map((hub) => `${pathway.get("name")} (${hub.get("name")})`),
    ];
  });
}
