// FEAT REQUESTS: who asks for a verse. Answering one is a price, a title and a recording.
#include "career/purse.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "music/charts/look.h"
#include "music/releases/strings.h"
#include "music/requests/model.h"
#include "music/requests/store.h"
#include "music/requests/strings.h"
#include "music/sleeve/sleeve.h"
#include "ui/coverchoice.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"
#include "ui/words.h"
#include "week/frame/strings.h"

#include <algorithm>

namespace game::requests {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Requests : public Scene {
    void create(const Params&) override {
        std::vector<store::Request> requests = store::open(db(), who());
        page::backdrop(view());
        double top =
            page::header(view(), frame::strings::FEAT_REQUESTS,
                         {.onBack = [this] { goBack("home"); }, .energy = career::record(db(), who()).energy});
        if (requests.empty())
            page::nothing(view(), top, "No requests right now", icons::get("artists"), page::accent::teal);
        else
            page::rows(view(), top, requests.size(), HEIGHT,
                       [this, requests](Group& row, double width, size_t i) { draw(row, width, requests[i]); });
        functions::mask(view());
    }

    static constexpr double HEIGHT = 64;
    void draw(Group& parent, double width, const store::Request& request) {
        constexpr double END = 34, FACE = 44, LEFT = 12 + FACE + 12;
        page::Row row = page::row(parent, 0, width, HEIGHT, {.chevron = true});
        charts::look::avatar(parent, request.name, request.artist, 12, (HEIGHT - FACE) / 2, FACE, FACE / 2);
        engine::fitText(kit::label(parent, request.name, LEFT, HEIGHT / 2 - 10,
                                   {.font = font::black, .size = 17, .anchorY = 0.5}),
                        {.width = width - LEFT - END, .smallest = 13, .ending = "…"});
        kit::label(
            parent, words::forEnergy("RECORD A VERSE", model::ENERGY), LEFT, HEIGHT / 2 + 13,
            {.font = font::semi, .size = 12, .color = color::blue, .anchorY = 0.5, .fit = width - LEFT - END});
        kit::onTap(row.surface, [this, request] {
            Outcome able = purse::afford(db(), who(), {.energy = model::ENERGY});
            able ? leaveTo("request2", {{"id", request.id}, {"name", request.name}}) : answer(able);
        });
    }
};

class Answer : public Scene {
    int64_t id = 0;
    std::string artist;
    std::optional<store::Asking> asking; // nothing for who has left the address book
    double top = 0, left = 0, width = 0, fee = 0;
    Ref<Group> step;
    Ref<engine::TextField> field;

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        artist = params["name"].text();
        std::vector<store::Request> requests = store::open(db(), who());
        if (std::ranges::find(requests, id, &store::Request::id) == requests.end()) return leaveTo("requests");
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        page::backdrop(view());
        top = page::header(view(), artist + " ft. " + career::record(db(), who()).name,
                           {.onBack = [this] { leaveTo("requests"); }}) +
              8;
        asking = store::asking(db(), who(), id);
        if (asking) top = whoAsks() + 16;
        step = view().add<Group>();
        if (auto agreed = store::agreed(db(), who(), id)) {
            fee = *agreed;
            askTitle();
        } else {
            askFee();
        }
        functions::mask(view());
    }

    double whoAsks() {
        constexpr double FACE = 52;
        charts::look::avatar(view(), asking->name, asking->artist, left, top, FACE, FACE / 2);
        double x = left + FACE + 12, middle = top + FACE / 2, room = width - FACE - 12;
        bool genre = !asking->genre.empty();
        kit::shrink(kit::label(view(), i18n::named(asking->name), x, genre ? middle - 10 : middle,
                               {.font = font::black, .size = 17, .anchorY = 0.5}),
                    room, 11, 0.5);
        if (genre)
            kit::label(view(), asking->genre, x, middle + 11,
                       {.font = font::semi, .size = 13, .color = color::secondaryLabel, .anchorY = 0.5});
        return top + FACE;
    }

