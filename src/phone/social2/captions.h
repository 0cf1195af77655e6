// What the player may write under a post, and who sponsors it. "{}" takes the song, artist or brand that the post
// is about.
#pragma once

#include <string_view>
#include <vector>

namespace game::social2::model {

inline constexpr std::string_view PLACE = "{}";

struct Pool {
    std::string_view kind;
    std::vector<std::string_view> lines;
};

// clang-format off

inline const Pool CAPTIONS[] = {
    {"post", {
        "{} lives in my head rent free",
        "wrote {} in this jacket. lucky jacket",
        "this is my '{} is out' face",
        "studio hours: yes",
        "coffee first, chorus later",
        "somebody said smile. this is the smile",
        "two takes, one sandwich, no regrets",
        "grateful, and slightly out of tune",
        "the piano was here before me",
        "dressed up to sit in the dark and mix",
        "thank you for still being here",
        "found the melody. lost my keys",
        "plot twist: i slept eight hours",
        "new shoes, same three chords",
        "home is where the charger is",
        "not posing. okay, posing"}},
    {"story", {
        "soundcheck sounds checked",
        "who else is awake",
        "guess which string broke",
        "day 4 of looking for the tuner",
        "this will be gone tomorrow, like my voice",
        "the neighbours say hi. loudly",
        "vocal booth, also known as the closet",
        "ask me anything except the release date",
        "tea, honey, panic",
        "tiny rehearsal, huge snacks",
        "on my way. define on my way",
        "the cat produced this one"}},
    {"reel", {
        "pov: {} comes on at 2 am",
        "{}, but make it a staircase",
        "how it started / how {} is going",
        "me explaining {} to my mum",
        "wait for the drum fill",
        "one take. of forty",
        "transition sponsored by a bed sheet",
        "day in the life, the flattering parts",
        "i dance like the rent is due",
        "from voice memo to this",
        "watch the guy in the back"}},
    {"collab", {
        "{} came over and the amps complained",
        "me and {}. somebody warn the charts",
        "{} brought snacks, i brought a chorus",
        "two egos, one microphone. hi {}",
        "{} and i have been up to something",
        "taught {} my worst joke today",
        "file under trouble: {} and me"}},
    {"sponsored", {
        "{} paid for lunch and for this post. #ad",
        "not saying {} wrote the hook. #ad",
        "me, my thoughts and my {}. #ad",
        "never recorded without {} since noon. #ad",
        "{} asked nicely, with a contract. #ad",
        "rich in flavour, thanks to {}. #ad"}},
    {"tweet", {
        "{} is out there living its own life now",
        "nobody talk to me until you've heard {}",
        "{} was nearly called 'untitled 9 final 2'",
        "writer's block has moved in. it cooks",
        "bass players deserve longer hugs",
        "i said one more take four hours ago",
        "what do i eat on tour. wrong answers only",
        "the second verse is the hard one",
        "my phone autocorrects me to 'legend'. ok",
        "which city has the best pancakes? asking",
        "deleted forty bars today. feels clean",
        "i can hear colours and they're flat",
        "thank you. that's it. that's the tweet",
        "rhyming dictionary fell on my foot. ouch"}},
    {"hottake", {
        "most love songs are about parking",
        "award shows are karaoke with better shoes",
        "nobody has ever liked a drum solo",
        "half the top 10 is one guy named kevin",
        "remixes are homework you copied",
        "the album was dead. i checked the pulse",
        "if you need smoke machines, fix the song",
        "critics clap on one and three",
        "ghostwriters should be made to haunt",
        "vinyl only sounds warm near a radiator",
        "some of you peaked at the ringtone"}},
    {"thread", {
        "how {} happened, in seven small disasters",
        "everything i got wrong in {}. a thread",
        "{}, line by line. bring a snack",
        "people keep asking about {}, so. 1/9",
        "what my first contract taught me. 1/12",
        "a thread about the worst hotel i've met",
        "how to finish a song. step one: start",
        "every instrument i've broken, ranked"}},
    {"poll", {
        "{} or {}? choose wisely, i won't",
        "next single: {} or {}",
        "settle a fight in the van: {} or {}",
        "{} at the gym, or {} in the shower?",
        "one of them stays in the drawer: {}, {}"}},
    {"subtweet", {
        "some people sing about cars they rent",
        "funny how the quiet ones chart",
        "i'd answer, but i don't speak flop",
        "imagine needing nine writers for 'yeah'",
        "somebody's hat is louder than his album",
        "not naming names. the sales won't either",
        "borrowed flow, late return, big fine",
        "i've seen better bars in a playpen",
        "it's giving opening act"}},
    {"spaces", {
        "let's talk about {}. bring your own mic",
        "{} is out and i need to hear voices",
        "live now: the true story of {}",
        "first listen party for {}. pyjamas okay",
        "you ask about {}, i dodge gracefully",
        "{} after hours. the mute button is yours"}},
    {"clip", {
        "nobody move, this is a groove",
        "the beat dropped, so did my phone",
        "my manager doesn't know i have this app",
        "rating my own high notes",
        "three seconds of talent, twelve of hair",
        "learned this dance in an elevator",
        "things only drummers do",
        "teaching my dad the chorus",
        "this sound belongs to you now"}},
    {"snippet", {
        "you didn't hear this from me",
        "should i drop it or hide it",
        "fifteen seconds of something bigger",
        "my lawyer said ten seconds. here's eleven",
        "unfinished, unmixed, unbothered",
        "if this gets loud, i'll finish it",
        "leaking myself before someone else does",
        "the chorus is still asleep in here",
        "tell me what you think it's called"}},
    {"challenge", {
        "#{}Challenge. knees at your own risk",
        "two steps, one spin, zero shame: #{}",
        "do the {}. film it. blame me",
        "#{}Dance: grandparents score double",
        "dance to {} where you shouldn't",
        "show me your kitchen version of #{}"}},
    {"duet", {
        "{} started it",
        "left side {}, right side chaos",
        "singing with {} from my bathroom",
        "{} hit that note, so i had to",
        "i practised my {} face for this",
        "nobody asked {} and me. you're welcome"}},
    {"short", {
        "{} in fifteen seconds flat",
        "{}, but on a toy piano",
        "the note in {} that took nine days",
        "i played this with oven gloves",
        "rate the scream",
        "one riff, one minute, one cold coffee",
        "vocal warm-up or haunted house?"}},
    {"lyric", {
        "{} (Official Lyric Video)",
        "{} [Lyrics]",
        "{} (Sing-Along Video)",
        "{} [Every Word, Finally]"}},
    {"bts", {
        "how we made {} (and a mess)",
        "behind {}: nobody slept",
        "the studio tour you didn't ask for",
        "what the camera didn't catch. it's here",
        "a day with the crew, uncut-ish",
        "where the snare sound came from. a bucket",
        "bloopers, tears, catering"}},
    {"vlog", {
        "a week in my life, mostly waiting",
        "i tried to cook for the band",
        "moving my piano up four floors",
        "24 hours without humming",
        "answering your questions in a car park",
        "come to rehearsal with me",
        "what's in my gig bag? crumbs",
        "i got lost on the way to my own show",
        "my honest morning routine: noon"}},
    {"live", {
        "live: playing whatever you type",
        "live: writing a song, pray for me",
        "live from the couch. dress code: socks",
        "live: request hour, no refunds",
        "live: new strings, old stories",
        "live until somebody complains"}}};

inline constexpr std::string_view BRANDS[] = {
    "Mikey Sports", "Koka Koala", "Adiddle", "Goochie", "Doritoast", "Beetz",
    "Pooma", "Red Mule", "Louie Button", "Prongles", "Balenciahuh", "Popsi"};

// clang-format on

} // namespace game::social2::model
