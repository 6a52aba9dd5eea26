import type { NewCall } from "../../../common/records/NewCall";
import type { HandlerContext } from "../../../common/utils/buildActions";
import { plain } from "../../../common/utils/persistent";
import type { DoctorState } from "../../store";

export function builtCase({ currentState }: Pick<HandlerContext, "currentState">): NewCall {
  return plain<NewCall>(currentState<DoctorState>().getIn(["livecall", "newCall"]));
}
