// TATTOOS: the parlour's door, with what it offers.
#include "career/purse.h"
#include "career/record.h"
#include "character/look/editor.h"
#include "character/tattoos/look.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/photo.h"

namespace game::tattoos {

namespace {

using namespace ui;

class Parlour : public Scene {
    struct Service {
        std::string title, subtitle;
        int64_t price;
        const char* icon;
        Color tint;
        kit::Handler onTap;
    };

    void create(const Params&) override {
        page::backdrop(view());
        Ref<Group> ground = view().add<Group>();
        double top =
                   page::header(view(), engine::utf8::upper(i18n::tr("Tattoos")),
                                {.onBack = [this] { leaveTo("look"); }, .cash = career::record(db(), who()).cash}),
               end = 0;
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = page::sectionHeader(content, 0, "NEW TATTOO");
            y = row(content, y, width,
                    {"Our Designs", "CHOOSE FROM OUR DESIGNS", store::DESIGN_PRICE, "images/look-tattoos.png",
                     page::accent::teal, [this] { leaveTo("look_tat_choose"); }});
            y = row(content, y, width,
                    {"Upload", "UPLOAD YOUR OWN PROJECT", store::PICTURE_PRICE, "images/download.png",
                     page::accent::purple, [this] { upload(); }});
            if (!store::all(db(), who()).empty()) {
                y = page::sectionHeader(content, y + page::GAP, "YOUR TATTOOS");
                y = row(content, y, width,
                        {"Remove", "LASER TATTOO REMOVAL", store::LASER_PRICE, "images/trash.png",
                         page::accent::pink, [this] { leaveTo("look_tat_rem"); }});
            }
            return end = y;
        });
        game::look::editor::standBelow(ground, top + end);
        functions::mask(view());
    }

    double row(Group& content, double y, double width, const Service& service) {
        constexpr double HEIGHT = 92, MARGIN = 16;
        page::Row row = page::row(content, y, width, HEIGHT, {.accent = service.tint, .icon = service.icon});
        Ref<Label> price = kit::label(
            content, look::dollars(service.price), width - MARGIN, y + HEIGHT / 2,
            {.font = theme::font::black, .size = 17, .color = theme::color::good, .anchorX = 1, .anchorY = 0.5});
        double room = width - MARGIN - price->width() - 10 - row.contentLeft;
        Ref<Label> title =
            kit::label(content, service.title, row.contentLeft, 0, {.style = theme::type::headline, .width = room});
        Ref<Label> subtitle = kit::label(content, service.subtitle, row.contentLeft, 0,
                                         {.style = theme::type::caption, .width = room});
        engine::fitText(title, {.height = 24, .smallest = 11, .step = 0.5});
        engine::fitText(subtitle, {.height = HEIGHT - 24 - title->height(), .smallest = 8, .step = 0.5});
        title->y = y + (HEIGHT - title->height() - subtitle->height() - 4) / 2;
        subtitle->y = title->y + title->height() + 4;
        kit::onTap(row.surface, [this, service] {
            if (Outcome able = purse::afford(db(), who(), {.cash = service.price}); !able) return answer(able);
            service.onTap();
        });
        return y + HEIGHT + page::GAP;
    }

    void upload() {
        int64_t number = store::nextNumber(db());
        photo::select(avatar::pictureOf({.type = avatar::Tattoo::OWN_PICTURE, .id = number}),
                      [number, here = name()](bool chosen) {
                          if (chosen && scenes::current() == here)
                              scenes::leaveTo("look_tat_make", {{"tat", -number}});
                      });
    }
};

const scenes::Entry<Parlour> parlour("look_tat");

} // namespace
} // namespace game::tattoos
