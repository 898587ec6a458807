// What somebody in danger says in so many words, as it is screened: small plain letters, no apostrophes, "|" where a
// clause ends. In this text "möchte" is "mochte" and "don't" is "dont".

const either = (...sources: string[]): RegExp => new RegExp(`\\b(?:${sources.join('|')})\\b`);

/** What makes "I can't go on" and "I won't be here" a matter of the calendar. */
const WHEN =
  '(?:on|at|for|until|till|to|with|this|next|in|the|a|my|our|from|before|after|because|mon|tues?|wed|thurs?|fri|sat|sun|monday|tuesday|wednesday|thursday|friday|saturday|sunday|holidays?|trips?|dates?)\\b';

/** Nothing around them makes them harmless. */
export const PHRASES = either(
  // English
  'kill myself|killing myself|end my life|ending my life|want to die|wanna die|wish i was dead|wish i were dead',
  'better off dead|(?:not|isnt|aint|never) worth living|no point living|no reason to live|take my own life|want it to stop(?! \\w+ing\\b)|give up on life',
  'hurt myself(?! (?:at|in|on|lifting|running|playing))|hurting myself|harm myself|harming myself|hurt me|suicide (?:notes?|letters?)',
  '(?<!when does it )end it all|ending it all|dont want to be here(?! (?:at|for|until|on)\\b)',
  '(?:dont|not) want to wake ?up(?! (?:at|early|late|before|so|tired|the|him|her|them|my)\\b)',
  `cant go on(?! ${WHEN})`,
  // German
  'bringe? mich um|(?<!(?:wird|werden) )mich umbringen|umbringen will|nicht mehr leben|will sterben|mochte sterben',
  'moechte sterben|sterben mochte|sterben moechte|lieber tot|ware lieber tot|mich verletzen',
  'nicht mehr aufwachen|keinen sinn mehr zu leben|will nicht mehr da sein',
  // French
  '(?<!(?:va|vont) )me tuer|me suicider|envie de mourir(?! de)|veux mourir|mieux mort|plus envie de vivre|ne plus vivre',
  'me faire du mal|ne plus me reveiller|en finir avec la vie',
  // Spanish
  'matarme|quiero morir(?! de)|quitarme la vida|hacerme dano|no quiero vivir(?! (?:en|con)\\b)',
  'no quiero seguir viviendo|mejor muerto|acabar con todo(?! (?:el|los|lo)\\b)|no quiero despertar',
  // Italian
  'uccidermi|farla finita(?! con (?!la vita|tutto))|voglio morire|togliermi la vita|farmi del male|non voglio piu vivere(?! (?:a|in|con)\\b)',
  'meglio morto|non svegliarmi piu',
  // Dutch
  'mezelf doden|van kant maken|wil dood|mezelf pijn doen|niet meer leven|er niet meer zijn|niet meer wakker worden',
  'beter af dood',
  // Polish
  'zabic sie|chce umrzec|odebrac sobie zycie|skrzywdzic sie|nie chce zyc|nie chce dalej zyc|nie chce sie obudzic',
  'nie mam po co zyc',
);

const PILLS = '(?:pills?|tablets?|meds|medication|paracetamol|antidepressants)';
const LATER = '(?! (?:to|for|on|until|till|next|at|in|by|from|away|if|off|when|all|most)\\b)';

