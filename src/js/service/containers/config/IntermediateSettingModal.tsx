/*
 * Lets the user pick, row by row, an organisation and one of its services. The rows are kept in
 * the dialog's own state, filled once from the service in the store, and reach the caller only on
 * a complete save. Each row reports a replaced choice, an addition or its removal upwards, and the
 * dialog then builds a new array. What can be picked comes from a catalogue made of the service
 * and the CCGs, which are fetched if the store has none.
 */
import { type ReactElement, useEffect, useId, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { StoreProps } from "../../../common/immutable-store";
import { useOwnClicks } from "../../../common/utils/screen/useOwnClicks";
import { ServiceActions } from "../../actions/ServiceActions";
import type { IntermediateServiceChoice } from "../../actions/ServiceActions/intermediateServices";
import type { ServicePageState } from "../../store";
import classes from "./IntermediateSettingModal.module.css";
import { SettingDialog } from "./settings/SettingDialog";
import { type Catalogue, offeredServices } from "./tabs/offeredServices";

const { CancelEditIntermediateService, FetchServiceCcgs } = ServiceActions.Actions;

type IntermediateSettingModalProps = StoreProps<ServicePageState> & {
  onSaveIntermediateService: (choices: IntermediateServiceChoice[]) => void;
};

/**
 * The uuid serves as the row's React key. It is set once here, and later changes copy it along, so
 * a row stays mounted while its choice changes.
 */
const emptyChoice = (): IntermediateServiceChoice => ({
  selectedHospital: null,
  selectedService: null,
  uuid: String(Date.now()),
});

/** The services that this one passes cases on to. */
export function IntermediateSettingModal(props: IntermediateSettingModalProps): ReactElement | null {
  const { store, dispatch, onSaveIntermediateService } = props;
  const service = store.get("service").get("selected");
  const ccgs = store.get("service").get("intermediateConfig").get("ccgs");
  const isMissing = ccgs.isEmpty();
  // The function runs on the first render only, so a later change of the service in the store does
  // not overwrite what the user has picked.
  const [choices, setChoices] = useState<IntermediateServiceChoice[]>(() => {
    const chosen = service?.get("intermediateServices")?.toArray() ?? [];
    // There has to be a row from the start, since the link that adds another stands inside the
    // rows.
    if (chosen.length === 0) return [emptyChoice()];
    // These rows are made in one go, often within the same millisecond, so the time alone could
    // repeat. The service's id behind it keeps the keys apart.
    return chosen.map((one) => ({
      selectedHospital: one.get("hospitalName"),
      selectedService: one.get("id"),
      uuid: `${Date.now()}${one.get("id")}`,
    }));
  });
  const [hospitalsId, servicesId] = [useId(), useId()];
  const ownClicks = useOwnClicks();
  // It depends on whether the list is empty, not on the list itself: an answer that is empty too
  // leaves `isMissing` true and does not start another fetch.
  useEffect(() => {
    // They did not come with the view.
    if (isMissing) dispatch(FetchServiceCcgs());
  }, [isMissing, dispatch]);
  // This stands below the hooks because React needs them called in the same order on every render.
  if (!service) return null;

  const catalogue = offeredServices(service, ccgs);
  const close = (): void => void dispatch(CancelEditIntermediateService());

  // One row without an organisation or a service holds back the whole save: with two complete rows
  // and a third just added, nothing is saved and the alert is shown.
  function save(): void {
    const isComplete = choices.every(({ selectedHospital, selectedService }) => selectedHospital && selectedService);
    if (isComplete) onSaveIntermediateService(choices);
    else dispatch(UIActions.Actions.ShowAlert("Please select service"));
  }

  return (
    <SettingDialog title="Service" doneLabel="Save" onDone={save} onCancel={close}>
      <div className={classes.choices} {...ownClicks}>
        <div className={classes.pair}>
          <strong id={hospitalsId}>Select Organisation</strong>
          <strong id={servicesId}>Select Service</strong>
        </div>
        {choices.map((choice) => (
          <ServiceOption
            key={choice.uuid}
            labels={[hospitalsId, servicesId]}
            choice={choice}
            others={choices.filter((one) => one !== choice)}
            catalogue={catalogue}
            onChange={(changed) => setChoices(choices.map((one) => (one === choice ? changed : one)))}
            onAdd={() => setChoices([...choices, emptyChoice()])}
            onRemove={() => setChoices(choices.filter((one) => one !== choice))}
          />
        ))}
      </div>
    </SettingDialog>
  );
}

type ServiceOptionProps = {
  /** The ids of what the two selects are called. */
  labels: [hospital: string, service: string];
  choice: IntermediateServiceChoice;
  /**
   * All rows but this one. They decide which services are withheld here, and whether this row can
   * be removed.
   */
  others: IntermediateServiceChoice[];
  catalogue: Catalogue;
  /**
   * Takes the whole new choice, not a part of it. The dialog finds the row to replace by object
   * identity, so the old object must not be changed in place.
   */
  onChange: (choice: IntermediateServiceChoice) => void;
  onAdd: () => void;
  onRemove: () => void;
};

/** An organisation and one of its services, which no other row has. */
function ServiceOption(props: ServiceOptionProps): ReactElement {
  const { labels, choice, others, catalogue, onChange, onAdd, onRemove } = props;
  const { selectedHospital, selectedService } = choice;
  // If another row has service 5, it is missing from this row's list. This row's own service stays
  // in, as `others` leaves the row itself out. An organisation that the catalogue lacks offers
  // nothing.
  const offered = (catalogue.get(selectedHospital ?? "") ?? []).filter(
    ({ id }) => !others.some((other) => other.selectedService === id),
  );
  // The select deals in text, so ids are compared as text and the original id is stored: "12"
  // finds the service whose id is 12. Text that matches no offered service stores null.
  const chooseService = (text: string): void =>
    onChange({ ...choice, selectedService: offered.find(({ id }) => String(id) === text)?.id ?? null });
  // Picking another organisation clears the service, which belonged to the former one. The last
  // remaining row has no link to remove it, so the dialog is never left without rows.
  return (
    <div>
      <div className={classes.pair}>
        <PlainSelect
          aria-labelledby={labels[0]}
          options={[
            { value: "", label: "-- Select Organisation --" },
            ...[...catalogue.keys()].map((name) => ({ value: name, label: name })),
          ]}
          value={selectedHospital ?? ""}
          onChange={(name) => onChange({ ...choice, selectedHospital: name || null, selectedService: null })}
        />
        <PlainSelect
          aria-labelledby={labels[1]}
          options={[
            { value: "", label: "-- Select Service --" },
            ...offered.map(({ id, name }) => ({ value: String(id), label: name })),
          ]}
          value={String(selectedService ?? "")}
          onChange={chooseService}
        />
      </div>
      <TextLink icon={<i className="fa fa-plus" aria-hidden="true" />} onClick={onAdd}>
        Add a service
      </TextLink>
      {others.length > 0 && (
        <TextLink icon={<i className="fa fa-times" aria-hidden="true" />} onClick={onRemove}>
          Remove
        </TextLink>
      )}
    </div>
  );
}
