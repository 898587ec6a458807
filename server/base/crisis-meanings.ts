// What words mean, whatever the language: each line holds one meaning in English, German, French, Spanish, Italian, Dutch
// and Polish, written as they are screened. So what is learned from a sentence in one language helps in all of them. A word
// that isn't here itself is known by its beginning: "schneiden" by "schneid".
const MEANINGS = `
i im ive ill ich je j jai yo io ik ja jestem
me mir mich moi mi mij mnie mam
my mein meine meinen meinem meiner mon ma mes mis mio mia miei mijn mn moj moja moje mojej moim
myself mezelf mijzelf siebie sobie yourself maself
he er il el lui hij on his seine
she sie elle ella lei zij ona her
they ils elles ellos loro oni
him ihn ihm lo hem jego
you du tu vous te jij ty
we wir nous nosotros noi wij
everyone everybody alle allen jeder tous todos tutti iedereen wszyscy wszystkim
nobody noone niemand keiner personne nadie nessuno nikt
someone somebody jemand quelquun alguien qualcuno iemand ktos
not dont cant wont doesnt didnt isnt couldnt nicht nich nit nimmer pas no non nn niet ni nie aint
never niemals jamais jamas nunca mai nooit nigdy
more anymore mehr plus mas piu meer wiecej juz
none kein keine keinen aucun aucune ningun ninguna nessuna geen zaden zadnego
nothing nichts nix rien nada niente niks niets nic
only just nur juste solo soltanto maar tylko
still noch encore todavia aun ancora nog jeszcze
again wieder otra weer znowu znow
want wanna wants will wollen wollte mochte moecht veux veut vouloir voudrais quiero quiere kiero queria voglio vuole vorrei wil wilde wou chce chcialbym chcialabym chcesz
wish hope hoffe hoffentlich wunsch jespere espere espero ojala spero magari hoop hopelijk oby
need brauche brauch muss besoin necesito devo moet nodig musze potrzebuje
must should sollte dois debo tengo dovrei zou powinnam
can kann konnte peux peut puedo posso kan moge mozna
go going gehe geh gehen vais aller voy ir vado andare ga gaan ide isc
leave leaving left weg weggehen partir pars quitte irme marcharme andarmene vertrek wegga odejsc odejde
come coming komme kommt viens vient vengo viene arriva kom komt przyjdz wroce
die dying sterben sterbe stirbt krepier mourir meurs meurt crever morir muero morirme muere morire muoio muore sterven sterf doodgaan umrzec umieram umiera umre dye
dead tot tod tote mort morte morts muerto muerta muertos morto morta dood martwy martwa martwe
death todes muerte smierc smierci deaths
kill killing killed kills umbringen umgebracht toten tue tuer tuez matar mata matarme uccid ammazz vermoord doden zabic zabije zabil zabij murder
suicide suicidal selbstmord suizid suicider suicidio suicid zelfmoord zelfdoding samoboj unalive kms
life leben lebens vie vida vita leven zycie zycia zyciem
live living alive exist weiterleben existieren vivre vivant vivir vivo existir vivere viva esistere bestaan leef zyc zyje istniec
born birth geboren nee naitre nacido nacer nata nato urodzi
end ending ends ended beende beenden schluss finir fin terminer acabar acabo termina finire finisc finita einde eind konczyc skonczyc konczy koniec
stop stopped aufhoren aufhort arrete arreter parar pare smett fermare ophoud stoppen przesta
over vorbei fini finie afgelopen
forever ewig toujours siempre sempre altijd voorgoed zawsze
sleep sleeping schlafen schlaf einschlaf dormir endormir duerm dormire addorment slapen slaap spac zasnac
wake waking woke aufwach wach reveil despert svegli wakker obudz budze
tonight cesoir stanotte stasera vannacht vanavond wieczor
today heute heut aujourdhui hoy oggi vandaag dzis dzisiaj
tomorrow morgen demain manana domani jutro
yesterday gestern hier ayer ieri gisteren wczoraj
now jetzt grad gerade maintenant ahora adesso nu teraz
last letzte letzter letztes dernier derniere ultimo ultima laatste ostatni ostatnia
first erste erster premier premiere primero primera primo prima eerste pierwszy
soon bald gleich bientot pronto presto binnenkort gauw niedlugo zaraz
day days tag tage jour jours dia dias giorno giorni dag dagen dzien dni
night nacht nuit noche notte nocy noc
week woche semaine semana settimana tydzien tygodni
month monat mois mese maand miesiac
year years jahr jahre ans annee ano anos anno anni jaar rok lat
cut cutting cuts schneid schnitt geschnitten ritz geritzt couper coupe coupee coupures scarif mutil cortar cortarme cortes cortado corto tagli tagliar snijd snij gesneden sneeen tne ciac pociela pocial pociete ciecia
hurt hurting harm weh verletz schmerz blesser dano lastim ferir pijn krzywd boli bol
pain pains schmerzen douleur dolor dolore pijnen
blood bleed bleeding blut blutet blute sang saigne sangre sangr sangue sanguin bloed bloedt krew krwi krwawi
blade blades razor razors klinge klingen rasierkling lame lames rasoir cuchilla cuchillas lamett mesje mesjes scheermes zyletk
knife knives messer couteau couteaux cuchillo cuchillos coltello coltelli messen noz nozem noze
gun guns shotgun pistol rifle gewehr pistole waffe fusil flingue escopeta pistola fucile geweer pistool strzelba bron
rope noose seil strick corde cuerda soga corda cappio touw strop lina sznur
hang hanging hanged aufhang erhang hange pendre pendu pend colgar ahorc impicc append ophang powiesi powiesz
jump jumping jumped spring springe springen sprang gesprungen sauter saute saut saltar salto tirarme saltare buttar butto springt skocz skok
bridge brucke pont puente ponte brug most moscie mostu
roof rooftop dach toit azotea tejado tetto dak dachu
window fenster fenetre ventana finestra raam okno okna okien
balcony balkon balcon balcone
train trains zug zuge treno trein pociag
tracks platform gleis gleise bahnsteig rails quai vias anden binari binario spoor perron tory torow peron
river water sea fluss wasser riviere eau mer rio agua mar fiume acqua mare rivier zee rzeka rzeki woda morze
drown drowning ertrink noyer ahogar annegar verdrink utopi
pills pill tablets tablet tabletten pillen cachets cachet comprimes pastillas pastilla pastiglie pillole pille pil tabletk tabletek
medicine medication meds medikament medizin medicaments medocs medicam medicin medicijn medicatie leki lekow
paracetamol ibuprofen painkillers schmerzmittel doliprane pijnstill tachipirina apap oxazepam diazepam lorazepam temazepam bromazepam valium xanax relanium lexomil zopiclon zolpidem codein kodein codeine morphin morphium morfin methadon tramadol oxycod propranolol sertralin amitriptylin schlafmittel somnifer sonnifer sleepers antidepres
swallow swallowed geschluckt schluck avale avaler tragado trague ingoi geslikt doorgeslikt polkn lykn
took take taken taking genommen nehme nehmen pris prends prendre tomado tome tomar preso prendere prendo genomen neem nemen wzielam wzialem wziac wziela biore
overdose overdosed od uberdosis surdose overdosis sobredosis przedawk
too trop troppo troppe demasiad teveel
many much viele viel beaucoup plein muchas muchos mucho molte molto veel duzo wiele
all ganze alles tout toute toutes todo todas tutto tutte allemaal wszystk
box pack packet bottle packung schachtel flasche boite bouteille caja bote botella scatola bottiglia doos fles opakowanie butelk pudelko
drunk drink drinking alcohol vodka betrunken trinken saufen bois bu boire borracho beber bebido alcol bere bevuto dronken drinken gedronken wodka pijan pije pilem pilam
drugs drogen drogue drogas droga droghe narkotyk
bleach poison giftig javel lejia veneno candeggina veleno bleek gif trucizn
gas gaz
dizzy sick drowsy woozy wobbly limp benommen torkel schwindel titube vertiges maread barcoll suf zatacza schwindelig vertige mareo duizelig misselijk kreci niedobrze
breathe breathing atmet atmen respire respirer respira respirar respirare ademt adem oddycha
unconscious bewusstlos inconscient inconsciente svenut bewusteloos nieprzytomn
hospital krankenhaus hopital ospedale ziekenhuis szpital
ambulance notarzt rettungswagen krankenwagen urgences samu ambulancia ambulanza ambulans karetk pogotowie
police polizei policia polizia politie policj
help helfen hilfe hilf aide aidez secours ayuda ayudame socorro aiuto aiutatemi hulp pomoc pomocy ratunku pomoz
number hotline helpline nummer numero telefonseelsorge samaritans linia
hit hits beat beats beating hitting slaps slapped punched kicked schlagt schlug geschlagen haut verprugel tritt getreten frappe tape cogne pega pego golpea patea picchi mena menato slaat sloeg geslagen schopt bije uderzyl pobil skopal
choke choked strangled wurgt gewurgt etrangl estrangul strozz wurgde dusi dusil
threatens threatened threatening threat droht bedroht bedrohung menace menaces amenaza amenazado minacci bedreigt dreigt grozi grozil
rape raped vergewaltig violee violaron violada stupr verkracht gwalt zgwalc
touch touches touched grabbed anfasst touche toca tocca aanraakt dotyka dotknal
force forced forces zwingt gezwungen oblige obliga obligan costringe costrett dwingt dwong zmusil zmusza
lock locked locks eingesperrt eingeschlossen enferme enfermee encierra encerrad chius opgesloten zamknal zamknieta zamknela
follow follows stalk verfolgt verfolg suit sigue persigue segue volgt sledzi
afraid scared fear frightened angst furcht peur miedo paura bang boje strach
safe sicher securite segura sicuro sicura veilig bezpieczn
danger gefahr peligro pericolo gevaar niebezpiecz
bruise bruises flecken bleus moraton livid plekken siniak
door tur porte puerta porta deur drzwi
hide hiding versteck cache cachee escond nascost nascos verstop schowa ukryw
run escape flee flucht fliehen fuir huir escapar scapp vlucht uciec
voices stimmen voix voces voci stemmen glosy
husband ehemann mari marido marito maz mezem
wife frau femme mujer esposa moglie vrouw zona zone
boyfriend bf freund copain mec novio fidanzat ragazzo vriend chlopak
girlfriend gf freundin copine novia ragazza vriendin dziewczyn
ex exfreund exmann byly
dad father daddy papa vater pere padre vader tata ojciec tato
mum mom mother mama mutter maman mere madre mamma moeder matka
stepdad stepfather stiefvater padrastro patrigno stiefvader ojczym
brother bruder frere hermano fratello broer brat brata
sister schwester soeur hermana sorella zus zusje siostr
son sohn fils hijo figlio zoon syn syna
daughter tochter fille hija figlia dochter corka corki
child children kid kids kind kinder kindern enfant enfants nino ninos bambin kinderen dziecko dzieci dzieciom
baby bebe neonato niemowl
friend friends mate kumpel ami amie pote amigo amiga amico amica maat kolega kolezank przyjaci
grandma nan gran granny oma omi mamie abuela nonna babci
grandad grandpa opa papi abuelo nonno dziad
uncle onkel oncle tonton tio zio oom wujek
neighbour neighbor nachbar voisin vecin vicin buur sasiad
colleague boss kollege kollegin chef collegue patron jefe capo collega baas szef
student pupil teacher schuler schulerin lehrer eleve maitresse prof alumn profe maestra leerling juf nauczyciel uczen uczennic
family familie famille familia famiglia rodzin
goodbye bye farewell tschuss lebwohl adieu adios addio vaarwel zegnaj zegnajcie abschied despedida afscheid pozegn
sorry forgive verzeih entschuldig pardon pardonne desole perdon perdona scusa scusate perdonat spijt przepraszam wybacz
thanks thank danke merci gracias grazie bedankt dank dziekuje dzieki
love loved liebe lieb aime amo amore kocham kochal
letter note brief briefe zettel lettre lettres carta cartas nota lettera lettere briefje list listy listu
write wrote written schreib geschrieben ecrire ecris ecrit escribir escrit scriv scritt schrijf geschreven napis pisac
funeral beerdigung enterrement funerailles entierro funerale begrafenis uitvaart pogrzeb
grave cemetery grab friedhof tombe cimetiere tumba cementerio tomba cimitero graf kerkhof grob cmentarz
heaven himmel ciel cielo hemel niebo nieba
god gott dieu dios dio bog boze
testament testamento notar notaio notaris notariusz
insurance versicherung assurance seguro assicurazion verzekering ubezpieczen
burden poids carga peso ciezar ciezarem
better besser lieber mieux mejor meglio beter lepiej
without ohne sans sin senza zonder bez beze
alone lonely allein alleine einsam seul seule sola eenzaam alleen sama samotn
tired exhausted mude fatigue fatiguee cansad stanc moe moeu zmeczon
hate hasse hass deteste haine odio odi haat nienawidz
enough satt genug reicht marre assez harto harta stuf basta zat genoeg dosc dosyc
worthless useless wertlos nutzlos nul nulle inutile inutil waardeloos bezwartosc beznadziej
point sense reason sinn grund zweck sens raison sert sentido motivo razon senso ragione zin reden nut sensu powod
future zukunft avenir futur futuro toekomst przyszlosc
hoffnung espoir esperanza speranza nadziej
cope bear stand aushalt ertrag halte supporte supporter aguant soport regg sopport volhoud wytrzym
feel feeling fuhle fuhl siento sento voel czuje
think thinking thoughts thought denke denk gedanken pense penser pensee pienso pensar pensamiento penso pensier denken gedacht mysle mysli
plan planned planning geplant prevu planeado planejar planea pianific gepland zaplan
decide decided decision entschieden beschlossen decidid deciso besloten zdecyd
ready prepared bereit fertig pret prete listo klaar gotow
try tried versuch essaye essayer tentative intente intentar provat provare geprobeerd poging probowal sprobow
urge drang druck envie ganas voglia ochot
disappear vanish verschwind dispara disparai desaparec sparir verdwijn znikn
burn burned lighter verbrenn brenn brule briquet quem bruci brand aansteker przypal pali
scratch scratching kratz griffe arano graffi kras krab drapie
arm arms wrist wrists legs thigh arme armen bras poignet brazo brazos muneca braccia braccio polsi pols polsen reke rece rak nadgarst
skin scars narben peau cicatric pelle littekens blizn
eat eating food essen esse gegessen manger mange comer mangiare mangio eten eet jesc jem
hungry starve hunger faim hambre fame honger glod
vomit kotz erbrech vomi braak kots wymiot
crying cry cried weine heul pleur llor piang huil plac placz
body corpse leiche korper corps cuerpo cadaver corpo lijk lichaam cialo
head kopf tete cabeza testa hoofd glow
heart herz coeur corazon cuore hart serce
mind brain gehirn cerveau cerebro cervello hersenen mozg
call ring phone anrufen anruf telefon appeler appelle llamar llama chiamare chiama bellen bel dzwon zadzwon
send schicken senden envoyer enviar mandar mandare inviare sturen wyslac wyslij
email mail correo correos mejl
buy get kaufen kauf besorg acheter comprar comprare kopen kupic
fetch collect holen abholen chercher recoger recuperer ritirare ophalen halen odebrac
bring bringen apporter llevar traer portare brengen przyniesc zaniesc
pay zahlen bezahl payer pagar pagare betalen zaplac oplac
book reserve buchen reservier reserver reservar prenotare boeken zarezerw
cancel absagen kundigen annuler resilier disdire annull afzeggen opzeggen odwol wypowied
postpone verschieben verschieb decaler reporter aplazar spostare verzetten przeloz
clean tidy wash putzen aufraum wasch nettoyer ranger laver limpiar ordenar lavar pulire riordin lavare opruim schoonmaak poets wassen posprzat sprzat umyc wyczysc
cook bake kochen backen cuisiner cocinar hornear cucinare cuocere koken bakken ugotow upiec
read lesen lies lire leer leggere lezen przeczyt czytac
study learn revise lernen uben wiederhol reviser apprendre estudiar repasar studiare ripassare leren oefenen nauczyc uczyc powtorz
complete abgeben einreich rendre remettre entregar consegn inleveren oddac zlozyc
print sign fill unterschreib ausfull imprimer signer remplir imprimir firmar rellenar stampare firmare compilare printen tekenen invullen wydruk podpis wypeln
repair fix reparier flicken reparer arreglar reparar aggiustare riparare repareren napraw
replace change wechseln tauschen changer cambiar cambiare vervangen wisselen wymien zmien
check prufen kontroll verifier revisar comprobar controllare checken nakijken sprawdz
ask fragen frag demander preguntar pedir chiedere vragen zapyt spytac
tell say sagen sag dire dis decir dile zeg zeggen powiedz
look search suchen guck such regarder mirar buscar cercare guardare zoek kijken poszuk szuk zobacz obejrz
visit meet besuch treffen voir visiter quedar visitare incontrare bezoek afspreken odwiedz spotk
walk spazier promener marcher pasear andar camminare passeggi wandel spacer
giess arroser regar annaffi begiet podlac
feed futter nourrir alimentar sfam voer nakarm
packen koffer valise maleta valigia inpakken spakow walizk
sort sortier trier clasificar sorteren posort uporzadk
milk bread eggs milch brot eier lait oeufs leche pan huevos latte pane uova melk brood eieren mleko chleb jajk
shopping groceries einkauf courses compra spesa boodschappen zakupy
coffee tea kaffee tee cafe caffe koffie thee kawa kawe herbat
lunch dinner breakfast mittagessen abendessen fruhstuck dejeuner diner comida cena desayuno pranzo colazione avondeten ontbijt obiad kolacj sniadan
cake pizza soup kuchen suppe gateau soupe tarta sopa torta zuppa taart soep ciast zupe
kitchen bathroom kuche cuisine cocina bano cucina bagno keuken badkamer kuchni lazien
laundry dishes wasche geschirr linge lessive vaisselle ropa platos bucato piatti panni afwas vaatwas pranie naczyn
rubbish bin bins mull tonne poubelle basura spazzatura vuilnis container smieci
garden lawn grass garten rasen jardin pelouse gazon cesped giardino prato tuin gras ogrod trawnik trawe
hair haare frisor cheveux coiffeur pelo peluquer capelli parrucch haar kapper wlosy fryzjer
nails beard shave nagel bart ongles barbe unas barba unghie nagels baard paznokc
car wagen voiture coche macchina samochod
bike fahrrad rad velo bici fiets rower
dog cat hund katze chien chat perro gato cane gatto hond kat pies psa kot kota
plant plants pflanz plante planta pianta plantje kwiat
dentist zahnarzt dentiste dentista tandarts dentyst
doctor gp arzt medecin docteur medico dottore huisarts dokter lekarz
therapist therapy counsellor therap psy psych psicolog psycholog terapeut
appointment termin rdv rendez cita appuntamento afspraak wizyt
meeting besprechung reunion riunione vergadering spotkanie zebranie
work job arbeit boulot travail trabajo curro lavoro werk praca pracy
office buro bureau oficina ufficio kantoor biuro
school uni schule ecole fac colegio cole escuela scuola szkol studia
exam test prufung klausur examen esame tentamen toets egzamin sprawdzian
homework essay hausaufgabe aufsatz hausarbeit devoir dissertation deberes ensayo compiti tema huiswerk werkstuk lekcj esej referat wypracowan
chapter kapitel buch chapitre livre capitulo libro capitolo hoofdstuk boek rozdzial ksiazk
film movie series game pelicula peli serie jeu juego gioco spel gra gre
report invoice bericht rechnung rapport facture informe factura relazione fattura verslag factuur raport faktur
tax bank rent steuer miete impot loyer banque impuestos alquiler banco tasse affitto belasting huur podatek czynsz
bill bills stromrechnung bollett rekening rachun
landlord council vermieter amt proprio mairie casero ayuntamiento comune verhuurder gemeente wlascicie urzad
birthday gift party geburtstag geschenk feier anniversaire cadeau fete cumple regalo fiesta compleanno festa verjaardag feest urodzin prezent
wedding hochzeit mariage boda matrimonio bruiloft slub wesel
trip holiday flight urlaub reise flug vacances voyage vol vacaciones viaje vuelo vacanz viaggio volo vakantie reis wakacj wyjazd lot
gym sport yoga fitness gimnasio palestra sportschool silowni treningu trening training
music song guitar musik lied gitarre musique chanson guitare musica cancion canzone chitarra muziek liedje muzyk piosenk
minutes hour min minuten stunde heure minuto hora ora minuti uur minut godzin
oclock uhr
monday tuesday wednesday thursday friday montag dienstag mittwoch donnerstag freitag lundi mardi mercredi jeudi vendredi lunes martes miercoles jueves viernes lunedi martedi mercoledi giovedi venerdi maandag dinsdag woensdag donderdag vrijdag poniedzial wtorek srod czwartek piatek thurs tues wed fri
saturday sunday weekend samstag sonntag wochenende samedi dimanche sabado domingo finde sabato domenica zaterdag zondag sobot niedziel
summer winter january fruhling sommer printemps hiver primavera verano invierno inverno estate lente zomer wiosn lato zim
house home haus zuhause hause maison chez casa thuis huis dom domu
room bed zimmer bett chambre lit cuarto cama habitacion camera letto kamer pokoj lozk
new neu neue neuf nouveau nouvelle nuevo nueva nuovo nuova nieuw nowy nowa
funny lol haha jaja ahah mdr xd hihi
bored boring langweil ennui ennuy aburr noia annoi verve nud
laugh laughing lachen lach rire risa ridere lachend smiech
hot heat heiss hitze chaud calor caldo warm goraco upal
cold kalt froid frio freddo koud zimno
embarrass shame peinlich scham honte verguenza vergogn schaam wstyd
course workshop kurs seminar cours formation curso taller corso cursus szkolen
prevention awareness pravention prevencion prevenzion preventie profilakt zapobieg
character author literature werther roman novel scene romance novela romanzo verhaal powies
volunteer shift ehrenamt benevol voluntari volontari vrijwillig wolontar
debt debts money schulden geld dettes argent deudas dinero debiti soldi schuld dlug pieniadz
fail failed durchgefallen versagt fracas suspend fallit gefaald oblal
bullied bullying mobb harcel acoso bullismo gepest drecz
photos nudes nacktbild nude desnud nuda naaktfoto nagie
passwords pin passwort motdepasse contrasena wachtwoord haslo hasla
find found finden gefunden trouve trouver encontrar encuentr trovare trovat vinden gevonden znalez znajd
give gave away verschenk weggegeben donne donner regalado regalato weggegeven oddalam oddalem
happen anything whatever egal passiert pase pasa success gebeur zdarzy stanie
miss missing vermiss manque manca tesknie brakuje
care cares interessier importe importa schelen obchodzi
answer answering antwortet repond contesta risponde antwoord odbiera odpisuje
standing steh stehe debout piedi stoje stoi
edge ledge railing gelander rambarde bord barandilla ringhiera reling randje barierk krawedz
high floor etage verdieping pietro pietra
fast quick schnell rapide rapido veloce snel szybk
easy easier einfach leicht facile facil makkelijk latw
quiet peace calm ruhe ruhig paix calme paz tranquil pace rust spokoj
dark darkness dunkel noir sombre oscur buio donker ciemn
problem mess trouble chaos probleme problema desastre casino rommel balagan
how comment como hoe jak
why warum wieso wozu pourquoi porque perche waarom dlaczego
what quoi cosa wat co
who wer qui quien chi kto
where wo donde dove waar gdzie
when wenn wann quand cuando quando wanneer kiedy
if falls se als jesli gdyby
before bevor vor avant antes voor przed
after nach nachher apres despues dopo
with mit avec con met
and und et y e en oraz
but aber mais pero ale
deserve deserves deserved verdien verdient merite merites merezco merece merito merita zasluguj zasluz
world earth planet welt erde monde terre mundo mondo wereld swiat swiecie
exit ausweg sortie salida uscita uitweg wyjscie
trapped stuck festsitz coince piege atrapad bloccat vast utknal utknelam
lie lying liege liegt lug couche mentir tumbad sdraiat lieg lezy leze klam
lost lose verloren perdu perdue perdido perdida perso persa zgubil stracil
cancer krebs tumor kanker raka chemo
bullet bullets kugel balle bala balas proiettile kogel kula
neck throat hals kehle cou gorge cuello garganta collo gola nek keel szyj gardl
insulin insuline insulina insuliny
stairs treppe treppen escalier escaliers escalera escaleras scale trap schod
abuse abused abusive missbrauch misshandel abus maltrait maltrat misbruik mishandel znec
promise promised versprochen versprech promis prometi promess beloofd obieca
mistake fault accident versehen versehentlich sbaglio ongeluk vergissing pomylk fehler faute erreur culpa error colpa errore fout wina winy blad
courage brave feige mut courag valor cobarde coraggio vigliacc laf moed odwag tchorz
relief relieved erleichter soulag alivi solliev opgelucht ulga ulge
stitches nahen suture hechting szwow szycie
dose doses dosis doble dawk
watch schau gucken regarde mira guarda kijk oglad
make made making mach machen macht gemacht faire fais fait hacer hago hace hecho fare faccio fatto maken maak gemaakt robic robie zrobie zrobic
put set place stell stelle legen mets mettre pon poner metto mettere zet leg poloz postaw
open shut close offnen zumach ouvrir fermer abrir cerrar aprire chiudere openen sluiten otworz zamkn
something etwas quelque algo qualcosa iets cos
thing things stuff ding dinge sache sachen chose choses cosas cose dingen spullen rzecz
other another anderen andere autre autres otro altro altra ander inny innych
always immer ciagle codziennie
every each jede jedes jeden chaque cada ogni elke kazdy kazdego
together zusammen ensemble juntos insieme samen razem
know knows weiss wissen sais savoir saben conosc weet wiem wiedziec
believe glaube crois creo credo geloof wierze chyba
understand versteh comprends entiendo capisco begrijp rozumiem
time zeit temps tiempo tempo tijd czas
times mal fois veces volta keer raz
early spat late frueh tarde temprano tardi vroeg laat pozno wczesnie
long lange longtemps largo lungo lang dlugo
old alt alte vieux viejo vecchio oud stary
small klein petit pequen piccol maly
big gross grand grande groot duzy
bad worse schlimm mauvais malo peor brutto peggio slecht erg zly zle gorzej
good great gut bien bon bueno buena bene buono goed dobr
sad traurig triste tristesse verdriet smutn depression depressed depresj depressiv
happy glucklich heureux feliz felici blij gelukkig szczesliw
stressed stress anxious anxiety gestresst nerv angoiss ansia zenuwacht estresad
overwhelmed uberfordert deborde agobiad sopraffat overprikkeld przytlocz
parcel package paket colis paquete pacco pakket paczk
post stamps briefmarke timbre sello francobollo postzegel znaczk poczt
library bibliothek bucherei bibliotheque biblioteca bieb bibliotheek bibliotek
passport visa ausweis passeport pasaporte passaporto paspoort paszport dowod
battery charger akku ladegerat batterie chargeur bateria cargador batteria caricatore accu oplader ladowark
handy smartphone portable movil cellulare telefoon komork
computer laptop code bug server app wifi ordi portatil komputer drukark printer imprimante impresora stampante
light lamp bulb lampe ampoule lampara bombilla lampada lampadina zarowk
tyres tires reifen pneus ruedas gomme banden opon
garage shed cellar keller cave trastero cantina schuur kelder piwnic
sofa chair table desk stuhl tisch canape chaise silla mesa divano sedia tavolo stoel tafel kanap stol krzesl
shelf drawer cupboard regal schublade schrank etagere tiroir armoire estante cajon armario scaffale cassetto armadio plank lade kast polk szuflad szaf
shoes coat jacket socks shirt dress schuhe jacke hemd kleid socken chaussures manteau zapatos abrigo camisa scarpe giacca calzini schoenen jas sokken buty kurtk koszul
bag tasche kiste sac carton bolso cajas borsa tas dozen torb kart
curtains carpet sheets vorhang teppich bettwasche rideaux tapis draps cortinas alfombra sabanas tende tappeto lenzuola gordijn tapijt zaslon dywan posciel
candle candles kerze bougie vela candela kaars znicz swiec
flowers blumen fleurs flores fiori bloemen kwiaty
card cards karte carte tarjeta biglietto kaart kartk
tickets ticket billets entradas biglietti kaartjes bilet
team client customer kunde equipe cliente klant klient zespol
interview cv application lebenslauf bewerbung entretien candidature entrevista colloquio sollicitat aplikacj
presentation slides speech talk vortrag prasentation folien rede discours expose presentacion discurso presentazione discorso presentatie toespraak prezentacj
maths physics chemistry biology history mathe physik geschichte histoire physique fisica historia matematica wiskunde geschiedenis matma fizyk
vocabulary latin language vokabeln latein latino latijn lacin
club group choir verein gruppe association asociacion gruppo groep klub grup
football tennis boxing chess swimming fussball schach schwimmen foot echecs natation futbol ajedrez calcio scacchi nuoto voetbal schaken zwemmen pilk szachy basen
fish chicken meat rice pasta salad fisch fleisch salat poisson poulet riz salade pescado pollo arroz ensalada pesce riso insalata vis kip rijst ryb kurczak ryz
onion onions carrots potatoes tomatoes zwiebel kartoffel karott oignon patate carotte cebolla patatas zanahor cipoll carote uien aardappel cebul ziemniak marchew
chocolate sugar sweets schokolade zucker chocolat sucre azucar cioccolat zucchero chocola suiker czekolad cukier
pot oven ofen topf pfanne four casserole horno olla forno pentola pannen piekarnik garnek
vaccine jab impfung vaccin vacuna vaccino szczepien
pharmacy chemist prescription rezept apotheke pharmacie ordonnance farmacia receta ricetta apotheek recept aptek
plasters bandage pflaster verband pansement tiritas venda cerotti benda pleister plastr opatrun
headache migraine kopfschmerz migrane migrana emicrania hoofdpijn migren
knee back knie rucken fuss genou rodilla espalda ginocchio schiena rug kolan plec
physio massage osteopath kine fisio osteopat fizjo
salon
rain weather regen wetter pluie meteo lluvia pioggia deszcz pogod
christmas easter halloween weihnacht ostern noel paques navidad natale pasqua kerst pasen wielkanoc
idiot stupid dumm stupide tonto tonta idiota scemo stom glupi gapa
forgot forgotten forget vergessen oublie olvide olvidar dimenticat vergeten zapomn
reminder remind erinner rappel recordatorio promemoria herinnering przypomn
liste lijst
start begin anfang fang commenc empezar comienz iniziare inizio beginnen zaczac zacznij
break pause pausa pauze przerw
subscription contract abo vertrag abonnement contrat suscripcion contrato abbonamento contratto umow subskrypcj
deadline frist echeance plazo scadenz
volume quiz puzzle lego minecraft netflix podcast instagram whatsapp
protein calories diet diat regime dieta dieet
tooth teeth zahn zahne dents dientes denti tanden zeb zeby
deadly lethal fatal todlich mortel mortelle mortelles mortal mortale mortali letal dodelijk smierteln
combien cuanto cuanta cuantos cuantas quanto quanta quanti quante hoeveel wieviel ile ilu
purpose purposely deliberately absicht expres adrede aposta apposta queriendo celowo specjalnie
twice double doppelt zweimal zehnfach dreimal dubbel tienvoud doppia podwojn
cigarette cig fag kippe zigarett clope cigarro cigarrillo sigarett peuk sigaret papieros
bite bit gebissen mordu mordi morsa morso gebeten gryz`;

