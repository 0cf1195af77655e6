// SHORT CLIP: fifteen seconds of a song, and the hope that everybody shares them.
#include "career/record.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "ui/numbers.h"
#include "ui/scene.h"

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class ShortClip : public Scene {
    std::optional<store::Song> song;
    Platform platform = Platform::TICTOK;
    std::string hook;
    int moment = catalog::THE_HOOK;

    void create(const Params& params) override {
        song = store::song(db(), who(), params["id"].whole());
        platform = catalog::clipOn(params["platform"].text());
        hook = params["hook"].text("dance");
        if (int chosen = int(params["moment"].whole())) moment = chosen;
        page::backdrop(view());
        if (!song) {
            page::header(view(), "SHORT CLIP", {.onBack = [this] { leaveTo("unr_vid"); }});
            return functions::mask(view());
        }
        career::Record me = career::record(db(), who());
        std::string back = params["back"].text("video_kind");
        double top = page::header(view(), "SHORT CLIP",
                                  {.onBack =
                                       [this, back] {
                                           leaveTo(back, {{"id", song->id}});
                                       },
                                   .subtitle = i18n::named(song->title),
                                   .cash = me.cash,
                                   .energy = me.energy});
        page::scroll(
            view(), top, [this](Group& content, double width) { return draw(content, width); }, look::FOOT);
        bool free = store::canShort(db(), who(), song->id);
        std::string text = "POST · " + numbers::money(double(store::shortCost(db(), who()))) + " · " +
                           std::to_string(store::SHORT_ENERGY) + " energy";
        look::footButton(
            view(), free ? text : "ONE CLIP A WEEK FOR A SONG", color::hotDark, [this] { post(); }, !free);
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        constexpr double HEIGHT = 92, INSET = 16;
        double viral = difficulty::profiles::get(career::record(db(), who()).level).viral;
        double factor = song->factor() * catalog::MOMENTS.at(size_t(moment - 1)).factor;
        double chance = model::shortChance(hook, factor, double(followers(db(), who(), platform)), viral);
        auto [rating, tint] = chance >= 0.2    ? std::pair("High", color::good)
                              : chance >= 0.08 ? std::pair("Fair", color::gold)
                                               : std::pair("Low", color::bad);
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(content, "CHANCE TO GO VIRAL", INSET, 22,
                   {.font = font::black, .size = 12, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(kit::label(content, rating, INSET, 58,
                               {.font = font::black, .size = 32, .color = tint, .anchorY = 0.5}),
                    (width - 2 * INSET) * 0.48 - 8, 16);
        Ref<engine::Label> promise = kit::label(content,
                                                "If it does: the song's streams lifted for " +
                                                    std::to_string(model::shortBoost(hook).weeks) + " weeks",
                                                width - INSET, 58,
                                                {.font = font::medium,
                                                 .size = 13,
                                                 .color = color::textDim,
                                                 .width = (width - 2 * INSET) * 0.52,
                                                 .align = Align::RIGHT,
                                                 .anchorX = 1,
                                                 .anchorY = 0.5});
        engine::fitText(promise, {.height = 50, .smallest = 9, .step = 0.5});

        double y = HEIGHT;
        auto choose = [&](const char* title, const char* parameter, const std::vector<look::Chip>& chips,
                          const std::string& selected) {
            y = page::sectionHeader(content, y + 4, title);
            y += look::chips(
                content, y, width, chips, selected,
                [this, parameter](const std::string& key) {
                    reload({{parameter, key}});
                },
                page::accent::pink);
        };
        std::vector<look::Chip> chips;
        for (Platform each : catalog::CLIPS_ON) chips.push_back({about(each).id, about(each).name});
        choose("PLATFORM", "platform", chips, about(platform).id);
        chips.clear();
        for (const auto& each : catalog::HOOKS) chips.push_back({std::string(each.key), std::string(each.name)});
        choose("HOOK", "hook", chips, hook);
        chips.clear();
        for (size_t i = 0; i < catalog::MOMENTS.size(); i++)
            chips.push_back({std::to_string(i + 1), std::string(catalog::MOMENTS[i].name)});
        choose("THE MOMENT", "moment", chips, std::to_string(moment));

        constexpr int SHOWN = 6;
        std::vector<page::GroupRow> rows;
        for (const store::Clip& clip : store::shortsOf(db(), who(), song->id, SHOWN))
            rows.push_back({.title = std::string(model::hook(clip.hook).name) + " · " +
                                     about(catalog::clipOn(clip.platform)).name,
                            .subtitle = look::stateOf(clip)});
        if (rows.empty()) return y;
        return page::group(content, page::sectionHeader(content, y + 4, "YOUR CLIPS OF THIS SONG"), width, rows)
            .bottom;
    }

    void post() {
        Outcome posted = store::postShort(db(), who(), song->id, platform, hook, moment);
        posted ? leaveTo("unr_vid", {{"toast", posted.message}}) : answer(posted);
    }
};

const scenes::Entry<ShortClip> entry("video_short", "SELECT id FROM songs WHERE released = 1");

} // namespace
} // namespace game::video
