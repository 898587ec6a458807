// Somebody in danger writes it into whatever box is open. Before a page sends words anywhere, it asks here.
import { besideDanger, crisisKind } from '../../server/base/crisis.ts';

export const inDanger = (said: string): boolean => {
  const kind = crisisKind(said);
  return kind === 'crisis' || (kind !== null && besideDanger(said) !== said);
};
