// What people write on the friends network: whole sentences with full stops, news, pride and lost property. Most of
// it is said of anybody who makes music, also of somebody without a song so far.
#pragma once

#include "phone/social/shots.h"

namespace game::fb::texts {

using namespace social::shots;

// clang-format off

inline constexpr Pool<48> FIRST_NAMES({
    "Aaron", "Alice", "Amber", "Anita", "Ben", "Brenda", "Caleb", "Carla", "Chloe", "Colin", "Dana", "Derek",
    "Elena", "Erik", "Fiona", "Frank", "Gina", "Gordon", "Hannah", "Helen", "Ian", "Irene", "Joan", "Joel",
    "Kara", "Keith", "Laura", "Leon", "Linda", "Lucas", "Marcus", "Maria", "Martin", "Megan", "Nadia", "Neil",
    "Nora", "Oscar", "Paula", "Peter", "Rosa", "Ruth", "Simon", "Tanya", "Theo", "Vera", "Walter", "Wendy"});

inline constexpr Pool<46> LAST_NAMES({
    "Aldous", "Ames", "Barlow", "Birch", "Bowen", "Calloway", "Carver", "Coates", "Delgado", "Dunmore", "Eaton",
    "Farley", "Fitch", "Garrity", "Gibbs", "Hale", "Hartley", "Hollis", "Ibarra", "Jessop", "Keane", "Kessler",
    "Lambert", "Lowell", "Mercer", "Mobley", "Nash", "Novak", "Oakes", "Pace", "Pruitt", "Quill", "Rowan", "Rusk",
    "Sandoval", "Sayer", "Tilley", "Trent", "Underhill", "Vance", "Varga", "Wadley", "Whitlock", "Yardley",
    "Zeller", "Zimmer"});

inline constexpr Pool<14> TOWNS({
    "Omaha, Nebraska", "Tulsa, Oklahoma", "Akron, Ohio", "Spokane, Washington", "Boise, Idaho", "Halifax, Canada",
    "Winnipeg, Canada", "Dayton, Ohio", "Tucson, Arizona", "Knoxville, Tennessee", "Leeds, England", "Hull, England",
    "Dundee, Scotland", "Swansea, Wales"});

inline constexpr Pool<18> WORKPLACES({
    "a bakery", "the post office", "the county hospital", "a hardware store", "a flower shop", "the bus depot",
    "the primary school", "the public library", "a recording studio", "a garden centre", "the swimming pool",
    "a bicycle workshop", "the night pharmacy", "a printing shop", "Harbour Deliveries", "Tilley's Shoes",
    "Whitlock & Daughters", "Corner Street Parcels"});

inline constexpr Pool<35, 20> EVERYDAY({
    "Whoever lost a glove on our fence: it has been there so long that it gets post.",
    "Made my aunt's stew. Called my aunt. She says that isn't her stew.",
    "We lost by nine, but we were first at the buffet.",
    "Dad has labelled every shelf in the garage. There is now a shelf for labels.",
    "The big pot is back! Thank you, Denise. We never doubted you out loud.",
    "My boss wanted an honest opinion. I said that the chairs are nice.",
    "Joined a running group. They are lovely. They are also far ahead.",
    "Quiet weekend. Nobody fell off anything.",
    "My mother has discovered the loudspeaker on her phone. So has the whole train.",
    "Painted the hallway white. It turns out that it was a different white.",
    "If you can hear hammering, that's us. If it stops, please come over.",
    "Breakfast in bed today. There is still some breakfast in the bed.",
    "Nineteen years at the same desk today. They gave me somebody else's mug.",
    "Grandpa beat everybody at cards and then explained the rules.",
    "Thinking of my old neighbour today. She always had a second chair out.",
    "Does anybody have a very long screwdriver? We need it to reach the other screwdriver.",
    "The bread didn't rise. Neither did we.",
    "Our team has a new goalkeeper. He brought his own ladder.",
    "First day back at work. My chair had moved on.",
    "My sister is visiting. The spoons are in a new order.",
    "There is a bag of pears on every doorstep in our street. You're welcome.",
    "Cousin Ray has fixed the boat. We are now looking for the boat.",
    "Six of us, one bathroom, and Uncle Ted has taken up singing.",
    "I have been promoted. I now have a key to the cupboard with the good stapler.",
    "Bowling night. I hit the lane next to ours, and they were very nice about it.",
    "Mum asked what I'd like for dinner, and then she told me.",
    "It was only a walk, but everybody came. I'd like to remember it.",
    "To the person who has our baking dish: take the lid, too. It's no use alone.",
    "Built the new bed all evening and slept beside it, proudly.",
    "Nan has sent a parcel. It holds one sock and the news that there will be another.",
    "Left work on time. Stood in the car park for a while. I didn't know the light.",
    "The referee apologised to me today, and I don't even play.",
    "Mended the gate. The dog has asked for a word.",
    "Tried the new noodle place. I go there now, apparently.",
    "Phoned my brother for no reason. Best call of the week.",
    "Our street has voted on the colour of the bench. It stays a bench.",
    "My father has fixed the doorbell. It now rings next door.",
    "I had the recipe, the pan and the time. Not on the same day.",
    "Lost at table tennis to a lady of eighty-one. She asked whether we had started yet.",
    "To whoever returned our wheelbarrow: it has never been this clean.",
    "The new colleague brought plums. Everybody knows his name now.",
    "Uncle Ted is reading the instructions. We're all a bit worried.",
    "Three of us pushed the car. Two of us knew why.",
    "My aunt has retired. She has given us her timetable.",
    "So quiet at the office that I heard somebody peel an egg.",
    "Nobody won the quiz, so they counted again, and then nobody won by more.",
    "Helped my brother to move. He owns one book and nine lamps.",
    "Grandma says that she isn't waiting for a call. She rang twice to say so.",
    "Cooked for six, four came, nothing was left. I love those four.",
    "The choir needs a bass. Uncle Ted has been asked to sit down.",
    "My knee knew about the weather before the radio did.",
    "Dug a pond. It's a hole. We're giving it time.",
    "Next door has opened a fruit stall. I bought back my own apples.",
    "Long day. Somebody had left the light on in the hall for me.",
    "Found my old work bag. The sandwich has moved on, thank goodness."});

// The title in its quotes, then the artist.
inline constexpr Pool<9> SONGS({
    "\"#\" came on while I was up the ladder. I waited there until # had finished.",
    "My dad whistles \"#\" now. He thinks that he made it up. Sorry to #, and to us all.",
    "Whoever borrowed our copy of \"#\" by # also has the cake tin.",
    "We cleaned the whole garage to \"#\". Thanks to #, we found the other car.",
    "I don't know much about music, but \"#\" by # goes well with onions.",
    "Three generations in one car, and all of us knew \"#\". I'd like # to hear about that.",
    "\"#\" is too loud, says my aunt, who has played it since breakfast. She asks whether # has eaten.",
    "Heard \"#\" at the garage and let them check the brakes again. I'd do it for # any time.",
    "When our windows are open, that's \"#\". When they are closed, it's still #, but we have guests."});

inline constexpr Pool<8> HOMETOWN({
    "The library is still waiting for a book from #. We have kept the card.",
    "I taught # to park. I would like that written down somewhere.",
    "The bench at the bus stop, the left side: that's where # used to wait. It wobbles.",
    "Somebody on the radio said our town's name wrong, and # corrected them. We stood up.",
    "I have sold shoes to #. The chair by the mirror has a ribbon now.",
    "Our town has one traffic light and one #. We look after both.",
    "My cousin sat behind # at school. She says that the view was good.",
    "People ask where # is from, and I just point at the ground."});

struct LifeEvent {
    const char *headline, *icon;
};
inline constexpr LifeEvent LIFE_EVENTS[12] = {
    {"Started a new job at #", "cash"},
    {"Got engaged on a ferry", "love"},
    {"Finished evening school", "award"},
    {"Welcomed a grandchild with strong lungs", "family"},
    {"Celebrated thirty years with the same person", "love"},
    {"Moved back to the old street", "home"},
    {"Opened a small shop with a large sign", "cash"},
    {"Won the town's pie contest at the second try", "award"},
    {"Bought a house with a crooked door", "house"},
    {"Went on a third date", "love"},
    {"Found a cousin on the other side of town", "family"},
    {"Was made head of the early shift at #", "cash"}};

inline constexpr Shot PHOTO_SHOTS[] = {
    {"The whole family, apart from the one who is holding the camera.", HOUSE},
    {"The same bench as every year. It has aged.", LAKE},
    {"Dad and the fish. The fish was bought.", BOAT},
    {"Found this behind the wardrobe. That is my real hair.", CAMERA},
    {"Our view, if you lean out a bit and somebody holds you.", ROOFS},
    {"The cake said something else before the drive.", COTTAGE, CONFETTI},
    {"Mum, blinking, as in every picture since the beginning.", TERRACE},
    {"This was the steep part. We are smiling for the record.", HILLS},
    {"Third from the left, with the pot.", FARM},
    {"A good table. Everybody stayed until the chairs hurt.", VILLA},
    {"Everybody jumped but Colin.", STILTS},
    {"Just before the rain. There is no picture of afterwards.", SAILS},
    {"My grandmother's hands, and the bread."},
    {"The tent is up. It is somebody else's tent.", VAN},
    {"First swim in years. Our faces say it all.", BEACH},
    {"Only the light in the kitchen. I liked it.", TEA},
    {"The old van. It has been to more countries than I have.", VAN},
    {"Our street on a Sunday. That is all of it.", TERRACE},
    {"Aunt Bea's new scooter. She was stopped for waving.", SCOOTER},
    {"The night train. I slept beside somebody's cello.", TRAIN},
    {"We found the lake. We had been looking for the car park.", LAKE},
    {"Grandpa's farm. The red one is the barn, he says to tell you.", FARM},
    {"The ferry was late, so we waved for longer.", FERRY},
    {"Snow up to the window. Somebody is still frying something.", SNOW},
    {"The caravan only leaks when it rains.", CARAVAN},
    {"This is the cousin with the boat. This is also the boat.", BOAT},
    {"The motorbike is my mother's. So is the noise.", MOTORBIKE},
    {"The flats where we grew up. Third floor, the loud one.", FLATS},
    {"They let us into the big stadium. We whispered out of habit.", STADIUM},
    {"Every hat that Uncle Ted has ever been given.", CAPS}};
inline constexpr Pool PHOTOS = captions<16>(PHOTO_SHOTS);

inline constexpr Pool<24> ARTISTS({
    "We're back in the studio. Somebody has tuned the piano and won't admit it.",
    "Thank you for last night. We have found one shoe, grey, left.",
    "The new shirts have arrived. They say what we asked for, and they say it twice.",
    "The video is finished. I run through most of it. That wasn't the plan.",
    "Wrote a song in my mother's kitchen. She has asked for changes.",
    "Doors open at seven. The band opens when it has eaten.",
    "I still read what you write here. It takes a while, and I like it.",
    "Rehearsal went well. We stopped, to keep it that way.",
    "To the person with the cardboard boat in row nine: we saw you, and it helped.",
    "The caps are sold out. My uncle bought eleven. He has one head.",
    "They built a whole street for this video, and I tripped over the one real stone.",
    "Twelve towns, one van, no new arguments. We are repeating the old ones.",
    "A string broke, and you sang the rest. I went home and told everybody.",
    "The new song began as a shopping list. You can still hear the onions.",
    "The posters are back from the printer. We look rested. We have thanked the printer.",
    "Whoever left biscuits at the stage door: they were gone before anybody could be careful.",
    "Today we recorded silence for the end of a song. It took four tries.",
    "There are mugs now. They are as loud as we are when they fall.",
    "Small room, low ceiling, tall drummer. Best evening of the tour.",
    "There was a time when I had nobody to send this to. Thank you.",
    "The choir on the new song is my family. They would like you to know.",
    "We have a day off. Everybody is standing in the car park, just in case.",
    "The sound check is done. It sounds.",
    "I don't have the words today, so I went and found some chords."});

// Among friends, past the post and often to each other.
inline constexpr Pool<53, 30> FRIENDS({
    "Ring me. It's about the sofa.",
    "Tell your sister that I found it.",
    "We were just talking about you. All good, mostly.",
    "I read this out at dinner.",
    "Your dad told me on Monday.",
    "Same here. Also, do you own a wheelbarrow?",
    "That's our family all over.",
    "I'll say nothing, but I'm saying it warmly.",
    "Who else heard a drill this morning?",
    "That was me. Sorry. There is a shelf now.",
    "Proud of you. I was before, too.",
    "This needs potatoes.",
    "On the list of things that I tell people.",
    "Typical. I love it.",
    "Somebody print this for Gran.",
    "I showed it to the whole office. Both of them.",
    "Can't talk, the pot is on.",
    "You haven't changed. I checked the old pictures.",
    "My phone fell into the sink, but I saw this first.",
    "Wait until Aunt Bea hears.",
    "Aunt Bea has heard.",
    "I'd have used less glue.",
    "Lovely. Which one of you has my ladder?",
    "Now I'm smiling in a queue.",
    "I laughed, then I thought about it, and it's true.",
    "Well said, whoever wrote it for you.",
    "Reminds me of the summer with the boat.",
    "The boat was not my fault.",
    "You two should talk.",
    "Happy for you, from the bottom of the garden.",
    "First sensible thing that I've read today.",
    "Is this about the fence?",
    "It's always about the fence.",
    "Big hug. Mind the paint.",
    "I would like this on a tea towel.",
    "Your grandmother would have said the same, louder.",
    "Nobody tells me anything, so thank you.",
    "Call when you can. Nothing bad.",
    "Saved. I don't know where, but saved.",
    "I knew it. Ask Frank.",
    "Frank here. It's true.",
    "This is what I mean when I say things.",
    "Some of us are at work, you know.",
    "More of this, and less of the other thing.",
    "Takes me right back to the old kitchen.",
    "I owe you ten. Or was it the other way round?",
    "Good to hear from you at all.",
    "There is still cake, by the way.",
    "My better half agrees. That's a first.",
    "I needed that today.",
    "Thinking of you all over there.",
    "There must be a photograph of that somewhere.",
    "Noted. Warm greetings from the whole staircase.",
    "Has anybody told Colin?",
    "Colin knows. He's pretending.",
    "I'm bringing the folding chairs.",
    "We don't talk about the folding chairs.",
    "Your mother rang my mother.",
    "Put a coat on, whatever it is.",
    "I can hear you saying it.",
    "Come over. Bring the long spoon.",
    "Ask Denise, she has a van.",
    "Denise here. The van is full.",
    "Exactly what they said about my knee.",
    "That's going on the fridge.",
    "Somebody owes me a casserole.",
    "You always were the sensible one.",
    "No, you were.",
    "Still laughing. It's been an hour.",
    "I'll explain it to your father.",
    "Is the gate shut?",
    "The gate is shut. Now I'm worried about the window.",
    "Good. Also, happy birthday for whenever it was.",
    "I was there. I was the one with the rope.",
    "Same colour as our bathroom.",
    "Let's do Sunday. Any Sunday.",
    "You have my vote, if there is a vote.",
    "Tell me everything on the stairs.",
    "I only came to say hello, and it got emotional.",
    "We're all thinking it, Linda.",
    "Linda is on holiday.",
    "Now I want to see the other one.",
    "Keep me posted. Not you, Ted."});

inline constexpr Pool<33> ADMIRERS({
    "Greetings from the old street. The baker asks about you.",
    "I carried your amplifier once. My arm still tells people.",
    "We turned the radio up and the oven down.",
    "My whole shift knows you now. Sorry, and you're welcome.",
    "From somebody who was there early: I brought a chair.",
    "Your music goes well with long drives and short tempers.",
    "The school has put your picture where the fire plan was.",
    "I'd buy anything of yours twice. One for the car.",
    "My father likes nothing. He asked me to say hello.",
    "The town sign needs a new line. We all think so.",
    "I don't usually comment. This is me commenting.",
    "You got our whole table to stop talking.",
    "Still the best thing that ever happened at the leisure centre.",
    "Thank you from the back row. We could hear everything.",
    "I mend lorries and hum your things. They run better.",
    "Please thank whoever plays the tambourine.",
    "My aunt says that you waved. She has told the whole bus.",
    "The good biscuits are still behind the counter, for you.",
    "We walk past your old door. It has been painted. Badly.",
    "You sing like somebody who has also missed the last train.",
    "Three of us share one ticket stub. It's my week.",
    "I was having a hard month, and then a little less so.",
    "My hands were full, so I danced with the shopping.",
    "Our fan club has four members and five opinions.",
    "Everybody here says that they taught you. I only cut your hair.",
    "They talk about you on the ferry. Nobody gets off on time.",
    "Whatever you sing, I know about half of the tune.",
    "My son wants to be you, on the recorder. Please be strong.",
    "We agree on nothing any more, except on you.",
    "Our bus driver wears your badge on his good jacket.",
    "We talked about you up on the roof. The roof is finished now.",
    "You don't know us, but there is always a chair for you.",
    "Half the town says hello. The other half is asleep."});

// How the player knows somebody.
inline constexpr Pool<6> RELATION_LABELS({
    "You went to school together", "You grew up two doors apart", "You worked on a song together",
    "Related, somehow", "You met at a show", "From the old block"});

// For sale in town; the fifth with the player's name.
inline constexpr Pool<10> LISTINGS({
    "Studio monitors, a pair", "Sampler, slightly haunted", "Old condenser microphone", "Turntable, turns",
    "Vinyl record signed by #", "Tour hoodie, size L", "Gold chain, fourteen carat", "Leather couch, one careful cat",
    "Gaming computer, retired", "Mountain bike, hardly climbed"});

// clang-format on

} // namespace game::fb::texts
