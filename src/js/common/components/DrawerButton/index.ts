export { DrawerButton } from "./DrawerButton";
export { RoundButton } from "./RoundButton";
