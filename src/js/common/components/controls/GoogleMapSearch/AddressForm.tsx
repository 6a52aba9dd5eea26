/*
 * Holds one address as state and lets it be filled in two ways. Picking a suggestion replaces the
 * whole result with the place's fields and position; typing in a field drops the position and
 * rebuilds the one-line address. Submitting hands a result that has a place id straight to the
 * owner. Otherwise the typed line is looked up first, and only the position is taken from the
 * answer.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { attempt } from "../../../actions/attempt";
import { confirmed } from "../../../actions/confirmed";
import { UIActions } from "../../../actions/UIActions";
import { useAnswerPlace } from "../../../utils/server/useAnswerPlace";
import type { Dispatch } from "../../../utils/store/buildActions";
import { LabelledField } from "../LabelledField";
import { TextBox } from "../TextBox";
import {
  ADDRESS_FIELDS,
  ADDRESS_LABELS,
  type AddressSearchResult,
  addressOfPlace,
  inOneLine,
  positionOf,
  unplaced,
  withField,
} from "./addressFields";
import { findPlaces } from "./findPlaces";
import { GoogleAddress } from "./GoogleAddress";
import classes from "./GoogleMapSearch.module.css";

type AddressFormProps = {
  /** What is looked for at first. */
  address: string;
  dispatch: Dispatch;
  onConfirm: (result: AddressSearchResult) => void;
  onClose: () => void;
};

/** An address, found on the map or typed. */
export function AddressForm({ address, dispatch, onConfirm, onClose }: AddressFormProps): ReactElement {
  // The prop is read on the first render alone, so a later value does not overwrite what was
  // typed.
  const [result, setResult] = useState(() => unplaced(address));
  const claimAnswer = useAnswerPlace();

  /** What "Confirm" is still looking up is no longer the address. */
  const change = (changed: (former: AddressSearchResult) => AddressSearchResult): void => {
    claimAnswer();
    setResult(changed);
  };
  const confirm = async (event: FormEvent): Promise<void> => {
    event.preventDefault();
    // Spaces alone count as empty, and a suggestion that lacks, say, a street number is stopped
    // here too.
    if (ADDRESS_FIELDS.some((field) => !result[field].trim())) {
      dispatch(UIActions.Actions.ShowAlert("Please input address completely"));
      return;
    }
    // A chosen place still carries the service's own wording here; both kinds of address are
    // stored as the fields joined in one order.
    const typed = inOneLine(result);
    if (result.placeId) return onConfirm(typed);

    const isWanted = claimAnswer();
    const answer = await attempt({ dispatch }, () => findPlaces(typed.address));
    // Nothing is handed over when the lookup gave no answer, or when a field was changed or the
    // form submitted again meanwhile.
    if (!answer || !isWanted()) return;
    // Only the first result counts; a status other than "OK" is treated as no place and leads to
    // the question.
    const [place] = answer.status === "OK" ? (answer.results ?? []) : [];
    const message = "Could not find address in Google Map, continue to save address?";
    const question = { message, okLabel: "OK", cancelLabel: "Cancel" };
    // The position is spread last, so it replaces the empty lat, lng and placeId of the typed
    // address.
    if (place) onConfirm({ ...typed, ...positionOf(place) });
    else if (await confirmed({ dispatch }, question)) onConfirm(typed);
  };

  return (
    <form className={classes.form} onSubmit={confirm}>
      <GoogleAddress
        value={result.address}
        onSelected={(place) => change(() => (place ? addressOfPlace(place) : unplaced("")))}
      />
      {ADDRESS_FIELDS.map((field) => (
        <LabelledField key={field} label={ADDRESS_LABELS[field]}>
          {(id) => (
            <TextBox
              id={id}
              value={result[field]}
              onChange={({ target }) => change((former) => withField(former, field, target.value))}
            />
          )}
        </LabelledField>
      ))}
      <div className={classes.buttons}>
        <Button onClick={onClose}>Close</Button>
        <Button type="primary" htmlType="submit">
          Confirm
        </Button>
      </div>
    </form>
  );
}
