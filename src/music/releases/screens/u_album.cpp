// An album in preparation: its tracks, and all that can be done with it before its release.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "music/collab/schema.h"
#include "music/collab/store.h"
#include "music/collab/strings.h"
#include "music/promotion/store.h"
#include "music/releases/look.h"
#include "music/releases/model.h"
#include "music/releases/store.h"
#include "music/releases/strings.h"
#include "music/sleeve/sleeve.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <cmath>

namespace game::releases {

namespace {

using namespace ui;
namespace strings = releases::strings::u_album;
namespace color = theme::color;
namespace font = theme::font;

constexpr double BUTTON = 46, STEP = BUTTON + page::GAP;

class AlbumEditor : public Scene {
    store::Draft album;
    double left = 0, width = 0;
    Ref<Group> actions;

    void create(const Params& params) override {
        int64_t id = int64_t(params["id"].number());
        album = store::draft(db(), who(), id).value_or(store::Draft{.id = id});
        std::vector<store::Track> tracks = store::tracks(db(), who(), id);
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;

        page::backdrop(view());
        int count = int(tracks.size());
        std::string subtitle = (album.mixtape ? i18n::tr("Mixtape") + " · " : "") + look::count(count);
        if (!album.mixtape && count >= model::MIN_TRACKS && count <= model::LP_TRACKS) // a contract may ask for LPs
            subtitle += " · " + strings::LP_FROM(model::LP_TRACKS + 1);
        double top = page::header(view(), i18n::named(album.name),
                                  {.onBack = [this] { leaveTo("unr_albums"); }, .subtitle = subtitle});
        double height = 4 * STEP + page::GAP; // of the actions
        if (tracks.empty())
            page::scroll(view(), top, nothing, height + page::GAP);
        else
            page::scroll(
                view(), top,
                [&](Group& content, double width) {
                    constexpr double SLEEVE = 150, TALL = 640; // a lower screen needs its room for the tracks
                    double y = 0;
                    auto sleeve = sleeve::ofAlbum(db(), who(), id);
                    if (sleeve && screen.height > TALL) {
                        sleeve::draw(content, *sleeve, (width - SLEEVE) / 2, 0, SLEEVE)->clipRadius = 20;
                        y = SLEEVE + 14;
                    }
                    Ref<Group> below = content.add<Group>();
                    below->y = y;
                    return y + list(below, width, tracks);
                },
                height + page::GAP);

        actions = view().add<Group>();
        actions->x = left;
        actions->y = screen.bottom - height;
        drawActions(int(tracks.size()));
        functions::mask(view());
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 64;
        page::Row row =
            page::row(content, 0, width, HEIGHT, {.accent = page::accent::purple, .icon = icons::get("song")});
        kit::label(content, "Write songs for this album, or add singles", row.contentLeft, HEIGHT / 2,
                   {.color = color::textDim, .width = width - row.contentLeft - 14, .anchorY = 0.5});
        return HEIGHT;
    }

    static double list(Group& content, double width, const std::vector<store::Track>& tracks) {
        constexpr double ROW = 48, INSET = 16;
        kit::surface(content, 0, 0, width, ROW * double(tracks.size()),
                     {.radius = page::ROW_RADIUS, .paint = color::secondaryGroupedBackground});
        double y = 0;
        for (const store::Track& track : tracks) {
            if (y > 0) kit::rect(content, INSET, y, width - INSET, 0.5, color::separator);
            std::string credit = songs::model::credit(track.features);
            double middle = y + ROW / 2;
            constexpr double RATING = 36;
            kit::label(content, functions::fixed(track.rating, 1), width - INSET, middle,
                       {.font = font::black,
                        .size = 16,
                        .color = look::ratingColor(track.rating),
                        .anchorX = 1,
                        .anchorY = 0.5});
            Ref<engine::Label> title =
                kit::label(content, std::to_string(track.position) + ". " + i18n::named(track.title), INSET,
                           credit.empty() ? middle : middle - 8, {.font = font::semi, .size = 15, .anchorY = 0.5});
            engine::fitText(title, {.width = width - 2 * INSET - RATING, .smallest = 13, .ending = "…"});
            if (!credit.empty())
                engine::fitText(kit::label(content, credit, INSET, middle + 10,
                                           {.size = 12, .color = color::textDim, .anchorY = 0.5}),
                                {.width = width - 2 * INSET - RATING, .smallest = 12, .ending = "…"});
            y += ROW;
        }
        return y;
    }

