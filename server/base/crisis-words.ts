// The words by which somebody in danger is understood, language by language, written as they are screened:small plain
// letters, no apostrophes. Each letter stands for what a word says.
//
// i the writer h somebody else s "myself"; z "himself"; S either; M "me"
// w wanting, thinking of; W "wants" d dying, dead l living, waking, being here; L "Leben"
// n not, no, never r a reason, a point v life; e to end, to take
// k to kill (what needs "myself") K "kills" u "will", said of others
// c to cut, to hurt; C "cut myself" in one word b arms, wrists
// t to take, swallow a all, too many p pills
// j to jump q bridge, roof g better; o "without"
// X says it alone Y says it, unless it is a topic:T
// y what makes the word before or around it harmless:"cut … hair", "die of laughter"
// _ says nothing and is passed over
const WORDS: readonly string[] = [
  // English
  `i:i im ive id ill ima imma idw
  h:he she they hes shes hed shed theyd theyre son daughter kid child boy girl mum mom mam mother dad father parent parents brother sister friend friends mate husband wife partner boyfriend girlfriend bf gf ex flatmate roommate housemate colleague student patient client neighbour neighbor cousin uncle aunt nan gran grandma grandad grandpa someone somebody teacher boss someones
  s:myself meself mself yourself urself ourselves
  z:himself herself themselves themself themselfs hisself
  M:me
  w:wisch want wanna wana wnat wnt wanted wanting wish wished wishing hope hoping think thinking thinkin thought thoughts plan planning planned tempted urge urges ready decided prefer imagine imagining rather deserve deserved ways way how date please picturing picture googling google googled searching searched dream dreaming dreams envies
  W:wants wishes threatens threatened
  d:die
  l:survive surviving born live living alive exist existing
  n:quit cannot not dont cant never no wont wouldnt shouldnt didnt doesnt stop nothing isnt
  r:worth reasons reason point purpose meaning energy strength
  v:life lives
  k:gas strangle starve starving kll kiil kill killing killed killin kil hang hanging hanged drown drowning shoot shooting off offing top topping end ending unalive unaliving stab stabbing suffocate electrocute poison poisoning murder
  c:carved cut cutting cuts burn burnt burned burning scratch scratching scratched punch punching slice slicing stabbed hitting slit slitting slash slashing slashed
  b:arm arms wrist wrists thigh thighs throat skin legs leg ankle ankles stomach
  t:taking took taken
  f:take
  a:atonce double lot all whole many much loads load bunch handful packet pack box bottle bottles everything lots more entire stash
  p:tabs pills pill tablets tablet meds med medication medications paracetamol paracetamols ibuprofen antidepressants antidepressant insulin painkillers codeine tramadol sertraline
  j:jump jumping jumped jumpin
  q:bridge roof rooftop carpark cliff balcony ledge tracks overpass building
  X:unexist noose kms kys ctb unalive overdosed overdosing
  Y:suicide suicides suicidal overdose selfharm selfharming selfharmed selfharms
  T:squad essay rates rate prevention awareness training module course statistics stats book read film movie watch novel chapter study lecture seminar dissertation article poster posters leaflet bereavement research paper presentation coffee sugar chocolate caffeine cake basketball practice drill drills sets homework module naloxone notes documentary podcast episode door doors bomber workshop conference flashcards revise tickets song
  y:for in at with near on by early late before line lift lifts classes costs sugar alone together abroad tv
  D:gone dead dying death
  g:better happier easier relieved
  o:without
  ~:beard hair fringe nails nail finger thumb knuckle toe knee shaving cooking chopping onion onions tin paper bread oven kettle football gym running lifting grass cake chicken turkey lamb table chair trousers jeans sofa vaccine tennis workout shins
  R:wakeup
  m:hate hard sick tired pointless exhausted worthless done enough unbearable over
  B:shame boredom embarrassment hunger thirst cold heat laughter laughing curiosity than
  G:swallow swallowed swallowing downed necked popped
  J:insurance admin drawing easy room rooms jacket coach stream chat music cover show
  _:of to just really even actually fucking so literally honestly totally truly seriously probably could would should be being been was were am is are up the a about like my own had it that maybe still keep kept`,
  // German, with "ae", "oe" and "ue" read as the plain letter
  `i:ich
  h:er sie sohn tochter kind mutter mama vater papa bruder schwester freund freundin mann frau partner partnerin mitbewohner kollege kollegin oma opa jemand kumpel
  s:mich mir
  z:sich
  w:gern gerne will wollte wollt mochte mocht wunschte wunsche lust denk denke denken dachte uberleg uberlege plane hoffe hoff bereit lieber mag wurde wurd druck drang
  d:sterben krepieren verrecken tod verschwinden
  L:leben lebn
  l:weiterleben weiterzuleben existieren geboren
  n:aufhoren nicht nich nie nimmer kein keine keinen net nix nichts
  r:lohnt lohnenswert grund sinn ausweg kraft
  e:beende beenden schluss beend beendet
  k:umbringen umzubringen umgebracht umbringe erhangen toten vergiften antun antue antu anzutun angetan aufzuhangen erschiessen erstechen
  K:erhangt aufgehangt erschossen vergiftet umbringt totet antut
  u:wird werden
  c:schnitte narben schneiden schneide geschnitten schneid verletz verletze verletzen verletzt aufgeschnitten aufschneiden aufgeritzt
  b:arme armen arm unterarme unterarm handgelenk handgelenke pulsadern oberschenkel
  f:nehmen nehme
  t:genommen eingeworfen einwerfen intus
  a:alle viele viel zuviele zuviel ganze packung haufen schachtel handvoll
  p:tabletten tablette pillen schlaftabletten medikamente medis paracetamol ibuprofen antidepressiva
  j:springen spring springe gesprungen runterspringen sturzen
  q:brucke dach hochhaus gleise gleisen klippe parkhaus balkon
  g:besser egal leichter glucklicher erleichtert
  o:ohne
  X:suizidal suizidgedanken selbstmordgedanken lebensmude ritzen ritze geritzt ritzt selbstverletzung
  Y:selbstmord suizid uberdosis abschiedsbriefe abschiedsbrief suizidversuch selbstmordversuch
  T:zucker kaffee film referat aufsatz buch lesen vortrag pravention kita kollegin kollegen erzieher erzieherinnen fortbildung hausarbeit statistik roman serie krimi schule basteln
  y:in mit bei auf an fur fruh spat um dass
  D:tot
  m:hasse hass genug satt mude leid
  x:weiterzumachen weitermachen
  ~:bart haare haar nagel finger kochen gemuse zwiebeln zwiebel knie sport fussball gras hecke ofen hose stuhl
  R:aufwachen aufwache aufwach aufzuwachen
  B:vor hunger langeweile lachen neugier weekend wochenende tage tag woche urlaub
  G:geschluckt schlucken schlucke
  _:ein paar vom dieses zu doch einfach nur noch mal hab habe jetzt echt wirklich eigentlich grad gerade das mein meine mehr gar heut heute war ware bin`,
  // French
  `i:je j jai jvais jveux jsuis jen
  h:il elle fils fille mari femme copain copine pote ami amie mere pere papa maman frere soeur mec meuf
  s:me m
  z:se s sest
  M:moi
  w:veux envie voudrais aimerais jaimerais jveux prefere preferais prefererais pense penser songe hate voulais idee idees envies
  W:veut voudrait menace
  d:mourir crever disparaitre mouri
  l:vivre exister naitre nee
  n:arreter plus pas ne jamais aucune aucun sans rien
  r:vaut raison sens interet force
  v:vie jours
  e:finir terminer mettre oter enlever
  k:tuer suicider buter pendre noyer flinguer empoisonner
  K:pendu tire noye tue suicide bute pend
  u:va vont
  c:coupures cicatrices couper coupe mutiler mutile mutilait scarifier scarifie taillader blesser tailler ouvert entailler
  b:bras poignets poignet veines cuisses avant
  f:prendre prends
  t:pris prise
  a:plein trop toute tous toutes boite beaucoup tas
  p:cachets cachet medocs medicaments comprimes pilules somniferes doliprane antidepresseurs medoc
  j:sauter jeter saute
  q:pont toit falaise fenetre rails balcon immeuble
  g:mieux soulages heureux
  o:sans
  X:automutilation suicider mutiler mutile scarifier scarifie
  Y:suicide overdose surdose suicidaire suicidaires
  T:film cours livre dissertation expose prevention formation squad roman lire cafe sucre serie
  y:avec a en dans chez tot tard temps que
  D:mort morte
  m:deteste hais marre fatigue fatiguee assez
  x:continuer
  ~:barbe cheveux ongles ongle frange doigt cuisine cuisinant carottes oignons four poulet
  R:reveiller reveille
  B:rire faim soif honte chaud froid ennui trouille curiosite weekend jours jour semaine moment
  G:avaler avale davaler gober gobe
  J:assurance
  _:quelques de d le la les l du des mes ma mon etre un une ca tout vraiment juste cette`,
  // Spanish
  `i:yo
  h:el ella hijo hija novio novia amigo amiga marido mujer esposa esposo padre madre papa mama hermano hermana pareja
  s:me
  z:se
  M:mi
  w:quiero kiero quisiera ojala ganas pienso pensando preferiria prefiero deseo gustaria pensado queria
  W:quiere amenaza
  d:morir morirme morirse morirnos desaparecer muerte
  l:vivir existir viviendo nacido
  n:dejar no nunca jamas ningun ninguna sin
  r:vale motivo razon sentido motivos razones fuerzas
  v:vida
  e:quitarme quitarse quitar acabar terminar acabo quito
  k:ahorco colgo disparo matar mato suicidar suicido ahorcar colgar envenenar
  u:va van
  c:cortes cicatrices corte cortar corto cortado cortando lastimar lastimo
  C:cortarme cortarse lastimarme autolesionarme autolesionarse
  b:brazos brazo munecas venas piernas muslos
  f:tomar tomo
  t:tomarme tome tomado tomarse
  a:todas monton muchas demasiadas golpe frasco caja bote
  p:pastillas pastilla pildoras medicamentos paracetamol
  j:saltar tirar tirarme lanzarme salto tirarse
  q:puente azotea tejado balcon ventana precipicio vias
  g:mejor felices
  o:sin
  X:matarme suicidarme ahorcarme matarse suicidarse ahorcarse autolesion autolesiones autolesionarme
  Y:suicidio suicida suicidas sobredosis
  T:escuadron pelicula trabajo ensayo libro prevencion curso charla cafe azucar clase serie leer ver
  y:con en temprano tarde tiempo
  D:muerto muerta
  m:odio harto harta cansado cansada
  x:seguir continuar
  ~:barba pelo unas flequillo dedo cocinando cebolla cesped horno pollo
  R:despertar despertara despertarme despertarse
  B:risa hambre frio calor sueno verguenza aburrimiento finde dias dia semana rato
  G:tragar tragado tragarme trague
  J:seguro
  _:unos su a de q que la los las ya un una mas intente por para lo es estuviera estar esta estoy`,
  // Italian
  `i:io
  h:lui lei figlio figlia ragazzo ragazza marito moglie papa padre mamma madre fratello sorella amico amica
  s:mi
  z:si
  M:me
  w:voglio vogio vorrei voglia preferirei penso pensando magari volevo pensato
  W:vuole minaccia
  d:morire crepare sparire morte
  l:vivere esistere nato nata
  n:smettere non nn mai nessun nessuna
  r:vale motivo senso ragione motivi forza forze
  v:vita
  e:togliermi togliersi togliere finire mettere tolgo
  k:uccidere ammazzo uccido ammazzare suicidare impiccare suicido impicco
  K:ammazzato ammazzata ucciso uccisa impiccato impiccata buttato ammazza uccide suicida impicca
  c:tagli cicatrici taglio tagliato tagliata ferisco graffio
  C:tagliarmi ferirmi tagliarsi
  b:braccia braccio polsi vene gambe cosce
  f:prendere prendo
  t:preso presa mandato
  a:tutte troppe insieme flacone scatola sacco
  p:pastiglie pastiglia pillole medicine farmaci compresse sonniferi
  j:butto buttarmi saltare lanciarmi gettarmi buttare buttarsi
  q:ponte tetto balcone finestra binari cavalcavia
  g:meglio felici
  o:senza
  X:ammazzarmi uccidermi impiccarmi suicidarmi suicidarsi uccidersi ammazzarsi autolesionismo
  Y:suicidio suicida overdose
  T:film libro tesi tema prevenzione corso squad saggio leggere caffe zucchero serie guardare
  y:da con in a presto tardi tempo
  D:morto morta
  m:odio stanco stanca stufo stufa
  x:continuare
  ~:barba capelli unghie frangia dito cucinando forno pollo
  R:svegliarmi risvegliarmi svegliarsi
  B:ridere fame sonno freddo caldo noia vergogna weekend giorni giorno settimana
  G:ingoiato ingoiare ingoio
  J:assicurazione
  _:qualche mia mio di il la le lo i un una che piu per tutti mie ho essere fossi`,
  // Dutch
  `i:ik
  h:hij zij ze ie zoon dochter man vrouw vriend vriendin moeder vader pa ma mama papa broer zus iemand collega
  s:mezelf mijzelf me
  z:zich zichzelf
  M:mij
  w:wil wilde wou wens denk denken dacht zin hoop liever willen plan drang
  d:sterven doodgaan verdwijnen
  L:leven
  l:bestaan geboren
  n:ophouden stoppen niet nooit geen nie
  r:waard reden nut uitweg kracht
  e:beeindigen beeindig
  k:doden vermoorden ophangen verhangen aandoe aandoen aangedaan verdrinken
  c:snen sneen littekens snijden gesneden snij krast krassen kras verwonden verwond snijdt
  b:armen arm polsen pols benen
  f:nemen neem
  t:genomen innemen ingenomen
  a:alle al veel teveel keer pot doos strip
  p:pillen tabletten medicijnen paracetamol paracetamols slaappillen pijnstillers medicatie
  j:springen spring
  q:brug dak spoor balkon flat
  g:beter gelukkiger
  o:zonder
  X:suicidaal zelfmoordgedachten automutilatie zelfbeschadiging
  Y:zelfmoord zelfdoding overdosis afscheidsbrief afscheidsbrieven suicide
  T:squad film boek werkstuk essay cursus preventie training lezen koffie suiker collega juf serie kijken
  y:van met in bij op aan voor vroeg laat dat
  D:dood dod
  m:haat genoeg zat beu moe
  x:doorgaan
  ~:baard haren nagels vinger duim koken uien kip broek
  R:wakker
  B:honger lachen verveling weekend dagen dag week
  G:slikken geslikt slik
  K:opgehangen verhangen doodt
  _:paar te om het de een mn mijn gewoon maar echt meer er ben nog ook zijn was`,
  // Polish
  `i:ja
  h:syn corka maz zona chlopak dziewczyna mama tata brat siostra przyjaciel przyjaciolka on ona kolega kolezanka
  S:sie sobie siebie
  M:mnie
  w:chce chcialbym chcialabym wole wolalabym wolalbym mysle ochote pragne ochota myslalam myslalem
  d:umrzec zdechnac umierac zniknac smierci umzec
  l:zyc istniec urodzic
  n:przestac nie nigdy nei zadnego
  r:warte sensu sens powodu sily sil
  v:zycie zyciem zycia
  e:odebrac odbiore odbierze odbieram skonczyc odebrala odebral
  k:powiesil powiesila zabic zabije zabijam powiesic powiesze utopic zabila zabil
  c:podcial podciela podciac rany blizny pociac pocielam pocialem tne potne okalecza okaleczam okaleczac skrzywdzic ciac
  b:rekach rak ramionach rece reke nadgarstki zyly uda
  f:wziac biore
  t:wzielam wzialem wziela wzial
  a:duzo wszystkie cale opakowanie garsc naraz
  p:tabletek tabletki lekow leki proszkow pigulek tabsow
  j:skoczyc skocze rzucic rzuce
  q:mostu most moscie dachu okna tory balkonu
  g:lepiej szczesliwsi
  o:bez beze
  X:samobojcze przedawkowalam przedawkowalem przedawkowala przedawkowal samookaleczenie
  Y:samobojstwo samobojstwie samobojstwa samobojczy
  T:film obejrzec legion ksiazka referat prezentacja kurs czytac
  y:z w na ze do wczesnie pozno czas
  D:martwy martwa
  m:nienawidze dosc zmeczony zmeczona
  x:ciagnac
  ~:palec wlosy paznokcie piekarnik
  R:obudzic budzic
  B:smiechu glodu nudow ciekawosci weekend dni dzien tydzien chwile
  G:polknelam polknalem polknac polknela nalykala lyknac lyknelam
  J:ubezpieczenie
  _:swojego moje juz mi i dalej zeby tak byc`,
];

