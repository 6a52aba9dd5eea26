/*
 * Lists the transport options of one commissioning group as tiles and opens a dial box in the one
 * that is pressed. The id of the chosen option drives the screen: it decides which tile is open
 * and which ones are greyed. Pressing a tile has the transport noted and browser calls prepared,
 * neither of which holds up the box; dialling or a second press closes it again. Without a patient
 * the tiles can only be looked at.
 */
import type { List } from "immutable";
import { type ReactElement, useState } from "react";
import { reportFailure } from "../../../actions/attempt";
import { VoIPActions } from "../../../actions/VoIPActions";
import type { PdsPatient } from "../../../records/patients/PdsPatient";
import type { TransportOptionGroup, TransportOptionRecord } from "../../../records/patients/TransportOption";
import type { Id } from "../../../records/people/UserRecord";
import { useOwnClicks } from "../../../utils/screen/useOwnClicks";
import type { Dispatch } from "../../../utils/store/buildActions";
import type { Persistent } from "../../../utils/store/persistent";
import { PlainSelect } from "../../controls/PlainSelect";
import { EmptyListNotice } from "../../lists/EmptyListNotice";
import { DialOption, numberToDial } from "./DialOption";
import { TransportList, TransportOption, tileOf } from "./TransportOption";
import classes from "./TransportOptionsSelector.module.css";

const { Prepare } = VoIPActions.Actions;

type TransportOptionsSelectorProps = {
  transportOptions?: List<Persistent<TransportOptionGroup>> | null;
  patient?: Pick<PdsPatient, "nhsNumber">;
  /** Leave out the question whether the patient needs an ambulance. */
  hidePatient?: boolean;
  caseId?: Id;
  dispatch: Dispatch;
};

/** The ways of bringing a patient to a clinic: the chosen one is noted, and its number is there to be dialled. */
export function TransportOptionsSelector(props: TransportOptionsSelectorProps): ReactElement {
  const { transportOptions, patient, hidePatient, caseId, dispatch } = props;
  const [selectedCcg, setSelectedCcg] = useState("");
  const [dialOption, setDialOption] = useState<Id>();
  // Until Prepare has called back, the dial box leaves the call to the device. Afterwards this
  // stays true, for later choices too.
  const [voip, setVoip] = useState(false);
  // The box that a click opens moves what lies below it: a second one must not call or arrange anything.
  const ownClicks = useOwnClicks(String(dialOption));

  // If no group bears the selected name, the first one is shown.
  const group = transportOptions?.find((each) => each.get("ccgName") === selectedCcg) ?? transportOptions?.first();
  const options = group?.get("options");
  // Looked up among the shown options only: after a change of group, a choice that is not among
  // them greys none of the tiles.
  const isOneChosen = options?.some((option) => option.get("id") === dialOption);

  function choose(id: Id): void {
    // Pressing the open tile closes it and returns before arrange, so the transport is not noted a
    // second time.
    if (id === dialOption) {
      setDialOption(undefined);
      return;
    }
    // Not awaited: the box with the number opens even if noting the transport fails, which is then
    // reported.
    arrange(dispatch, { nhsNumber: patient?.nhsNumber, transportOptionId: id, caseId }).catch(reportFailure);
    setDialOption(id);
    dispatch(Prepare({ callback: () => setVoip(true) })).catch(reportFailure);
  }

  function showOption(option: Persistent<TransportOptionRecord>): ReactElement {
    const id = option.get("id");
    const phoneNumber = option.get("phoneNumber") ?? "";
    const isChosen = id === dialOption;
    // A number without a digit or plus sign, such as "ask at the desk", leaves nothing to dial.
    // The tile then gets no click handler, and that disables its button.
    const canChoose = patient && numberToDial(phoneNumber);
    return (
      <TransportOption
        key={id}
        {...tileOf(option)}
        disabled={!patient || (isOneChosen && !isChosen)}
        expanded={isChosen}
        onClick={canChoose ? () => choose(id) : undefined}
      >
        {isChosen && (
          <DialOption
            phoneNumber={phoneNumber}
            color={option.get("color")}
            voip={voip}
            dispatch={dispatch}
            onDialled={() => setDialOption(undefined)}
          />
        )}
      </TransportOption>
    );
  }

  return (
    <>
      {patient && !hidePatient && <p className={classes.question}>Does your patient really need an ambulance?</p>}
      <div className={classes.options} {...ownClicks}>
        {transportOptions && transportOptions.size > 1 && (
          <PlainSelect
            aria-label="Commissioning group"
            className={classes.groups}
            options={transportOptions
              .toArray()
              .map((each) => ({ value: each.get("ccgName"), label: each.get("ccgName") }))}
            value={group?.get("ccgName") ?? ""}
            onChange={setSelectedCcg}
          />
        )}
        {options?.size ? (
          <TransportList borderless>{options.map(showOption)}</TransportList>
        ) : (
          <EmptyListNotice glyph="info-circle">There are no transport options.</EmptyListNotice>
        )}
      </div>
    </>
  );
}

type Transport = { nhsNumber?: string; transportOptionId: Id; caseId?: Id };

/** The case lists of other applications bring this screen along, too, and have no use for the rest of these actions. */
async function arrange(dispatch: Dispatch, transport: Transport): Promise<void> {
  // If the module cannot be loaded, the promise is rejected just as for a failed action, and the
  // catch in choose reports either.
  const { LiveCallActions } = await import("../../../../doctor/actions/LiveCallActions");
  await dispatch(LiveCallActions.Actions.ArrangeTransport(transport));
}
