export { ButtonContainer } from "./ButtonContainer";
export { DrawerButton } from "./DrawerButton";
export { RoundButton } from "./RoundButton";
