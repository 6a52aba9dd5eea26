import { Map as ImmutableMap, type MapOf } from "immutable";
import type { Reactions } from "../../../common/utils/store/createReducer";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeDetail } from "../../actions/PracticeActions/details";
import type { PracticeState } from ".";

export type DetailsState = {
  /** What shall be changed, by its name in the practice's record, while it is written. */
  practiceChangeRequest: ImmutableMap<string, string> | null;
};

export const INITIAL_DETAILS_STATE: DetailsState = { practiceChangeRequest: null };

export const detailsReactions = {
  RequestUpdate: (state) => state.set("practiceChangeRequest", ImmutableMap()),
  UpdatePracticeChangeRequestFields(state, fields) {
    const practice = state.get("selected");
    // What was typed and taken back is no change.
    const isChanged = (text: string, name: string): boolean => text !== (practice?.get(name as PracticeDetail) ?? "");
    return state.update("practiceChangeRequest", (request) => request?.merge(fields).filter(isChanged) ?? null);
  },
  CancelRequestUpdate: (state) => state.set("practiceChangeRequest", null),
  SubmitUpdateRequest: (state) => state.set("practiceChangeRequest", null),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
