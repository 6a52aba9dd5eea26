import { List } from "immutable";
import type { PathwayOffer } from "../../common/records/services/ServiceOffer";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch } from "../../common/utils/store/persistent";
import type { LiveCallActions } from "../actions/LiveCallActions";
import type { NavigatorActions } from "../actions/NavigatorActions";
import { type Answer, createKneePainDecisionTree, type Question } from "./kneePainDecisionTree";

export type NavigatorState = {
  /** The first question, while the navigator is open. */
  decisionTree: Question | null;
  /** One for each question on the path so far. */
  answers: List<Answer> | null;
  /** The pathway that the navigator is open for. */
  showNavigator: Persistent<PathwayOffer> | null;
  /** The pathway whose map is open. */
  showTriagehubMap: Persistent<PathwayOffer> | null;
  /** The name of the triage hub that the answers lead to. */
  referral: string | null;
  advise: string | null;
};

const CLOSED = { showNavigator: null, showTriagehubMap: null, decisionTree: null, answers: null };
const NO_OUTCOME = { referral: null, advise: null };

export const INITIAL_NAVIGATOR_STATE = mapOf<NavigatorState>({ ...CLOSED, ...NO_OUTCOME });

/** Leads through a pathway's questions, or over its map, to a triage hub. */
export const navigator = createReducer(INITIAL_NAVIGATOR_STATE)
  .reactTo<typeof LiveCallActions>({
    ShowNavigator: (state, pathway) =>
      patch(state, {
        ...NO_OUTCOME,
        showNavigator: pathway,
        decisionTree: createKneePainDecisionTree(),
        answers: List(),
      }),
    HideNavigator: (state) => patch(state, CLOSED),
    SelectedSpeciality: (state) => patch(state, CLOSED),
    ShowTriagehubMap: (_state, pathway) => INITIAL_NAVIGATOR_STATE.set("showTriagehubMap", pathway),
    HideTriagehubMap: (state) => state.set("showTriagehubMap", null),
  })
  .reactTo<typeof NavigatorActions>({
    // Another answer to an earlier question drops those that came after it.
    ChangeAnswer: (state, { index, value }) =>
      patch(state, { ...NO_OUTCOME, answers: (state.get("answers") ?? List<Answer>()).take(index).push(value) }),
    Refer: (state, triageHubName) =>
      patch(state, {
        referral: triageHubName,
        advise: null,
        showNavigator: state.get("showNavigator") ?? state.get("showTriagehubMap"),
        showTriagehubMap: null,
      }),
    Advise: (state, text) => patch(state, { referral: null, advise: text }),
  })
  .build();
