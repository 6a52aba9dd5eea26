/*
 * Renders a component for a browser test, connected to a given store and inside the theme.
 */
import type { ComponentType } from "react";
import { render } from "vitest-browser-react";
import { connectStore, type ImmutableStore, type StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { Dialogs } from "../dialogs/Dialogs";
import { Theme } from "./Theme";

/** A part of a page over its store, with the dialogs that it opens. */
export async function renderPart<State extends CommonState>(
  Part: ComponentType<StoreProps<State>>,
  store: ImmutableStore<State>,
): Promise<void> {
  // The dialogs read the same store as the part, so one that the part opens through it appears in
  // the test. They take the common state, which `State` extends; the cast bridges the two types.
  const Page = connectStore<State>(
    (props) => (
      <Theme>
        <Part {...props} />
        <Dialogs {...(props as unknown as StoreProps<CommonState>)} />
      </Theme>
    ),
    store,
  );
  await render(<Page />);
}
