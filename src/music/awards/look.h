// What the award screens draw alike: the colours of a show, its emblem and statuette, the stage, and the hall's
// sounds.
#pragma once

#include "music/awards/model.h"
#include "ui/kit.h"

namespace game::db {
class Connection;
}

namespace game::awards::look {

Color mix(Color from, Color to, double part);

struct AwardPalette {
    Color main;  // titles, bars, borders
    Color deep;  // panels
    Color stage; // the floor
    Color light, dark;
    Color ink; // on main and light
};
AwardPalette palette(Color main = ui::theme::color::gold);
Gradient metal(Color color, engine::Toward toward = engine::Toward::DOWN);

// A soft light around (x, y); `flat` presses it together.
Ref<Image> glow(Group& parent, double x, double y, double radius, Color color, double intensity = 0.5,
                double flat = 1);
// The same, and it swells for ever, with motion on.
void breathe(Ref<Object> light, double scale = 1.1, double time = 1800);

// The picture of a show, centred on (x, y); the cup for a key that has none.
Ref<Image> emblem(Group& parent, const std::string& key, double x, double y, double size);
// Standing on (x, y).
Ref<Image> statuette(Group& parent, const std::string& key, double x, double y, double height, bool muted = false);

void board(Group& parent, double x, double y, double width); // of wood, with its upper edge at y

// Curtains, lamps and the backs of the first rows, behind the whole screen. Dust moves in the light with motion on.
void stage(Group& parent, Color color, int seed = 11);

// A card in the colours of a show with its emblem in the right corner, as high as its text turns out.
struct ShowCard {
    static constexpr double INSET = 16, EMBLEM = 92;
    Ref<Group> group;
    Ref<Rect> ground;
    double room = 0;                                                   // beside the emblem
    double title(const std::string& text, double y, double size = 22); // its words stay whole; answers its bottom
    double close(double bottom, double gap = 12);                      // answers the y below the card
};
ShowCard showCard(Group& parent, double y, double width, const catalog::Ceremony& show);

std::string caps(const std::string& text); // in capitals with air between them

struct ChipOptions {
    double size = 10, pad = 18, height = 22;
    Color ink = engine::WHITE;
    Paint fill = Color{1, 1, 1, 0.12};
    std::optional<Color> stroke;
    double anchorX = 0.5; // 0: begins at x; 1: ends there
    double fit = 0;       // the text becomes smaller, until the chip is no wider
};
struct Chip {
    Ref<Group> group;
    double width = 0;
};
Chip chip(Group& parent, const std::string& text, double x, double y, const ChipOptions& options = {});

void button(Group& parent, const std::string& text, const engine::Box& place, const AwardPalette& palette,
            ui::kit::Handler onTap);

// ---- nominees

// Works are named before their artists, who otherwise stand alone.
struct Names {
    std::string first, second;
};
Names names(const model::Nominee& nominee);
// The player's face, or another's initials; (x, y) is the middle.
void face(Group& parent, db::Connection& db, int who, const model::Nominee& nominee, double x, double y,
          double size);

// ---- sounds

// The effects of the hall share four channels: a fifth one ends the oldest. They follow the phone's switch.
int sound(const std::string& name, double volume = 1, double duration = 0); // the channel, or 0
void fadeSound(int channel, double time = 400);
void stopSounds();

} // namespace game::awards::look
