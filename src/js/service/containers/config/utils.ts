/** The rules are the back-end's too, so they live where both may use them. */
export * from "../../../common/utils/cases/settingInheritance";
