// What the player and the artists of the address book do with, for and against each other.
#pragma once

#include "character/friends/strings.h"

#include <array>
#include <span>

namespace game::friends::catalog {

enum class Then { NOTHING, DISS, FIGHT }; // what follows

struct FriendAction {
    i18n::Text label;
    int change = 0; // of the relationship; 0 makes peace
    int energy = 0;
    const char* description = "";
    Then then = Then::NOTHING;
};
inline constexpr int PEACE = 50; // the relationship that it leads back to

inline constexpr FriendAction MEETING{strings::MEET, 4, 4, "Hang out in person."},
    PRESENT{strings::GIFT, 3, 3, "Something they will like."},
    COMPLIMENT{strings::COMPLIMENT, 3, 2, "Praise their work."},
    CALL{strings::FACETIME, 2, 2, "A quick video call."}, MESSAGE{strings::MESSAGE, 2, 2, "Check in on them."},
    BADMOUTH{strings::BADMOUTH, -4, 3, "Talk behind their back."},
    INSULT{strings::INSULT, -8, 5, "Say it to their face."},
    MAKE_PEACE{strings::PEACE, 0, 20, "Make it right: back to 50."},
    DISS{strings::DISSTRACK, -10, 8, "A diss track. Opens the studio.", Then::DISS},
    ATTACK{strings::ATTACK, -20, 30, "A fight. One in a hundred kills you.", Then::FIGHT};

// By how the player gets on with the artist.
inline constexpr std::array WITH_FRIENDS{MEETING, PRESENT, COMPLIMENT, CALL, BADMOUTH},
    WITH_OTHERS{COMPLIMENT, CALL, MESSAGE, BADMOUTH, INSULT},
    WITH_RIVALS{MAKE_PEACE, BADMOUTH, INSULT, DISS, ATTACK};

// What an artist who likes the player may ask for when a week ends.
struct FriendActivity {
    i18n::Text text; // after the artist's name
    int gain = 0;    // relationship won by a yes, or lost by a no
    int energy = 0;  // of a yes
    const char* yes = "";
    std::array<const char*, 10> about{}; // in the artist's words
};
inline constexpr std::array<FriendActivity, 4> ACTIVITIES{
    {{strings::event::MEET,
      4,
      4,
      "MEET UP",
      {"There is a new diner with a jukebox. It only plays B-sides.",
       "I finished a song, and somebody should hear it before I change my mind.",
       "Rehearsal ended early. I still have the good chairs.",
       "I found a bench with a view of nothing. It is perfect.", "The record shop is closed, and I have the key.",
       "I have two tickets for a band whose name I can't say.", "My new studio is finished. It only lacks a floor.",
       "The ice rink is open, and I own one skate.", "I baked something. Bring a spoon, to be safe.",
       "There is a market with old records, and an umbrella is included."}},
     {strings::event::CALL,
      3,
      3,
      "PICK UP",
      {"I have a chorus, and nobody here is awake.", "I am stuck in a lift with a tuba player. Talk to me.",
       "Nothing happened. I only wanted to tell somebody.", "I wrote it down three times. It is easier to say.",
       "There is a bird in the vocal booth.", "I am at the airport, and my guitar is in another country.",
       "I can't say who it was, but I can do the voice.",
       "The lights are out, and I have only learned the loud songs.",
       "I dreamed a melody. Stay on the line until I find a pen.",
       "The interview went well. I answered a question nobody had asked."}},
     {strings::event::MESSAGE,
      2,
      2,
      "READ IT",
      {"You will want to sit down. There is a picture.", "It is short. I rewrote it all night.",
       "I heard your voice in a shop, and bought a lamp.", "I need a word that rhymes with Thursday.",
       "Your gloves have turned up. They are in my video now.", "It is a map. The cross is where I lost my hat.",
       "It has no words in it, only a snare drum.", "I counted our songs, and got a different number twice.",
       "There are nine of them. Begin with the last.", "My mother wants to know if you eat enough."}},
     {strings::event::HELP,
      5,
      8,
      "HELP OUT",
      {"The middle of my song falls down. Can you hold one end?", "I am moving house, and there is a piano.",
       "The soundcheck is in an hour, and our singer has a cold.",
       "The van is full, and the drums are still outside.", "I promised them a choir, and I am one person.",
       "The lift is broken, and the organ is on the fourth floor.", "I need somebody who sounds like a crowd.",
       "My speech is tonight. It has a beginning.",
       "The video needs somebody who can hold a lamp and keep a secret.",
       "I borrowed a stage, and they want it back by noon."}}}};

// What an artist does for a friend who asks.
struct FavorDef {
    const char *kind, *title, *blurb;
    int minRelationship, energy;
    int spend; // relationship paid
    int cooldownWeeks;
};
inline constexpr FavorDef SHOUTOUT{
    "shoutout", "ASK FOR A SHOUT-OUT", "They post about you: popularity +1, +2 from a star.", 65, 6, 5, 8},
    INTRODUCTION{"introduction",
                 "ASK FOR AN INTRODUCTION",
                 "They put you in touch with an artist you could not reach.",
                 85,
                 8,
                 6,
                 12};
inline constexpr std::array FAVORS{SHOUTOUT, INTRODUCTION};
inline constexpr int INTRODUCED = 5; // relationship that a new contact begins with on top

} // namespace game::friends::catalog