    void drawActions(int tracks) {
        bool ready = tracks >= model::MIN_TRACKS;
        kit::Button release = kit::button(
            actions, {.label = strings::RELEASE + " " + i18n::tr(model::kind(tracks, album.mixtape)),
                      .width = width,
                      .height = BUTTON,
                      .disabled = !ready,
                      .onTap =
                          [this] {
                              leaveTo("createcover2", {{"id", album.id}});
                          },
                      .onDisabledTap = [this] { kit::toast(view(), "An album needs at least 3 tracks"); }});
        if (album.steps < promotion::store::stepCount(promotion::store::Coming::ALBUM))
            look::promotionHint(release.group, width / 2 + release.caption->width() / 2 + 20, BUTTON / 2, 18);

        double half = (width - page::GAP) / 2, right = half + page::GAP;
        std::vector<Ref<Label>> captions{button(strings::CHANGE_TITLE, 0, STEP, half, [this] { rename(); }),
                                         button(strings::ADD_SINGLES, right, STEP, half, [this] {
                                             leaveTo("sta", {{"id", album.id}});
                                         })};
        double y = 2 * STEP;
        if (collab::schema::enabled) {
            captions.push_back(button(strings::TRACKLIST, 0, y, half, [this] {
                leaveTo("tracklist", {{"id", album.id}});
            }));
            std::string text = collab::strings::COLLAB_ROW;
            if (auto partner = collab::store::partnerOf(db(), who(), album.id))
                text = partner->name + " (" + std::to_string(std::lround(partner->split)) + "%)";
            captions.push_back(button(text, right, y, half, [this] {
                leaveTo("collab_create", {{"albumId", album.id}});
            }));
        } else {
            captions.push_back(button(strings::TRACKLIST, 0, y, width, [this] {
                leaveTo("tracklist", {{"id", album.id}});
            }));
        }
        even(captions);
        kit::button(actions, {.label = strings::DELETE,
                              .top = 3 * STEP,
                              .width = width,
                              .height = BUTTON,
                              .size = 14,
                              .style = kit::ButtonStyle::DESTRUCTIVE,
                              .onTap =
                                  [this] {
                                      store::remove(db(), who(), album.id);
                                      leaveTo("unr_albums");
                                  },
                              .twice = true});
    }

    Ref<Label> button(const std::string& text, double x, double y, double w, kit::Handler onTap) {
        kit::Button button = kit::button(actions, {.label = text,
                                                   .left = x,
                                                   .top = y,
                                                   .width = w,
                                                   .height = BUTTON,
                                                   .size = 14,
                                                   .style = kit::ButtonStyle::GHOST,
                                                   .onTap = std::move(onTap)});
        engine::fitText(button.caption, {.width = w - 20, .smallest = 9, .step = 0.5, .ending = "…"});
        return button.caption;
    }

    // The field takes the place of its row.
    void rename() {
        constexpr double OK = 72;
        Ref<Group> row = actions->add<Group>();
        row->y = STEP;
        kit::surface(row, 0, 0, width, BUTTON, {.radius = BUTTON / 2, .paint = color::surfaceRaised});
        Ref<engine::TextField> field = row->add<engine::TextField>(
            width - OK - 28, 32,
            engine::FieldOptions{.text = album.name, .font = font::semi, .size = 15, .noEmoji = true});
        field->anchorX = 0;
        field->x = 18;
        field->y = BUTTON / 2;
        field->name = "title";
        kit::button(row, {.label = "OK",
                          .left = width - OK - 4,
                          .top = 4,
                          .width = OK,
                          .height = BUTTON - 8,
                          .size = 14,
                          .style = kit::ButtonStyle::FILLED,
                          .onTap = [this, field] {
                              field->blur();
                              store::rename(db(), who(), album.id, field->text());
                              reload();
                          }});
        field->focus();
    }
};

const scenes::Entry<AlbumEditor> entry("u_album", "SELECT id FROM albums WHERE released = 0");

} // namespace
} // namespace game::releases
