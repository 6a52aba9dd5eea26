/*
 * Shows a dialog for the current step of a smart card sign-in, and nothing while there is no
 * authentication. The step lives in the user state, not here: `Step` maps it to a body, and the
 * buttons and links only call back to the owner, which moves the process on. While roles are
 * chosen, `ChoosingRole` narrows the card's permissions to the candidates and `RoleList` turns the
 * selected option back into one of them.
 */
import { Button, Select } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement, ReactNode } from "react";
import type { SmartCardRole } from "../records/people/SmartCardSession";
import type { SmartCardAuthentication, UserState } from "../reducers/user";
import { firstClick } from "../utils/screen/firstClick";
import { humanise } from "../utils/texts/humanise";
import { TextLink } from "./controls/TextLink";
import { Dialog, FOCUS_FIRST } from "./dialogs/Dialog";
import { LargeIconModalBody as SmartCardModalBody } from "./LargeIconModalBody";
import classes from "./SmartCardAuthenticationModal.module.css";

type SmartCardAuthenticationModalProps = {
  authentication: MapOf<SmartCardAuthentication> | null | undefined;
  user: MapOf<UserState>;
  onCancel: () => void;
  onRetry: () => void;
  onSwitchService: () => void;
  /**
   * Receives null when the placeholder is selected again.
   */
  onSelectRole: (role: SmartCardRole | null) => void;
};

/** Accompanies the smart card's way from the PIN to a session with the e-Referral Service. */
export function SmartCardAuthenticationModal(props: SmartCardAuthenticationModalProps): ReactElement | null {
  const { authentication, onCancel } = props;
  if (!authentication) return null;
  return (
    <Dialog
      title="Smartcard Authentication"
      footer={
        // The first control leads to another service.
        <Button {...FOCUS_FIRST} danger type="primary" onClick={onCancel}>
          Cancel
        </Button>
      }
    >
      <Step {...props} authentication={authentication} />
    </Dialog>
  );
}

/**
 * Narrows `authentication` to a present value, which the modal has checked before it renders a
 * step.
 */
type StepProps = SmartCardAuthenticationModalProps & { authentication: MapOf<SmartCardAuthentication> };

/**
 * Picks the body by step number: 1 waits for the card, 2 for the roles, 3 asks for a role and 10
 * tells of a failure. Another number leaves the dialog with its title and Cancel button only.
 */
function Step(props: StepProps): ReactElement | null {
  switch (props.authentication.get("step")) {
    case 1:
      return <AwaitingCard {...props} />;
    case 2:
      return <IconBody icon="fa-id-card-o">Please wait while we retrieve you roles...</IconBody>;
    case 3:
      return <ChoosingRole {...props} />;
    case 10:
      return <Failed {...props} />;
    default:
      return null;
  }
}

function IconBody({ icon, children }: { icon: string; children: ReactNode }): ReactElement {
  return (
    <SmartCardModalBody>
      <i className={`fa ${icon}`} aria-hidden="true" />
      {children}
    </SmartCardModalBody>
  );
}

/** The service that the session is for, told as "<introduction> Cardiology (St. Elsewhere)". */
function ServiceName({ user, introduction }: { user: MapOf<UserState>; introduction: string }): string {
  // Only the first managed service is named. Without one the result is just the full stop that
  // ends the sentence before it, so callers write no punctuation of their own.
  const service = user.get("managingServices")?.first();
  return service ? ` ${introduction} ${service.get("name")} (${service.get("hospitalName")}).` : ".";
}

function AwaitingCard({ authentication, user, onRetry, onSwitchService }: StepProps): ReactElement {
  // After a failed try the error code takes the place of the PIN prompt, and with it goes the link
  // for switching service. The help with the retry link is there in both cases.
  const failedBefore = authentication.get("retries") > 0;
  const managesService = Boolean(user.get("managingServices")?.size);
  return (
    <IconBody icon="fa-id-card-o">
      {failedBefore ? (
        <>
          The last operation failed with an error (Error Code: {authentication.get("lastError")}). Please retry by
          selecting a different role for the operation.
        </>
      ) : (
        <>
          The Vornalix desktop app will prompt you for your SmartCard PIN to authenticate to e-RS
          <ServiceName user={user} introduction="for" />
          {managesService && (
            <small className={classes.line}>
              Click <TextLink onClick={onSwitchService}>here</TextLink> to switch to another service
            </small>
          )}
        </>
      )}
      <hr />
      <small>
        <i className="fa fa-question-circle-o" aria-hidden="true" />
        <b> Having trouble?</b>
        <br />
        Make sure the Vornalix desktop app is running and
        <br />
        signed in to the same account. <TextLink onClick={firstClick(onRetry)}>Click here</TextLink> to retry.
      </small>
    </IconBody>
  );
}

