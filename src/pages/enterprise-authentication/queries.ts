import type { EntType, Relation } from '@/api/authentication'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `authType` locks the relation of a record that is being corrected. */
    'pages/enterprise-authentication/upgrade-certification': { authType?: Relation }
    /** A new record begins with the chosen relation and type. With `isEdit` the chosen type replaces that of the stored record. */
    'pages/enterprise-authentication/enterprise-authentication': { isOnly?: boolean, isEdit?: boolean, authType?: Relation, entType?: EntType }
  }
}

declare module '@/platform/storage' {
  /** The type that was chosen last, with which the choice begins the next time. */
  interface StoredValues { entType: EntType }
}
