// Songs on their way: written, paid, worked on and moved between albums until they are released.
#pragma once

#include "core/outcome.h"
#include "music/origins/store.h"
#include "music/songs/model.h"

#include <array>
#include <string>

namespace game::songs::store {

// ---- who is asked to join in

struct Artist {
    int64_t id = 0;
    std::string name;
    int64_t price = 0;
    int relationship = 0;
    int64_t fee() const { return model::discounted(price, relationship); } // friends give a discount
};
using Features = std::array<std::optional<Artist>, model::SLOTS>; // in their places, the first at 0
Features features(db::Connection&, int who);                      // those chosen for the song that is being written
void choose(db::Connection&, int who, int64_t artist, int place); // places count from 1
void dropFeature(db::Connection&, int who, int place);            // later ones move up
void dropFeatures(db::Connection&, int who);

// Whom the player knows well enough and hasn't chosen yet.
std::vector<Artist> byLetter(db::Connection&, int who, char letter);                  // dearest first
std::vector<Artist> affordable(db::Connection&, int who, int64_t cash, size_t count); // the same
std::vector<Artist> byPrice(db::Connection&, int who, double above, double below);    // by name

// ---- writing

struct Choice {
    std::string label;
    int64_t price = 0;
    double value = 0; // the part of the song; the skill of whoever does it where `own`
    bool own = false; // nobody is hired: the player does it, or a member of the band
    int member = 0;   // of the band
};
struct Album {
    int64_t id = 1; // the singles
    std::string name;
};
// All that the form offers, at the prices of this career.
struct Form {
    std::vector<Choice> lyrics, producers, studios, flow, voice; // there is a choice of the last two in a band only
    std::vector<Album> albums;
    struct Chosen { // at first the best of the band, and a label's own studio if there is one
        size_t lyrics = 0, producer = 0, studio = 0, flow = 0, voice = 0, album = 0;
    } chosen;
};
Form form(db::Connection&, int who);

struct Sheet { // the filled form
    std::string title;
    int64_t album = 1;
    Choice lyrics, producer, studio, flow, voice;
    std::string_view subgenre;
    std::optional<origins::store::Origin> origin; // a cover or remix
};
int64_t next(db::Connection&); // the number that the next song gets
// The song waits until it is paid or taken back; nobody sees it before.
void write(db::Connection&, int who, const Sheet&);
void takeBack(db::Connection&, int who);

// ---- its bill

struct Prices { // of the chosen lyrics, producer and studio
    int64_t lyrics = 0, producer = 0, studio = 0;
};
struct Bill {
    int64_t song = 0;
    std::string title, genre; // of the song
    std::array<int64_t, model::SLOTS> features{};
    int64_t sum = 0;
    std::optional<int> discount; // per cent, by a running label contract
    int64_t total = 0;
};
Bill bill(db::Connection&, int who, const Prices&);

Outcome pay(db::Connection&, int who, const Prices&);

// ---- unreleased songs

struct Song {
    int64_t id = 0;
    std::string title;
    int64_t album = 1;
    int steps = 0; // of its announcement
    int week = 1, year = 0;
    double lyrics = 0, flow = 0, prod = 0, voice = 0, quality = 0;
    std::string feat1, feat2, feat3;
    double rating() const; // the mean of its parts, cut to one decimal
};
std::vector<Song> unreleased(db::Connection&, int who); // newest first
std::optional<Song> song(db::Connection&, int who, int64_t id);

Outcome boost(db::Connection&, int who, int64_t song, bool lyrics); // works on the lyrics, or else on the flow
void rename(db::Connection&, int who, int64_t song, const std::string& title);
void remove(db::Connection&, int who, int64_t song);
// A feature that keeps something about songs forgets it with them:
//     static const songs::store::Forgotten entry(forget);
struct Forgotten {
    using Forget = void (*)(db::Connection&, int who, int64_t song);
    explicit Forgotten(Forget);
};
void moveTo(db::Connection&, int who, int64_t song, int64_t album);
std::vector<Album> albumsFor(db::Connection&, int who, int64_t except);

// The artists that a song already has count as chosen, so that nobody is asked twice.
void markCredits(db::Connection&, int who, const Song&);
// Pays the chosen artists and writes them into the song's empty places.
Outcome addFeatures(db::Connection&, int who, int64_t song);

} // namespace game::songs::store
