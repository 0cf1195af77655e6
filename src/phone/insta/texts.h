// What people write on InstaGraph: small letters, no full stop, one picture a line.
#pragma once

#include "core/pool.h"

namespace game::insta::texts {

// clang-format off

// As long as fits beside the name.
inline constexpr Pool<22> ARTISTS({
    "day nine, the drums have their own chair",
    "soundcheck for two chairs and a mop",
    "whoever bought the socks, thank you",
    "third coat of the day, first scene",
    "we kept the mistake, it sang better",
    "new stage lamp. it has opinions",
    "you sang the quiet part quietly",
    "tour snacks, sorted by regret",
    "the shirts are here. mine is a tent",
    "they ordered rain, and paid for it",
    "still here because you are",
    "my good hat has its own seat in the van",
    "finished at dawn, said nothing, went home",
    "ironed this in a hotel lift",
    "somebody drew us on a napkin. we're taller",
    "learning the middle again, it had moved",
    "one lamp, one chair, the whole song",
    "the director said less. i had just arrived",
    "signed a bread roll tonight, an honour",
    "rehearsed the bow more than the song",
    "long road, warm crisps, good people",
    "every night one of you starts the clapping"});

inline constexpr Pool<20> FANS({
    "three outfits, one concert, no regrets",
    "found the record under somebody's lamp",
    "my voice is still at the venue",
    "the tour shirt is formal wear now",
    "ate all the snacks before the first act",
    "went alone, came home with six friends",
    "wore sequins, set off a door",
    "this record smells like a good garage",
    "the scarf is longer than my street",
    "held this ticket all day at work",
    "we matched by accident, all nine of us",
    "first concert for my mum. she pushed",
    "no picture came out, perfect evening",
    "borrowed the boots, kept the evening",
    "the poster hangs where the mirror was",
    "two songs in, my hair gave up",
    "saved for this one coin at a time",
    "my top drawer is a merch table now",
    "played the second side first, on purpose",
    "home again. ears ringing, one glove"});

inline constexpr Pool<14> CREATORS({
    "Why the second verse is always the honest one",
    "Album covers, sorted by how cold they look",
    "Seven songs that end before you are ready",
    "How a room gets into a recording",
    "The quietest drum fills of all time",
    "A short history of counting to four",
    "Ten intros that deserve a song",
    "Key changes that somebody should have announced",
    "What a producer hears when you hear nothing",
    "Great songs about very small things",
    "Handclaps, from shy to unstoppable",
    "We reviewed a microphone by whispering to it",
    "The best last seconds on any record",
    "Three chords that did all the work"});

// One idea a post, closed with a full stop.
inline constexpr Pool<8> BRANDS({
    "New headphones. They fold, you don't have to.",
    "Our quietest fan now cools our loudest amplifier.",
    "The case survived the van. So did the guitar.",
    "A strap that stays where you put it.",
    "Sale on stands. Everything else is lying down.",
    "Shirts again. This time with shoulders.",
    "Earplugs. For people who want to keep doing this.",
    "One button less. We checked, you never used it."});

// Under anything at all: a picture, a birth, a sandwich.
inline constexpr Pool<39> COMMENTS({
    "i'd queue for this", "looked twice, then again", "sent to everyone i like", "belongs on a stamp",
    "softly unbelievable", "i sat up straight", "nobody else could", "ten lamps out of ten",
    "proud from over here", "quietly magnificent", "made my lunch better", "perfect amount of everything",
    "exactly this", "this one stays", "warm like a radiator", "can't add anything",
    "saved it twice", "lovely, slightly unfair", "you did that", "read it standing up",
    "worth being awake for", "my day's best bit", "told my sandwich about it", "please never explain this",
    "so much in so little", "i clapped, alone, here", "put my snack down", "good, very good, good",
    "this is why windows exist", "instantly my favourite", "no notes, one sigh", "we needed this one",
    "a long nod from me", "gold, but friendlier", "i'll be thinking about this", "a firm, quiet yes",
    "still looking", "hello, this is wonderful", "everything i wanted to say"});

inline constexpr Pool<22> MESSAGES({
    "i played your song to the empty flat. it felt moved in",
    "we argued in the car, then your song came on",
    "my shift ends at six. you are at ten past five",
    "i don't write to people. hello",
    "thank you for the quiet bit near the end",
    "my daughter corrects me when i sing you",
    "i was having a small day. it got bigger",
    "you sound like somebody who returns things",
    "the ticket is in the good drawer",
    "my brother and i only agree on you",
    "your voice has been in my kitchen a lot lately",
    "i moved away, and you came along",
    "somebody hummed you at the dentist. it helped",
    "i'm fifty, and i made a poster",
    "sorry, i told my whole choir about you",
    "i never sing. i sang",
    "you don't know me, but thank you for last year",
    "is it strange that your song smells of oranges",
    "please eat something warm today",
    "my gran asks how you are. so do i",
    "this was a long message. i kept the end",
    "whatever you make next, i'm already on my way"});

inline constexpr Pool<16> REPLIES({
    "oh! a message from you",
    "i read this in the lift, twice",
    "thank you, truly",
    "that is very kind of you",
    "i have to sit down for a moment",
    "noted, with a big smile",
    "you're good at this",
    "deal. and thank you",
    "i'll keep that one",
    "well, now my evening is made",
    "same to you, with extra gravy",
    "showing this to my sister",
    "happy you said so",
    "that means more than you know",
    "right back at you, carefully",
    "ha, fair enough"});

// On a story, one to three words.
inline constexpr Pool<14> STORIES({
    "back in there", "still recording", "louder, they said", "bus, again", "the window seat", "boxes of shirts",
    "hello, you lot", "thank you, tonight", "new strings", "doors soon", "lost my capo", "wrong hotel",
    "almost a song", "sleepy and grateful"});

// clang-format on

} // namespace game::insta::texts