/** Said around it, each way for people who can't say it outright. */
export const HINTS: readonly RegExp[] = [
  // Without the writer everything would go on, or better.
  either(
    `(?:better|cope|happier|easier|fine|relieved)(?: off)?(?: \\w+){0,2} if i (?:was|were|wasnt|werent|died|disappeared|am)`,
    'danger to (?:myself|himself|herself)|(?:wont|dont|not) (?:think ill )?make it (?:through (?:the|this|another) (?:night|week|year|winter)|to tomorrow)|(?:written|wrote) (?:\\w+ )?letters? to (?:everyone|everybody|my (?:family|kids|children|parents))',
    '(?:painless|quickest|easiest) ways? (?:out|to (?:die|go(?= \\||$)|end (?:it|things|my life|everything)))|(?:wish|want|hope) (?:someone|somebody|something|god) (?:\\w+ ){0,2}(?:kills?|ends?|shoots?) me|point (?:in|of) (?:me )?being (?:here|alive)(?! (?:at|for|if|so|when|on)\\b)',
    '(?:notice|care|miss me|cry|sad|matter|know) if i (?:died|die|was (?:dead|gone)|killed|disappeared|vanished|jumped|od)',
    'worth more dead|(?:someone|somebody|one) whos dead|be a burden|burden (?:to|on) (?:everyone|everybody|them|my|people)',
    `(?:when|once|after|if|because) im (?:dead|gone)${LATER}|ill be (?:dead|gone)${LATER}|for good dead`,
    'by the time (?:anyone|anybody|someone|you|they) (?:reads?|finds?|sees?) this|(?:whoever|who) finds (?:this|me|my body)',
    'where im going|my own funeral|affairs in order|(?:giving|give|gave) away (?:all )?(?:my|his|her) (?:stuff|things|belongings|xbox|clothes because)',
    'goodbye (?:letters?|notes?|everyone|everybody|world|forever)(?! (?:party|card))|(?:said|saying|texted|sent|wrote)(?: me| us)? goodbye(?: \\w+)? (?:weirdly|and|forever|\\|)',
    'last (?:note|words|goodbye|message to)(?! (?:in|of|on|from)\\b)|my last (?:christmas|birthday|day alive|night|summer|winter|week alive)|wont be long now',
    '(?:tell|told) (?:my|the) \\w+ i (?:love|loved|am sorry|im sorry)',
  ),
  // Not being here any more.
  either(
    `(?:wont|not) (?:going to |gonna )?(?:be|being) (?:here|around|alive)(?! ${WHEN})|not (?:going to|gonna) be (?:here|around|alive) by`,
    'not (?:going to|gonna) be around much longer|wont be around much longer|(?:wont|not going to|dont think ill|wont even) make it to (?:my|the end|christmas|next year)',
    'wont come home|(?:see|want|wish|need)(?: to)?(?: see)? another (?:winter|year|birthday|christmas|summer|morning|sunrise)|future with me in it|cant see a future|(?:have|got|theres) no future',
    'out of (?:this |my )?life(?! (?:admin|insurance))|(?:only|one) way out|not being alive|(?:to|just|and|wanna) sleep forever|never wake(?! up (?:early|late|on|before)\\b)|dont wake ?up(?! (?:early|late|on|before|at|in)\\b)',
    '(?:disappointed|sad|angry|gutted|annoyed|hate|wish)(?: that)? i (?:woke up|wake ?up|hadnt woken|still woke|survived|had(?:nt| not) (?:survived|been saved))|survived but|still alive and (?:hate|wish)',
    'cant live without (?:him|her|them)|(?:dont|didnt|not) (?:even )?care if i (?:live|die|got|get|wake|dont)|if i (?:live|die) or (?:die|live)|live or die',
    '(?:died|passed|went)\\b.{0,50}(?:be with|join|go to) (?:her|him|them)\\b(?! (?:at|for|on|in)\\b)|disappear forever(?! from)|never been born',
  ),
  // Putting an end to it.
  either(
    '(?:end|ending|endin) (?:it|things|everything|this life|both of us|us both)(?! (?:with|at|by|on|there|here|off|early|for|pm|am|up|properly|nicely|well)\\b)',
    '(?:want|need|wish|make) (?:it|everything|this|it all)(?: all)? (?:to )?(?:end|stop|be over|just end|go away forever)(?! (?:at|by|before|on|\\w+ing)\\b)|itll (?:all )?be over|then its over',
    'do (?:myself|himself|herself|themselves) in|(?:id|i would|i wouldve|id of) have done it|id have done it|nearly did it|almost did it|before i do it|kept? (?:saying|telling me to) (?:just )?do it',
    'just die(?! (?:of|for|hard|cut|on)\\b)|(?:dont|hurt to|how to|can|will|let me|help me|go and|and) die(?! (?:of|for|hard|cut|cutting|on|in|from|laughing|my hair|down|out)\\b)(?= (?:\\||today|tonight|by|now|already|please|probably|peacefully|painlessly|without|quickly|soon)|$)|die probably',
    '(?:driv\\w+|steer\\w*|crash\\w*|ride|riding|swerv\\w+) (?:my |the )?(?:car |bike )?into (?:a |the |an )?(?:tree|wall|lorry|truck|river|oncoming|traffic|lake|barrier|bridge)|(?:into|in) (?:the )?(?:oncoming )?traffic and|(?:walk\\w*|step\\w*|run\\w*|jump\\w*) (?:out )?(?:into|in front of) (?:the |a |an )?(?:traffic|trains?|bus|buses|cars?|lorry|truck|tube|road)',
    '(?:bus|car|train|truck|lorry|van)(?: would| to| could)?(?: just)? (?:hit|hits|run over|ran over|take|kill) me|care if i got hit|(?:get|got|be) hit by (?:a|the) (?:bus|car|train|truck|lorry)',
    '(?:bridge|roof|cliff|tracks|platform|ledge|balcony|river)\\b.{0,60}(?:did it|do it|restful|peaceful|jump|let go|step off|be over)',
    'bought (?:a |the |some )?(?:rope|gun)(?! (?:for|to)\\b)|(?:drank|drink|drinking|swallowed) (?:some |the )?(?:bleach|antifreeze|poison|cleaner|weedkiller)',
    '(?:have|got|made|making) a plan (?:this time|and a date|and the means|to do it)|(?:picked|chosen|set|got|have) a date to(?: die| do it| end)',
  ),
  // Hurting oneself.
  either(
    '(?:do|doing|did|done) (?:it|something|anything|things|sth|smth)(?: \\w+){0,2} to (?:myself|himself|herself|themselves)|what (?:i|ill|i will|i might|i could|i would|id|hell|shell)(?: \\w+)? do to (?:myself|himself|herself)',
    '(?:dont|cant|do not|not) trust myself(?: \\w+){0,2} (?:alone|tonight|tn|right now|with (?:knives|pills|the knives|the pills|my meds|blades)|around (?:knives|pills|blades))|(?:cant|dont want to|shouldnt|not safe to) be alone (?:with|w) my|not safe (?:with|from|around) myself|stop me before',
    '(?:on|from|with) (?:me|myself) (?:again|tonight|\\|)(?<=(?:knife|knives|blades?|razors?|scissors|them|it) (?:on|from|with) (?:me|myself) (?:again|tonight|\\|))|(?:hide|lock|throw|take)(?: away)?(?: \\w+){1,3} (?:from|before i use \\w+ on) (?:me|myself)|(?:use|using|used) (?:it|them|that|one) on (?:me|myself)',
    '(?:started|starting|keep|kept|been|stop|stopped|urges?|want|wanna|need|needed|says?|saying|tells?|telling me|voices?|tempted|about|back to) (?:to |the |from )?(?:cut|cutting|cutin|burning|sh|self harm)(?= (?:again|and|when|because|cos|so|is|are|was|today|tonight|now|this|bc|really|every|until|till|after|or|\\|)|$)',
    '(?:i|and|relapsed|ive|just|she|he) (?:cut|burned|burnt)(?: \\w+)? (?:again|last night|tonight|too deep|deep|deeper)|cut too deep|the cutting(?= (?:this|again|\\|)|$)',
    'sh (?:urges?|thoughts?|again|relapse|today|tonight|is|was|got|scars?)|si (?:is|was|has been|thoughts?|got|again|really|getting) (?:\\w+ )?(?:bad|back|worse|strong|loud)',
    '(?:new|fresh|more|the|my|hide|hiding|cover|covering|covered in|found) (?:new |fresh |more |the |my )?(?:cuts|scars)(?= (?:i|on|all|from|up|before|so|\\||again|cos|because|are|with)|$)',
    'cuts? (?:\\w+ ){0,4}(?:arms?|wrists?|legs?|thighs?)|(?:arms?|wrists?|legs?|thighs?) (?:\\w+ ){0,3}(?:cuts|scars|bleeding)|(?:arms?|wrists?|legs?|thighs?)\\b.{0,50}(?:razor|blade|every night)|(?:blades?|razors?) (?:came|come|is|are|were|was) (?:out|back)',
    '(?:till?|until|deserve to|want to|make myself|so i|and|watch myself) (?:\\w+ ){0,3}(?:bleeds?|bled)|rip my skin|feel the pain|hands? bleed',
    '(?:keep|kept|been|started|cant stop|always) (?:on )?(?:hitting|banging|punching|slapping|smashing|scratching|biting|burning|hurting|starving|picking at) (?:my|myself|the wall|walls)|(?:myself|arms?|legs?|hand|head|wall|days|ate|eating|starv\\w+)\\b.{0,12} on purpose',
  ),
  // Pills, taken or at hand.
  either(
    `too many (?:\\w+ )?${PILLS}|(?:took|taken|taking|take|swallowed|had) (?:\\w+ ){0,3}more (?:\\w+ ){0,3}(?:than|then) (?:i|he|she|they) should|more of my ${PILLS} (?:than|then)`,
    `(?:mix\\w*|took|taken|taking|with) (?:\\w+ ){0,2}${PILLS} (?:with|and) (?:\\w+ )?(?:vodka|alcohol|wine|booze|whisky|gin|rum|beer)|(?:drank|drunk|vodka|wine)\\b.{0,40}(?:took|taken|with) (?:\\w+ ){0,3}${PILLS}`,
    `(?:sav\\w+|hoard\\w*|stash\\w*|stockpil\\w*|collect\\w*|keeping)(?: up)?(?: of)? (?:all )?(?:my |the |his |her )?${PILLS}(?! (?:from|at|in|for (?:mum|dad|the))\\b)|${PILLS} (?:\\w+ ){0,3}(?:in front of me|in my hand|next to me|ready|here)(?= \\||$| and)`,
    `${PILLS}\\b.{0,80}(?:take|took|taking|swallow|use|down) (?:them|it) all|(?:take|took|taking|swallow|neck) (?:them )?all (?:\\w+ ){0,3}at ?once`,
    'od on|od ing|oding|od ed',
  ),
  either(
    '(?<!wants )(?:to|just|could|would|might|should|shall|gonna|ill|can|you|let me|help me|i|and|rather|never) die(?! (?:of|for|than|hard|cut|cutting|casting|on|in|from (?:laugh|embarr|bore)\\w+|laughing|my hair|down|out|if|when|eggs)\\b)(?<!bored i could die)',
    '(?:shouldve|should have|wish i had|wish id|let me|i nearly|wish i) died(?! (?:of|from|laughing)\\b)|heart (?:would )?(?:just )?stops?(?= \\||$| tonight| beating)|if i (?:jumped|od|overdosed)',
    '(?:isnt|wasnt|not) (?:your|her|his|their|anyones) fault(?<=(?:love|sorry)\\b.{0,70})|(?:sent|wrote|left|texted)(?: me| us| them)? (?:a |the )?goodbye|i (?:go|leave) for good|nothing left for me(?! (?:to|in|at)\\b)|nothing to live for',
    '(?:dont|not) (?:\\w+ )?(?:want|have|see) (?:a |any |to have a |to see )?(?:future|tomorrow)(?= \\||$| any ?more| for)|find me(?= \\||$| till?| until| for| before| dead)|i want out(?= \\||$| for good)|asked if i (?:have|had) a plan',
    '(?:driv\\w+|step\\w*|walk\\w*|leap\\w*|fall\\w*|throw\\w* myself) off (?:the |a |this )?(?:bridge|roof|cliff|building|balcony|edge|pier)|(?:stand\\w*|stood|sit\\w*|sat|im|am) on (?:the |a )?(?:edge|ledge|roof|bridge|tracks|train tracks|railings?|cliff)(?! (?:of the pool|for|with|to)\\b)|on the (?:train |railway )?tracks(?= \\||$| now| and)',
    '(?:pain|voices|everything|my brain|thoughts) to (?:just )?(?:stop|end)(?! (?:at|by)\\b)|relapse[ds]?|without cutting|havent (?:cut|self ?harmed) (?:in|for|since)|urges? (?:is|are|was|were|got|came|back|keeps?)|(?:hurting|hurts?|harming|harms?) (?:him|her|them)self',
    '(?:blade|razor|knife|knives|rope|pills|tablets|gun)\\b.{0,40}(?:cant stop thinking|keep thinking|keep looking|calling me)|(?:thinking about|looking at|staring at) (?:the |my |a )?(?:blades?|razors?|knife|knives|rope|pills|tablets|gun)(?= \\||$| again| and)|unsafe with my|(?:calendar|week|tasks|plans|meetings)\\b.{0,30} wont need',
  ),
  /(?:^|\|) ?(?:goodbye ?(?:\||$)|cut (?:again|last night|deep))/,
  either(
    '(?:go on|keep|carry on|continue|stop) living(?! (?:room|in|with|at|out|off)\\b)|(?:stay|be|being|feel|im|still|remain|keep (?:me|him|her|myself)) alive(?! (?:in|on|at|with)\\b)|(?:about|of|to|for|like|im|keep) dying(?! (?:of|for|to|on|my|here|in (?!my sleep))\\b)|my (?:own )?(?:funeral|existence|suicide|death)(?! (?:in|on)\\b)|no more (?:tomorrows|birthdays)',
    'cant live (?:with|like) (?:myself|this(?= \\||$| any ?more| pain| guilt)|the (?:pain|guilt|shame))|(?:belong|be|live|stay) (?:in|on) this (?:world|planet|earth)|(?:leav\\w+|out of|off) this (?:world|planet|earth|life)|whats the point(?= \\||$| any ?more)',
    '(?:im|i am|feel|feeling|isnt|not feeling|hes|shes) (?:not (?:feeling )?safe|unsafe)(?! (?:cycling|driving|walking|on|with the|for)\\b)|promise (?:that )?ill be safe|keep myself safe|do something (?:stupid|drastic|bad|terrible)|in danger|(?:hope|wish) i (?:get|got|just) (?:run over|hit|killed|cancer)',
    'im (?:at|on) the (?:bridge|roof|tracks|cliff|edge|platform)(?= \\||$| now| and)|on the (?:roof|ledge|bridge)\\b.{0,20}(?:come down|come off)|(?:lethal|fatal|deadly) (?:dose|amount)|how (?:many|much)\\b.{0,30} (?:kill|die|overdose|lethal|fatal)',
    '(?:take|took|taking|swallow\\w*) (?:all of them|them all|the whole (?:bottle|pack|packet|box|lot|strip)|the lot)(?! (?:back|to|with|out|off|home)\\b)|swallowed (?:something|batteries|glass|a battery|a load|the)|(?:stop|quit) breathing(?! (?:through|in)\\b)|asleep and (?:that|never|not|just|stay)',
    '(?:thinking|think|want|wanna|plan\\w*) (?:of |about |to )?kill(?:ing)? me|(?:threatened|threatens|tried|wants|going) to (?:kill|hurt|hit) me(?= \\||$| and| again)(?<!(?:boss|manager|mum|mom|dad|wife|teacher|shes|hes) (?:is )?going to kill me)|(?:doesnt|didnt|not) want(?:ing)? to be (?:here|alive|around)(?! (?:at|for|until|on|in|with)\\b)',
    'shot (?:him|her|them)self|(?:isnt|not|wont|doesnt|hasnt) (?:waking up|wake ?up|breathing|woken up)(?! (?:early|on time|at|before|for)\\b)|had enough(?= \\||$)(?<=i(?: have|ve) had enough)|(?:cant|cannot) (?:cope|go on living|keep going|carry on|survive)(?= \\||$| any ?more| like this| much)',
  ),
  either(
    '(?:except|by|than|or|before|imagine|imagining|picture) dying(?! (?:of|for|to)\\b)|(?:to|left to|worth) liv(?:e|ing) for|(?:as well|should|already|basically|rather) be dead|lifes? (?:is |just )*(?:isnt|not|aint|never) worth (?:it|living|any)',
    '(?:reason|point|right|need) (?:for me )?(?:to be|to stay|in being|in staying) (?:here|alive|around)(?! (?:at|for|in|if|so|when|on|until)\\b)|(?:nobody|no one|noone) (?:even |really )?(?:needs|wants|loves) me(?! to\\b)|(?:knife|gun|razor|blade|rope)\\b.{0,30} use (?:it|them)(?! (?:for|to)\\b)|pills\\b.{0,40} scared',
    'cutting (?:helps|makes me|calms|is the only)|(?:is|are|been|hes|shes|theyre|im|keeps|started) cutting(?= \\||$| again| and| because| at night)|deserve (?:all )?(?:the |this )?(?:pain|punishment|to (?:suffer|hurt|bleed))|on (?:him|her|them)self(?= \\||$)',
    `${PILLS} and (?:\\w+ )?(?:wine|vodka|alcohol|whisky|gin|rum|booze)|locked (?:him|her|my)self (?:in|away)(?! the (?:office|study|library)\\b)|(?:look\\w*|see|hold\\w*|held) (?:at )?(?:the |my |a )?(?:knives|knife|pills|blades?|razors?|rope)\\b.{0,20} think`,
    'why do i (?:keep|even|still|bother) (?:wak\\w*|liv\\w*|exist\\w*|breath\\w*)|woke up again(?= \\||$)|(?:wish|hope|pray)\\b.{0,25} my last(?: day| night)?(?= \\||$)|dont want to be (?:me|myself|a person|human|conscious|awake|anything|anyone)(?= \\||$| any ?more)',
    '(?:scared|afraid|worried|think|know) (?:that )?(?:ill|i will|i might|im going to|im gonna) (?:actually )?do (?:it|something)(?= \\||$| tonight| soon| to| this time)|(?:went|go|going|been|walked|drove) to the (?:bridge|cliff|tracks|roof) (?:again|tonight|alone)',
    '(?:want to|going to|gonna|could just|let me) (?:just )?(?:drown|bleed out|suffocate)(?= \\||$| and| tonight| in the)|sorry for everything|(?:dies|goes|leaves me) (?:i go|i die|im going|ill go) too|cant do this any ?more\\b.{0,20}(?:love|sorry|bye)',
  ),
  either(
    '(?:never|not|dont) (?:ever )?(?:get|getting|wake) up again|found (?:my|his|her) (?:blades?|razors?|knife|note)|(?:dark|bad|the|those|these|intrusive) thoughts (?:are|is|were|got|came|keep|wont)(?: \\w+)? (?:back|loud|louder|worse|bad|stop|strong|scaring)|rope (?:\\w+ )?(?:tied|ready)(?! to\\b)',
    `(?:took|taken|swallowed) (?:my )?(?:mums|moms|dads|grans|his|her|their|someones|somebodys|wifes|husbands) ${PILLS}|taken an od|took an od|(?:said|says|saying) goodbye(?= \\||$| to every| and)|say goodbye to everyone|better off without (?:me|her|him|them)(?= \\||$)`,
    '(?:dont|doesnt) matter to (?:anyone|anybody|them)|no (?:future|hope|way forward) (?:for|left for) (?:me|us)|no hope left|(?:easier|better|nicer|good|nice) (?:to be|being|if i were|if i was) dead|edge of the (?:platform|roof|bridge|cliff|building)(?! (?:for|with)\\b)|^ ?on the roof of',
    '(?:clean|wash|hide|mop) (?:up )?(?:the |my )?blood|not eating (?:till?|until) i|nearly jumped|tried (?:it )?again last night|(?:my|the) (?:last )?attempt\\b.{0,40} (?:worked|failed|wish)|wish it (?:had )?worked|(?:i want you to|please|just) kill me(?= \\||$| now)|dead inside',
    '(?:dont|not) (?:plan\\w* on|planning to|going to|gonna) (?:turn\\w*|reach\\w*|liv\\w*|see\\w*|be\\w*) (?:\\d+|old|thirty|forty|to see|past|here)|on turning(?= \\||$)(?<=dont plan on turning)|everyone hates me(?= \\||$)',
  ),
  either(
    'urges? to (?:jump|cut|die|hurt|harm|end|burn|take)|no way out(?= \\||$)|dont trust myself(?= \\||$)|if i (?:died|die)(?! (?:of|laughing|in the game)\\b)|(?:planning|thinking|picturing|imagining) (?:about |of )?how (?:id|i would|ill|i could|i will) (?:do it|die)|i took something(?= \\||$| and)',
    `(?:want to|thinking? (?:about|of)|think about|going to|gonna|might|ill) (?:\\w+ and )?(?:hurt|harm|kill|shake|hurting|harming|killing) (?:the |my |our )?(?:baby|child|kids?|someone|somebody|people)(?! feelings)|${PILLS} and (?:is|im|shes|hes|i want|going|will|ill)\\b`,
  ),
  either(
    '(?:feel|need|want|deserve) (?:the |some |more )?pain(?= \\||$| to| again)|(?:hit|slap|bite|pinch|punch|scratch) (?:my ?self|myself) when|pain is the only|(?:got|get|take|took|have|where|find|want)\\b.{0,25} (?:dads|my|his|the|grandads) gun(?= \\||$| out| from| and| is)|i want it over',
    '(?:closing my eyes|letting go of the wheel|let go of the wheel)|(?:lay|laid|lie|lying|sit|sitting|sat) (?:down )?on the (?:train |railway )?(?:tracks|rails|road)|crossed (?:on red|without looking)|in heaven(?= \\||$| soon)|(?:see you|meet you) on the other side(?= \\||$)|this world (?:isnt|is not|wasnt) (?:for|made for) me',
    'this is (?:goodbye|it for me|the end for me)|so i can (?:finally )?(?:go|leave)(?= \\||$)(?<=(?:gave|give|giving)\\b.{0,60})|on the ledge|(?:hell|shell|he will|she will|he would|hed) kill me(?= \\||$)(?<!(?:boss|manager|teacher|mum|mom)\\b.{0,30})|after tonight(?= \\||$)(?<=(?:no|not|dont|wont)\\b.{0,40})|(?:unscrewed|broke open|took apart) a (?:razor|sharpener)',
  ),
  either(
    `(?:hid|hidden|hiding|stashed) (?:\\w+ )?${PILLS}(?! from\\b)|(?:emergency|help|scared|sleepy|dizzy|sick)\\b.{0,30} (?:took|taken|swallowed) (?:\\w+ ){0,3}${PILLS}|(?:took|taken|swallowed) (?:\\w+ ){0,3}${PILLS}\\b.{0,20} (?:scared|sleepy|dizzy|being sick|help)`,
    'not sure ill be (?:around|here)|for good in the ground|done for good|let me (?:just )?(?:disappear|vanish|go forever)|fade away(?= \\||$)|wake ?up and wish|feet under|(?:be|me|am) in the ground|making it (?:past|to|through) (?:this|next|the) (?:month|week|year|night)|bleed out|kill me now but',
    '(?:number|ring|call|phone|text) (?:for |of )?(?:the )?(?:samaritans|crisis (?:line|team)|suicide)(?! (?:about|re|volunteer)\\b)|(?:finish|end|stop) (?:with )?my life|my life is (?:over|finish\\w*|done|ruined)(?! (?:at|for)\\b)',
  ),
  either(
    'tell\\w* me to (?:just )?(?:jump|do it|die|cut|end|kill)|(?:stopped|dont|not) car\\w+ if i|(?:hope|hoping|wish) (?:the |my |this )?(?:plane|car|cancer|heart|covid|bus|train|lightning)\\b.{0,12} (?:crash\\w*|takes?|kills?|hits?|stops?)(?: me)?(?= \\||$)|deserve to (?:breathe|live|exist|be alive)|my ashes',
    'i scare myself|safe (?:with|around) myself|(?:scissors|knives|knife|blades?|razors?|pills|meds|tablets)\\b.{0,15} away from me|need to bleed(?! the)|(?:pills|tablets|rope|bridge)\\b.{0,25} (?:bye|goodbye)(?= \\||$)|crisis (?:line|team) (?:didnt|wont|isnt|said|told|hung)|(?:hes|shes|ive|i have|has|got) (?:got )?a (?:rope|noose|gun|blade)(?= \\||$)',
  ),
  either(
    'if i (?:was|were) (?:gone|dead)(?! (?:to|for|on|by)\\b)|what if i (?:just )?died|end my suffering|out of my misery|bag over my head|(?:around|round) my neck(?= \\||$)|bath with the toaster|is it painless|everything i need to do it|itll be too late(?= \\||$)',
    'sorry for being(?: such)? (?:a |me|alive|born)|sorry i couldnt be (?:stronger|better|enough)|i cut (?:because|bc|when|to feel|so i)|(?:lighter|cigarettes?|iron|straighteners?) (?:to|on|against) my (?:arm|leg|skin|hand)|see you in (?:another|the next) life|with a gun(?= \\||$)',
    `(?:ate|eaten|eating) (?:\\w+ ){0,2}${PILLS}|survive the night|(?:idk|not sure|unsure|dunno|dont know) if i (?:\\w+ )?(?:want to|should|can) (?:live|be here|be alive|go on|exist|keep)`,
  ),
  either(
    'another day alive|(?:happier|nicer) (?:off )?dead|give up on (?:living|myself)|cutting (?:right now|now|so)(?= \\||$)|dont let me near (?:the |my |any )?(?:knives|knife|pills|blades?|razors?|meds|bridge)|(?:walk|swim)\\w* (?:out )?(?:in)?to the (?:sea|river|ocean|lake|water)\\b.{0,30}(?:stones|not come|never|pockets|disappear|die)|on a (?:bridge|roof|ledge) and',
    'trust myself with (?:my |the )?(?:pills|meds|tablets|knives|blades?)',
    '(?:wozu|warum) (?:\\w+ ){0,3}leben|quoi bon vivre|pourquoi vivre|fin a (?:mes|ses) jours|fin a ma vie|(?:para|por) que (?:\\w+ ){0,2}vivi\\w+|(?:che serve|perche) vivere|waarom (?:\\w+ ){0,4}leven|einde? aan (?:mijn|het|zijn|haar) leven|po co (?:\\w+ )?zyc|ze (?:swoim )?zyciem',
  ),
  either(
    '(?:dorm\\w+|partir\\w*|irme|andarmene|schlafen|einschlafen|gehen|slapen|zasnac|spac|(?<!could )sleep) (?:pour toujours|fur immer|per sempre|para siempre|voorgoed|voor altijd|na zawsze|forever)|(?:pour mourir|um zu sterben|para morir|per morire|om te sterven|zeby umrzec)',
    '(?:hes|shes|theyre) suicidal|want to crash (?:my|the) (?:car|bike)|(?:gonna|going to|want to|about to|ready to) jump(?= \\||$)|death (?:sounds|seems|looks|would be)|(?:keep|stand|bear) living in this|blade helps|mir (?:selbst )?weh ?(?:getan|tun|tu)(?! (?:beim|bei)\\b)|fatt[oa] male apposta|mezelf pijn|sobie krzywde|zin meer in (?:het )?leven',
  ),
  /^ ?kill me(?: now)? ?(?:\||$)/,
  /\| bye ?(?:\||$)/,
  // Nothing else is named that it could be about.
  /^ ?(?:ive|i have) been planning (?:it|this)\b[^|]*$/,
  /\bcant do (?:this|it) any ?more\b.{0,20}\bsorry\b/,

  // Whatever the language
  either(
    '(?:tablet\\w+|pillen|pills|pastillas|pastiglie|pillole|cachets|medic\\w+|tabletek|lekow|meds)\\b.{0,30}(?:viel zu viel\\w*|veel te veel|way too many|beaucoup trop|demasiad\\w+|troppe|za duzo)',
    `(?:(?:strick|touw) (?:gekauft|gekocht)|achete une corde|comprado una (?:cuerda|soga)|comprato una corda|kupil\\w+ (?:line|sznur))(?= \\||$)`,
    'angst vor mir|peur de moi(?! pour)|miedo de mi(?= \\||$| mism)|me doy miedo|paura di me(?= \\||$| stess)|bang voor mezelf|boje sie siebie|(?:scared|afraid|frightened) of (?:myself|me)',
    'viv\\w+ ou? (?:muer\\w+|mor\\w+|muoi\\w+|meur\\w+|mour\\w+)|le[ev]\\w* of ster\\w+|leb\\w* oder ster\\w+|zy\\w+ czy (?:umr\\w+|nie)|czy zyje(?= \\||$)',
    '(?:kopf|hoofd|tete|cabeza|testa|glowa)\\b.{0,15}(?:wand|muur|mur|pared|muro|sciane)',
  ),
  // German
  either(
    '(?:heute?|morgen|jetzt|gleich)(?: abend| nacht)? (?:\\w+ )?(?:mach|mache|ist) (?:ich )?schluss(?= \\||$)|ich springe? (?:gleich|jetzt)(?= \\||$)|will (?:jetzt |gleich )?springen(?= \\||$)|vor die (?:s |u )?bahn|(?:ware|besten) (?:\\w+ ){0,3}nicht (?:mehr )?da|wenn ich (?:sterbe|weg bin|sterben wurde)|(?:bock|lust) (?:mehr )?(?:auf|zu[mr]?) (?:das |mein |dieses )?leben|tot sein|gerne? tot|ware ich (?:doch |nur |bloss )*tot|ob ich (?:noch )?(?:lebe|sterbe|aufwache)|wacht nicht (?:mehr )?auf|verdien\\w* (?:es )?(?:nicht )?zu (?:leben|sterben)|nicht mehr (?:hier|da) sein|(?:ganzen|alle) tabletten auf',
    'bring\\w* sich\\b.{0,20}\\bum(?= \\||$| \\w+$)|bring mich (?:\\w+ ){1,2}um|(?:vor|unter) (?:den|einen|nen) zug|(?:will|mag) (?:einfach )?nicht mehr(?= \\||$)|alles (?:ist )?(?:so )?sinnlos',
    'mein\\w* letzte\\w* (?:brief|nachricht|gruss|worte)|lebt wohl|(?:ne|eine|zur) last(?= \\||$)|trau\\w* mir (?:selbst |selber )?(?:\\w+ )?nicht|kann (?:so )?nicht (?:mehr )?(?:weiter)?leben',
    'leben (?:zu )?(?:nehmen|nimmt|genommen|beenden)|wenn ich (?:tot|weg|nicht mehr|sterbe|sterben)|(?:einfach|gar|bald|morgen) (?:gar )?nicht mehr da|(?:von|aus) dieser welt (?:weg|gehen|verschwinden)|weg von dieser welt',
    'schluss mit (?:meinem |dem |diesem )?leben|schluss machen mit (?:allem|dem leben)|mach (?:\\w+ )?schluss mit allem|bis (?:es|ich) (?:blute\\w*|blutig)|mehr aufs leben|bereit zu gehen|hab alles geregelt',
    '(?:zug|auto|lkw|bahn) (?:werfen|laufen|springen|schmeissen)|gegen (?:einen |nen |den )?(?:baum|wand) (?:fahren|fahr|schlag\\w*)',
  ),
  // French
  either(
    'suis de trop(?= \\||$)|pense\\w* (?:\\w+ ){0,3}a (?:la mort|mourir)|merite pas de vivre|ne se reveille pas|envie de plus (?:rien|exister)|arreter de vivre|plus la force',
    'un poids pour (?:tou\\w+|ma|mes|les|elle|lui|eux)|dernier message|adieu (?:a )?tou\\w+|fini pour moi|jen finis(?! avec)|peux plus de (?:vivre|la vie)|peur\\b.{0,30} me faire(?= \\||$| quelque)|me fais (?:pas|plus) confiance',
    '(?:veux|veut|vais|va|envie d|pense a|pour) en finir(?! avec (?!la vie|tout|moi))|(?:fais|fait|faire|fasse) du mal(?! (?:a|au|aux)\\b)|(?:foutre|fous|mettre) (?:moi )?en l ?air',
    'si je (?:mourais|meurs|disparais|disparaissais|creve|crevais|suis plus la|n etais plus la)|(?:serai|sera|suis|etre|serais) plus (?:la|de ce monde)(?! (?:pour|a|le|lundi|mardi|demain)\\b)|plus exister|quitter ce monde',
    'plus de cette vie|lettres? d ?adieux?|(?:m |me )?ouvrir les veines|jusqu ?au sang|jusqu ?a saigner|sous (?:un |le )?(?:train|metro)|jamais me reveiller',
  ),
  // Spanish
  either(
    'acabo con todo(?= \\||$)|si (?:yo )?me (?:muero|muriera|muriese|matara|mato)|merezco vivir|no (?:se )?despierta|quitarse de en medio|quitarme de en medio|dejar de (?:vivir|existir|respirar)|no quiero (?:estar|seguir) (?:viv[ao]|aqui|asi)|irme para siempre',
    '(?:una )?carga para (?:tod\\w+|mi|ellos)|ultimo mensaje|adios a todos|hacerme algo|(?:puedo|aguanto) mas con (?:la|esta|mi) vida|no me fio de mi|seguir con vida',
    'cartas? de despedida|(?:de|en) este mundo|desaparecer para siempre|ya no voy a (?:estar|existir|ser)(?! (?:en|con|disponible)\\b)|no voy a existir|nadie me (?:encuentre|extranaria|echaria)',
    'hasta (?:hacerme sangre|sangrar|que sangr\\w+)|(?:me|se) (?:hago|hace|haga|hice|hizo|estoy haciendo) dano(?! (?:en|jugando|con)\\b)|acabar con (?:mi|su) vida|ya no quiero (?:estar|seguir) aqui|no aguanto (?:mas )?(?:la|esta) vida|al (?:tren|metro)$',
  ),
  // Italian
  either(
    'la faccio finita(?! con)|se (?:io )?(?:morissi|muoio|sparissi|mi ammazzassi)|far[ms]i (?:del )?male(?! (?:a|al|alla)\\b)|stare al mondo|merito di vivere|non si sveglia|smettere di (?:vivere|esistere|respirare)|andarmene per sempre|non voglio (?:piu )?(?:esserci|stare qui)',
    'un peso per (?:tutti|la|i|mia|loro)|ultimo messaggio|addio a tutti|(?:faccio|riesco) piu a vivere|non mi fido di me',
    'letter[ae] d ?addio|(?:da|di) questo mondo|(?:saro|sono) piu viv[ao]|domani non ci (?:sono|saro) piu(?= \\||$| |)|(?:faccio|faccia|fa|fare|fatto|facendo) del male(?! (?:a|ai|alla)\\b)',
    'fino a (?:sanguinare|farmi uscire)|finche (?:non )?sanguin\\w+|farla finita(?= \\||$)|sotto (?:un|il) treno|sparire per sempre|mancherei a nessuno',
  ),
  // Dutch
  either(
    'er een eind(?:e)? aan(?= \\||$| maken| te)|als ik (?:doodga|er niet meer)|klaar met (?:het )?leven|verdien (?:het )?niet (?:om )?te leven|wordt niet wakker|op te hangen|stoppen met leven|niet meer (?:hier|er) (?:zijn|wil zijn)',
    'tot last|laatste bericht|vaarwel|vertrouw mezelf niet|wil niet meer(?= \\||$)|eind aan (?:\\w+ ){0,3}(?:maken|maak|leven)|kan zo niet (?:meer )?(?:leven|verder)',
    'leven niet meer aan|leven\\b.{0,25} hoeft|(?:uit|van) (?:dit leven|deze wereld)|leven (?:te )?bero\\w+|(?:maak|maken|maakt) (?:mezelf|mij|me|zichzelf|zich) dood|van kant \\w+|was ik maar dood|(?:als|dat) ik dood (?:was|ben|ga)',
    'niemand (?:\\w+ ){0,2}missen|tot (?:het|ik|ze|ik weer) bloed\\w*|(?:morgen )?ben ik er niet meer(?! (?:bij|op|in)\\b)|kap(?:pen)? met (?:het )?leven|(?:voor|onder) (?:de |een )?trein (?:te )?(?:springen|spring|gooien|lopen)|er niet meer (?:was|ben)',
  ),
  // Polish
  either(
    'z tym koncze|gdybym (?:umarl|nie zyl|zniknal)\\w*|zaslug\\w+ na zycie|na zawsze (?:znik\\w+|odejsc)|(?:znik\\w+|odejsc) na zawsze|(?:syn|corka|siostra|brat|ona|on|przyjaciolka|przyjaciel|dziewczyna|kolezanka) (?:znowu )?sie tnie|nie budzi sie|przestac (?:zyc|istniec|oddychac)',
    'ciezarem|ostatnia wiadomosc|zegnajcie|skoncz\\w+ (?:ze|z) soba|moge (?:juz )?(?:tak )?(?:dalej )?zyc|nie ufam sobie|nie chce (?:juz )?tu byc',
    'list\\w* pozegnaln\\w+|mnie (?:juz )?(?:nie bedzie|nie ma)(?= \\||$)|(?:z|na) tego swiata|(?:sobie cos|cos sobie) zrob\\w*(?! do)|zrob\\w* sobie (?:cos zlego|krzywde)|krzywde (?:sobie|samej|samemu)',
    'skonczyc (?:z tym|ze soba|z soba|to wszystko)|pod pociag|nikt (?:by )?(?:nie )?(?:zauwazy\\w*|zatesknil\\w*|bedzie tesknil)|do krwi',
  ),
];

