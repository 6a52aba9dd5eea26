export * from "../../../common/components/PatientBanner/PatientInfoInline";
