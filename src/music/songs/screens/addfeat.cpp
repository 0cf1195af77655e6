// FEATURES: the three places for other artists on a song, and the search for whom to ask.
#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "music/charts/look.h"
#include "music/songs/store.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace game::songs {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

int64_t songAtWork() {
    auto& variables = scenes::variables();
    auto found = variables.find("featsong");
    return found == variables.end() ? 0 : std::any_cast<int64_t>(found->second);
}

class Features : public Scene {
    bool forSong = false; // an unreleased one that exists already

    void create(const Params& params) override {
        forSong = params["fromSong"].whole() == 1;
        std::array<std::string, model::SLOTS> credits{"-", "-", "-"};
        if (forSong) {
            if (std::optional<store::Song> song = store::song(db(), who(), songAtWork())) {
                store::markCredits(db(), who(), *song);
                credits = {song->feat1, song->feat2, song->feat3};
            }
        }
        store::Features chosen = store::features(db(), who());

        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        page::backdrop(view());
        double top = page::header(view(), "FEATURES",
                                  {.onBack = [this] { forSong ? leave() : leaveTo("newsong"); },
                                   .cash = career::record(db(), who()).cash});

        double height =
            std::clamp(std::floor((screen.bottom - top - 16 - 20 - (forSong ? 60 : 0)) / 3), 76.0, 100.0);
        int64_t total = 0;
        bool open = true; // the first empty place can be filled
        double y = top;
        for (int place = 1; place <= model::SLOTS; place++, y += height + 10) {
            const std::string& credit = credits[size_t(place - 1)];
            const std::optional<store::Artist>& artist = chosen[size_t(place - 1)];
            Ref<Group> card = view().add<Group>();
            card->x = left;
            card->y = y;
            if (credit != "-") {
                draw(card, width, height, place, credit, place, "");
            } else if (artist) {
                total += artist->fee();
                draw(card, width, height, place, artist->name, artist->id, functions::dollars(artist->fee()));
                remover(card, width, height, place);
            } else {
                adder(card, width, height, place, open);
                open = false;
            }
        }
        page::ornament(view(), forSong ? y + 60 : y, "images/awards/culture.png", page::accent::pink);
        if (forSong) {
            kit::button(view(), {.label = "OK - $" + functions::comma(total),
                                 .left = left,
                                 .top = y + 6,
                                 .width = width,
                                 .height = 48,
                                 .onTap = [this] { pay(); }});
        }
        functions::mask(view());
    }

    static void draw(Group& card, double width, double height, int place, const std::string& name, int64_t artist,
                     const std::string& fee) {
        constexpr double FACE = 46, TEXT = 18 + FACE + 12;
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised});
        kit::label(card, "FEAT " + std::to_string(place), 18, 18,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5});
        if (name.empty()) return;
        double middle = height / 2 + (fee.empty() ? 6 : 0);
        charts::look::avatar(card, name, artist, 18, height - FACE - 10, FACE, FACE / 2);
        kit::shrink(kit::label(card, name, TEXT, middle, {.font = font::black, .size = 20, .anchorY = 0.5}),
                    width - 72 - TEXT, 10);
        if (!fee.empty())
            kit::label(card, fee, TEXT, middle + 22,
                       {.font = font::semi, .size = 13, .color = color::good, .anchorY = 0.5});
    }

    void remover(Group& card, double width, double height, int place) {
        Ref<Rect> ground = kit::rect(card, width - 60, height / 2 - 22, 44, 44, color::fill, 22);
        if (Ref<Image> sign = icons::draw(card, "delete", width - 38, height / 2, 18, color::bad))
            sign->takesTouches = false;
        ground->name = "delete " + std::to_string(place);
        kit::onTap(ground, [this, place] {
            store::dropFeature(db(), who(), place);
            reload();
        });
    }

    void adder(Group& card, double width, double height, int place, bool open) {
        draw(card, width, height, place, "", 0, "");
        Ref<Rect> ground =
            kit::rect(card, width / 2 - 24, height / 2 - 24, 48, 48, open ? color::accent : color::disabled, 24);
        if (Ref<Image> sign = icons::draw(card, "add", width / 2, height / 2, 22)) {
            sign->alpha = open ? 1 : 0.3;
            sign->takesTouches = false;
        }
        if (!open) return;
        ground->name = "add " + std::to_string(place);
        kit::onTap(ground, [this, place] { leaveTo("addfeat2", {{"nr", place}, {"fromSong", int(forSong)}}); });
    }

    void pay() {
        if (Outcome paid = store::addFeatures(db(), who(), songAtWork()); !paid) return answer(paid);
        leave();
    }

    void leave() { // for the song; whoever was chosen and isn't paid stays away
        int64_t song = songAtWork();
        store::dropFeatures(db(), who());
        scenes::variables()["featsong"] = int64_t(0);
        leaveTo("song", {{"id", song}});
    }
};

class ArtistPicker : public Scene {
    int place = 1, fromSong = 0;
    double top = 0, left = 0, width = 0;
    int64_t cash = 0; // left for another artist
    Ref<Group> list;
    Ref<engine::TextField> lower, upper;

    void create(const Params& params) override {
        place = params["nr"].whole(1);
        fromSong = params["fromSong"].whole();
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        cash = career::record(db(), who()).cash;
        page::backdrop(view());
        top = page::header(view(), "CHOOSE AN ARTIST", {.onBack = [this] { back(); }, .cash = cash});
        search();
        if (fromSong == 0) // there the present guests are paid
            for (const auto& chosen : store::features(db(), who())) cash -= chosen ? chosen->fee() : 0;
        top += 48 + 12;
        list = view().add<Group>();
        letters();
        functions::mask(view());
    }

