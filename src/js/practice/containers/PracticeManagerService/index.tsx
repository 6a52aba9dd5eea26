/*
 * Lets a practice's manager decide which services its clinicians may use. The outer component
 * loads the list; ServiceAccess holds who is chosen and the unsaved edits, and lays these edits
 * over the saved exclusions whenever it draws or saves. A save first reads the list anew, asks if
 * clinicians would lose a service by it, and only then sends the complete list of exclusions.
 */
import { Button } from "antd";
import { List } from "immutable";
import { type ReactElement, useEffect, useState } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { InfoTip } from "../../../common/components/controls/InfoTip";
import { Loaded } from "../../../common/components/lists/Loaded";
import { DashboardPanel } from "../../../common/components/newVersion/DashboardPanel";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailableService, AvailableServices } from "../../../common/records/practices/AvailableServices";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { loadOf } from "../../../common/reducers/loads";
import { SUPPORT_EMAIL } from "../../../common/utils/server/settings";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import { ClinicianList } from "./ClinicianList";
import classes from "./PracticeManagerService.module.css";
import { ServiceTree } from "./ServiceTree";
import { type Edits, NO_EDITS, withheldFrom } from "./withheldFrom";

const {
  FetchAvailableServices,
  RefreshAvailableServices,
  UpdateAvailableServicesByAllUser,
  UpdateAvailableServicesByUser,
} = PracticeActions.Actions;

