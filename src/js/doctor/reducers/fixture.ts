import { type Plain, slicesAfter } from "../../common/reducers/fixture";
import type { DoctorState } from "../store";
import * as reducers from "./reducers";

/** The referrer application's own store after these actions. */
export const storeAfter = (...actions: Plain[]) => slicesAfter<DoctorState>(reducers, actions);