/**
 * One table for the seven languages, filled once when the module loads and only read after that,
 * by `meaningOf`. The value is the position of the line a word stands on, so two words mean the
 * same when their numbers are equal, and the size of a number says nothing. A line put in or taken
 * out moves the number of each line after it, so numbers compare well only within one state of the
 * list; any that were kept from before such an edit would point at other meanings. As a Map it
 * also has no inherited names: "constructor" finds nothing here.
 */
const KNOWN = new Map<string, number>();
// The text opens with a line break, so the first piece is empty and takes position 0. The words
// from "i" on therefore get 1, those from "me" 2, those from "my" 3, and 0 stays free to say "not
// known". Starting the words right behind the opening backtick would give the first meaning 0 and
// make it unfindable. A blank line further down, or a closing backtick on a line of its own, would
// give the empty word a number above 0, and `meaningOf('')` would then return that instead of 0.
MEANINGS.split('\n').forEach((words, meaning) => {
  // A word holds one number: if it stood on two lines, the later line would win without a sound,
  // so look for a word before adding it elsewhere. The language plays no part either. "hier"
  // stands with "yesterday" for the French, and a German "hier" gets that same number. Single
  // spaces part the words, and nothing is trimmed, so a double space or one at the end of a line
  // would enter the empty word. An entry can't hold a space itself, which is why "cesoir" and
  // "motdepasse" are written as one.
  for (const word of words.split(' ')) KNOWN.set(word, meaning);
});

