import type { EntType, Relation } from '@/api/authentication'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `authType` locks the relation of a record that is being corrected. */
    'pages/enterprise-authentication/upgrade-certification': { authType?: Relation }
    /** `isEdit`: the type chosen on the page before replaces that of the stored record. */
    'pages/enterprise-authentication/enterprise-authentication': { isOnly?: boolean, isEdit?: boolean }
  }
}

declare module '@/platform/storage' {
  interface StoredValues { authType: Relation, entType: EntType }
}
