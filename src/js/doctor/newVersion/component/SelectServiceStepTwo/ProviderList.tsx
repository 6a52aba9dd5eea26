/*
 * Turns the hospital groups into a sorted list of buttons. Each record is first reduced to the
 * name, the external flag and the description that the list shows. The record itself travels
 * along, so that a press can hand it to the parent after the event is tracked.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { trackEvent } from "../../../../common/mixpanel";
import type { HospitalGroup } from "../../../../common/records/cases/NewCall";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { byName } from "../../../../common/utils/texts/byName";
import classes from "./SelectServiceStepTwo.module.css";

type Provider = Persistent<HospitalGroup>;

type ProviderListProps = { hospitals: List<Provider>; onSelectedHospital: (provider: Provider) => void };

/** The organisations to choose from, own providers before external ones. */
export function ProviderList({ hospitals, onSelectedHospital }: ProviderListProps): ReactElement {
  const providers = hospitals.toArray().map((provider) => {
    const name = provider.get("hospitalName") ?? "";
    // The first speciality alone decides whether a provider is external. With an empty list,
    // service is undefined and the provider counts as not external.
    const service = provider.get("specialities").first();
    const isExternal = Boolean(service?.get("isExternalHospital"));
    const description = isExternal ? service?.get("externalHospitalDescription") : undefined;
    return { name, isExternal, description, provider };
  });
  const select = (name: string, provider: Provider): void => {
    trackEvent("Select Hospital", { hospitalName: name });
    onSelectedHospital(provider);
  };
  // The flags become 0 and 1, so own minus external is -1 and puts the own provider first. Names
  // decide only at a difference of 0. The name is also the key, so two providers must not share
  // one.
  return (
    <ul className={classes.providers}>
      {providers
        .sort((one, other) => Number(one.isExternal) - Number(other.isExternal) || byName(one, other))
        .map(({ name, description, provider }) => (
          <li key={name}>
            <button type="button" className={classes.provider} onClick={() => select(name, provider)}>
              <MaterialIcon name="local_hospital" className={classes.providerIcon} />
              <span>
                {name}
                {description && <small className={classes.muted}>{description}</small>}
              </span>
            </button>
          </li>
        ))}
    </ul>
  );
}
