import type { ReactElement } from "react";
import type { StoreProps } from "../../immutable-store";
import type { Id } from "../../records/people/UserRecord";
import type { CommonState } from "../../reducers/CommonState";
import { loadOf } from "../../reducers/loads";
import type { View } from "../../reducers/ui";
import { ShownView, type Views } from "../frame/ShownView";
import { Loaded } from "../lists/Loaded";

type OrganisationViewProps<State extends CommonState, Organisation> = StoreProps<State> & {
  views: Views<State>;
  what: "service" | "practice" | "commissioning group";
  /** The one that the page works for. */
  id: Id | null | undefined;
  /** Its record, on which all views stand. */
  organisation: Organisation | null;
  maySee: (organisation: Organisation, view: View) => boolean;
  /** Asks for the record again, and for what the view shows beside it. */
  onRetry: () => unknown;
};

/** The open view, for whom the organisation allows it. */
export function OrganisationView<State extends CommonState, Organisation>(
  props: OrganisationViewProps<State, Organisation>,
): ReactElement | null {
  const { views, what, id, organisation, maySee, onRetry, ...page } = props;
  const view = page.store.get("ui").get("view");
  if (organisation) return view && maySee(organisation, view) ? <ShownView views={views} {...page} /> : null;
  // Without one there is nothing to wait for: the user is asked to choose.
  return id ? <Loaded load={loadOf(page.store, what)} what={what} onRetry={onRetry} /> : null;
}
