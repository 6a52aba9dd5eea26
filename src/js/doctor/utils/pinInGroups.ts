/** As it is read out and keyed: 123 456. */
export const pinInGroups = (pin = ""): string => `${pin.slice(0, 3)} ${pin.slice(3)}`;
