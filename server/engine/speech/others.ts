// Words of other languages that the rules for English come across.

/** Common words of the languages people write in that are no English words. */
export const FOREIGN = new Set(
  (
    'ich muss kaufen anrufen morgen der das und nicht ein eine mit für auf von heute noch meine je dois une pour ' +
    'avec du les demain chez à le tengo que mañana los el una del devo domani ik moet ' +
    'het een naar voor mijn muszę jutro się'
  ).split(' '),
);
/** How somebody begins who corrects themselves, once days and hours are in English. */
export const MEANT =
  'nee|non|nein|quatsch|perd[oó]n|pardon|scusa|przepraszam|i meinte|bedoelde|i voulais tell|i want to decir|volevo tell|chodziło mi about';