function ChoosingRole({ authentication, onSelectRole }: StepProps): ReactElement {
  // Without a needed role, each permission on the card is a candidate.
  const needed = authentication.get("role");
  const holder = authentication.getIn(["session", "user"]);
  const names = [holder?.get("firstName"), holder?.get("middleName"), holder?.get("lastName")];
  // Plain objects are easier to destructure below, and what `onSelectRole` gets is one of these
  // copies, not a persistent map. Without a session user the list is empty.
  const roles = (holder?.get("permissions").toJS() ?? []) as SmartCardRole[];
  const candidates = roles.filter(({ businessFunction }) => !needed || businessFunction === needed);
  // The list appears from two candidates on. For fewer, this component only shows text and doesn't
  // call `onSelectRole` itself.
  const mustChoose = candidates.length > 1;
  return (
    <IconBody icon="fa-id-card-o">
      Welcome <b>{names.filter(Boolean).join(" ")}</b> ({holder?.get("identifier")})
      <p>{roleSentence(needed, mustChoose)}</p>
      {mustChoose && <RoleList roles={candidates} onSelectRole={onSelectRole} />}
    </IconBody>
  );
}

/**
 * Words the step for four cases: with or without a needed role, and with or without a choice. Null
 * leaves the paragraph empty.
 */
function roleSentence(needed: string | null | undefined, mustChoose: boolean): string | null {
  if (!needed) return mustChoose ? "Please select your role and organisation for this session." : null;
  return mustChoose
    ? `Please select from one of the ${humanise(needed)} roles for this session.`
    : `Selecting ${humanise(needed)} role automatically...`;
}

type RoleListProps = { roles: SmartCardRole[] } & Pick<SmartCardAuthenticationModalProps, "onSelectRole">;

/**
 * Stands first in the list and is selected at the start, so that no role seems chosen before the
 * user acts.
 */
const NO_ROLE = { value: "", label: "- Please select a role-" };

/**
 * Groups the roles by organisation for the drop-down. An option's value is its role's index in
 * `roles`, so the order of that array must stay the same between drawing the options and handling
 * a change.
 */
function RoleList({ roles, onSelectRole }: RoleListProps): ReactElement {
  // A Map keeps insertion order, so organisations appear in the order of their first role. Roles 0
  // and 2 at one organisation and 1 at another give the groups ["0", "2"] and ["1"].
  const groups = new Map<string, { value: string; label: string }[]>();
  for (const [index, { businessFunction, orgName, orgIdentifier }] of roles.entries()) {
    // Name and identifier together form the key, so two organisations that share a name but not an
    // identifier stay apart.
    const organisation = `${orgName} (${orgIdentifier})`;
    // The index is kept as a string, which makes even the first role's "0" truthy; the change
    // handler relies on that to tell a role from the placeholder.
    const option = { value: String(index), label: humanise(businessFunction) };
    groups.set(organisation, [...(groups.get(organisation) ?? []), option]);
  }
  return (
    <Select
      className={classes.roles}
      aria-label="Role"
      defaultValue={NO_ROLE.value}
      options={[NO_ROLE, ...[...groups].map(([label, options]) => ({ label, options }))]}
      onChange={(value) => onSelectRole(value ? (roles[Number(value)] ?? null) : null)}
    />
  );
}

function Failed({ authentication, user }: StepProps): ReactElement {
  // This is itself a map, with the code under `status` and the text under `error`, hence the
  // second `get` for each below.
  const failure = authentication.getIn(["error", "status"]);
  return (
    <IconBody icon="fa-exclamation-triangle">
      We are unable to establish a session with e-RS with your Smartcard credential. Please contact your service
      administrator
      <ServiceName user={user} introduction="at" />
      <br />
      <i>
        (Error Code: {failure?.get("status")} {failure?.get("error")})
      </i>
    </IconBody>
  );
}
