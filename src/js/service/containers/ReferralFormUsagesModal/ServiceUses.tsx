/*
 * Draws the boxes with which a service, its pathways and their triage hubs take a form into use
 * for one purpose. The ticks come from `usages`, while `service` supplies the names and the tree
 * to choose from. A click goes to `change` with the ids of the user, a function that edits the
 * usages and the text for success; the parent then passes new usages back down. The only state
 * kept here is which pathway has its hubs open.
 */
import { List } from "immutable";
import { type ReactElement, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { FormType, FormUsages } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "../../../common/records/services/ServiceRecord";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";
import { usersAmong } from "../../utils/formUsages";
import { departmentOf } from "../../utils/managedService";
import { FORM_TYPE_LABELS } from "./formPurposes";
import classes from "./ReferralFormUsagesModal.module.css";
import type { UseChange } from "./useFormUses";

type Pathway = Persistent<PathwayRecord>;
type Hub = Persistent<TriageHubRecord>;

type ServiceUsesProps = {
  service: Persistent<ServiceRecord>;
  formType: FormType;
  /**
   * Changes as boxes are clicked, ahead of the server's answer, so it can differ from what
   * `service` says.
   */
  usages: Persistent<FormUsages>;
  change: (change: UseChange) => void;
  dispatch: Dispatch;
};

/** A service can't be without them: it gets another one instead. */
const INDISPENSABLE: readonly FormType[] = ["inputForm", "outputForm", "chatForm"];

/** The service, its pathways and their triage hubs, ticked where they use the form. */
export function ServiceUses({ service, formType, usages, change, dispatch }: ServiceUsesProps): ReactElement {
  // The id is kept and not the record, so that a newer `service` shows its current hubs. Null
  // means that no pathway is open.
  const [chosenId, setChosenId] = useState<Id | null>(null);
  const pathways: List<Pathway> = service.get("pathways") ?? List();
  // Undefined when nothing is chosen or the pathway is no longer in the service; the hubs column
  // is then left out.
  const chosen = pathways.find((pathway) => pathway.get("id") === chosenId);
  const hubs: List<Hub> = chosen?.get("triageHubs") ?? List();
  const usedByPathways: List<Pathway> = usages.get("usedByPathways") ?? List();
  const usedByHubs: List<Hub> = usages.get("usedByTriageHubs") ?? List();
  // The ids that name the service itself. The changes below add `pathwayId`, and for a hub also
  // `triageHubId`, to narrow it down.
  const user = departmentOf(service);

  function changeService(use: boolean): void {
    // Only unticking is refused, and only for the indispensable forms; a pre-screening or
    // questionnaire form can be taken out of use. Returning before `change` leaves the usages as
    // they were, so the controlled box stays ticked and no request is sent.
    if (!use && INDISPENSABLE.includes(formType)) {
      const message =
        "In order to disassociate this form from the service, please close this dialog and select another form to associate with this service.";
      dispatch(UIActions.Actions.ShowAlert(message));
      return;
    }
    change({ user, use, apply: (former) => former.set("usedByService", use), done: "Service updated" });
  }

  function changePathway(pathway: Pathway, use: boolean): void {
    // Ticking or unticking a pathway also opens its hubs, as a click on its name does.
    setChosenId(pathway.get("id"));
    change({
      user: { ...user, pathwayId: pathway.get("id") },
      use,
      // Works on the usages it is given, not on those of this render, because `change` applies it
      // twice: to what is shown and later to what the server has.
      apply: (former) => former.update("usedByPathways", (users) => withUser(users, pathway, use)),
      done: "Pathway updated",
    });
  }

  // The pathway's id is passed in because the address of a hub's usage needs it and this function
  // does not take it from the hub.
  function changeHub(pathwayId: Id, hub: Hub, use: boolean): void {
    change({
      user: { ...user, pathwayId, triageHubId: hub.get("id") },
      use,
      apply: (former) => former.update("usedByTriageHubs", (users) => withUser(users, hub, use)),
      done: "TriageHub updated",
    });
  }

  // Built from `usages` and not from the saved service, so the list at the bottom moves together
  // with the ticks.
  const users = usersAmong(service, usages);
  return (
    <>
      <FieldGroup label="Service">
        <Checkbox
          checked={Boolean(usages.get("usedByService"))}
          onChange={({ target }) => changeService(target.checked)}
        >
          {service.get("name")}
        </Checkbox>
      </FieldGroup>
      {formType !== "questionnaireForm" && (
        <div className={classes.halves}>
          <FieldGroup label="Pathways">
            <ul className={classes.list}>
              {pathways.map((pathway) => {
                const [id, name] = [pathway.get("id"), pathway.get("name")];
                // A missing list and an empty one both count as no hubs. The name is then the
                // box's own label; otherwise it moves to the button that opens the hubs, and the
                // box gets it as `aria-label` so that it is not left nameless.
                const hasHubs = Boolean(pathway.get("triageHubs")?.size);
                return (
                  <li key={id} className={classNames(id === chosenId && classes.chosen)}>
                    <Checkbox
                      checked={isAmong(usedByPathways, pathway)}
                      aria-label={hasHubs ? name : undefined}
                      onChange={({ target }) => changePathway(pathway, target.checked)}
                    >
                      {!hasHubs && name}
                    </Checkbox>
                    {hasHubs && (
                      <button type="button" aria-pressed={id === chosenId} onClick={() => setChosenId(id)}>
                        {name}
                        <i className="fa fa-angle-right" aria-hidden="true" />
                      </button>
                    )}
                  </li>
                );
              })}
            </ul>
          </FieldGroup>
          {chosen && (
            <FieldGroup label="Triage Hubs">
              <ul className={classes.list}>
                {hubs.map((hub) => (
                  <li key={hub.get("id")}>
                    <Checkbox
                      checked={isAmong(usedByHubs, hub)}
                      onChange={({ target }) => changeHub(chosen.get("id"), hub, target.checked)}
                    >
                      {hub.get("name")}
                    </Checkbox>
                  </li>
                ))}
              </ul>
            </FieldGroup>
          )}
        </div>
      )}
      {users.length > 0 && (
        <section className={classes.users}>
          <h3>Used as {FORM_TYPE_LABELS[formType]} by</h3>
          <ol>
            {users.map(({ key, name }) => (
              <li key={key}>{name}</li>
            ))}
          </ol>
        </section>
      )}
    </>
  );
}

/**
 * Compared by id, because the pathway in the usages and the one in the service may be different
 * objects, for instance when one of them has been updated since.
 */
const isAmong = <User extends Holding<{ id: Id }>>(users: List<User>, user: User): boolean =>
  users.some((one) => one.get("id") === user.get("id"));

/**
 * Serves pathways and hubs alike. With users 1 and 3, adding 1 gives 3 and 1, and removing 1 gives
 * 3 alone.
 */
const withUser = <User extends Holding<{ id: Id }>>(
  users: List<User> | undefined,
  user: User,
  use: boolean,
): List<User> => {
  // Taking the user out first, also when it is to be added, keeps it from being listed twice. A
  // list that is still undefined counts as empty.
  const others = (users ?? List<User>()).filter((one) => one.get("id") !== user.get("id"));
  return use ? others.push(user) : others;
};
