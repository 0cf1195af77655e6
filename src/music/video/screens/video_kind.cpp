// NEW VIDEO: what kind of video a song gets.
#include "career/era.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/scene.h"

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Nobody subscribes to a channel before the internet.
const std::string NO_USE_YET = "Fifteen seconds of a song. Nobody has found a use for them yet.";
const std::string ON_TELEVISION =
    "Your full official video: concept, theme, location, cast and a director. Builds fans and popularity.";

struct Sign {
    const char* icon;
    Color tint;
};
constexpr std::array<Sign, 4> SIGNS{
    {{"video", color::blue}, {"text-size", color::accent}, {"mic", color::purple}, {"reels", color::hot}}};

class KindPick : public Scene {
    std::optional<store::Song> song;
    store::Made made;
    std::string chosen; // "lyric" or "live"

    void create(const Params& params) override {
        int64_t id = params["id"].whole();
        song = store::song(db(), who(), id);
        chosen = params["kind"].text();
        page::backdrop(view());
        if (!song) {
            page::header(view(), "NEW VIDEO", {.onBack = [this] { leaveTo("unr_vid"); }});
            return functions::mask(view());
        }
        made = store::made(db(), who(), id);
        career::Record me = career::record(db(), who());
        double top = page::header(view(), "NEW VIDEO",
                                  {.onBack = [this] { leaveTo("video1"); },
                                   .subtitle = i18n::named(song->title),
                                   .cash = me.cash,
                                   .energy = me.energy});
        page::scroll(
            view(), top,
            [this](Group& content, double width) {
                double y = 0;
                for (size_t i = 0; i < catalog::KINDS.size(); i++) y = card(content, y, width, i);
                return y;
            },
            look::FOOT);
        if (chosen.empty()) {
            look::footButton(view(), "Choose a kind", color::fill, {}, true);
        } else {
            std::string text = "MAKE IT · " + numbers::money(double(store::extraCost(db(), who(), chosen))) +
                               " · " + std::to_string(store::extraEnergy(chosen)) + " energy";
            look::footButton(view(), text, chosen == "live" ? color::purple : color::accentDark,
                             [this] { make(); });
        }
        functions::mask(view());
    }

    std::string closed(std::string_view kind) const {
        if (kind == "music") return made.music ? "Already made" : "";
        if (kind == "short" && era::store::isAnalog(db(), who())) return "From 2001";
        if (song->released != releases::OUT && song->released != releases::VERSE) return "When the song is out";
        if (kind == "lyric") return made.lyric ? "Already made" : "";
        if (kind == "live") return made.live ? "Already made" : "";
        return store::canShort(db(), who(), song->id) ? "" : "One a week";
    }

    double card(Group& content, double y, double width, size_t index) {
        constexpr double INSET = 16, ICON = 46, TEXT = INSET + ICON + 14;
        const catalog::Kind& kind = catalog::KINDS[index];
        const Sign& sign = SIGNS[index];
        std::string why = closed(kind.key);
        bool analog = era::store::isAnalog(db(), who());
        Ref<Group> card = content.add<Group>();
        card->y = y;
        Ref<Rect> ground = kit::surface(card, 0, 0, width, 10, {.paint = color::surfaceRaised});
        icons::badge(card, sign.icon, INSET + ICON / 2, INSET + ICON / 2, ICON, sign.tint);
        std::string price = kind.key == "music" ? "Director + budget"
                                                : numbers::money(double(store::extraCost(db(), who(), kind.key)));
        std::string time = kind.weeks == 0 ? "Instant" : kind.key == "music" ? "1-4 weeks" : "1 week";
        Ref<Label> title = kit::label(card, std::string(kind.name), TEXT, INSET + 12,
                                      {.font = font::black, .size = 17, .anchorY = 0.5});
        Ref<Label> reason =
            kit::label(card, why, width - INSET, INSET + 12,
                       {.font = font::semi, .size = 12, .color = color::bad, .anchorX = 1, .anchorY = 0.5});
        // A long reason takes the price's place: that name needs its line.
        bool beside = TEXT + title->width() + 8 + reason->width() <= width - INSET;
        if (!beside) reason->remove();
        kit::label(card, beside ? price + "  ·  " + time : why, TEXT, INSET + 33,
                   {.font = font::semi,
                    .size = 13,
                    .color = beside ? sign.tint : color::bad,
                    .anchorY = 0.5,
                    .fit = width - TEXT - INSET});
        std::string words(analog && kind.key == "music"   ? ON_TELEVISION
                          : analog && kind.key == "short" ? NO_USE_YET
                                                          : kind.note);
        Ref<Label> note = kit::label(card, words, TEXT, INSET + 50,
                                     {.size = 13, .color = color::textDim, .width = width - TEXT - INSET});
        double height = INSET + 50 + note->height() + INSET - 2;
        ground->setSize(width, height);
        if (chosen == kind.key) ground->fill = sign.tint.withAlpha(0.35);
        if (!why.empty())
            card->alpha = 0.5;
        else
            kit::onTap(
                ground, [this, key = std::string(kind.key)] { choose(key); }, card);
        return y + height + page::GAP;
    }

    void choose(const std::string& kind) {
        if (kind == "music") return leaveTo("video_plan", {{"id", song->id}});
        if (kind == "short") return leaveTo("video_short", {{"id", song->id}});
        if (kind != chosen) reload({{"kind", kind}});
    }

    void make() {
        store::Shoot shoot = store::makeExtra(db(), who(), song->id, chosen);
        if (!shoot) return answer(shoot);
        leaveTo("unr_vid", {{"toast", shoot.message}});
    }
};

const scenes::Entry<KindPick> entry("video_kind", "SELECT id FROM songs WHERE released = 1");

} // namespace
} // namespace game::video
