// FILMOGRAPHY: everything ever signed, and what became of it.
#include "business/actor_career/look.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;

class ActorCredits : public Scene {
    static constexpr size_t NEWEST = 60;

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "FILMOGRAPHY", {.onBack = [this] { leaveTo("actorcareer"); }});
        // The newest are cards; what came before them stands below in lines, built when they come into view.
        std::vector<store::Contract> all = store::contracts(db(), who());
        double end = 0;
        Ref<ScrollView> list = page::scroll(
            view(), top, [&](Group& content, double width) { return end = draw(content, width, all); });
        double width = list->width() - 2 * page::MARGIN;
        if (all.size() > NEWEST)
            list->rows(
                all.size() - NEWEST, LINE + page::GAP,
                [all, width](Group& row, size_t i) { line(row, width, all[NEWEST + i]); }, end);
        functions::mask(view());
    }

    double draw(Group& content, double width, const std::vector<store::Contract>& all) {
        store::CareerRecord career = store::read(db(), who());
        struct {
            int count;
            std::string name;
        } totals[] = {{career.credits, look::CREDITS},
                      {career.auditions, "AUDITIONS"},
                      {career.nominations, "NOMINATIONS"},
                      {career.awards, "GOLDEN REELS"}};
        constexpr double HEIGHT = 66;
        const int across = width < fit::NARROW ? 2 : 4;
        double w = (width - (across - 1) * page::GAP) / across, x = 0, top = 0;
        for (const auto& total : totals) {
            if (x > width - w / 2) {
                x = 0;
                top += HEIGHT + page::GAP;
            }
            kit::surface(content, x, top, w, HEIGHT, {.paint = color::surfaceRaised});
            auto line = [&](const std::string& text, double y, double size, Color tint) {
                kit::shrink(kit::label(content, text, x + w / 2, top + y,
                                       {.font = size < 10 ? theme::font::semi : theme::font::black,
                                        .size = size,
                                        .color = tint,
                                        .centred = true}),
                            w - 6, 7, 0.5);
            };
            line(std::to_string(total.count), 25, 22, color::text);
            line(total.name, 48, 9, color::textDim);
            x += w + page::GAP;
        }
        double y = look::text(content, top + HEIGHT + page::GAP, width,
                              "Earned from acting: " + look::money(double(career.earned)) +
                                  (career.fired > 0 ? " · fired " + std::to_string(career.fired) + "x" : ""));
        if (all.empty())
            return page::blank(content, width, y,
                               career.auditions ? "No credits yet."
                                                : "No credits yet. Your first audition is waiting.",
                               icons::get("video"), look::ACCENT);
        for (size_t i = 0; i < std::min(NEWEST, all.size()); i++) y = look::card(content, y, width, card(all[i]));
        return y;
    }

    static constexpr double LINE = 56;

    static void line(Group& row, double width, const store::Contract& work) {
        look::Card card = ActorCredits::card(work);
        kit::surface(row, 0, 0, width, LINE, {.paint = color::surfaceRaised});
        double room = width - 32;
        if (!card.chips.empty()) {
            Ref<Label> chip = kit::label(row, card.chips[0].text, width - 16, 20,
                                         {.font = theme::font::black,
                                          .size = 10,
                                          .color = work.won ? color::gold : color::blue,
                                          .anchorX = 1,
                                          .anchorY = 0.5});
            room -= chip->width() + 10;
        }
        engine::fitText(
            kit::label(row, card.title, 16, 20, {.font = theme::font::black, .size = 14, .anchorY = 0.5}),
            {.width = room, .smallest = 11, .ending = "…"});
        engine::fitText(
            kit::label(row, std::string(model::type(work.type).name) + " · " + outcome(work), 16, 39,
                       {.font = theme::font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
            {.width = width - 32, .smallest = 9, .ending = "…"});
    }

    static look::Card card(const store::Contract& work) {
        int year = time::calendar::yearOf(work.release > 0 ? work.release : work.signedAbs);
        look::Card card{
            .sign = look::poster(work.title, work.genre),
            .signHigh = look::POSTER,
            .title = i18n::tr(work.title) + (work.season > 1 ? " (S" + std::to_string(work.season) + ")" : "") +
                     "  " + std::to_string(year),
            .lines = {{std::string(model::type(work.type).name) + " · " + work.size + " · " + work.maker},
                      {outcome(work)},
                      {status(work) + "paid you " + look::money(double(work.paid)),
                       work.phase == "fired" ? color::bad : color::good}}};
        if (work.won)
            card.chips = {{"GOLDEN REEL"}};
        else if (work.nominated)
            card.chips = {{"NOMINATED", color::blue}};
        return card;
    }

    static std::string outcome(const store::Contract& work) {
        std::string critics = "Critics " + std::to_string(work.reviews) + "/100";
        if (work.phase == "fired") return "Fired by " + work.director;
        if (work.opening > 0) return critics + " · box office " + look::money(double(work.gross));
        if (work.aired > 0)
            return critics + " · rating " + functions::fixed(work.ratingSum / work.aired, 1) +
                   (work.phase == "done" && work.options > 0 ? work.renewed ? " · RENEWED" : " · CANCELLED" : "");
        return work.reviews > 0 ? critics : "Performance so far " + std::to_string(work.performance()) + "/100";
    }

    static std::string status(const store::Contract& work) {
        if (work.phase == "done") return "";
        return std::string(work.phase == "post"      ? "POST-PRODUCTION"
                           : work.phase == "release" ? "IN CINEMAS"
                           : work.phase == "airing"  ? "ON AIR"
                           : work.phase == "fired"   ? "FIRED"
                                                     : "IN PRODUCTION") +
               " · ";
    }
};

const scenes::Entry<ActorCredits> entry("actor_credits");

} // namespace
} // namespace game::actor_career