/** Which services the practice's clinicians may send cases to. */
export function PracticeManagerService({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  useEffect(() => {
    dispatch(FetchAvailableServices());
  }, [dispatch]);
  // ServiceAccess needs both the practice and at least one service, so it is mounted only when
  // both are there.
  const practice = store.get("practice").get("selected");
  const services = store.get("practice").get("availableServices");
  return (
    <Loaded
      load={loadOf(store, "availableServices")}
      what="services"
      onRetry={() => dispatch(FetchAvailableServices())}
      empty="There are no services on offer."
    >
      {practice && !services.get("departments").isEmpty() && (
        <ServiceAccess practice={practice} services={services} dispatch={dispatch} />
      )}
    </Loaded>
  );
}

type Service = Persistent<AvailableService>;

type ServiceAccessProps = {
  practice: Persistent<PracticeRecord>;
  services: Persistent<AvailableServices>;
  dispatch: Dispatch;
};

/** Whose services are shown, null for all clinicians', and what is edited of them. */
type Choice = { clinician: Id | null; edits: Edits };

/**
 * The name under which the edits are registered as unsaved work. choose() must ask about the same
 * name, or it would not find them.
 */
const EDITS = "available services";

const ALL: Choice = { clinician: null, edits: NO_EDITS };

function ServiceAccess({ practice, services, dispatch }: ServiceAccessProps): ReactElement {
  const [choice, setChoice] = useState(ALL);
  // Those who have left take no part: their exclusions are not counted and they are not sent with
  // a save.
  const clinicians = (practice.get("doctors") ?? List()).filter((doctor) => !doctor.get("removed"));
  const everybody = clinicians.map((doctor) => doctor.get("id")).toArray();
  // Whoever is chosen may leave the practice.
  const { clinician, edits } = choice.clinician === null || everybody.includes(choice.clinician) ? choice : ALL;

  const peopleOf = (whose: Id | null): Id[] => (whose === null ? everybody : [whose]);
  // What is saved, without the edits. For several people it is the union: if one lacks service 1
  // and another service 2, both are withheld.
  const withheldNow = (whose: Id | null): Id[] => withheldFrom(services, peopleOf(whose));
  // Drops the edits but keeps the clinician who is shown.
  const discard = (): void => setChoice({ clinician, edits: NO_EDITS });
  // With no edits, false is passed, and there is nothing to warn about.
  useUnsavedWork(discard, edits.size > 0 && { name: EDITS });

  async function choose(whose: Id | null): Promise<void> {
    // Edits are never carried over to the next choice, as they were meant for the people shown
    // before.
    if (await mayLeave(EDITS)) setChoice({ clinician: whose, edits: NO_EDITS });
  }

  function edit(withheld: Id[]): void {
    const before = withheldNow(clinician);
    // Only boxes that differ from the saved state become edits. With service 2 withheld, unticking
    // 1 gives [1, 2] and the edit 1 → true; ticking it again gives [2] and no edits, so no unsaved
    // work is left.
    const changed = services
      .get("departments")
      .map((service) => service.get("id"))
      .filter((id) => withheld.includes(id) !== before.includes(id));
    setChoice({ clinician, edits: new Map(changed.map((id) => [id, withheld.includes(id)])) });
  }

  /** Others may have saved since the list was shown, or while the question stood: if more is lost, it is asked anew. */
  async function save(agreed: Id[] = []): Promise<void> {
    // The list on screen may be old, and a save sends the full list of exclusions. Laying the
    // edits over an old one would undo what others have saved meanwhile. If the read fails,
    // nothing is sent and the edits stay.
    const latest = await dispatch(RefreshAvailableServices());
    if (!latest) return;
    const exclusions = withheldFrom(latest, peopleOf(clinician), edits);
    // For a single clinician nothing is asked, since nobody else's exclusions are mixed in.
    const taken = clinician === null ? takenFromAll(latest, exclusions) : List<Service>();
    // On the first call agreed is empty, so any loss is asked about. After agreeing to [1], save
    // runs again with a fresh list; if the loss is now [1, 2], service 2 was not agreed to and the
    // question returns with both.
    if (taken.some((service) => !agreed.includes(service.get("id")))) {
      if (await mayTake(taken)) await save(taken.map((service) => service.get("id")).toArray());
      return;
    }
    const isSaved = await dispatch(
      clinician === null
        ? UpdateAvailableServicesByAllUser({ exclusions, userIds: everybody })
        : UpdateAvailableServicesByUser({ exclusions, userId: clinician }),
    );
    // The edits are cleared only if the choice is still the object this save began with. Whatever
    // was ticked or chosen while it ran is a new object and stays.
    if (isSaved) setChoice((now) => (now === choice ? { clinician, edits: NO_EDITS } : now));
  }

  /** What one clinician lacks is withheld from all with the next save, whatever that was meant for. */
  function takenFromAll(latest: Persistent<AvailableServices>, exclusions: Id[]): List<Service> {
    // Looks at saved exclusions without edits. A service counts as taken if at least one clinician
    // still has it; if all lack it already, nobody loses anything and it is not named.
    const isUsed = (id: Id): boolean => everybody.some((one) => !withheldFrom(latest, [one]).includes(id));
    return latest.get("departments").filter((one) => exclusions.includes(one.get("id")) && isUsed(one.get("id")));
  }

  async function mayTake(taken: List<Service>): Promise<boolean> {
    // Each service is named with its hospital, as two hospitals may offer services of the same
    // name.
    const names = taken.map((service) => html`<br>${service.get("name")}, ${service.get("hospitalName")}`);
    const message = html`Clinicians who can use these services now will lose them:<b>${names.toArray()}</b>`;
    return Boolean(
      await confirmed({ dispatch }, { title: "Save changes", message, okLabel: "Save changes", cancelLabel: "Cancel" }),
    );
  }

  // Without this right the boxes and both buttons are disabled, but clinicians can still be chosen
  // and looked at.
  const canWrite = Boolean(practice.get("canWrite"));
  return (
    <div className={classes.panels}>
      <DashboardPanel title="Select clinician" collapsible>
        <ClinicianList
          clinicians={clinicians}
          chosen={clinician}
          countWithheld={(whose) => withheldNow(whose).length}
          onChoose={choose}
        />
      </DashboardPanel>
      <DashboardPanel
        title="Services available to all users"
        collapsible
        titleButton={
          <InfoTip about="Services available to all users" placement="bottom">
            If you have any issues accessing services, please email us at {SUPPORT_EMAIL}
          </InfoTip>
        }
      >
        <ServiceTree
          services={services.get("departments")}
          withheld={withheldFrom(services, peopleOf(clinician), edits)}
          disabled={!canWrite}
          onChange={edit}
        />
        <div className={classes.buttons}>
          <Button disabled={!canWrite} onClick={discard}>
            Discard changed
          </Button>
          <Button type="primary" disabled={!canWrite} onClick={() => save()}>
            Save changes
          </Button>
        </div>
      </DashboardPanel>
    </div>
  );
}
