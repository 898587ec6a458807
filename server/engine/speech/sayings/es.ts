import type { Rule } from './rule.ts';

export const ES: readonly Rule[] = [
  [/^he (?:hecho|escrito|terminado|acabado) (?:la mitad|una parte|el principio|la intro\S*) del? /, ':some'],
  [/\b(?:aún|aun|todavía|todavia) no (?:está|esta|la he|lo he|he)(?= |$)/, ':keep'],
  [/(?:horas?|minutos|min) (?:más tarde|después)$/, ':put'],
  [/^(?:mueve|aplaza|pospon|retrasa)r? /, ':put'],
  [/^(?:borra|elimina|quita|suprime|cancela|anula)r? |^(?:olvida|olvídate de|olvidate de) /, ':gone'],
  [
    /^(?:ya )?he (?:puesto|hecho|llamado|hablado|terminado|acabado|enviado|pagado|limpiado) (?!.*\b(?:horas?|minutos|rato|pero|menos|mitad|medi[oa]|cuarto|parte|algo|poco)\b)/,
    ':done',
  ],
  [/^hoy no (?:puedo|llego|me da tiempo) (?:con|a) /, ':notnow'],
  [/\bse queda (?:como está|así|igual)$|^deja .* (?:como está|así)$/, ':keep'],
  [/\bpuede esperar$|\bno tengo (?:fuerzas|energía|ganas) (?:para|de) /, ':notnow'],
  [/^me han (?:dado|ampliado) .*\bhasta |\b(?:prórroga|prorroga)\b.* hasta /, ':due'],
  [
    /^(?!.*\b(?:mitad|medi[oa]|menos)\b).*está (?:limpi|terminad|acabad|hech|list|enviad|pagad|recogid)[oa]$/,
    ':done',
  ],
  [/\bhoy no$|\b(?:la|lo) dejo para (?:otro día|mañana|luego)$/, ':notnow'],
];
