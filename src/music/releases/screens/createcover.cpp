// COVER: a single or an album gets its picture, and with that choice it is out. THUMBNAIL does the same for a video
// that was released before.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "core/time/months.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/analog/look.h"
#include "music/distribution/store.h"
#include "music/promotion/store.h"
#include "music/releases/store.h"
#include "music/releases/strings.h"
#include "music/sleeve/sleeve.h"
#include "music/video/look.h"
#include "ui/coverchoice.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"

namespace game::releases {

namespace {

using namespace ui;
namespace strings = releases::strings::createcover2;

constexpr double PICKER = 800; // from the tap until the game goes on beneath the photo picker

class CoverScene : public Scene {
protected:
    int64_t id = 0;
    bool chosen = false;

    virtual bool release() { return false; } // false when it is out already
    virtual std::string picture() const = 0;
    virtual std::optional<sleeve::Sleeve> design() const {
        return {};
    }                                                      // what it wears without a picture of one's own
    virtual std::string question() const = 0;              // the scene that offers promotion
    virtual const char* record() const { return nullptr; } // what is pressed or distributed: "song" or "album"

    void build(coverchoice::Options options) {
        options.orText = strings::OR;
        options.onPlain = [this] { choose(false); };
        options.onUpload = [this] { choose(true); };
        if (std::optional<sleeve::Sleeve> own = design())
            options.plain = [own = *own](Group& parent, double size) { sleeve::draw(parent, own, 0, 0, size); };
        if (record()) options.terms = [this](Group& card, double width) { return terms(card, width); };
        coverchoice::build(view(), options);
        functions::mask(view());
    }

private:
    // What the week will charge for this release. A label pays the distributor of its artists, but presses nothing.
    double terms(Group& card, double width) {
        career::Record me = career::record(db(), who());
        auto price = [](int64_t amount) { return i18n::format("# this week", functions::dollars(amount)); };
        if (era::store::isAnalog(db(), who())) {
            for (const analog::store::Unreleased& each : analog::store::unreleased(db(), who()))
                if (each.kind == record() && each.id == id)
                    return analog::look::pressing(
                        card, 0, width, "FIRST PRESSING", price(each.price), each,
                        analog::store::formatsOf(me.year),
                        [this](size_t format) {
                            if (!chosen && analog::store::toggleFormat(db(), who(), record(), id, format))
                                reload({{"id", id}});
                        },
                        each.price > me.cash ? theme::color::bad : theme::color::textDim);
            return 0;
        }
        auto distributor = distribution::store::current(db(), who());
        if (!distributor || distribution::store::signed_(db(), who())) return 0;
        // Some are paid for each release, others for the year.
        bool yearly = distributor->entry->releaseFee <= 0;
        int64_t fee = distribution::store::price(
            db(), who(), yearly ? distributor->entry->yearlyFee : distributor->entry->releaseFee);
        if (fee <= 0) return 0;
        constexpr double HEIGHT = 44, INSET = 16, ARROW = 14;
        // Who finds it dear looks for another distributor.
        kit::onTap(kit::surface(card, 0, 0, width, HEIGHT, {.paint = theme::color::surfaceRaised}), [this] {
            if (!chosen) leaveTo("distribution", {{"back", name()}, {"backParams", Params{{"id", id}}}});
        });
        kit::chevron(card, width - INSET, HEIGHT / 2);
        std::string due = time::month(1) + " " + std::to_string(me.year + 1); // not the one that may be now
        Ref<Label> right = kit::label(card, yearly ? functions::dollars(fee) + " · " + due : price(fee),
                                      width - INSET - ARROW, HEIGHT / 2,
                                      {.font = theme::font::black,
                                       .size = 12.5,
                                       .color = fee > me.cash ? theme::color::bad : theme::color::text,
                                       .anchorX = 1,
                                       .anchorY = 0.5});
        kit::shrink(kit::label(card,
                               std::string(distributor->entry->name) + (yearly ? " yearly fee" : " release fee"),
                               INSET, HEIGHT / 2, {.font = theme::font::semi, .size = 13, .anchorY = 0.5}),
                    width - 2 * INSET - ARROW - right->width() - 10, 9);
        return HEIGHT + page::GAP;
    }

    // The first choice counts: nothing here reacts while the picker opens.
    void choose(bool upload) {
        if (chosen) return;
        chosen = true;
        try {
            std::optional<sleeve::Sleeve> own = design();
            // An album's number can have belonged to a career that is gone, and its cover is still there.
            if (release()) {
                engine::files::remove(picture());
                if (own) sleeve::print(*own, picture());
            }
        } catch (const db::Error& error) {
            chosen = false; // nothing has changed
            kit::toast(view(), error.message(), kit::Kind::BAD);
            throw;
        }
        if (!upload) return leaveTo(question(), {{"id", id}});
        scenes::holdTaps(PICKER);
        photo::select(picture(), [next = question(), id = id](bool picked) {
            // This screen may be gone by now, and the next one shows the plain picture.
            if (picked && scenes::current() == next)
                scenes::leaveTo("refresh", {{"scene", next}, {"params2", Params{{"id", id}}}});
        });
        engine::after(PICKER, [this] { leaveTo(question(), {{"id", id}}); });
    }
};

class SingleCover : public CoverScene {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        build({.title = strings::COVER,
               .subtitle = i18n::named(
                   db().value<std::string>("SELECT title FROM songs WHERE who = ? AND id = ?", who(), id)),
               .onBack =
                   [this] {
                       if (!chosen) leaveTo("song", {{"id", id}});
                   },
               .plainFile = "nophoto.jpg"});
    }
    bool release() override { return store::releaseSingle(db(), who(), id); }
    std::string picture() const override { return covers::single(id); }
    std::optional<sleeve::Sleeve> design() const override { return sleeve::ofSong(db(), who(), id); }
    std::string question() const override { return "wantpromo"; }
    const char* record() const override { return "song"; }
};

class AlbumCover : public CoverScene {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        build({.title = strings::COVER,
               .subtitle = i18n::named(store::draft(db(), who(), id).value_or(store::Draft{}).name),
               .onBack =
                   [this] {
                       if (!chosen) leaveTo("u_album", {{"id", id}});
                   },
               .plainFile = "nophoto.jpg"});
    }
    bool release() override { return store::releaseAlbum(db(), who(), id); }
    std::string picture() const override { return covers::album(id); }
    std::optional<sleeve::Sleeve> design() const override { return sleeve::ofAlbum(db(), who(), id); }
    std::string question() const override { return "wantpromo2"; }
    const char* record() const override { return "album"; }
};

class VideoCover : public CoverScene {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        build({.title = "THUMBNAIL",
               .subtitle = i18n::named(promotion::store::title(db(), who(), promotion::store::What::VIDEO, id)),
               .onBack =
                   [this] {
                       if (!chosen) leaveTo(question(), {{"id", id}}); // it is out already, and keeps its picture
                   },
               .plainFile = "novideo.jpg",
               .plain = [this](Group& parent,
                               double size) { video::look::thumbnail(parent, db(), who(), id, 0, 0, size, 6); },
               .wide = true});
    }
    std::string picture() const override { return covers::video(id); }
    std::string question() const override { return "wantpromo3"; }
};

const scenes::Entry<SingleCover> single("createcover", "SELECT id FROM songs WHERE released = 0 AND album = 1");
const scenes::Entry<AlbumCover> album("createcover2", "SELECT id FROM albums WHERE released = 0");
const scenes::Entry<VideoCover> video("createcover4", "SELECT id FROM videos WHERE released = 1");

} // namespace
} // namespace game::releases
