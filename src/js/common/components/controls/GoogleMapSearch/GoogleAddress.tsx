/*
 * Shows an address in a select box whose options come from the geocoding service. Each search
 * takes a new claim, and its answer is kept only while that claim is the latest. The places are
 * stored with the text they were found for, so "No address found" waits until the answer belongs
 * to what is typed now. Choosing an option hands the whole place to the owner.
 */
import { type GetRef, Select } from "antd";
import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from "react";
import type { GeocodedPlace } from "../../../../platform/geocoding";
import { reportFailure } from "../../../actions/attempt";
import { useAnswerPlace } from "../../../utils/server/useAnswerPlace";
import { LabelledField } from "../LabelledField";
import { findPlaces } from "./findPlaces";
import classes from "./GoogleMapSearch.module.css";

type GoogleAddressProps = {
  label?: string;
  /** The address to show. */
  value?: string;
  /** Gets null when the box is cleared. */
  onSelected: (place: GeocodedPlace | null) => void;
};

/** Finds an address on the map as it is typed. */
export function GoogleAddress({ label = "Address", value = "", onSelected }: GoogleAddressProps): ReactElement {
  const select = useRef<GetRef<typeof Select>>(null);
  const claimAnswer = useAnswerPlace();
  const [text, setText] = useState("");
  const [found, setFound] = useState<{ text: string; places: GeocodedPlace[] }>({ text: "", places: [] });
  /** What the service calls the address that was given; it is looked up once. */
  const [known, setKnown] = useState<{ value: string; name: string } | null>(null);
  // The service's name holds only for the value it was found for: once the owner passes another
  // value, for instance after a field was edited, that value is shown as it is.
  const shown = known?.value === value ? known.name : value;

  const search = async (typed: string): Promise<void> => {
    setText(typed);
    const isLatest = claimAnswer();
    try {
      // Empty text stands for the given value until a name is known; after that it stays empty,
      // and findPlaces answers without a request.
      const places = (await findPlaces(typed || (known ? "" : value))).results ?? [];
      if (!isLatest()) return;
      setFound({ text: typed, places });
      // Only a search with empty text was about the given value, so only that one may name it.
      if (!typed && places[0]) setKnown({ value, name: places[0].formatted_address });
    } catch (error) {
      reportFailure(error);
      // Options found for the former text must not be offered for this one, but an outdated
      // failure leaves the newer list alone.
      if (isLatest()) setFound({ text: typed, places: [] });
    }
  };
  const choose = (place: GeocodedPlace): void => {
    setKnown({ value: place.formatted_address, name: place.formatted_address });
    onSelected(place);
    select.current?.blur();
  };

  // The effect event reads the current props and state without being a dependency, so the effect
  // runs on mount and not at each new value.
  const searchAtFirst = useEffectEvent(() => search(""));
  useEffect(() => {
    searchAtFirst();
  }, []);

  return (
    <LabelledField label={label}>
      {(id) => (
        <Select
          id={id}
          ref={select}
          className={classes.search}
          placeholder="Please enter address..."
          labelInValue
          allowClear
          value={shown ? { value: shown, label: shown } : null}
          options={found.places}
          fieldNames={{ value: "place_id", label: "formatted_address" }}
          showSearch={{ filterOption: false, onSearch: search }}
          notFoundContent={text ? found.text === text && "No address found" : "Type address"}
          onSelect={(_value, place) => choose(place)}
          onClear={() => onSelected(null)}
        />
      )}
    </LabelledField>
  );
}
