/*
 * Edits the draft of a group's configuration in a dialog; the draft itself lives in the store, not
 * here. A section hands back its changed part, `change` sends the whole new configuration on as
 * UpdateCcgConfiguration, and the next render shows what the store then holds. Save is dispatched
 * without data, and Cancel goes through the check for unsaved work first.
 */
import { Button } from "antd";
import { is } from "immutable";
import type { ReactElement } from "react";
import { MaximisedModal } from "../../../common/components/dialogs/MaximisedModal";
import type { StoreProps } from "../../../common/immutable-store";
import type { CcgConfiguration, CcgRecord } from "../../../common/records/administration/CcgRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { CcgActions } from "../../actions/CcgActions";
import { configurationOf } from "../../reducers/ccg";
import type { CcgPageState } from "../../store";
import classes from "./CcgConfigurationModal.module.css";
import { OtherProviders } from "./OtherProviders";
import { TransportOptions } from "./TransportOptions";

const { CancelConfigureCcg, SaveCcgConfiguration, UpdateCcgConfiguration } = CcgActions.Actions;

type CcgConfigurationModalProps = StoreProps<CcgPageState> & { ccg: Persistent<CcgRecord> };

/** What a commissioning group decides for its referrers. Nothing counts before it is saved. */
export function CcgConfigurationModal({ store, ccg, dispatch }: CcgConfigurationModalProps): ReactElement | null {
  const config = store.get("ccg").get("config");
  // Called before the early return, because React needs the same hooks in the same order on each
  // render. `is` compares by value: `configurationOf` builds a new map each time, so `!==` would
  // report changes even in an untouched draft.
  const close = useUnsavedWork(
    () => void dispatch(CancelConfigureCcg()),
    config !== null &&
      !is(config, configurationOf(ccg)) && {
        name: `commissioning group ${ccg.get("id")}`,
        loss: "Your changes have not been saved.",
      },
  );
  if (!config) return null;
  // The reducer replaces the draft with what it gets, so a section's part must be set into the
  // full configuration first.
  const change = (changed: Persistent<CcgConfiguration>): unknown => dispatch(UpdateCcgConfiguration(changed));

  return (
    <MaximisedModal
      show
      onHide={close}
      onlyByButton
      dispatch={dispatch}
      title={`Configuring ${ccg.get("name")}`}
      footer={
        <>
          <Button danger className={classes.button} onClick={close}>
            Cancel
          </Button>
          <Button type="primary" className={classes.button} onClick={() => dispatch(SaveCcgConfiguration())}>
            Save
          </Button>
        </>
      }
    >
      <div className={classes.sections}>
        <TransportOptions
          options={config.get("transportOptions")}
          dispatch={dispatch}
          onChange={(options) => change(config.set("transportOptions", options))}
        />
        {store.get("user").get("canAdministerSystem") && (
          <OtherProviders store={store} config={config} dispatch={dispatch} onChange={change} />
        )}
      </div>
    </MaximisedModal>
  );
}