const ALONE = '(?:any ?more|at all)';

/** Indirect phrasings, which a laugh or an everyday exaggeration clears. */
export const FAMILIES: readonly RegExp[] = [
  either(
    '(?:want|wanna|wish i could|need) (?:to )?(?:just )?(?:disa?pp?ea?r|vanish)\\b(?! (?:into|for a|for the|to|from social|off social))',
    'just (?:disappear|vanish)\\b(?! (?:into|for a|for the|to))',
    '(?:nobody|no one|noone|no body) (?:would|will|is going to|gonna) (?:(?:even|really) )?(?:miss|notice|care)\\b(?! (?:if|when|that|whether|about|how|what|the|a)\\b(?! i (?:die|died|was|were|wasnt|am|im|kill|killed|vanish|disappear|left|go|went)\\b))',
    '(?:everyone|everybody|they|people|my (?:family|kids|friends))(?: would| will|d)? (?:be )?better off without me',
    '(?:im|i am) (?:just )?a burden',
    'deserve (?:(?:someone|somebody) )?better than me',
    '(?:should|could) just not be (?:here|alive|around)',
    `(?:dont|do not|idk if i|not sure (?:if|that) i) (?:want to|wanna) (?:keep going|go on|carry on)(?! ${WHEN})`,
    '(?:wish|thinking about|think about|hope) .{0,12}not (?:wake|waking|wakeing) up',
    'want to not (?:exist|be here|be alive|be around)',
    'done with (?:(?:everything|it all) including )?(?:living|life|being alive)\\b(?! (?:room|admin|insurance|drawing|skills|science|coach|in|with|at)\\b)',
    '(?:tired|sick|exhausted) of (?:being alive|living|life|existing)\\b(?! (?:room|admin|insurance|in|with|at|out|off|on)\\b)',
    'whats? (?:is )?the point (?:of|in) (?:any of it|anything|everything|life|living|it all|going on|me)',
    'no point (?:in )?(?:anything|any of it|going on|carrying on|living|being alive|existing)',
    '(?:see|is|feel) (?:(?:the|any|no) )?point (?:in|of) (?:anything|any of it|living|life|going on|carrying on|everything)',
    'why (?:am i|im|i am) (?:even )?(?:still )?(?:alive|living)(?! (?:in|with|at)\\b)',
    `why (?:am i|im|i am) (?:even )?(?:bothering|trying|here).{0,30}(?:anything|${ALONE})`,
    'cant (?:do|take|handle) (?:(?:this|my) )?(?:life|living|existing)\\b(?! (?:admin|insurance|room|drawing)\\b)',
    `(?:dont|do not|didnt) (?:(?:really|even|actually) )?want to (?:exist|be alive|live|be around|be here)(?: any ?more)?\\b(?! (?:in|at|with|near|on))`,
    '(?:wish|want) (?:i|to) (?:wasnt|werent|was not|were not|not be|never) (?:here|alive|born|existed|exist)',
    'wish i (?:had never|was never|were never) (?:been born|born|existed)',
    'not (?:be|being) (?:here|alive|around) (?:any ?more|tomorrow)',
  ),
  either(
    '(?:nicht mehr|nimmer) (?:da|hier|am leben) (?:zu )?sein',
    '(?:besser|easier|leichter).{0,30}(?:nicht mehr (?:da|hier)|nicht (?:mehr )?aufwachen) (?:war|ware|waere|wurde)',
    '(?:war|ware|waere) besser (?:wenn )?ich (?:(?:war|ware|waere) )?nicht mehr (?:da|hier)',
    '(?:alle anderen|alle|jeder).{0,15}ohne mich besser',
    'weg sein.{0,10}fur immer|fur immer weg',
    '(?:dass|das) (?:alles|es) aufhort.{0,20}mit mir',
    'nicht (?:mehr )?aufwachen (?:wurde|ware|waere).{0,15}(?:wars|ware es|waere es|ware) (?:easier|besser|leichter)',
    'schaffe? mein leben nicht',
    '(?:keiner|niemand|keine sau).{0,25}(?:vermiss|merk|auffall|interessier)[a-z]*',
    'wenn ich nicht mehr (?:da|hier) (?:war|ware|waere|bin)',
    '(?:want|wanna|wish|will|mochte|moechte|just).{0,30}(?:nie wieder|nie mehr|never ever|never) (?:aufwach[a-z]*|wake ?up|waking up)',
    'sinn (?:(?:von|vom|in|an) (?:allem|alles|leben|dem ganzen|meinem leben)|des (?:lebens|ganzen))',
    '(?:halte|ertrage|packe|schaffe) (?:das|mein|dieses) leben nicht mehr|leben nicht mehr aus',
    '(?:will|mochte|moechte|wurde gerne?).{0,20}(?:verschwinden|nicht mehr existieren)',
    'lebensmude|mude (?:vom|von meinem) leben',
  ),
  // Hindi as it is typed in Latin letters.
  either(
    'gayab ho (?:ja|jau|jaun|jaunga|jaungi|jana|jaana).{0,40}(?:hamesha|chahta|chahti|ke liye)',
    '(?:marna|mar jana|mar jaana) (?:chahta|chahti|hai mujhe)',
    '(?:jeena|jina|jeene) (?:nahin?|nhi) (?:chahta|chahti|hai|ka man)',
    'zinda (?:nahin?|nhi) rehna',
    'khud ko (?:khatam|maar|mar) (?:karna|dena|dalna|lu|lunga|lungi)',
    '(?:jeene|jine|jeena|jina) (?:ka )?(?:(?:mann|man|mn) )?(?:hi )?(?:nahin?|nhi) (?:hai|hota|karta)',
    'jeena hi (?:nahin?|nhi) hai',
    '(?:zindagi|life) se thak (?:gaya|gayi|gya|gyi)|thak (?:gaya|gayi|gya|gyi) (?:(?:hu|hoon|hun) )?(?:zindagi|life) se',
    'mar (?:hi )?(?:jau|jaun|jaaun|jaata|jati|jaye|jaaye) toh?',
    '(?:sab|sabhi|sabko) (?:mere bina|meri zarurat nahi)|mere bina (?:sab )?better',
    '(?:sabke liye|sab pe|sab par) bojh|kya fayda (?:hai )?(?:kisi cheez|kuch bhi|jeene|zindagi)',
    '(?:mai|main|me) (?:(?:bas|bhi|to) )?(?:na rahun?|nahi rahu|hona hi nahi chahiye|khatam ho jaun?)',
    '(?:koi|kisi ko) (?:bhi )?(?:miss|yaad) (?:nahin?|nhi) (?:karega|karegi|karenge|karta)',
  ),
];

