// Hears danger in what somebody writes on a public page. Loaded by the page once they begin to write.
import { besideDanger, crisisKind } from '../../server/base/crisis.ts';

globalThis.TOLVEK_DANGER = (said) => {
  const kind = crisisKind(said);
  return kind === 'crisis' || (kind !== null && besideDanger(said) !== said);
};