    void ask(engine::FieldOptions options, const std::string& name, const std::string& verb, kit::Handler onOk) {
        constexpr double FIELD = 60;
        kit::surface(step, left, top + 28, width, FIELD,
                     {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        options.align = Align::CENTER;
        options.size = 24;
        field = step->add<engine::TextField>(width - 64, 42, options);
        field->x = left + width / 2;
        field->y = top + 28 + FIELD / 2;
        field->name = name;
        field->onSubmitted = [this] { field->blur(); };
        kit::Button ok = kit::button(step, {.label = verb,
                                            .left = left,
                                            .top = top + 28 + FIELD + 14,
                                            .width = width,
                                            .height = 50,
                                            .onTap = std::move(onOk)});
        ok.background->name = "OK";
        field->focus();
    }

    void askFee() {
        kit::label(
            step, strings::PRICE, left + width / 2, top + 8,
            {.font = font::semi, .size = 13, .color = color::secondaryLabel, .anchorX = 0.5, .anchorY = 0.5});
        ask({.text = "0", .font = font::black, .keyboard = engine::Keyboard::PHONE}, "fee", "ASK FOR IT", [this] {
            if (!functions::number(field->text(), fee) || fee < 0) return;
            field->blur();
            step->clear();
            store::accepts(db(), who(), id, fee) ? askTitle() : refuse();
        });
        kit::label(step, "$", left + 20, top + 28 + 30,
                   {.font = font::black, .size = 24, .color = color::good, .anchorY = 0.5});
    }

    void say(const std::string& text) { // under the button
        kit::label(step, text, left + width / 2, top + 28 + 60 + 14 + 50 + 12,
                   {.font = font::semi,
                    .size = 13,
                    .color = color::secondaryLabel,
                    .width = width,
                    .align = Align::CENTER,
                    .anchorX = 0.5});
    }

    void askTitle() {
        ask({.placeholder = strings::TITLE_PLACEHOLDER, .font = font::semi, .noEmoji = true}, "title",
            words::forEnergy("RECORD", model::ENERGY), [this] {
                if (Outcome made = store::record(db(), who(), id, fee, field->text()); !made) return answer(made);
                field->blur();
                leaveTo("createcover3");
            });
        say(strings::AGREED(functions::comma(fee)));
    }

    void refuse() {
        double middle = left + width / 2;
        kit::label(step, artist + "'s label:", middle, top + 30,
                   {.font = font::semi, .size = 15, .color = color::secondaryLabel, .anchorX = 0.5});
        kit::label(step, strings::REFUSED, middle, top + 56,
                   {.font = font::black, .size = 18, .width = width, .align = Align::CENTER, .anchorX = 0.5});
        kit::button(step, {.label = "BACK",
                           .left = left,
                           .top = top + 120,
                           .width = width,
                           .height = 50,
                           .style = kit::ButtonStyle::GHOST,
                           .onTap = [this] { leaveTo("home"); }})
            .background->name = "back";
    }
};

// The newest verse gets its cover.
class VerseCover : public Scene {
    bool chosen = false;

    void create(const Params&) override {
        int64_t verse = store::newest(db(), who());
        std::string file = covers::single(verse);
        auto design = sleeve::ofSong(db(), who(), verse);
        coverchoice::build(view(), {.title = releases::strings::createcover2::COVER,
                                    .subtitle = design ? i18n::named(design->title) : "",
                                    .onBack = [this] { leaveTo("home"); },
                                    .plainFile = "nophoto.jpg",
                                    .plain =
                                        [design](Group& parent, double size) {
                                            if (design) sleeve::draw(parent, *design, 0, 0, size);
                                        },
                                    .orText = releases::strings::createcover2::OR,
                                    .onPlain =
                                        [this] {
                                            if (!chosen) leaveTo("home");
                                        },
                                    .onUpload =
                                        [this, file] {
                                            constexpr double PICKER = 800; // until the game goes on beneath it
                                            if (chosen) return;
                                            chosen = true;
                                            scenes::holdTaps(PICKER);
                                            photo::select(file, {});
                                            engine::after(PICKER, [this] { leaveTo("home"); });
                                        }});
        functions::mask(view());
    }
};

class Verses : public Scene {
    void create(const Params&) override {
        std::string player = career::record(db(), who()).name;
        std::vector<store::Verse> verses = store::verses(db(), who());
        page::backdrop(view());
        double top = page::header(view(), "feat. " + i18n::named(player),
                                  {.onBack = [this] { leaveTo("settings"); },
                                   .subtitle = verses.empty() ? "" : std::to_string(verses.size()) + " featured"});
        if (verses.empty())
            page::nothing(view(), top, "No features yet", icons::get("feature"), page::accent::teal);
        else
            page::rows(
                view(), top, verses.size(), page::SONG_HEIGHT,
                [player, verses](Group& row, double width, size_t i) {
                    const store::Verse& verse = verses[i];
                    page::songRow(
                        row, width,
                        {.id = verse.id, .album = 1, .title = verse.title, .month = verse.week, .year = verse.year},
                        line(verse, player));
                });
        functions::mask(view());
    }

    static std::string line(const store::Verse& verse, const std::string& player) {
        constexpr size_t LONGEST = 36; // bytes
        std::string line = functions::comma(verse.views) + " · " + verse.first + ", " + player;
        if (verse.second != "-") line += ", " + verse.second;
        return line.size() > LONGEST ? engine::utf8::cutBytes(line, LONGEST) + "..." : line;
    }
};

const scenes::Entry<Requests> requests("requests");
const scenes::Entry<Answer> answer("request2");
const scenes::Entry<VerseCover> cover("createcover3");
const scenes::Entry<Verses> verses("feat");

} // namespace
} // namespace game::requests
