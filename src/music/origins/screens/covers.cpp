// COVERS & REMIXES: the songs that can be recorded anew.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/origins/look.h"
#include "music/sleeve/sleeve.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <algorithm>

namespace game::origins {

namespace {

using namespace ui;
using store::CoverCandidate;
namespace color = theme::color;
namespace font = theme::font;

constexpr Color PURPLE{0.72, 0.36, 0.98};
constexpr size_t CLASSICS = 30; // shown
constexpr double HEIGHT = 106;  // of a song

struct Button {
    std::string caption;
    std::string_view kind;
    Color tint;
};

class Covers : public Scene {
    bool free = true;
    bool analog = false;

    void create(const Params& params) override {
        analog = era::store::isAnalog(db(), who());
        const career::Record me = career::record(db(), who());
        free = me.free();
        int tab = std::clamp(params["tab"].whole(1), 1, 3);
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double top = page::header(view(), "COVERS & REMIXES", {.onBack = [this] { leaveTo("unreleased"); }});
        kit::segmented(view(), {.items = {"HITS NOW", "CLASSICS", "YOUR SONGS"},
                                .left = screen.left + page::MARGIN,
                                .top = top,
                                .width = screen.width - 2 * page::MARGIN,
                                .selected = size_t(tab - 1),
                                .onSelect = [this, tab](size_t i) {
                                    if (int(i) + 1 != tab) turnTo({{"tab", int(i) + 1}});
                                }});
        std::vector<CoverCandidate> songs;
        double width = 0, y = 0;
        Ref<ScrollView> list = page::scroll(view(), top + 32 + 12, [&](Group& content, double own) {
            width = own;
            if (me.jailed())
                y = paragraph(content, y, width, "You're in prison now. You can't record songs.", color::bad);
            return y = explain(content, y, width, tab, songs);
        });
        if (!songs.empty()) {
            size_t texts = list->content().count();
            list->rows(
                songs.size(), HEIGHT + page::GAP,
                [this, songs, width](Group& row, size_t i) { card(row, width, songs[i]); }, y);
            motion::cascade(list->content(), {.from = texts});
        }
        functions::mask(view());
    }

    static double paragraph(Group& content, double y, double width, const std::string& text, Color color) {
        Ref<engine::Label> label =
            kit::label(content, text, 4, y, {.size = 13, .color = color, .width = width - 8});
        return y + label->height() + 12;
    }

    // What the tab is for, and its songs.
    double explain(Group& content, double y, double width, int tab, std::vector<CoverCandidate>& songs) {
        std::string royalty = std::to_string(int(model::ROYALTY * 100)) + "% of what your cover earns.";
        std::string text, empty;
        if (tab == 1) {
            text = "Record a hit of today. The original artist gets " + royalty + " With a relationship of " +
                   std::to_string(model::OFFICIAL_RELATIONSHIP) +
                   "+ you can make it an official remix with them on it.";
            empty = "Nothing is selling this week.";
            songs = store::hits(db(), who());
        } else if (tab == 2) {
            text = "Songs people grew up with reach the most when they are 20 to 30 years old. The original artist "
                   "gets " +
                   royalty;
            empty = "No classics yet.";
            songs = store::classics(db(), who());
            if (songs.size() > CLASSICS) songs.resize(CLASSICS);
        } else {
            text = "A new remix is a new song: new features, the same lyrics, a little less luck than the original "
                   "- and "
                   "the original comes back when it is out.";
            empty = "Release a song first.";
            songs = store::ownSongs(db(), who());
        }
        y = paragraph(content, y, width, text, color::textDim);
        return songs.empty() ? paragraph(content, y + 8, width, empty, color::text) : y;
    }

    std::string line(const CoverCandidate& song) {
        if (song.srcKind != model::OWN) return song.artist;
        std::string line = i18n::english(analog ? "# {play|plays} · #" : "# {stream|streams} · #",
                                         functions::comma(song.views), song.year);
        if (song.remixes > 0)
            line += " · " + std::to_string(song.remixes) + (song.remixes > 1 ? " remixes" : " remix");
        return line;
    }

    void card(Group& content, double width, const CoverCandidate& song) {
        constexpr double INSET = 16, ART = 46, TEXT = 68, BUTTON = 30, LEAST = 90;
        bool own = song.srcKind == model::OWN;
        kit::surface(content, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        auto genre = statkit::GENRE_COLORS.find(song.genre);
        if (own) {
            sleeve::song(content, db(), who(), song.id, 12, 10, ART);
        } else {
            Color tint = genre == statkit::GENRE_COLORS.end() ? color::textDim : genre->second;
            sleeve::small(content, sleeve::ofOthers(song.title, song.genre, song.year), 12, 10, ART);
            kit::rect(content, 5, 14, 3, ART - 8, tint, 1.5); // clear of the buttons below
        }
        double room = width - TEXT - INSET;
        if (!own) {
            Ref<Label> factor = kit::label(content, "x" + functions::fixed(song.factor, 2), width - INSET, 19,
                                           {.font = font::black,
                                            .size = 17,
                                            .color = song.factor >= 0.995 ? color::good : color::bad, // as it reads
                                            .anchorX = 1,
                                            .anchorY = 0.5});
            Ref<Label> reach =
                kit::label(content, "REACH", width - INSET, 36,
                           {.font = font::bold, .size = 9, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            room -= std::max(factor->width(), reach->width()) + 8;
        }
        auto text = [&](const std::string& text, double at, const char* font, double size, Color color) {
            engine::fitText(
                kit::label(content, text, TEXT, at, {.font = font, .size = size, .color = color, .anchorY = 0.5}),
                {.width = room, .smallest = 8, .ending = "…"});
        };
        text(i18n::named(song.title), 20, font::black, 16, color::text);
        auto note = [&](const std::string& words, double at) {
            kit::label(content, words, TEXT, at,
                       {.font = font::medium, .size = 12, .color = color::textDim, .width = room, .anchorY = 0.5})
                ->lines = 1;
        };
        note(line(song), 39);
        if (!own) note(i18n::tr(song.genre) + " · " + std::to_string(song.year), 55);

        std::vector<Button> buttons{own ? Button{i18n::tr("NEW REMIX"), model::REMIX, PURPLE}
                                        : Button{look::COVER, model::COVER, PURPLE}};
        if (song.official) buttons.push_back({i18n::tr("OFFICIAL REMIX"), model::OFFICIAL, page::accent::teal});
        double right = width - 12;
        for (const Button& button : buttons) {
            double w =
                std::max(LEAST, engine::measure(button.caption, {.font = font::semi, .size = 12}).width + 24);
            right -= w;
            kit::Glass glass = kit::glass(content, right, HEIGHT - BUTTON - 8, w, BUTTON,
                                          {.radius = BUTTON / 2,
                                           .shadow = false,
                                           .tint = free ? button.tint : color::disabled,
                                           .tintAlpha = 0.7});
            kit::label(glass.group, "", w / 2, BUTTON / 2,
                       {.font = font::semi, .size = 12, .alpha = free ? 1 : 0.4, .anchorX = 0.5, .anchorY = 0.5})
                ->text = button.caption; // translated already
            if (free)
                kit::onTap(glass.ground, [this, kind = std::string(button.kind),
                                          srcKind = std::string(song.srcKind), id = song.id] {
                    if (!look::write(*this, {kind, srcKind, id}))
                        kit::toast(view(), "NOT POSSIBLE", kit::Kind::BAD);
                });
            right -= 8;
        }
    }
};

const scenes::Entry<Covers> entry("covers");

} // namespace
} // namespace game::origins
