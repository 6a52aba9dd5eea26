/*
 * Shows a yes or no choice and, after yes, a list of outside hospitals to pick from. It keeps no
 * state of its own: the config comes in from the parent, and a change goes back as a whole new
 * config through onChange. The hospitals come from the store, and a failed load can be tried again
 * from here.
 */
import { Radio } from "antd";
import { List } from "immutable";
import { type ReactElement, useId } from "react";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import type { CcgConfiguration } from "../../../common/records/administration/CcgRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { loadOf } from "../../../common/reducers/loads";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";
import { CcgActions } from "../../actions/CcgActions";
import type { CcgPageState } from "../../store";
import classes from "./CcgConfigurationModal.module.css";

type OtherProvidersProps = StoreProps<CcgPageState> & {
  config: Persistent<CcgConfiguration>;
  onChange: (config: Persistent<CcgConfiguration>) => void;
};

/** Whether the group's referrers may send cases to hospitals outside the system, and to which. */
export function OtherProviders({ store, config, dispatch, onChange }: OtherProvidersProps): ReactElement {
  // Links the headings to their controls and names the radio group, so that a second one on the
  // page would not share its choice.
  const id = useId();
  // A config without this field counts as No.
  const isEnabled = config.get("enableOtherNhsProvider") === true;
  const hospitals = store.get("ccg").get("externalHospitals");
  // Turned into plain objects, as the select takes an array and not an immutable list.
  const options = hospitals.toArray().map((hospital) => ({ value: hospital.get("id"), label: hospital.get("name") }));
  // One that has joined the system since it was chosen would stand there as a bare number.
  const isOutside = (hospitalId: Id): boolean => options.some(({ value }) => value === hospitalId);
  // The filter affects what is shown; the config itself changes when the user picks something.
  // With hospitals 7 and 8 on offer and 7 and 9 chosen, 7 is shown, and adding 8 writes 7 and 8.
  // With no hospitals there, none of the chosen ids would pass, so the select stands inside
  // Loaded. Answering No leaves the chosen ids in the config.
  return (
    <section className={classes.section}>
      <h2 id={`${id}-enable`}>Enable other NHS provider</h2>
      <Radio.Group
        name={id}
        aria-labelledby={`${id}-enable`}
        value={isEnabled}
        onChange={({ target }) => onChange(config.set("enableOtherNhsProvider", target.value))}
        options={[
          { value: true, label: "Yes" },
          { value: false, label: "No" },
        ]}
      />
      {isEnabled && (
        <>
          <h2 id={`${id}-select`}>Select other NHS provider</h2>
          <Loaded
            load={loadOf(store, "externalHospitals")}
            what="other NHS providers"
            onRetry={() => dispatch(CcgActions.Actions.FetchAllExternalHospitals())}
          >
            <OptionSelect
              mode="multiple"
              className={classes.providers}
              aria-labelledby={`${id}-select`}
              showSearch={SEARCHED_BY_LABEL}
              options={options}
              value={config.get("selectedExternalHospitalIds")?.toArray().filter(isOutside)}
              onChange={(ids: Id[]) => onChange(config.set("selectedExternalHospitalIds", List(ids)))}
            />
          </Loaded>
        </>
      )}
    </section>
  );
}
