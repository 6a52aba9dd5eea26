export * from "../../../common/components/patients/PatientBanner/PatientInfoInline";
