#include "music/artist_catalog/catalog.h"

#include "career/genres.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace game::artist_catalog::catalog {

namespace {

// All names are made up; none stands for a real person or act.
constexpr std::string_view HIP_HOP = "Hip-Hop", POP = "Pop", ROCK = "Rock", COUNTRY = "Country", METAL = "Metal",
                           JAZZ = "Jazz";

// clang-format off
constexpr Artist ROSTER[] = {
    {"Baron Bassdrum", 123'000, ""}, {"Amara Quillon", 62'000, ""}, {"Silk Carvalho", 21'500, ""},
    {"Cornbread Cicero", 189'000, ""}, {"Soleil Bonhomme", 660'000, ""}, {"Zeke Zenith", 64'000, ""},
    {"Toaster Fire", 9'400, ROCK}, {"Moose Diplomacy", 224'000, ROCK}, {"Friday Freeman", 11'000, ""},
    {"Sadie Skylight", 83'000, ""}, {"Brisket Bishop", 246'000, ""}, {"Static Lagoon", 74'000, ROCK},
    {"The Angry Florists", 940'000, ROCK}, {"Fleur Fontana", 26'000, POP}, {"Mimi Mascarpone", 150'000, POP},
    {"Big Receipt", 94'000, ""}, {"Plantain Papi", 450'000, ""}, {"Dexter Daydream", 80'000, ""},
    {"Late Checkout", 156'000, ""}, {"Prince Pothole", 118'000, ""}, {"Bishop Bodega", 115'000, ""},
    {"Wallace Watchtower", 550'000, ""}, {"Grandma's Good China", 510'000, ""}, {"Wilbur Whiplash", 72'000, ""},
    {"Midnight Ledger", 169'000, ""}, {"Rent Is Due Drew", 475'000, ""}, {"Pocket Lint Posse", 48'000, ""},
    {"Wolfgang's Garage", 217'000, ROCK}, {"Queen Paprika", 1'295'000, ""}, {"Bone Carousel", 5'200, METAL},
    {"Kit Kilowatt", 7'100, ""}, {"Loose Change Lou", 78'000, ""}, {"Aisle Seat Abe", 640'000, ""},
    {"Greta Graffiti", 370'000, ""}, {"Tomorrow's Paperwork", 890'000, ""}, {"Rooftop Pigeon Club", 144'000, ROCK},
    {"Escape from Aunt Carol", 85'000, ROCK}, {"Simone Silverware", 760'000, ""},
    {"Dario Dreamboat", 15'000, POP}, {"Jasper Jackpot", 113'000, ""}, {"Wrong Number Wes", 360'000, ""},
    {"The Wandering Elbows", 128'000, ROCK}, {"Marietta Halogen", 335'000, POP}, {"Chief Chandelier", 68'000, ""},
    {"Nico Nightlight", 162'000, POP}, {"Maisie Mirrorball", 385'000, POP}, {"Isaiah Inkwell", 840'000, ""},
    {"Velvet Perrault", 1'040'000, ""}, {"Luxe Moreno", 98'000, ""}, {"Willa Windowsill", 275'000, ""},
    {"Mama Thunderclap", 13'000, ""}, {"Panther Delgado", 740'000, ""}, {"Dread Cauldron", 70'000, METAL},
    {"Zoë Zeppole", 435'000, ""}, {"Señor Semáforo", 590'000, ""}, {"Georgie Glitterbomb", 76'000, POP},
    {"Leander Lowlight", 104'000, ""}, {"Daphne Daiquiri", 490'000, POP}, {"Major Inconvenience", 66'000, ""},
    {"Caps Lock Carla", 239'000, ""}, {"MC Paperclip", 175'000, ""}, {"Grandfather Groove", 203'000, ""},
    {"Ulysses Uppercut", 182'000, ""}, {"Tall Order Ty", 56'000, ""}, {"Araminta Bang Bang", 51'000, POP},
    {"Cousins of Noise", 465'000, ""}, {"Silas Sidestreet", 33'000, ""}, {"Turbo Clementine", 860'000, ""},
    {"Nestor Nine Lives", 1'200, ""}, {"Cleo Crosswalk", 2'400, ""}, {"Yara Yardstick", 395'000, ""},
    {"Motel Lighthouse", 210'000, ROCK}, {"The Wrong Division", 196'000, ROCK},
    {"Spare Change Theory", 690'000, ""}, {"Sergeant Suede", 570'000, ""}, {"Fifth Floor Fiona", 810'000, ""},
    {"Zone Two Zara", 35'500, ""}, {"Mayor Midnight", 345'000, ""}, {"Leo Lovestruck", 231'000, POP},
    {"Esme Earthquake", 38'000, ""}, {"Doctor Velour", 3'800, ""}, {"The Borrowed Ladders", 30'500, ROCK},
    {"Sable Montague", 43'000, ""}, {"Teddy Velveteen", 40'500, ""}, {"Hector Headlight", 530'000, ""},
    {"Opal Obsession", 110'000, ""}, {"Fabian Fog", 131'000, ""}, {"O'Malley's Barber", 108'000, ""},
    {"Lynx Lovell", 19'000, ""}, {"Ximena Xylo", 87'000, ""}, {"Whistle Stop Winnie", 285'000, ""},
    {"Cold Brew Caesar", 120'000, ""}, {"Rhoda Ransom", 45'500, ""}, {"Malik Monsoon", 1'150'000, ""},
    {"Mama's Second Car", 790'000, ""}, {"Kitty Kaboom", 410'000, POP}, {"Elevator Prophet", 106'000, ""},
    {"Cato Cathedral", 28'500, ""}, {"Autumn Dupree", 320'000, ""}, {"Avery Applause", 920'000, ""},
    {"Captain Corduroy", 295'000, ""}, {"Monday Marquis", 970'000, ""}, {"Gloria Goldleaf", 310'000, ""},
    {"Cinnamon Osei", 710'000, ""}, {"Westway Wendell", 660, ""}, {"Walrus Wes", 255'000, ""},
    {"Granite Greg", 265'000, ""}, {"Feral Umbrellas", 139'000, ROCK}, {"Isolde Icebreaker", 54'000, ""},
    {"Naomi Nightshift", 89'000, ""}, {"Attic Weather", 52'000, ROCK}, {"Fatima Firefly", 133'000, ""},
    {"Caramel Cortez", 60'000, ""}, {"Cousin Trouble", 23'500, ""}, {"Uncle Antenna", 58'000, ""},
    {"Forty Fontaine", 17'000, ""}, {"Plague Umbrella", 96'000, METAL}, {"Jenny Jetlag", 91'000, POP},
    {"Apartment 4C", 425'000, ""}, {"Senator Sneaker", 620'000, ""}, {"Lazlo Limelight", 126'000, ""},
};

constexpr Artist BASE[] = {
    {"Reggie Rooftop", 179'000, ""}, {"Saint Escalator", 333'000, ""}, {"Ulla Umbrella", 214'000, ""},
    {"Marigold Reyes", 259'000, ""}, {"Maxine Metronome", 211'000, ""}, {"Odessa Fontaine", 246'000, ""},
    {"The Tax Season", 783'000, ""}, {"Chalk Outline Charlie", 160'000, ""}, {"Monty Monologue", 257'000, ""},
    {"Honey Delacourt", 556'000, ""}, {"Pickle Prophet", 212'000, ""}, {"MC Spreadsheet", 86'000, ""},
    {"Ellery Echo", 203'000, ""}, {"Saint Sidewalk", 163'000, ""}, {"Jet Callahan", 129'000, ""},
    {"Julius Candlelit", 166'000, ""}, {"Mo Bellhop", 186'000, ""}, {"Cash Only Colin", 383'000, ""},
    {"Priya Parachute", 522'000, ""}, {"Ephraim Footbridge", 622'000, ""}, {"Emerald Elbow", 170'000, ""},
    {"MC Doorstop", 44'000, ""}, {"Night Bus Choir", 238'000, ""}, {"Madam Mandarin", 455'000, ""},
    {"DJ Snowplow", 403'000, ""}, {"Tofu Tycoon", 185'000, ""}, {"Bruno Avalanche", 582'000, ""},
    {"Paper Trail Rico", 244'000, ""}, {"Lady Gravel", 152'000, ""}, {"Ambrose Ace High", 153'000, ""},
    {"Yorick Yonder", 148'000, ""}, {"Pier 17 Pablo", 368'000, ""}, {"Kalinda Keychain", 150'000, ""},
    {"Corduroy Elijah", 107'000, ""}, {"Laundromat Legends", 191'000, ""}, {"Magpie Supreme", 132'000, ""},
    {"Viola Vendetta", 304'000, ""}, {"Plastic Palms", 476'000, ""}, {"Big Serenade", 235'000, ""},
    {"Barry Barometer", 713'000, ""}, {"Desmond Dusk", 158'000, ""}, {"Thelma Thermostat", 302'000, ""},
    {"Petra Pinstripe", 366'000, ""}, {"King Casserole", 637'000, ""}, {"Badger Beaumont", 137'000, ""},
    {"Platinum Pauline", 322'000, ""}, {"Winston Windbreaker", 769'000, ""}, {"Miss Overdue", 138'000, ""},
    {"Brass Button Barry", 234'000, ""}, {"Odette Overcoat", 462'000, ""}, {"No Refunds Ray", 139'000, ""},
    {"Gulliver Grin", 173'000, ""}, {"Coach Cashmere", 241'000, ""}, {"Kendra Kerosene", 408'000, ""},
    {"Ramona Rewind", 76'000, ""}, {"Cobra Cassidy", 291'000, ""}, {"Tin Roof Tanya", 209'000, ""},
    {"Indigo Lafleur", 338'000, ""}, {"Nolan Notebook", 177'000, ""}, {"Nightingale Price", 318'000, ""},
    {"Tasha Tollbooth", 175'000, ""}, {"Biscuit Barnabas", 254'000, ""}, {"Don Deckchair", 224'000, ""},
    {"Judge Juniper", 98'000, ""}, {"Last Bus Leon", 250'000, ""}, {"Moses Microphone", 23'000, ""},
    {"Kofi Daybreak", 176'000, ""}, {"Exit Row Rowena", 266'000, ""}, {"Kobalto", 174'000, ""},
    {"Mirabel Knox", 297'000, ""}, {"Ruby Tendaji", 371'000, ""}, {"Parking Garage Angels", 78'000, ""},
    {"Imani Moonstone", 314'000, ""}, {"Umbrella Season", 247'000, ""}, {"Hollis Hotplate", 226'000, ""},
    {"Caspian Cocoa", 135'000, ""}, {"Tambourine Tyrant", 215'000, ""}, {"The Overdrafts", 416'000, ""},
    {"Nurse Nitro", 473'000, ""}, {"Tabitha Turntable", 58'000, ""}, {"Omar Overpass", 113'000, ""},
    {"Lady Landlord", 171'000, ""}, {"Orson Oakheart", 673'000, ""}, {"Diamond Dishrag", 321'000, ""},
    {"Opaline Hart", 50'000, ""}, {"Tobi Lantern", 317'000, ""}, {"Professor Puddle", 431'000, ""},
    {"Philbert Phantom", 293'000, ""}, {"Heron Hustle", 140'000, ""}, {"Low Ceiling Bo", 271'000, ""},
    {"Ninth Street Nuns", 426'000, ""}, {"October Jolley", 243'000, ""}, {"Moth Mullins", 356'000, ""},
    {"Cyril Curfew", 280'000, ""}, {"Tuesday Tate", 820'000, ""}, {"Receipt Poet", 77'000, ""},
    {"Stairwell Sermon", 145'000, ""}, {"Roz Rainmaker", 367'000, ""}, {"Rufus Razzmatazz", 346'000, ""},
    {"Jonah Cobblestone", 634'000, ""}, {"Duchess Payday", 182'000, ""}, {"Harbor Holt", 147'000, ""},
    {"Velour Vance", 267'000, ""}, {"Deacon Dandelion", 446'000, ""}, {"Dial Tone Darius", 206'000, ""},
    {"Marble Staircase", 479'000, ""}, {"Three Quiet Kings", 230'000, ""}, {"Pinball Okafor", 331'000, ""},
    {"Percy Pawnshop", 566'000, ""}, {"Cardboard Crown", 437'000, ""},
};

constexpr Artist TAGGED[] = {
    {"Saffron Addo", 326'000, HIP_HOP}, {"Nobody's Plus One", 232'000, HIP_HOP},
    {"Cora Crossword", 197'000, HIP_HOP}, {"Marcus Mezzanine", 119'000, HIP_HOP},
    {"Waffle Iron Walt", 313'000, HIP_HOP}, {"Block 9 Bernice", 319'000, HIP_HOP},
    {"Zinc Zachary", 146'000, HIP_HOP}, {"Borrowed Tuxedos", 166'000, HIP_HOP},
    {"Bella Blackout", 469'000, HIP_HOP}, {"Southpaw Sully", 116'000, HIP_HOP},
    {"Delphine Noir", 493'000, HIP_HOP}, {"Gecko Grande", 399'000, HIP_HOP},
    {"Tyrell Typewriter", 200'000, HIP_HOP}, {"Brick & Feather", 102'000, HIP_HOP},
    {"Winter Asante", 237'000, HIP_HOP}, {"Felix Fire Escape", 400'000, HIP_HOP},
    {"Northside Noodle", 183'000, HIP_HOP}, {"Queen Ottoman", 96'000, HIP_HOP},
    {"Six Umbrellas", 247'000, HIP_HOP}, {"York Yesteryear", 662'000, HIP_HOP},
    {"Fresh Laundry", 373'000, HIP_HOP}, {"Auntie Inferno", 106'000, HIP_HOP},
    {"Linus Loophole", 208'000, HIP_HOP}, {"Cashmere Jefferies", 155'000, HIP_HOP},
    {"Silver Spoon Sid", 129'000, HIP_HOP}, {"Gumbo Garrison", 134'000, HIP_HOP},
    {"Miso Maddox", 171'000, HIP_HOP}, {"Dumpling Dynasty", 123'000, HIP_HOP}, {"Okapi Blaze", 158'000, HIP_HOP},
    {"Bronze Age Bobby", 215'000, HIP_HOP}, {"Harlan Hubcap", 243'000, HIP_HOP},
    {"Clarence Kettledrum", 371'000, HIP_HOP}, {"Ingrid Ignition", 160'000, HIP_HOP},
    {"Pelican Paid", 170'000, HIP_HOP}, {"Quentin Quarter", 409'000, HIP_HOP},
    {"Bus Pass Bandits", 138'000, HIP_HOP}, {"Renée Rainpipe", 104'000, HIP_HOP},
    {"Juno Bellweather", 241'000, HIP_HOP}, {"Barnaby Blush", 182'000, HIP_HOP},
    {"Añil Santos", 739'000, HIP_HOP}, {"Nia Afterglow", 242'000, HIP_HOP}, {"Zenobia Zigzag", 98'000, HIP_HOP},
    {"Ivory Tower Irv", 370'000, HIP_HOP}, {"Zipper Villain", 312'000, HIP_HOP},
    {"Rook Vellichor", 168'000, HIP_HOP}, {"Plus One Paul", 92'000, HIP_HOP}, {"King Mothball", 250'000, HIP_HOP},
    {"Quillan Quicksand", 194'000, HIP_HOP}, {"Madame Megahertz", 296'000, HIP_HOP},
    {"Zadie Voltage", 450'000, HIP_HOP}, {"Ladder & Rope", 177'000, HIP_HOP}, {"Basil Boombox", 136'000, HIP_HOP},
    {"Eastbound Ellis", 225'000, HIP_HOP}, {"Glitch Mahoney", 153'000, HIP_HOP},
    {"Exit Thirteen Ed", 140'000, HIP_HOP}, {"Leroy Lighthouse", 173'000, HIP_HOP},
    {"Vera Velocity", 149'000, HIP_HOP}, {"Vinegar & Gold", 187'000, HIP_HOP},
    {"Peppercorn Pete", 392'000, HIP_HOP}, {"Wanda Wavelength", 85'000, HIP_HOP},
    {"Ivory Ibeh", 538'000, HIP_HOP}, {"Saltine Sal", 294'000, HIP_HOP}, {"Saint Parking Lot", 760'000, HIP_HOP},
    {"Gideon Glow", 185'000, HIP_HOP}, {"Ivan Invoice", 291'000, HIP_HOP}, {"Otto Overdraft", 164'000, HIP_HOP},
    {"Sunday Best Sam", 201'000, HIP_HOP}, {"Boxcar Ben", 120'000, HIP_HOP},
    {"Mister Overtime", 131'000, HIP_HOP}, {"Big Turnip", 135'000, HIP_HOP}, {"Theo Thunderpop", 335'000, POP},
    {"Trudy Trampoline", 224'000, POP}, {"Olive Ovation", 373'000, POP}, {"Clementine Crush", 312'000, POP},
    {"Saskia Sunbeam", 464'000, POP}, {"Kiki Kaleidoscope", 415'000, POP}, {"Zazie Zucchini", 405'000, POP},
    {"Benji Bluebirdsong", 712'000, POP}, {"Lottie Lanternfish", 424'000, POP}, {"Elliot Eyelash", 790'000, POP},
    {"Tabby Tornado", 297'000, POP}, {"Una Unicycle", 484'000, POP}, {"Coco Carousel", 247'000, POP},
    {"Hugo Heartbeat", 587'000, POP}, {"Pilar Popcorn", 675'000, POP}, {"Mila Marzipan", 440'000, POP},
    {"Coral Castaway", 298'000, POP}, {"Turquoise Tess", 179'000, POP}, {"Tilly Tremolo", 565'000, POP},
    {"Valentina Vestibule", 487'000, POP}, {"Posy Paradox", 254'000, POP}, {"Jonty Jellyfish", 492'000, POP},
    {"Gigi Gondola", 270'000, POP}, {"Holly Hologram", 741'000, POP}, {"Cosmo Cartwheel", 457'000, POP},
    {"Bibi Bonbon", 320'000, POP}, {"Second Coffee Crush", 203'000, POP}, {"Violet Vacation", 280'000, POP},
    {"The Lip Gloss Files", 265'000, POP}, {"Pippa Moonbeam", 180'000, POP},
    {"Rosie Rollercoaster", 251'000, POP}, {"Luna Lemonpie", 226'000, POP}, {"Hazel Hurricane", 170'000, POP},
    {"Sonny Sherbet", 240'000, POP}, {"Flora Fanfare", 255'000, POP}, {"Cardboard Volcano", 403'000, ROCK},
    {"Ferris Wheel Riot", 467'000, ROCK}, {"The Cold Spaghetti", 233'000, ROCK},
    {"Gasoline Sundays", 236'000, ROCK}, {"Paisley Hammerhead", 294'000, ROCK},
    {"Thunder Casserole", 361'000, ROCK}, {"Left Sock Missing", 377'000, ROCK},
    {"Salt Lick Saints", 232'000, ROCK}, {"Rust & Honeycomb", 180'000, ROCK},
    {"The Second Mortgages", 423'000, ROCK}, {"Nervous Lifeguards", 238'000, ROCK},
    {"Wet Cement Romance", 283'000, ROCK}, {"The Loud Librarians", 600'000, ROCK},
    {"The Uninvited Cousins", 640'000, ROCK}, {"Lawnmower Poets", 442'000, ROCK},
    {"Howling Dentist", 231'000, METAL}, {"Tomb Raffle", 220'000, METAL}, {"Wyrmtax", 243'000, METAL},
    {"Furnace Widow", 364'000, METAL}, {"Gallowsmith", 403'000, METAL}, {"Obsidian Plumbing", 420'000, METAL},
    {"Molten Librarian", 363'000, METAL}, {"Hearse Mechanic", 248'000, METAL}, {"Axe Grandma", 242'000, METAL},
    {"Skeleton Crewcut", 237'000, METAL}, {"Delilah Dirtroad", 249'000, COUNTRY},
    {"Darlene Dustbowl", 286'000, COUNTRY}, {"Savannah Saddlebag", 324'000, COUNTRY},
    {"Bonnie Jo Tractor", 331'000, COUNTRY}, {"Ruthie Rodeo", 420'000, COUNTRY},
    {"Emmett Fencepost", 230'000, COUNTRY}, {"Clyde Barnwood", 274'000, COUNTRY},
    {"Marlene Mudflap", 260'000, COUNTRY}, {"The Tumbleweed Twins", 289'000, COUNTRY},
    {"Sagebrush Sue", 370'000, COUNTRY}, {"Leopold Lowdown", 100'000, JAZZ},
    {"Ignatius Brushwork", 170'000, JAZZ}, {"Prudence Paradiddle", 155'000, JAZZ},
    {"Bartholomew Bop", 125'000, JAZZ}, {"Clarinet Claude", 135'000, JAZZ}, {"Nocturne Nelly", 106'000, JAZZ},
    {"Rutherford Reeds", 140'000, JAZZ}, {"Alonzo Afterhours", 103'000, JAZZ},
    {"Lucille Lamplight", 111'000, JAZZ}, {"Selma Syncope", 143'000, JAZZ},
};

constexpr Act EXTRA[] = {
    {"Luann Lariat", COUNTRY, 800}, {"Colt Hickorywood", COUNTRY, 750}, {"Cassidy Creekbed", COUNTRY, 600},
    {"Dusty Pickering", COUNTRY, 450}, {"Otis Henhouse", COUNTRY, 500}, {"Boone Applewhite", COUNTRY, 350},
    {"Cody Cornfield", COUNTRY, 650}, {"Cornelia Cloudburst", JAZZ, 450}, {"Hubert Halfnote", JAZZ, 400},
    {"Mortimer Mute", JAZZ, 380}, {"Wilhelmina Swing", JAZZ, 300}, {"Skinny Cadenza", JAZZ, 420},
    {"Madge Midnight Trio", JAZZ, 250}, {"The Tuesday Quintet", JAZZ, 350}, {"Wrath of Gerald", METAL, 600},
    {"Crypt Janitor", METAL, 550}, {"Sulphur Picnic", METAL, 420}, {"Doomkettle", METAL, 400},
    {"Crooked Weathervane", ROCK, 700}, {"Garden Shed Revolt", ROCK, 500}, {"Ghost Plumbers", ROCK, 600},
    {"Stella Sparkplug", POP, 900}, {"Milo Heartskip", POP, 700}, {"Synthia Voltz", POP, 600},
    {"Seven Broken Kettles", ROCK, 520}, {"Gravel Parade", ROCK, 430}, {"Tin Can Telegraph", ROCK, 360},
    {"Fence Post Philosophers", ROCK, 300}, {"Goat Parliament", METAL, 560}, {"Necrotoaster", METAL, 480},
    {"Wolf Invoice", METAL, 400}, {"Corpse Accountant", METAL, 330}, {"Kite Accident", ROCK, 500},
    {"The Nervous Kings", ROCK, 440}, {"The Reluctant Astronauts", ROCK, 380}, {"The Copper Pigeons", ROCK, 320},
    {"Barnacle Parade", ROCK, 460}, {"The Damp Matches", ROCK, 410}, {"The Hollow Pianos", ROCK, 360},
    {"Orange Snowplow", ROCK, 300},
};

constexpr PastAct PAST[] = {
    {"Percival Plum Septet", JAZZ, 600, 1955, 1981}, {"Buck Tumbleweather", COUNTRY, 640, 1957, 1984},
    {"Disco Dentist", POP, 720, 1959, 1989}, {"Earlene Haystack", COUNTRY, 560, 1962, 1983},
    {"The Soggy Passports", ROCK, 880, 1963, 1994}, {"Velvet Telephone", POP, 700, 1965, 1987},
    {"The Polite Hooligans", ROCK, 960, 1967, 2003}, {"The Hairdryer Sisters", POP, 810, 1968, 1998},
    {"Five Alarm Boys", POP, 620, 1969, 1986}, {"Electric Haystack", ROCK, 930, 1970, 2000},
    {"Thunderhoof", METAL, 760, 1971, 1991}, {"Prom Committee", POP, 580, 1972, 1988},
    {"Ma Pickett's Boys", COUNTRY, 840, 1973, 2004}, {"Chewing Gum Charlotte", POP, 690, 1974, 1995},
    {"The Late Trains", ROCK, 520, 1975, 1989}, {"Orchard of Anvils", METAL, 980, 1976, 2000},
    {"Submarine Picnic", ROCK, 740, 1977, 1993}, {"Sugar Telescope", POP, 870, 1977, 2006},
    {"Gravemower", METAL, 650, 1978, 1996}, {"Neon Nanette", POP, 540, 1979, 1992},
    {"Black Turnip Mass", METAL, 900, 1980, 2008}, {"Payphone Society", HIP_HOP, 610, 1981, 1999},
    {"Ricky Raspberry", POP, 950, 1982, 2011}, {"Bicycle Thunder", ROCK, 480, 1983, 1997},
    {"Hammer Funeral", METAL, 790, 1983, 2001}, {"Burnt Toast Society", ROCK, 710, 1984, 2005},
    {"Jericho Jukebox", HIP_HOP, 430, 1985, 1990}, {"Penny Postcard", POP, 820, 1986, 1999},
    {"Gold Tooth Gospel", HIP_HOP, 680, 1988, 2002}, {"Sledgepriest", METAL, 890, 1990, 2012},
    {"Reverend Rollerskate", HIP_HOP, 420, 1991, 1998}, {"Girls on Scooters", POP, 770, 1992, 2009},
    {"Howard's Broken Amp", ROCK, 590, 1993, 2000}, {"Half Past Cousins", HIP_HOP, 660, 1994, 2007},
    {"Dandy Lyon Heart", POP, 830, 1995, 2014}, {"MC Turnpike", HIP_HOP, 500, 1996, 2003},
    {"Bobby Bubblebath", POP, 750, 1997, 2010}, {"Iron Lawnchair", METAL, 860, 1998, 2016},
    {"DJ Extension Cord", HIP_HOP, 470, 1998, 2005}, {"Dead Battery Summer", ROCK, 730, 1999, 2018},
    {"Virgil Hitchingpost", COUNTRY, 640, 2000, 2020},
};

constexpr Years DEBUTS[] = {
    {"Cornelia Cloudburst", 1925, 1959}, {"Hubert Halfnote", 1932, 1966}, {"Mortimer Mute", 1938, 1971},
    {"Wilhelmina Swing", 1944, 1974}, {"Skinny Cadenza", 1949, 1988}, {"Madge Midnight Trio", 1953, 1992},
    {"The Tuesday Quintet", 1961, 2005}, {"Crooked Weathervane", 1964, 1999}, {"Garden Shed Revolt", 1967, 1995},
    {"Ghost Plumbers", 1972, 2010}, {"Seven Broken Kettles", 1979, 2008}, {"Wrath of Gerald", 1976, 2019},
    {"Crypt Janitor", 1983, 2012}, {"Luann Lariat", 1966, 2001}, {"Gravel Parade", 1969, 2030},
    {"Tin Can Telegraph", 1975, 2030}, {"Fence Post Philosophers", 1981, 2030}, {"Kite Accident", 1988, 2030},
    {"Sulphur Picnic", 1984, 2030}, {"Doomkettle", 1990, 2030}, {"Colt Hickorywood", 1974, 2030},
    {"Cassidy Creekbed", 1989, 2030}, {"Moose Diplomacy", 1986, 2030}, {"Feral Umbrellas", 1991, 2030},
    {"Marietta Halogen", 1993, 2030}, {"Maisie Mirrorball", 1995, 2030}, {"Bone Carousel", 1996, 2030},
    {"Synthia Voltz", 1997, 2030}, {"Stella Sparkplug", 1998, 2030}, {"Corpse Accountant", 1999, 2030},
    {"The Angry Florists", 2000, 2030}, {"Nico Nightlight", 2001, 2030}, {"Motel Lighthouse", 2002, 2030},
    {"Attic Weather", 2003, 2030}, {"Leo Lovestruck", 2004, 2030}, {"Milo Heartskip", 2005, 2030},
    {"Mimi Mascarpone", 2006, 2030}, {"Dusty Pickering", 2007, 2030}, {"The Wrong Division", 2008, 2030},
    {"Georgie Glitterbomb", 2009, 2030}, {"Wolf Invoice", 2010, 2030}, {"Otis Henhouse", 2011, 2030},
    {"Kitty Kaboom", 2012, 2030}, {"Daphne Daiquiri", 2013, 2030}, {"Boone Applewhite", 2014, 2030},
    {"Goat Parliament", 2015, 2030}, {"Static Lagoon", 2016, 2030}, {"Cody Cornfield", 2017, 2030},
    {"Plague Umbrella", 2018, 2030}, {"Jenny Jetlag", 2019, 2030}, {"Necrotoaster", 2020, 2030},
    {"Rooftop Pigeon Club", 2021, 2030},
};

// Groups of other genres than Rock and Metal, which are played by bands.
constexpr std::string_view GROUPS[] = {
    "Late Checkout", "Grandma's Good China", "Pocket Lint Posse", "Tomorrow's Paperwork", "Cousins of Noise",
    "Spare Change Theory", "Mama's Second Car", "O'Malley's Barber", "Apartment 4C", "The Tax Season",
    "Night Bus Choir", "Laundromat Legends", "Plastic Palms", "Parking Garage Angels", "Umbrella Season",
    "The Overdrafts", "Ninth Street Nuns", "Marble Staircase", "Three Quiet Kings", "Cardboard Crown",
    "Stairwell Sermon", "Nobody's Plus One", "Borrowed Tuxedos", "Brick & Feather", "Six Umbrellas", "Fresh Laundry",
    "Dumpling Dynasty", "Bus Pass Bandits", "Ladder & Rope", "Vinegar & Gold", "Second Coffee Crush",
    "The Lip Gloss Files", "The Tumbleweed Twins",
};
// clang-format on

} // namespace

std::span<const Artist> roster() { return ROSTER; }

std::span<const Artist> base() { return BASE; }

std::span<const Artist> tagged() { return TAGGED; }

std::span<const Tag> rosterGenres() {
    static const std::vector<Tag> TAGS = [] {
        std::vector<Tag> tags;
        for (const Artist& artist : ROSTER)
            if (!artist.genre.empty()) tags.push_back({artist.name, artist.genre});
        return tags;
    }();
    return TAGS;
}

std::span<const Act> extra() { return EXTRA; }

std::span<const PastAct> past() { return PAST; }

std::span<const Years> debuts() { return DEBUTS; }

std::string_view genreOf(std::string_view name) {
    static const auto GENRES = [] {
        std::unordered_map<std::string_view, std::string_view> genres;
        for (const Tag& artist : rosterGenres()) genres[artist.name] = artist.genre;
        for (const Artist& artist : tagged())
            if (artist.genre != genres::DEFAULT) genres[artist.name] = artist.genre;
        return genres;
    }();
    auto found = GENRES.find(name);
    return found == GENRES.end() ? genres::DEFAULT : found->second;
}

bool isGroup(std::string_view name, std::string_view genre) {
    return genre == ROCK || genre == METAL || name.starts_with("The ") || name.ends_with(" Trio") ||
           name.ends_with(" Quartet") || std::ranges::find(GROUPS, name) != std::end(GROUPS);
}

} // namespace game::artist_catalog::catalog
