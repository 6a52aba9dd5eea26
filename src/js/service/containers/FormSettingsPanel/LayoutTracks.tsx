/*
 * Connects the track lists of one layout to the store: it looks up under which keys the form keeps
 * them, splits the stored strings into tracks and dispatches a change as a partial form. The
 * strings are split in here because the memo compares props by identity, and new arrays from the
 * parent would defeat it. Only the rows get dispatch and the insert button, since columns just
 * change their sizes.
 */
import { memo, type ReactElement } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { type FormLayout, TRACK_KEYS, tracksOf } from "../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { GridDefinitionField } from "./GridDefinitionField";

type LayoutTracksProps = {
  layout: FormLayout;
  columns: string | null | undefined;
  rows: string | null | undefined;
  dispatch: Dispatch;
};

/** The columns and rows of a layout. A long form has many, which stay as they are while something else is typed. */
export const LayoutTracks = memo(function LayoutTracks({
  layout,
  columns,
  rows,
  dispatch,
}: LayoutTracksProps): ReactElement {
  const keys = TRACK_KEYS[layout];
  const update = (change: Partial<ReferralForm>): void => {
    dispatch(ReferralFormActions.Actions.UpdateReferralForm(change));
  };
  return (
    <>
      <GridDefinitionField label="Columns" definitionKey={keys.columns} defs={tracksOf(columns)} onChange={update} />
      <GridDefinitionField
        label="Rows"
        definitionKey={keys.rows}
        defs={tracksOf(rows)}
        onChange={update}
        showInsertButton
        isMobile={layout === "mobile"}
        dispatch={dispatch}
      />
    </>
  );
});
