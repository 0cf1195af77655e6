// ADD SINGLES: released singles that shall stand on an album, too.
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/releases/store.h"
#include "music/releases/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <unordered_map>

namespace game::releases {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEIGHT = 64, COVER = 44;

class AddSingles : public Scene {
    int64_t album = 0;
    Value::List order; // of the first picture: no song moves from under the finger

    void create(const Params& params) override {
        album = int64_t(params["id"].number());
        std::vector<store::Single> singles = store::singles(db(), who(), album);
        std::unordered_map<int64_t, size_t> places;
        for (const Value& id : params["order"].list()) places.emplace(int64_t(id.number()), places.size());
        if (!places.empty())
            std::ranges::sort(singles, {}, [&](const store::Single& single) { return places[single.id]; });
        for (const store::Single& single : singles) order.emplace_back(single.id);
        auto added = std::ranges::count(singles, album, &store::Single::album);
        page::backdrop(view());
        double top = page::header(view(), strings::u_album::ADD_SINGLES,
                                  {.onBack = [this] { back(); }, .subtitle = std::to_string(added) + " added"});
        if (singles.empty())
            page::nothing(view(), top, "No released singles yet", icons::get("song"), page::accent::pink);
        else
            page::rows(view(), top, singles.size(), HEIGHT,
                       [this, singles](Group& row, double width, size_t i) { draw(row, width, singles[i]); });
        functions::mask(view());
    }

    void back() { leaveTo("u_album", {{"id", album}}); }

    void draw(Group& row, double width, const store::Single& single) {
        constexpr double INSET = 16, ICON = 26, LEFT = COVER + 22;
        bool on = single.album == album, free = single.album == 0;
        Ref<Rect> card =
            kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        if (on)
            kit::surface(row, 0, 0, width, HEIGHT,
                         {.radius = page::ROW_RADIUS, .paint = color::tint, .alpha = 0.25});
        page::cover(row, covers::single(single.id), 10, 10, COVER)->radius = 10;
        double room = width - LEFT - INSET - (on || free ? ICON + 12 : 0);
        Ref<engine::Label> title =
            kit::label(row, i18n::named(single.title), LEFT, HEIGHT / 2 - 9,
                       {.font = font::semi, .size = 16, .alpha = on || free ? 1 : 0.55, .anchorY = 0.5});
        engine::fitText(title, {.width = room, .smallest = 16, .ending = "…"});
        std::string line = std::to_string(single.year);
        if (!on && !free) line += " • " + i18n::named(single.albumName);
        engine::fitText(
            kit::label(row, line, LEFT, HEIGHT / 2 + 12, {.size = 12, .color = color::textDim, .anchorY = 0.5}),
            {.width = room, .smallest = 12, .ending = "…"});
        if (!on && !free) return;
        Ref<Image> sign = icons::draw(row, "create", width - INSET - ICON / 2, HEIGHT / 2, ICON - 4,
                                      on ? color::tint : color::text);
        sign->rotation = on ? 45 : 0;
        sign->takesTouches = false;
        kit::onTap(card, [this, on, id = single.id] {
            on ? store::takeOff(db(), who(), album, id) : store::add(db(), who(), album, id);
            reload({{"order", order}}); // there may be more to add
        });
    }
};

const scenes::Entry<AddSingles> entry("sta", "SELECT id FROM albums WHERE released = 0");

} // namespace
} // namespace game::releases
