/*
 * Shows a form dialog for a new account as long as the store holds both a selected service and a
 * draft of the user. The draft lives in the store, not in the component: a field's change is
 * dispatched and comes back through the props, so the form shows what the reducers made of it. On
 * submit the draft is checked as it stands there, and either an alert or the action that creates
 * the account is dispatched. That action gets no arguments here, so whatever is to be sent must
 * have reached the store before.
 */
import { Button } from "antd";
import type { Set as ImmutableSet } from "immutable";
import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { FieldGroup } from "../../common/components/controls/FieldGroup";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { PlainSelect } from "../../common/components/controls/PlainSelect";
import { FormDialog } from "../../common/components/dialogs/FormDialog";
import { TextField } from "../../common/components/people/UserProfileModal/TextField";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import { openList } from "../../common/utils/screen/openList";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { centred } from "../../common/utils/texts/markup";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import { validEmail } from "../../common/utils/validate";
import { ServiceActions } from "../actions/ServiceActions";
import type { PeopleState } from "../reducers/service/people";
import type { ServicePageState } from "../store";
import classes from "./NewSpecialistModal.module.css";

const { CancelCreatingServiceUser, CreateServiceUser, UpdateCreatingServiceUserFields } = ServiceActions.Actions;

/**
 * Taken from the reducer's state without its empty case, so a field added to the draft there is
 * known here too.
 */
type NewUser = NonNullable<PeopleState["newSpecialist"]>;
type Service = Persistent<ServiceRecord>;

/** As the record has it, or as a list's entry says it. */
const isYes = (flag: boolean | string): boolean => String(flag) === "true";

/**
 * Decides both whether the role buttons are shown and whether a missing role is a fault, so nobody
 * is asked for a role that can't be picked. A service with no list of roles, or with an empty one,
 * needs none.
 */
const needsRole = (user: NewUser, service: Service): boolean =>
  isYes(user.get("specialist")) && Boolean(service.get("roles")?.size);

/**
 * The empty value means that no answer was given. isYes takes it for a no, so an open question
 * never grants access.
 */
const PLEASE_SELECT = { value: "", label: "- Please select -" };
const YES_OR_NO = [PLEASE_SELECT, { value: "true", label: "Yes" }, { value: "false", label: "No" }];
/**
 * Other words for the same values: "Now" reaches the store as "true", just as "Yes" does.
 */
const NOW_OR_LATER = [PLEASE_SELECT, { value: "true", label: "Now" }, { value: "false", label: "Later" }];

