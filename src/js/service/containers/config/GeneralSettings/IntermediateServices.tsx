/*
 * Asks whether the service passes cases on and lists the services that receive them. No flag is
 * kept for the answer: it is yes when the list has at least one entry. Answering yes or pressing a
 * listed service dispatches EditIntermediateService, the dialog shows while the store holds an
 * editingIntermediateItem, and its choices go to SaveIntermediateService.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { InfoTip } from "../../../../common/components/controls/InfoTip";
import { ServiceActions } from "../../../actions/ServiceActions";
import { IntermediateSettingModal } from "../IntermediateSettingModal";
import { RadioSetting, YES_OR_NO } from "../settings/RadioSetting";
import type { TabProps } from "../tabs/tabs";
import classes from "./GeneralSettings.module.css";

const { EditIntermediateService, SaveIntermediateService } = ServiceActions.Actions;

const QUESTION = "Will this be an intermediate service?";

/** Whether the service passes cases on, and to which others. Unlike other settings this is saved at once. */
export function IntermediateServices({ selected, store, dispatch }: TabProps): ReactElement {
  // An empty list answers the question with false, whereas a missing list passes undefined on,
  // which is not the same as a no.
  const services = selected.get("intermediateServices");

  // Yes does not change the list by itself, so the answer turns to yes only once a service has
  // been added. No dispatches the save without any choices.
  function decide(isIntermediate: boolean): void {
    if (isIntermediate) dispatch(EditIntermediateService(true));
    else dispatch(SaveIntermediateService());
  }

  return (
    <>
      <RadioSetting
        label={QUESTION}
        note={
          <InfoTip about={QUESTION}>
            An intermediate service is designed to allow cases to be passed onto another service
          </InfoTip>
        }
        options={YES_OR_NO}
        value={services && services.size > 0}
        onChange={decide}
      />
      {services && services.size > 0 && (
        <ul className={classes.services} aria-label="Intermediate services">
          {services.toArray().map((service) => (
            <li key={service.get("id")}>
              <Button size="small" onClick={() => dispatch(EditIntermediateService(service))}>
                {service.get("hospitalName")} - {service.get("name")}
              </Button>
            </li>
          ))}
        </ul>
      )}
      {store.get("service").get("editingIntermediateItem") && (
        <IntermediateSettingModal
          store={store}
          dispatch={dispatch}
          onSaveIntermediateService={(choices) => dispatch(SaveIntermediateService(choices))}
        />
      )}
    </>
  );
}