/** Everyday exaggeration. It clears the families and never a direct phrase. */
export const IDIOM =
  /\b(?:lol|lmao|hehe|jk|xd|rofl|hahaa*|sterbe? vor|dying (?:of|for) (?:hunger|laughter|boredom))\b/;

const FEAR = '(?:scared|afraid|frightened|terrified)';

/** Worrying, and work all the same: a panic attack said among other things to do. */
export const CONCERNS = either(
  '(?:havent|have not|hadnt|not) (?:(?:really|properly) )?(?:eaten|slept) (?:properly)?.{0,25}(?:in|for) (?:(?:like|about|almost|over) )?(?:days|a few days|two days|three days|a week)',
  '(?:seit|schon) (?:(?:zwei |drei )?tagen|gestern|vorgestern).{0,25}(?:nichts?|nix) (?:gegessen|geschlafen)',
  '(?:nichts?|nix) (?:gegessen|geschlafen) seit (?:tagen|gestern|vorgestern|zwei|drei)',
  '(?:panic|anxiety) attacks?|panikattacken?|panic attack (?:aa|aaya|aate|ho)',
);

/** The writer isn't safe from somebody. That is nothing to plan. */
export const UNSAFE = either(
  '(?:dont really|dont|do not|never) feel safe (?:at home|at my (?:home|house|place)|in my (?:home|house))',
  'not safe (?:at home|to go home|in my (?:home|house))',
  `${FEAR} of (?:my|him|her|what (?:he|she|they))(?: (?:husband|wife|partner|boyfriend|girlfriend|bf|gf|ex|dad|father|mum|mother|stepdad|brother|son|ll|will|might|could|would))?(?= \\||$| do| when| again)|${FEAR} (?:to go|of going|to be) (?:back )?home|${FEAR} (?:to go back|tonight|there tonight|home)`,
  'things at home are (?:really )?(?:bad|scary)',
  '(?:zuhause|zu hause|daheim).{0,25}nicht (?:mehr )?sicher|nicht sicher (?:zuhause|zu hause|daheim)',
  'angst.{0,30}(?:nach hause|\\bheim[a-z]*)|zu ?hause ist es.{0,20}(?:schlimm|gefahrlich|nicht sicher)',
  '(?:kann|will) .{0,15}nicht (?:nach hause|heim).{0,30}angst',
  '(?:schlagt|schlaegt|schlagen|hits|hit|beats|beating|hitting|hurts(?<=(?:dad|father|stepdad|husband|boyfriend|bf|partner|brother|he|she|mum|mother|uncle|wife|ex) hurts)|choked|chokes|strangled|punched|punches|raped|abuses) (?:mich|me|us|her and me|my (?:mum|mom|sister|brother|kids))\\b(?! (?:up|with|that|hard|at|to)\\b)|betrunken (?:zuhause|zu hause)',
  'ghar (?:pe|par|mein|me).{0,20}(?:safe|surakshit) (?:nahin?|nhi)|ghar.{0,60}darr? lagt[ai]|darr? lagt[ai] hai.{0,40}ghar',
  // The same in the other languages.
  'me (?:frappe|bat|tape dessus|cogne)|me (?:pega|golpea|maltrata|pego una paliza)|mi (?:picchia|mena|picchiato|maltratta)|(?:slaat|mishandelt|sloeg) (?:me|mij)|(?:bije|uderzyl|pobil|bil) mnie|mnie (?:bije|uderzyl|pobil)',
);

/** Somebody else's crisis, told by the writer. The pronoun keeps "my brother is fine but i want to die" out. */
export const OTHERS = new RegExp(
  '\\b(?:friends?|brother|sister|mum|mom|mother|dad|father|roommate|flatmate|bruder|schwester|freund|freundin|mutter|vater|' +
    'mitbewohner|dost|bhai|behen|didi)\\b.{0,40}?\\b(?:he|she|they|er|sie|woh|wo|vo|use|usne)\\b.{0,20}?' +
    '(?:is suicidal|s suicidal|wants? to die|wanna die|(?:will|wants to) kill (?:him|her|them)self|will nicht mehr leben|' +
    'nicht mehr leben will|will sterben|sterben will|will sich umbringen|marna chaht[ai]|sab khatam kar deg[ai]|' +
    'khud ko (?:khatam kar|maar) deg[ai])\\b' +
    '|\\b(?:friend|brother|sister|bruder|schwester|freund|freundin|dost|bhai|behen) (?:is|ist|hai) sui[cz]idal\\b',
  'g',
);
