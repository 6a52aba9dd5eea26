/*
 * Shows the practice's API key and lets it be revealed, copied, created or replaced. The outer
 * component takes the key's record and its loading state from the store and offers a retry; the
 * inner one appears once there is a record. Creating and replacing share one function, which sends
 * the new key with the id of the present record.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { DashboardPanel } from "../../common/components/DashboardPanel";
import { ManagerGrid } from "../../common/components/frame/AdminComponents";
import { Loaded } from "../../common/components/lists/Loaded";
import type { StoreProps } from "../../common/immutable-store";
import type { ApiKey } from "../../common/records/practices/ApiKey";
import { loadOf } from "../../common/reducers/loads";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { copyWithNotice } from "../../common/utils/texts/copyWithNotice";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";
import classes from "./PracticeApiKey.module.css";

const { FetchApiKey, UpdateApiKey } = PracticeActions.Actions;

/** With which other systems refer in the practice's name. */
export function PracticeApiKey({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const key = store.get("practice").get("apiKey");
  return (
    <ManagerGrid>
      <DashboardPanel title="API key">
        <p>With this key another system refers patients in the practice's name. Give it to nobody else.</p>
        <Loaded load={loadOf(store, "apiKey")} what="API key" onRetry={() => dispatch(FetchApiKey())}>
          {key && <Key record={key} dispatch={dispatch} />}
        </Loaded>
      </DashboardPanel>
    </ManagerGrid>
  );
}

function Key({ record, dispatch }: { record: Persistent<ApiKey>; dispatch: Dispatch }): ReactElement {
  // The key starts out hidden, and again whenever this component is mounted anew. This choice
  // stays out of the store.
  const [isShown, setIsShown] = useState(false);
  const [id, apiKey] = [record.get("id"), record.get("apiKey")];

  async function replace(): Promise<void> {
    const message = "Systems that use the present key can refer no more until they have the new one. Replace it?";
    // The question is asked only if a key exists, since a first key cuts nobody off. Declining
    // leaves the present key as it is.
    if (apiKey && !(await confirmed({ dispatch }, { title: "Replace key", message, okStyle: "danger" }))) return;
    // The new key is made in the browser, before the request. Browsers offer randomUUID only in
    // secure contexts, such as HTTPS or localhost.
    dispatch(UpdateApiKey({ id, apiKey: crypto.randomUUID() }));
  }
  // A record without a key is a case of its own: loading has finished, but there is nothing to
  // show or copy yet.
  if (!apiKey) {
    return (
      <div className={classes.key}>
        There is no key yet.
        <Button onClick={replace}>Create key</Button>
      </div>
    );
  }
  // The dots are a fixed eight, whatever the key's length. Copying takes the key from the record
  // and not from the screen, so it also works while hidden.
  return (
    <div className={classes.key}>
      <code className="selectable-text">{isShown ? apiKey : "••••••••"}</code>
      <Button onClick={() => setIsShown(!isShown)}>{isShown ? "Hide key" : "Show key"}</Button>
      <Button onClick={() => copyWithNotice(apiKey, "The key is copied to the clipboard")}>Copy key</Button>
      <Button danger onClick={replace}>
        Replace key
      </Button>
    </div>
  );
}