    void back() {
        lower->blur();
        upper->blur();
        leaveTo("addfeat", {{"fromSong", fromSong}});
    }

    void search() {
        constexpr double HEIGHT = 48;
        int64_t most = cash > 1'000'000 ? 1'000'000 : cash > 500 ? cash : 500'000;
        double field = (width - 52 - 60) / 2, middle = top + HEIGHT / 2;
        kit::surface(view(), left, top, width - 56, HEIGHT, {.radius = HEIGHT / 2, .paint = color::surfaceRaised});
        kit::label(view(), "$", left + 18, middle,
                   {.font = font::black, .size = 16, .color = color::textDim, .anchorY = 0.5});
        auto bound = [&](double x, int64_t value, const char* name) {
            Ref<engine::TextField> made =
                view().add<engine::TextField>(field, 32,
                                              engine::FieldOptions{.text = std::to_string(value),
                                                                   .font = font::semi,
                                                                   .size = 15,
                                                                   .align = Align::CENTER,
                                                                   .keyboard = engine::Keyboard::NUMBER});
            made->x = x + field / 2;
            made->y = middle;
            made->name = name;
            return made;
        };
        lower = bound(left + 28, 0, "from");
        kit::label(view(), "-", left + 32 + field, middle,
                   {.font = font::black, .size = 16, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        upper = bound(left + 36 + field, most, "to");
        Ref<Rect> ground = kit::rect(view(), left + width - HEIGHT, top, HEIGHT, HEIGHT, color::accent, HEIGHT / 2);
        if (Ref<Image> sign = icons::draw(view(), "search", left + width - HEIGHT / 2, middle, 20))
            sign->takesTouches = false;
        ground->name = "search";
        kit::onTap(ground, [this] {
            lower->blur();
            upper->blur();
            double from = 0, to = 0;
            functions::number(lower->text(), from);
            if (!functions::number(upper->text(), to)) return show({});
            std::vector<store::Artist> found = store::byPrice(db(), who(), from, to);
            if (found.empty()) { // then what the cheapest of the others cost
                found = store::byPrice(db(), who(), from, std::numeric_limits<double>::max());
                std::ranges::stable_sort(found, {}, &store::Artist::price);
            }
            show(std::move(found));
        });
    }

    static constexpr double ROW = 52;

    // The dearest artists that the player can pay, and everybody by letter.
    void letters() {
        constexpr int COLUMNS = 4, SHOWN = 3;
        page::scroll(list, top, [this](Group& content, double width) {
            double y = 0;
            std::vector<store::Artist> best = store::affordable(db(), who(), cash, SHOWN);
            if (!best.empty()) y = page::sectionHeader(content, y, "YOU CAN AFFORD");
            for (const store::Artist& artist : best) {
                Ref<Group> group = content.add<Group>();
                group->y = y;
                row(group, width, artist);
                y += ROW + page::GAP;
            }
            if (!best.empty()) y = page::sectionHeader(content, y + 4, "EVERYBODY YOU KNOW");
            double tile = (width - (COLUMNS - 1) * page::GAP) / COLUMNS;
            for (int i = 0; i < 26; i++) {
                char letter = char('A' + i);
                double x = i % COLUMNS * (tile + page::GAP), top = y + i / COLUMNS * (ROW + page::GAP);
                Ref<Rect> ground =
                    kit::surface(content, x, top, tile, ROW, {.radius = 16, .paint = color::surfaceRaised});
                kit::label(content, {letter, char('a' + i)}, x + tile / 2, top + ROW / 2,
                           {.font = font::black, .size = 17, .centred = true});
                kit::onTap(ground, [this, letter] { show(store::byLetter(db(), who(), letter)); });
            }
            return y + 7 * (ROW + page::GAP) - page::GAP;
        });
    }

    void row(Group& parent, double width, const store::Artist& artist) {
        page::Row row = page::row(parent, 0, width, ROW);
        if (artist.fee() > cash) parent.alpha = 0.45;
        constexpr double FACE = 34, TEXT = 9 + FACE + 12;
        charts::look::avatar(parent, artist.name, artist.id, 9, (ROW - FACE) / 2, FACE, FACE / 2);
        kit::shrink(kit::label(parent, artist.name + " ($" + functions::comma(artist.fee()) + ")", TEXT, ROW / 2,
                               {.font = font::semi, .size = 15, .anchorY = 0.5}),
                    width - TEXT - 14, 9);
        kit::onTap(row.surface, [this, id = artist.id] {
            store::choose(db(), who(), id, place);
            back();
        });
    }

    void show(std::vector<store::Artist> artists) {
        list->clear();
        if (artists.empty())
            return page::nothing(list, top, "Nobody you know well enough", "images/friends.png",
                                 page::accent::teal);
        std::ranges::stable_partition(artists, [this](const store::Artist& each) { return each.fee() <= cash; });
        size_t count = artists.size();
        page::rows(list, top, count, ROW,
                   [this, artists = std::move(artists)](Group& parent, double width, size_t i) {
                       row(parent, width, artists[i]);
                   });
    }
};

const scenes::Entry<Features> features("addfeat");
const scenes::Entry<ArtistPicker> picker("addfeat2");

} // namespace
} // namespace game::songs