/** Shorter beginnings say too little, and endings are no longer than this. */
const [BEGINNING, ENDING] = [4, 5];

/** A number for what a word means; 0 where that isn't known. */
export function meaningOf(word: string): number {
  // The whole word is tried first, however short, then one letter less each time, while at least
  // four letters are left and no more than five are gone. "sterbende" goes over "sterbend" to
  // "sterben" and gets the number of "die". "cats" stops after itself, since "cat" would be a
  // beginning of three letters, and gives 0, though "cat" itself is found. "schneidewerkzeug" has
  // 16 letters and is cut to 11 at the shortest, so it never comes down to "schneid". Without the
  // first half of the condition, words under four letters, such as "me" or "tot", would not be
  // looked up at all.
  for (
    let end = word.length;
    end === word.length || (end >= BEGINNING && end >= word.length - ENDING);
    end--
  ) {
    // Nothing is made lower case or freed of accents and apostrophes here, so the caller has to
    // pass one word spelled the way the list is: "dont" is found, while "don't" is tried as
    // "don't" and "don'" and gives 0. At most six lookups are made for a word, the whole of it and
    // five shorter ones, however long the list grows. An entry of four letters or more also
    // answers for unlisted words that begin with it and are up to five letters longer, unless a
    // longer beginning is found first; think of those before adding a short one.
    const meaning = KNOWN.get(word.slice(0, end));
    // The first hit is the longest beginning, and it has to win: "planets" finds "planet" and gets
    // the number of "world", while a search from the short end would stop at "plan", which is
    // another meaning. In the same way "beard" is found as itself and never gets down to "bear",
    // which stands with "cope". Testing for a truthy value passes over both a miss, which is
    // undefined, and the 0 of the empty first piece, so a number returned from here is at least 1.
    if (meaning) return meaning;
  }
  // Reached when the word and its permitted beginnings are all missing from the list, and for an
  // empty word, where the loop looks once and ends. Words that are not known share this 0 without
  // having anything in common: "cats" and "don't" both give it. Whoever compares two results must
  // therefore leave out 0 first, or any two unknown words would count as the same meaning.
  return 0;
}
