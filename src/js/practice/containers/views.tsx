import type { ReactElement } from "react";
import type { Views } from "../../common/components/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/later";
import type { PracticePageState } from "../store";
import { PracticeHeadingRow } from "./PracticeHeadingRow";

/** The practice's views. The ones that are named alone are still to come. */
export const views: Views<PracticePageState> = {
  admin: later(async () => (await import("./PracticeManager")).PracticeManager),
  inbox: Heading,
  files: Heading,
  draftCases: Heading,
  historicalCases: Heading,
  analytics: Heading,
  forms: Heading,
  apiKey: Heading,
};

function Heading({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const practice = store.get("practice").get("selected");
  return practice && <PracticeHeadingRow practice={practice} user={store.get("user")} dispatch={dispatch} />;
}
