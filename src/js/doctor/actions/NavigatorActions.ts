import { buildActions, SimpleAction } from "../../common/utils/store/buildActions";
import type { Answer, Question } from "../reducers/kneePainDecisionTree";

/** The pathway navigator's questions and what they lead to. */
export const NavigatorActions = buildActions({
  /** `index` is the question's place on the path, `decisionTree` the question itself. */
  ChangeAnswer: SimpleAction<{ index: number; value: Answer; decisionTree?: Question }>(),
  /** A triage hub's name. */
  Refer: SimpleAction<string>(),
  Advise: SimpleAction<string>(),
});