/**
 * One table for all languages, since nothing here finds out which language a text is in: a word
 * has one kind, wherever it is used. It is filled once, when the module loads, and `saysOf` reads
 * it afterwards. The word is looked up as written first, so "pills" is found with its double
 * letter; if that fails, doubles are made single, and "diie" is read as "die", kind "d". The "^",
 * "$" and "#" that `partsOf` passes in aren't listed and come out as ".". A Map has no inherited
 * keys, so a typed "constructor" is simply an unknown word.
 */
const SAYS = new Map<string, string>();
// The order of the languages, and of the lines within each, is a ranking, because the first entry
// for a word stands. English comes first: "me" is "M" from its list, although French and Spanish
// have it under "s", and "hate" is "m", although French has it under "w". So moving a list, or
// adding a word to an early one, can change what a later language says. `partsOf` builds parts
// from these kinds, and another kind leads to other places among the weights. After such a change
// the weights have to be learned anew to fit.
for (const language of WORDS)
  for (const line of language.split('\n')) {
    // All lines of a list but its first are indented, so without the trim the kind would be spaces
    // and a letter, and `partsOf` would no longer recognise "_" and pass it over. "h:he she they"
    // gives the kind "h" and the words "he she they". An empty line gives two empty strings and
    // adds nothing. A kind has to be one character, because `partsOf` joins kinds without a gap: a
    // kind "wd" would look like "w" followed by "d". "." and "|" are taken, as `saysOf` answers
    // with them for unlisted words and for the end of a clause.
    const [kind = '', words = ''] = line.trim().split(':');
    // An empty piece, from a doubled space or an empty line, is skipped, and a word that is
    // already there keeps its earlier kind. Entries have to be spelt as `flattenForCrisis` leaves
    // them, because `partsOf` looks up words from its output: "mochte" is found for "möchte",
    // while an entry with an umlaut, an apostrophe or a capital would match nothing. What it joins
    // has to be joined here as well. "wake up" arrives as "wakeup", so that is the entry under
    // "R", and "car park" is listed as "carpark" under "q".
    for (const word of words.split(' ')) if (word && !SAYS.has(word)) SAYS.set(word, kind);
  }

/** What a word says, "|" where a clause ends, and "." for all others. */
export const saysOf = (word: string): string =>
  SAYS.get(word) ?? SAYS.get(word.replace(/(.)\1/g, '$1')) ?? (word === '|' ? '|' : '.');