/** Makes an account for somebody who has none yet. */
export function NewSpecialistModal({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const service = store.get("service").get("selected");
  const user = store.get("service").get("newSpecialist");
  // The dialog is a component of its own because it calls a hook, which may not stand behind a
  // condition. Here it is mounted only once both records are there.
  return service && user ? <NewUserDialog user={user} service={service} dispatch={dispatch} /> : null;
}

type NewUserDialogProps = { user: NewUser; service: Service; dispatch: Dispatch };

function NewUserDialog({ user, service, dispatch }: NewUserDialogProps): ReactElement {
  // Changed choices alone don't count as unsaved work; a single character in one of these four
  // texts does.
  const isTyped = (["firstName", "surname", "introduction", "email"] as const).some((name) => user.get(name));
  const close = useUnsavedWork(
    () => void dispatch(CancelCreatingServiceUser()),
    isTyped && { name: `new user ${service.get("id")}`, loss: "The new account has not been created." },
  );

  // Takes several fields at once, so that an answer which changes two of them, such as a new
  // specialist choice that also empties the roles, is one dispatch with no half-changed draft in
  // between.
  const update = (fields: Parameters<typeof UpdateCreatingServiceUserFields>[0]): void => {
    dispatch(UpdateCreatingServiceUserFields(fields));
  };
  function submit(): void {
    // A fault leads to the alert alone: the draft is not changed here, so the typed texts are
    // still there to be corrected.
    const fault = faultOf(user, service);
    dispatch(fault ? UIActions.Actions.ShowAlert(centred(fault)) : CreateServiceUser());
  }

  return (
    <FormDialog
      title="Create a new user account"
      submitLabel="Create"
      className={classes.form}
      onSubmit={submit}
      onDismiss={close}
    >
      <TextField user={user} name="firstName" label="First Name" required onChange={update} />
      <TextField user={user} name="surname" label="Surname" required onChange={update} />
      <TextField user={user} name="introduction" label="Job Title" required onChange={update} />
      <TextField user={user} name="email" type="email" label="E-mail Address" required onChange={update} />
      <Choice
        label="Specialist Role"
        value={user.get("specialist")}
        onChange={(specialist) => update({ specialist, roles: [] })}
      />
      {needsRole(user, service) && (
        <Roles service={service} chosen={user.get("roles")} onChange={(roles) => update({ roles })} />
      )}
      <Choice
        label="Administrative Access"
        value={user.get("administrative")}
        onChange={(administrative) => update({ administrative })}
      />
      <Choice label="Report Access" value={user.get("reporting")} onChange={(reporting) => update({ reporting })} />
      <Choice
        label="Patient Identifiable Information (PID) Access"
        value={user.get("pid")}
        onChange={(pid) => update({ pid, ...(isYes(pid) && { reporting: true }) })}
      />
      <Choice
        label="Send Invitation E-mail"
        value={user.get("invitation")}
        options={NOW_OR_LATER}
        onChange={(invitation) => update({ invitation })}
      />
    </FormDialog>
  );
}

type ChoiceProps = {
  label: string;
  /**
   * The draft may hold a real boolean until somebody picks an entry, which always arrives as text.
   */
  value: boolean | string;
  options?: typeof YES_OR_NO;
  onChange: (value: string) => void;
};

/**
 * The value is turned into text to match an entry: true becomes "true" and selects "Yes", while an
 * empty text stays empty and selects "- Please select -".
 */
function Choice({ label, value, options = YES_OR_NO, onChange }: ChoiceProps): ReactElement {
  return (
    <LabelledField label={label} required>
      {(id) => (
        <PlainSelect
          id={id}
          className={classes.choice}
          required
          options={options}
          value={String(value)}
          onChange={onChange}
          onKeyDown={openList}
        />
      )}
    </LabelledField>
  );
}

type RolesProps = { service: Service; chosen: ImmutableSet<Id>; onChange: (roles: ImmutableSet<Id>) => void };

function Roles({ service, chosen, onChange }: RolesProps): ReactElement {
  // Immutable sets are never changed in place; both branches hand on a new one. With 1 chosen,
  // pressing 2 gives 1 and 2, and pressing 1 after that leaves 2.
  const turn = (id: Id): void => onChange(chosen.has(id) ? chosen.delete(id) : chosen.add(id));
  return (
    <FieldGroup label="Please select specialist roles" className={classes.roles}>
      {service.get("roles")?.map((role) => {
        const [id, isChosen] = [role.get("id"), chosen.has(role.get("id"))];
        return (
          <Button key={id} danger={isChosen} aria-pressed={isChosen} onClick={() => turn(id)}>
            {role.get("name")}
          </Button>
        );
      })}
    </FieldGroup>
  );
}

/** What the fields can't tell by themselves. */
function faultOf(user: NewUser, service: Service): string | undefined {
  // Spaces around the address don't matter to this check. It comes first, so with several faults
  // the address is the one that is told.
  if (!validEmail(user.get("email").trim())) {
    return "The e-mail address you have entered is not a valid NHS mailbox.";
  }
  // The roles are plain buttons, which a browser's check of required fields passes over, so a
  // missing one has to be found here.
  const lacksRole = needsRole(user, service) && user.get("roles").isEmpty();
  // Nobody would find an account that belongs to no service, and its address would be taken.
  const isNobody = !(["specialist", "administrative", "reporting", "pid"] as const).some((name) =>
    isYes(user.get(name)),
  );
  // A specialist in a service without roles passes both checks: no role is needed, and being a
  // specialist is enough to belong. With all four answers at "false" the second check fails.
  return lacksRole || isNobody ? "Please select a role." : undefined;
}
