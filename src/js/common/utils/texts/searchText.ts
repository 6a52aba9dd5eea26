/** For comparing what people type, without regard to case and accents: "muller" finds Müller. */
export const searchText = (text = ""): string => text.trim().normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();
